/*
 * Shows the band, with the arrival time if the event has one, and below it the pick-up address
 * under a line of text. The address comes from one getter, on which both lists of lines are built,
 * so the parts never mix two addresses. `hasStandardLines` decides whether those lists are handed
 * to the address block at all.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, EventEmitter, Input, Output } from '@angular/core';
import type { Address } from '@core/models';
import { JobAddressComponent } from '@shared/job/job-address/job-address.component';
import { EventBandComponent } from '../blocks/event-band.component';
import { EventCard } from './event-card';

/** A driver has taken the job: when and where he will come. */
@Component({
  selector: 'job-timeline-driver-assigned',
  template: `
    @if (jobEvent) {
      <event-band [job]="jobData" [heading]="cardTitle">
        @if (jobEvent.payload['estimatedArrivalTimeFormatted']; as arrival) {
          <p>The driver has scheduled to arrive at the pick-up location on {{ arrival }}.</p>
        }
      </event-band>
      <section class="glass rows">
        <p>{{ textDriverInform }}</p>
        @if (hasStandardLines) {
          <job-address [address]="addressInform" [job]="jobData" />
        } @else {
          <job-address
            [address]="addressInform"
            [job]="jobData"
            names="store"
            [lines]="lines"
            [extraLines]="extraLines"
          />
        }
      </section>
    }
  `,
  imports: [JobAddressComponent, EventBandComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class JobTimelineDriverAssignedComponent extends EventCard {
  /** The page of this event lists the whole address, the card less. */
  @Input({ transform: booleanAttribute }) hasStandardLines = false;
  @Output() readonly envDriverProfileViewer = new EventEmitter<void>();

  readonly cardTitle = 'Driver has been assigned for your job.';

  /**
   * The pronoun is read from the event's own driver, so a driver known only to the job is spoken
   * of as `they`.
   */
  get textDriverInform(): string {
    const pronoun = this.jobEvent?.payload['driver']?.pronoun ?? 'they';
    return `The driver will inform you once ${pronoun} leaves for the pick-up location:`;
  }

  /**
   * The job's address stands in only when the event has none.
   */
  get addressInform(): Address | null {
    return this.jobEvent?.payload['startpointAddress'] ?? this.jobData.startpointAddress;
  }

  /**
   * Built anew at each reading, so the address block gets a new array with each check of the view.
   * Without an address the entries are undefined, but their number and order stay.
   */
  protected get lines() {
    const address = this.addressInform;
    return [address?.getAsForDriverLine2, address?.getAsForDriverLine3, address?.getAsForDriverLine4];
  }

  protected get extraLines() {
    const address = this.addressInform;
    return [
      address?.getAdditionalInfoByVendaro,
      address?.getBlock,
      address?.getFloor,
      address?.getManagementName,
      address?.getManagementPhone,
    ];
  }
}
