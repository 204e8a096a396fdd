/*
 * Shows a band with a fixed heading and no job. The host sets the colours as custom properties,
 * which the band inherits although `display: contents` leaves the host without a box.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { EventBandComponent } from '../blocks/event-band.component';

/** The consumer has refused the services that the driver added. */
@Component({
  selector: 'job-timeline-addons-rejected',
  template: ` <event-band [heading]="cardTitle" /> `,
  styles: `
    :host {
      --kind: #ff0000;
      --heading-ink: var(--text-light);
      display: contents;
    }
  `,
  imports: [EventBandComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class JobTimelineAddonsRejectedComponent {
  readonly cardTitle = 'Customer rejected extra services.';
}
