import { ChangeDetectionStrategy, Component } from '@angular/core';

/** A picker that a screen places over itself: `envOpenSelectedModal` shows it, `envCloseSelectedModal` answers. */
@Component({
  selector: 'h-selected-modal',
  template: '',
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class HSelectedModalComponent {}
