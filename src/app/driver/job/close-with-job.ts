import { inject } from '@angular/core';
import { driverSteps, isOpenJob } from '@core/services/jobs/job-events';
import { JobService } from '@core/services/jobs/job.service';
import { LiveContent } from '@core/services/live/live-content';
import { AppService } from '@core/services/ui/app.service';
import { ownJob } from './own-job';
import { readJob } from './step-card/step-sender';

/** For the constructor of a proof page: goes back once nobody needs the proof, as after a contactless close. */
export function closeWithJob(): void {
  const app = inject(AppService);
  const jobService = inject(JobService);
  const before = jobService.selectTimelineJob;
  const uuid = before?.uuid;
  if (!uuid) return;
  let isLeaving = false;
  const live = new LiveContent({
    ...ownJob(
      () => before,
      () => readJob(jobService, uuid),
    ),
    show: (job, load) =>
      load.whenInView(() => {
        const isAtDoor = driverSteps(job.jobEvents)[0]?.name === 'driverArrivedAtEndpoint';
        // The driver at the door still hands over what has expired on the way.
        if (isLeaving || (isAtDoor && (isOpenJob(job) || job.hasExpired))) return;
        isLeaving = true;
        app.goBack();
      }),
    news: [jobService.timelines.newsOf(uuid)],
  });
  // The news may have come while this page was on its way.
  void live.reload();
}
