/*
 * Shows the destination and the collected goods, and reports the departure of the driver with an
 * estimated arrival time. When its inputs change, it fetches the pictures that it doesn't have yet
 * into `pictures`, and the getters read from there whatever has arrived.
 */
import { ChangeDetectionStrategy, Component, EventEmitter, inject, OnChanges, Output } from '@angular/core';
import type { JobItem } from '@core/models';
import { MediaService } from '@core/services/media/media.service';
import { HButtonComponent } from '@shared/h-button/h-button.component';
import { itemName } from '@shared/job/item-name';
import { JobAddressComponent } from '@shared/job/job-address/job-address.component';
import { RemoteImageComponent } from '@shared/remote-image/remote-image.component';
import { HPointsRoutesMapComponent } from '../../../maps/h-points-routes-map/h-points-routes-map.component';
import { dropOff } from '../step-card/destination';
import { StepCard } from '../step-card/step-card';
import { StepSheetComponent } from '../step-card/step-sheet.component';
import { estimatedArrivalTime } from './estimate';

/** The goods are on board: where they go, what they look like, and "I'm leaving now". */
@Component({
  selector: 'driver-job-items-collected',
  templateUrl: './driver-job-items-collected.component.html',
  styles: '.caps { text-transform: uppercase }',
  imports: [HButtonComponent, HPointsRoutesMapComponent, JobAddressComponent, RemoteImageComponent, StepSheetComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class DriverJobItemsCollectedComponent extends StepCard implements OnChanges {
  @Output() readonly envViewerBase64Photo = new EventEmitter<string>();

  private readonly mediaService = inject(MediaService);
  /** Data URLs by their paths; null while one is on its way. */
  private readonly pictures = new Map<string, string | null>();

  protected get title(): string {
    return dropOff(this.jobData).title;
  }

  /**
   * An item without a picture, or with one still loading, is left out, so the list grows as the
   * downloads finish.
   */
  protected get photosOfCollected(): { id: number; name: string; data: string }[] {
    return this.collected.flatMap((item) => {
      const data = this.pictures.get(photoPath(item));
      return data ? [{ id: item.id, name: itemName(item), data }] : [];
    });
  }

  private get collected(): JobItem[] {
    // Entries of other types, such as bags, and rejected items are neither listed nor fetched.
    return this.jobData.jobContentItems.filter(({ type, isRejected }) => type === 'item' && !isRejected);
  }

  ngOnChanges(): void {
    for (const path of this.collected.map(photoPath)) {
      if (!path || this.pictures.has(path)) continue;
      // Set before the download starts, so that a further change, or a second item with the same
      // path, doesn't fetch it again. A failure removes the entry, because `has` would otherwise
      // block another try for good.
      this.pictures.set(path, null);
      this.mediaService.transportWeb(path, null, false).then(
        (data) => this.pictures.set(path, data),
        // The next load tries again.
        () => this.pictures.delete(path),
      );
    }
  }

  /**
   * The estimate is worked out at the moment of leaving, from the job and event as they are then.
   */
  protected leave(): Promise<unknown> {
    return this.postStep('driverInTransit', {
      estimatedArrivalTime: estimatedArrivalTime(this.jobData, this.jobEvent),
    });
  }
}

/**
 * The driver's own photo goes before the one the item came with. An empty string counts as
 * missing, and '' as the result makes `ngOnChanges` skip the item.
 */
function photoPath(item: JobItem): string {
  return item.itemImageFromDriver || item.itemImage || '';
}
