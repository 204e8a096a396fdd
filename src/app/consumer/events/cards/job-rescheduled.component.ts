/*
 * Shows a band with a fixed heading and, if there is one, a line with the new time, taken from the
 * job and its event.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { formatScheduled } from '../scheduled-time';
import { EventBandComponent } from '../blocks/event-band.component';
import { EventCard } from './event-card';

/** The job has a new time. */
@Component({
  selector: 'job-rescheduled',
  template: `
    <event-band [job]="jobData" [heading]="cardTitle">
      @if (newTimeFormatted) {
        <p><b>New time:</b> {{ newTimeFormatted }}</p>
      }
    </event-band>
  `,
  imports: [EventBandComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class JobRescheduledComponent extends EventCard {
  readonly cardTitle = 'Job rescheduled';

  /**
   * Null drops the whole line, label included, and leaves the heading alone.
   */
  get newTimeFormatted(): string | null {
    return formatScheduled(this.jobData, this.jobEvent, 'h:mm a, d MMM yyyy');
  }
}
