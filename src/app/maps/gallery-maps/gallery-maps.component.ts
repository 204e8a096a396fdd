/*
 * Loads one job and feeds it to both maps and the direction steps. LiveContent drives it: loadJob
 * settles the role and finds the job, then the show callback derives the event and the kind from
 * it. Both halves share the role field, so it has to be set before either a job list or an event
 * list is chosen.
 */
import { ChangeDetectionStrategy, Component, OnInit } from '@angular/core';
import { Job, JobEvent } from '@core/models';
import { consumerEvents, driverEvents } from '@core/services/jobs/job-events';
import { JobService } from '@core/services/jobs/job.service';
import { LiveContent } from '@core/services/live/live-content';
import { LoginType, SessionService } from '@core/services/session/session.service';
import { AppService } from '@core/services/ui/app.service';
import { PageContext } from '@platform/page-stack';
import { jobKind } from '@shared/job/job-kind';
import { PageFrame } from '@shared/page-frame';
import { FullScreenMapComponent } from '../full-screen-map/full-screen-map.component';
import { HDriverGoogleMapsDirectionStepsComponent } from '../h-driver-google-maps-direction-steps/h-driver-google-maps-direction-steps.component';
import { HPointsRoutesMapV2Component } from '../h-points-routes-map-v2/h-points-routes-map-v2.component';
import { HPointsRoutesMapComponent } from '../h-points-routes-map/h-points-routes-map.component';

/** For developers: both job maps and the direction steps, with the job of the path or else one of the user's. */
@Component({
  selector: 'gallery-maps',
  templateUrl: './gallery-maps.component.html',
  host: { class: 'scenery' },
  imports: [
    PageFrame,
    FullScreenMapComponent,
    HDriverGoogleMapsDirectionStepsComponent,
    HPointsRoutesMapComponent,
    HPointsRoutesMapV2Component,
  ],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class GalleryMapsComponent implements OnInit {
  /** Null: the user has none. */
  job?: Job | null;
  /**
   * Undefined before the first load, and also when the job has no matching event.
   */
  event?: JobEvent;
  protected role: LoginType = 'consumer';
  protected kind = jobKind();
  /** Which of the two maps goes full screen. */
  protected touched: 'job' | 'driving' = 'job';

  protected readonly live = new LiveContent({
    load: () => this.loadJob(),
    // All three fields are set together, so the maps don't see a new job with the event of the
    // former one. Without a job, an empty event list gives an undefined event.
    show: (job) => {
      this.job = job;
      this.event = (this.role === 'driver' ? driverEvents : consumerEvents)(job?.jobEvents ?? [])[0];
      this.kind = jobKind(job);
    },
  });

  constructor(
    protected readonly app: AppService,
    private readonly jobService: JobService,
    private readonly session: SessionService,
    private readonly page: PageContext,
  ) {}

  ngOnInit(): void {
    void this.live.refresh();
  }

  private async loadJob(): Promise<Job | null> {
    // This must come first, since furthestJob and the show callback read the role. An unknown
    // login type counts as a consumer.
    this.role = (await this.session.getTypeLogin()) ?? 'consumer';
    // A uuid in the path wins, and the job lists are then not requested at all.
    const uuid = this.page.params['uuid'] ?? (await this.furthestJob())?.uuid;
    // The lists serve only to pick a job; its details are fetched separately by uuid. Without a
    // uuid nothing is requested and the result is null.
    const json = uuid && (await this.jobService.getJobDetail(uuid));
    return json ? new Job(json) : null;
  }

  /**
   * The job with the most events counts as the furthest. With 2, 5 and 3 events the second one is
   * taken; at a tie the earlier one in the list stays in front, and an empty list gives undefined.
   */
  private async furthestJob(): Promise<Job | undefined> {
    const list = this.role === 'driver' ? this.jobService.getDriverJobsScheduled() : this.jobService.getConsumerJobs();
    // A response without data is treated as an empty list. Mapping also makes a new array, so the
    // sort below doesn't reorder the response.
    const jobs = ((await list).data ?? []).map((json) => new Job(json));
    return jobs.sort((one, other) => other.jobEvents.length - one.jobEvents.length)[0];
  }
}
