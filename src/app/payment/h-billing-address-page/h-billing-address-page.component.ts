/*
 * Offers either billing addresses or cards, depending on the page's `type`, and hands the pick
 * over through fields of `PaymentService`. Addresses come from the session's user, while cards are
 * read from the back end and only when the page is about cards. Each way out goes through `leave`,
 * which writes the choice before it goes back, so the page below finds it in place.
 */
import { ChangeDetectionStrategy, Component, OnInit } from '@angular/core';
import type { Address } from '@core/models';
import { type NewCardDetails, type PaymentCard, PaymentService } from '@core/services/money/payment.service';
import { LiveContent } from '@core/services/live/live-content';
import { SessionService } from '@core/services/session/session.service';
import { AppService } from '@core/services/ui/app.service';
import { PageContext } from '@platform/page-stack';
import { PageFrame } from '@shared/page-frame';
import { AddressOptionComponent } from '../address-option/address-option.component';
import { CardChooserComponent } from '../card-chooser/card-chooser.component';
import { billingAddressesOf, savedCardsReader } from '../payment-cards';

/**
 * Partial, because `leave` copies only the named fields: picking an address leaves the card fields
 * as they were, and the reverse.
 */
type Choice = Partial<Pick<PaymentService, 'selectBillingAddress' | 'selectPaySaveCard' | 'selectPayNewCard'>>;

/** Chooses the billing address or the card for review and pay, and leaves the choice in `PaymentService`. */
@Component({
  selector: 'h-billing-address-page',
  templateUrl: './h-billing-address-page.component.html',
  styles: `
    .prompt {
      font-size: var(--text-20);
      line-height: 1.2;
      text-align: center;
      text-wrap: balance;
    }
  `,
  imports: [PageFrame, AddressOptionComponent, CardChooserComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class HBillingAddressPageComponent implements OnInit {
  /**
   * Any value but 'card', a missing one included, makes this the address page.
   */
  readonly typePage = this.page.data['type'] === 'card' ? 'card' : 'address';
  readonly titlePage = this.typePage === 'card' ? 'payment method' : 'billing address';
  /** Nothing while they are read, so that the form doesn't flash up before the list. */
  cards?: PaymentCard[];

  protected readonly typedCard = this.paymentService.selectPayNewCard;
  private readonly selectId = this.page.params['id'];
  private readonly savedCards =
    this.typePage === 'card'
      ? new LiveContent({
          load: savedCardsReader(),
          show: (cards) => (this.cards = cards),
          // Only a list that was never read becomes empty, which leaves just the new card form;
          // after a later failure the cards already shown stay.
          failed: () => (this.cards ??= []),
        })
      : undefined;
  /** A second tap would close the page below as well. */
  private isLeaving = false;

  constructor(
    private readonly page: PageContext,
    private readonly appService: AppService,
    private readonly sessionService: SessionService,
    private readonly paymentService: PaymentService,
  ) {
    page.holdsWork = () => true;
  }

  /**
   * Read from the session at each access, so an address that is added meanwhile shows up as soon
   * as the user has it.
   */
  get addresses(): Address[] {
    return billingAddressesOf(this.sessionService.currentUser);
  }

  get chosenCard(): PaymentCard | undefined {
    return this.cards?.find((card) => this.isChosen(card));
  }

  ngOnInit(): void {
    this.paymentService.selectPayBillingType = this.typePage;
    void this.savedCards?.refresh();
  }

  /**
   * The route gives text, so the id is compared as text: 7 matches '7'. An entry without an id is
   * never chosen, even if the route has none either.
   */
  isChosen({ id }: Address | PaymentCard): boolean {
    return !!id && String(id) === this.selectId;
  }

  selectedBillingAddress(address: Address): void {
    this.leave({ selectBillingAddress: address });
  }

  /**
   * A saved card and a typed one exclude each other, so each choice clears the other field.
   */
  onTapPayCard(card: PaymentCard): void {
    this.leave({ selectPaySaveCard: card, selectPayNewCard: null });
  }

  goPayValuesCard(details: NewCardDetails): void {
    this.leave({ selectPaySaveCard: null, selectPayNewCard: details });
  }

  /**
   * Going back without a pick clears address and card alike, whichever of the two this page shows.
   */
  goPrev(): void {
    this.leave({ selectBillingAddress: null, selectPaySaveCard: null, selectPayNewCard: null });
  }

  addAddress(): void {
    void this.page.hold(() => this.appService.goRoute(['consumer_edit_address']));
  }

  private leave(choice: Choice): void {
    // The first choice wins. While the page is held, as `addAddress` does for the address form,
    // nothing can be chosen either.
    if (this.isLeaving || this.page.isHeld) return;
    this.isLeaving = true;
    Object.assign(this.paymentService, choice);
    this.appService.goBack();
  }
}
