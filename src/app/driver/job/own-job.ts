import { inject } from '@angular/core';
import type { Job } from '@core/models';
import { isOpenJob } from '@core/services/jobs/job-events';
import type { LiveLoad, LiveSource } from '@core/services/live/live-content';
import { SessionService } from '@core/services/session/session.service';
import { AppService } from '@core/services/ui/app.service';
import { FeedbackNotifier } from '@core/services/ui/feedback-notifier';

/**
 * For the `LiveContent` of a driver's page: reads its job. Once that is refused, or no longer names him where the reading
 * before did, he is told and led to his list. `UnsentWork` keeps what he has done, since a refusal may pass.
 */
export function ownJob<T extends Job | undefined>(
  before: () => Job | undefined,
  read: () => Promise<T>,
  failed?: (load: LiveLoad) => void,
): Pick<LiveSource<T>, 'load' | 'failed'> {
  const app = inject(AppService);
  const session = inject(SessionService);
  // A helper is named by none.
  const namesHim = (job?: Job) => !!job && (job.driverUuid || job.driver?.uuid) === session.currentUser?.uuid;
  let isLeaving = false;
  const leave = () => {
    if (isLeaving) return;
    isLeaving = true;
    new FeedbackNotifier().info('You are no longer assigned to this job.');
    void app.goRoute(['driver_schedule_page'], null, true).finally(() => (isLeaving = false));
  };
  return {
    load: async () => {
      const job = await read();
      const isLost = !!job && isOpenJob(job) && namesHim(before()) && !namesHim(job);
      return isLost ? Promise.reject({ status: 403 }) : job;
    },
    failed: (load, error) => {
      const { status } = (error ?? {}) as { status?: number };
      if (before() && (status === 403 || status === 404)) load.whenInView(leave);
      else failed?.(load);
    },
  };
}
