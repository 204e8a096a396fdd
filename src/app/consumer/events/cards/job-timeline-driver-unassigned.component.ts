import { ChangeDetectionStrategy, Component } from '@angular/core';
import { EventBandComponent } from '../blocks/event-band.component';
import { EventCard, sentence } from './event-card';

/** The driver has given the job back. */
@Component({
  selector: 'job-timeline-driver-unassigned',
  template: `
    <event-band [job]="jobData" [heading]="cardTitle">
      <p>We are sorry but your driver had to cancel your job. The job listing is now re-opened to other drivers.</p>
    </event-band>
  `,
  imports: [EventBandComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class JobTimelineDriverUnassignedComponent extends EventCard {
  /** Only the event knows the name: a driver on the job would be the next one. */
  get cardTitle(): string {
    const name = this.jobEvent?.payload['driverName']?.trim();
    return sentence('Driver', name && `${name} was`, 'unassigned');
  }
}
