import { ChangeDetectionStrategy, Component, Input } from '@angular/core';
import type { PaymentCard } from '@core/services/money/payment.service';

/** A card's brand, number and expiry, on a button or a block. Its content stands below them. */
@Component({
  selector: '[card-row]',
  template: `
    @if (card.pay_cc_numberIcon) {
      <img loading="lazy" [src]="card.pay_cc_numberIcon" alt="" />
    }
    <span class="words">
      {{ card.cardNumber }}<br />
      <span [class.is-expired]="card.isExpired">{{ expiryLabel }}{{ card.expiryDate }}</span>
      @if (card.isExpired) {
        <span class="visually-hidden">, expired</span>
      }
    </span>
    <ng-content />
  `,
  styleUrl: './card-row.component.scss',
  host: { class: 'card option' },
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class CardRowComponent {
  @Input({ required: true }) card!: PaymentCard;
  @Input() expiryLabel = '';
}
