import { ChangeDetectionStrategy, Component, Input } from '@angular/core';
import type { Address } from '@core/models';

/** A billing address that can be tapped: its ZIP code over its one line. */
@Component({
  selector: 'button[address-option]',
  template: '<span class="zip">{{ zipLabel }}{{ address.zipcode }}</span> {{ address.asInline }}',
  styles: `
    :host {
      width: 100%;
      text-align: center;
    }
    .zip {
      display: block;
      font-size: var(--text-20);
    }
  `,
  host: { class: 'card option', type: 'button' },
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class AddressOptionComponent {
  @Input({ required: true }) address!: Address;
  @Input({ required: true }) zipLabel = '';
}
