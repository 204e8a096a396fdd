import { ChangeDetectionStrategy, Component, EventEmitter, Input, Output } from '@angular/core';
import type { NewCardDetails, PaymentCard } from '@core/services/money/payment.service';
import { CardRowComponent } from '../card-row/card-row.component';
import { NewCardFormComponent } from '../new-card-form/new-card-form.component';

/** The saved cards and the form for a new one, as parts of a page's column; without saved cards only the form. */
@Component({
  selector: 'card-chooser',
  templateUrl: './card-chooser.component.html',
  styles: ':host { display: contents } :host > * { flex: none }',
  imports: [CardRowComponent, NewCardFormComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class CardChooserComponent {
  @Input({ required: true }) cards: readonly PaymentCard[] = [];
  /** Of the form's button. */
  @Input({ required: true }) label = '';
  @Input() expiryLabel = '';
  @Input() chosen?: PaymentCard;
  /** A card typed earlier: the form opens with it. */
  @Input() details: NewCardDetails | null = null;
  @Input() takesExpired = true;
  @Output() readonly saved = new EventEmitter<PaymentCard>();
  @Output() readonly typed = new EventEmitter<NewCardDetails>();

  protected wantedTab?: 1 | 2;

  get tabSelect(): 1 | 2 {
    return this.cards.length ? (this.wantedTab ?? (this.details ? 2 : 1)) : 2;
  }

  selectTab(tab: 1 | 2): void {
    this.wantedTab = tab;
  }
}
