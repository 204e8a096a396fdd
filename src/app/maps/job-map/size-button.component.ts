import { ChangeDetectionStrategy, Component, Input } from '@angular/core';

/** The look of the control that enters and leaves full screen. */
@Component({
  selector: 'button[size-button]',
  template: `<img
    loading="lazy"
    src="assets/img/map/map_{{ isFull ? 'collapse' : 'expand' }}_button.svg"
    width="36"
    height="36"
    alt=""
  />`,
  styles: 'img { filter: drop-shadow(0 1px 3px rgb(16 24 32 / 30%)); }',
  host: { type: 'button' },
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class SizeButtonComponent {
  @Input() isFull = false;
}
