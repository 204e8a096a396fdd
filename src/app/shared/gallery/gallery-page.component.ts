import { ChangeDetectionStrategy, Component } from '@angular/core';

/** Every widget in every look and state. */
@Component({
  selector: 'gallery-page',
  template: '',
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class GalleryPageComponent {}
