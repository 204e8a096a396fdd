/*
 * Reads the saved cards and removes one at a time after the user has confirmed it. The list flows
 * from the saved-cards reader through the live content into `paymentCards`, which a deletion also
 * changes directly. Each deletion asks first, then calls the back end, then drops the card locally
 * and reads the list again, in that order.
 */
import { ChangeDetectionStrategy, Component, OnInit, ViewContainerRef } from '@angular/core';
import type { PaymentCard } from '@core/services/money/payment.service';
import { LiveContent } from '@core/services/live/live-content';
import { UserService } from '@core/services/session/user.service';
import { AppService } from '@core/services/ui/app.service';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { runOnce } from '@core/services/ui/run-once';
import { confirm } from '@shared/confirm/confirm';
import { PageFrame } from '@shared/page-frame';
import { CardRowComponent } from '../card-row/card-row.component';
import { savedCardsReader } from '../payment-cards';

/** Lists and deletes saved cards. Only a payment adds one. */
@Component({
  selector: 'credit-card-page',
  templateUrl: './credit-card-page.component.html',
  styles: `
    section {
      padding-block: 16px;
    }
    .delete {
      display: flex;
      justify-content: center;
      width: 100%;
    }
    .empty {
      font: bold var(--text-20) / 1.2 var(--font-bold);
    }
  `,
  host: { class: 'scenery' },
  imports: [PageFrame, CardRowComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class CreditCardPageComponent implements OnInit {
  readonly titlePage = 'Delete card';
  /** Nothing until the list has answered. */
  paymentCards?: PaymentCard[];

  private readonly live = new LiveContent({
    load: savedCardsReader(),
    show: (cards) => (this.paymentCards = cards),
  });
  private readonly once = runOnce(this.loadingIndicatorService);

  /**
   * The field initialisers above already use `loadingIndicatorService`, so these parameter
   * properties must be assigned before the initialisers run; native class field order would break
   * that.
   */
  constructor(
    private readonly loadingIndicatorService: LoadingIndicatorService,
    private readonly appService: AppService,
    private readonly userService: UserService,
    private readonly vcRef: ViewContainerRef,
  ) {}

  ngOnInit(): void {
    void this.live.refresh();
  }

  goPrev(): void {
    this.appService.goBack();
  }

  async onRemoveCard(card: PaymentCard): Promise<void> {
    const isSure = await confirm(this.vcRef, {
      title: 'Delete card',
      type: 'ok&cancel',
      typeColor: 'okWar',
      okLabelBtn: 'YES DELETE',
      messages: ['Do you want to delete card', card.cardNumber].map((message) => ({ style: 'default', message })),
    });
    // Anything but a yes ends here, before the loading indicator or the back end is involved.
    if (!isSure) return;
    await this.once(async () => {
      // If this call fails, the lines below don't run, so the card stays in the list, as it still
      // exists.
      await this.userService.deletePaymentCards(card.id!);
      // It is gone also if the list can't be read again.
      this.paymentCards = this.paymentCards?.filter(({ id }) => id !== card.id);
      // Awaited inside the same run, so the deletion counts as finished only after the list has
      // been read again.
      await this.live.refresh();
    });
  }
}
