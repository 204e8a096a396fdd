/*
 * Shows the driver's card inside the timeline frame for a job at its driverAssigned event;
 * JobTimeline supplies both the job and the event, and the card is left out while there is no job.
 */
import { ChangeDetectionStrategy, Component, OnInit } from '@angular/core';
import { JobTimelineDriverAssignedComponent } from '../../events/cards/job-timeline-driver-assigned.component';
import { JobTimeline } from '../job-timeline';
import { TimelineFrameComponent } from '../timeline-frame/timeline-frame.component';

/** A job whose driver hasn't set out yet. */
@Component({
  selector: 'job-timeline-consumer-driver-assigned',
  template: `
    <timeline-frame [timeline]="timeline">
      @if (timeline.job; as job) {
        <job-timeline-driver-assigned [jobData]="job" [jobEvent]="timeline.event" hasStandardLines />
      }
    </timeline-frame>
  `,
  host: { class: 'scenery' },
  imports: [TimelineFrameComponent, JobTimelineDriverAssignedComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class JobTimelineConsumerDriverAssignedComponent implements OnInit {
  /**
   * The predicate matches a single event name, so other events of the job aren't claimed by this
   * screen.
   */
  readonly timeline = new JobTimeline({ owns: (name) => name === 'driverAssigned' });

  ngOnInit(): void {
    void this.timeline.start();
  }
}
