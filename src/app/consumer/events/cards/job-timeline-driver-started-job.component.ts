/*
 * Shows the band with a map, the driver as a button, and the pick-up address. The driver is the
 * event's or else the job's; with neither, his card is left out and the rest stays. The negative
 * margin lifts that card 56px towards the band, and its relative position lets it paint over
 * unpositioned content there.
 */
import { ChangeDetectionStrategy, Component, EventEmitter, Output } from '@angular/core';
import { JobAddressComponent } from '@shared/job/job-address/job-address.component';
import { HPointsRoutesMapComponent } from '../../../maps/h-points-routes-map/h-points-routes-map.component';
import { DriverCardComponent } from '../blocks/driver-card.component';
import { EventBandComponent } from '../blocks/event-band.component';
import { EventCard } from './event-card';

/** The driver is on his way to the pick-up. */
@Component({
  selector: 'job-timeline-driver-started-job',
  template: `
    @if (jobEvent) {
      <event-band [job]="jobData" [heading]="cardTitle"
        ><h-points-routes-map class="flush" [jobData]="jobData" [jobEvent]="jobEvent" [isSetDriverMarker]="true"
      /></event-band>
      @if (driver) {
        <div class="card rows">
          <button type="button" driver-card [driver]="driver" (click)="goDriverProfileViewer()">
            <span class="more"><img src="assets/img/card_job/icon_detail_black.png" alt="" />Details</span>
          </button>
        </div>
      }
      <h3 class="section">Pick-up location:</h3>
      <section class="glass"><job-address [address]="jobData.startpointAddress" [job]="jobData" /></section>
    }
  `,
  styles: `
    .card {
      position: relative;
      margin-top: -56px;
    }
    button {
      outline-offset: -4px;
    }
  `,
  imports: [JobAddressComponent, HPointsRoutesMapComponent, DriverCardComponent, EventBandComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class JobTimelineDriverStartedJobComponent extends EventCard {
  /**
   * Carries no value, so the listener must know from its own data whose profile to open.
   */
  @Output() readonly envDriverProfileViewer = new EventEmitter<void>();

  readonly cardTitle = 'Your driver is coming your way!.';

  /**
   * The button stands inside the check for `driver`, so a click comes only while there is one to
   * show.
   */
  goDriverProfileViewer(): void {
    this.envDriverProfileViewer.emit();
  }
}
