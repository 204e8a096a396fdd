import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TimelineFrameComponent } from '../timeline-frame/timeline-frame.component';

/** Empty, and opened by nothing: a started job is a card on the timeline screen. */
@Component({
  selector: 'job-timeline-consumer-driver-started-job',
  template: '<timeline-frame />',
  host: { class: 'scenery' },
  imports: [TimelineFrameComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class JobTimelineConsumerDriverStartedJobComponent {}
