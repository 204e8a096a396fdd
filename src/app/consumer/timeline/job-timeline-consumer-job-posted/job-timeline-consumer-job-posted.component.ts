/*
 * Shows a posted job with its type, schedule and route while no driver has it yet. JobTimeline
 * provides the job and its jobPosted event, and the band and the ends appear once there is a job.
 * The subtitle is put together here from the environment's job types and the scheduled time.
 */
import { ChangeDetectionStrategy, Component, OnInit } from '@angular/core';
import { EnvironmentManagerService } from '@core/environment/environment-manager.service';
import type { Job } from '@core/models';
import { HPointsRoutesMapComponent } from '../../../maps/h-points-routes-map/h-points-routes-map.component';
import { EventBandComponent } from '../../events/blocks/event-band.component';
import { JobEndsComponent } from '../../events/blocks/job-ends.component';
import { formatScheduled } from '../../events/scheduled-time';
import { JobTimeline } from '../job-timeline';
import { TimelineFrameComponent } from '../timeline-frame/timeline-frame.component';

/** A job that waits for a driver. */
@Component({
  selector: 'job-timeline-consumer-job-posted',
  template: `
    <timeline-frame [timeline]="timeline">
      @if (timeline.job; as job) {
        <event-band [job]="job" heading="Job Posted">
          <p>{{ cardSubtitle(job) }}</p>
          <h-points-routes-map class="flush" [jobData]="job" [jobEvent]="timeline.event" [isSetDriverMarker]="false" />
        </event-band>
        <job-ends class="glass" [job]="job" />
      }
    </timeline-frame>
  `,
  host: { class: 'scenery' },
  imports: [TimelineFrameComponent, EventBandComponent, HPointsRoutesMapComponent, JobEndsComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class JobTimelineConsumerJobPostedComponent implements OnInit {
  readonly timeline = new JobTimeline({ owns: (name) => name === 'jobPosted' });

  constructor(private readonly envService: EnvironmentManagerService) {}

  ngOnInit(): void {
    void this.timeline.start();
  }

  /**
   * Called from the template, so it runs with each change detection and must stay free of side
   * effects.
   */
  protected cardSubtitle(job: Job): string {
    const type = this.envService.jobTypes.find(({ value }) => value === job.subtype);
    // Empty parts are dropped before joining, so no stray comma is left. A type named Delivery
    // with a schedule of May 4, 2025 gives "Delivery, May 4, 2025"; without a known type the date
    // stands alone.
    return [type?.name, formatScheduled(job, this.timeline.event, 'MMMM d, yyyy')].filter(Boolean).join(', ');
  }
}
