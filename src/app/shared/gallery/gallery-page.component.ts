/*
 * Stacks the gallery sections in one scrolling page under a title bar. It holds no state: each
 * section is a component without inputs here, and the back arrow goes straight to
 * `AppService.goBack`. The bar hides its arrow by default, so `[prevHidden]="false"` is what shows
 * it and also what lets the phone's back key leave the page.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { AppService } from '@core/services/ui/app.service';
import { HActionBarComponent } from '../h-action-bar/h-action-bar.component';
import { GalleryBarsComponent } from './gallery-bars.component';
import { GalleryBlocksComponent } from './gallery-blocks.component';
import { GalleryButtonsComponent } from './gallery-buttons.component';
import { GalleryDialogsComponent } from './gallery-dialogs.component';
import { GalleryFieldsComponent } from './gallery-fields.component';
import { GalleryKitComponent } from './gallery-kit.component';

/** Every widget and dialog in every look and state. */
@Component({
  selector: 'gallery-page',
  template: `
    <h-action-bar [type]="1" label="Gallery" [prevHidden]="false" (onTapPrev)="app.goBack()" />
    <main>
      <gallery-kit />
      <gallery-buttons />
      <gallery-fields />
      <gallery-bars />
      <gallery-dialogs />
      <gallery-blocks />
    </main>
  `,
  styles: `
    main {
      padding: 0;
      overflow: hidden auto;
    }
  `,
  imports: [
    GalleryBarsComponent,
    GalleryBlocksComponent,
    GalleryButtonsComponent,
    GalleryDialogsComponent,
    GalleryFieldsComponent,
    GalleryKitComponent,
    HActionBarComponent,
  ],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class GalleryPageComponent {
  /**
   * The template calls `app.goBack()`, so this can't be private.
   */
  constructor(protected readonly app: AppService) {}
}
