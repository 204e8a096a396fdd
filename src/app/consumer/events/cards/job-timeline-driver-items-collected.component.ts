/*
 * Shows the band with a map, the drop-off address and a grid of photos, one button for each item.
 * A photo is the driver's if he took one, otherwise the item's own. Each button takes its image
 * data from the loader in its own row and passes it through `goViewerBase64Photo` to the parent,
 * which has to show it.
 */
import { ChangeDetectionStrategy, Component, EventEmitter, Output } from '@angular/core';
import { itemName } from '@shared/job/item-name';
import { JobAddressComponent } from '@shared/job/job-address/job-address.component';
import { RemoteImageComponent } from '@shared/remote-image/remote-image.component';
import { HPointsRoutesMapComponent } from '../../../maps/h-points-routes-map/h-points-routes-map.component';
import { EventBandComponent } from '../blocks/event-band.component';
import { EventCard, sentence } from './event-card';

/** The items are on the truck, each with its photo. */
@Component({
  selector: 'job-timeline-driver-items-collected',
  template: `
    @if (jobEvent) {
      <event-band [job]="jobData" [heading]="cardTitle">
        @if (!jobEvent.resolved && cardSubtitle) {
          <p>{{ cardSubtitle }}</p>
        }
        <h-points-routes-map class="flush" [jobData]="jobData" [jobEvent]="jobEvent" [isSetDriverMarker]="true"
      /></event-band>
      <h3 class="section">Drop-off location:</h3>
      <section class="glass">
        <job-address [address]="jobData.endpointAddress" [job]="jobData" names="waystation" />
      </section>
      <h3 class="section">Photos of collected items:</h3>
      <section class="glass">
        <div class="thumbs">
          @for (item of jobData.jobContentItems; track item.id) {
            <button
              type="button"
              [attr.aria-label]="'Photo: ' + itemName(item)"
              [disabled]="!photo.data"
              (click)="goViewerBase64Photo(photo.data!)"
            >
              <remote-image #photo class="thumb" [path]="item.itemImageFromDriver || item.itemImage" />
            </button>
          }
        </div>
      </section>
    }
  `,
  styles: `
    .thumbs {
      --size: 100%;
      display: grid;
      grid-template-columns: repeat(3, 1fr);
    }
    button {
      border-radius: var(--radius-12);
    }
  `,
  imports: [JobAddressComponent, RemoteImageComponent, HPointsRoutesMapComponent, EventBandComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class JobTimelineDriverItemsCollectedComponent extends EventCard {
  /**
   * Carries the loaded image data, not a path. A button stays disabled while its photo has no
   * data, so a click cannot send an undefined value.
   */
  @Output() readonly envViewerBase64Photo = new EventEmitter<string>();

  protected readonly itemName = itemName;

  /**
   * Only the delivery heading goes through `sentence`, which adds the full stop; the other one
   * brings its own exclamation mark.
   */
  get cardTitle(): string {
    return this.kind.isDelivery
      ? sentence('Your driver', this.driver?.displayName, 'has confirmed picking up your items')
      : 'Done and dusted!';
  }

  /**
   * The template shows this only while the event is not resolved, so a settled event keeps its
   * heading and loses the explanation.
   */
  get cardSubtitle(): string {
    if (this.kind.isDelivery) return 'We will inform you when the driver start heading towards the drop-off point.';
    // A job that is neither delivery nor disposal has no further trip to explain. The empty text
    // is falsy and keeps the paragraph out of the band.
    if (!this.kind.isDisposal) return '';
    return (
      'The driver will now transport the items to a suitable Way Station. If situations arise that requires your ' +
      "attention, we will let you know - otherwise, it's all done! Your driver will take care of the rest for you."
    );
  }

  goViewerBase64Photo(photo: string): void {
    this.envViewerBase64Photo.emit(photo);
  }
}
