import { ChangeDetectionStrategy, Component, Input } from '@angular/core';

/** The look of the control that enters and leaves full screen. */
@Component({
  // eslint-disable-next-line @angular-eslint/component-selector -- a real button
  selector: 'button[size-button]',
  template: `<img
    src="assets/img/map/map_{{ isFull ? 'collapse' : 'expand' }}_button.svg"
    width="36"
    height="36"
    alt=""
  />`,
  styles: 'img { filter: drop-shadow(0 1px 3px rgb(16 24 32 / 30%)); }',
  host: { type: 'button', '[attr.aria-label]': "isFull ? 'Leave full screen' : 'Full screen'" },
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class SizeButtonComponent {
  @Input() isFull = false;
}
