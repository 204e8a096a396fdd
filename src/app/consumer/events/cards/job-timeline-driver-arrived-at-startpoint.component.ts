/*
 * Shows the band with the pick-up address and a map, then the items in the table's plain dressing.
 * It keeps no state of its own: all it draws comes from the inherited job and event, and without
 * an event it draws nothing.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { JobAddressComponent } from '@shared/job/job-address/job-address.component';
import { HPointsRoutesMapComponent } from '../../../maps/h-points-routes-map/h-points-routes-map.component';
import { EventBandComponent } from '../blocks/event-band.component';
import { ItemsTableComponent } from '../blocks/items-table.component';
import { EventCard, sentence } from './event-card';

/** The driver is at the pick-up: what he is to collect. */
@Component({
  selector: 'job-timeline-driver-arrived-at-startpoint',
  template: `
    @if (jobEvent) {
      <event-band [job]="jobData" [heading]="cardTitle">
        <job-address [address]="jobData.startpointAddress" [job]="jobData" /><h-points-routes-map
          class="flush"
          [jobData]="jobData"
          [jobEvent]="jobEvent"
          [isSetDriverMarker]="true"
      /></event-band>
      <h3 class="section">Items to collect:</h3>
      <items-table class="glass" [items]="jobData.jobContentItems" />
    }
  `,
  imports: [JobAddressComponent, HPointsRoutesMapComponent, EventBandComponent, ItemsTableComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class JobTimelineDriverArrivedAtStartpointComponent extends EventCard {
  /**
   * The name in the event goes first, and an empty one falls through to the driver's. For a job
   * that is no delivery the last part is `false`, which `sentence` drops: without a name it reads
   * `Your driver has arrived.`
   */
  get cardTitle(): string {
    const name = this.jobEvent?.payload['driverName'] || this.driver?.displayName;
    return sentence('Your driver', name, 'has arrived', this.kind.isDelivery && 'at the pick-up location');
  }
}
