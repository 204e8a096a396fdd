/*
 * Shows the band with a map and, below it, both addresses of the job. It has no state of its own,
 * and nothing is drawn until there is an event.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { HPointsRoutesMapComponent } from '../../../maps/h-points-routes-map/h-points-routes-map.component';
import { EventBandComponent } from '../blocks/event-band.component';
import { JobEndsComponent } from '../blocks/job-ends.component';
import { EventCard } from './event-card';

/** The driver carries the items to the drop-off or to a way station. */
@Component({
  selector: 'job-timeline-driver-in-transit',
  template: `
    @if (jobEvent) {
      <event-band [job]="jobData" [heading]="cardTitle"
        ><h-points-routes-map class="flush" [jobData]="jobData" [jobEvent]="jobEvent" [isSetDriverMarker]="true"
      /></event-band>
      <job-ends class="glass" [job]="jobData" />
    }
  `,
  imports: [HPointsRoutesMapComponent, EventBandComponent, JobEndsComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class JobTimelineDriverInTransitComponent extends EventCard {
  /**
   * Only a disposal is said to go to a way station. A job that is neither disposal nor delivery
   * gets the drop-off wording too.
   */
  get cardTitle(): string {
    return `Your driver is on the way to ${this.kind.isDisposal ? 'a Way Station' : 'the drop-off location'}.`;
  }
}
