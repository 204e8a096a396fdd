/*
 * Holds the sample values and the small state with which the template shows the shared bars, tabs,
 * pagination, photo viewer and photo slots. The three slots are created with the component, and
 * the constructor fills two of them, so that an empty, a busy and a finished slot are at hand
 * together.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { HActionBarComponent } from '../h-action-bar/h-action-bar.component';
import { HButtonComponent } from '../h-button/h-button.component';
import { HDriverTabComponent } from '../h-driver-tab/h-driver-tab.component';
import { HErrorViewTextComponent } from '../h-error-view-text/h-error-view-text.component';
import { HPaginationComponent } from '../h-pagination/h-pagination.component';
import { HPhotoViewerComponent } from '../h-photo-viewer/h-photo-viewer.component';
import { HTabComponent } from '../h-tab/h-tab.component';
import { PhotoSlot } from '../photo-slot/photo-slot';
import { PhotoSlotComponent } from '../photo-slot/photo-slot.component';

const PHOTO = 'assets/img/consumer-home/background.png';

@Component({
  selector: 'gallery-bars',
  templateUrl: './gallery-bars.component.html',
  styleUrl: './gallery-section.scss',
  imports: [
    HActionBarComponent,
    HButtonComponent,
    HDriverTabComponent,
    HErrorViewTextComponent,
    HPaginationComponent,
    HPhotoViewerComponent,
    HTabComponent,
    PhotoSlotComponent,
  ],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class GalleryBarsComponent {
  readonly photo = PHOTO;
  readonly themes = ['default', 'driver', 'driver-yellow', 'stack-retail', 'stack-as-is', 'stack-waste'];
  readonly pages = [1, 2, 5, 9];
  readonly empty = new PhotoSlot();
  readonly busy = new PhotoSlot();
  readonly ready = new PhotoSlot();
  page = 5;
  event = '';
  /**
   * Names the kind of photo viewer asked for; null stands for none.
   */
  viewer: 'photo' | 'busy' | null = null;

  constructor() {
    // This slot has a picture but no url yet, whereas `ready` has both. `PHOTO` is an asset path,
    // used here in the place of base64 data.
    this.busy.set({ url: null, base64: PHOTO });
    this.busy.isBusy = true;
    this.ready.set({ url: 'photo.jpeg', base64: PHOTO });
  }
}
