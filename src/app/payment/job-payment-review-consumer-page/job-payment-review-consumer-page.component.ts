/*
 * Shows a priced job, lets the consumer pick a billing address and a card, and sends the payment.
 * One `LiveContent` reads the job and hands it to `payment`, which calls back to show it, leave or
 * finish; the other reads the saved cards. Address and card are chosen on pages of their own, and
 * the choice comes back through fields of `PaymentService`: `choose` marks that such a page is
 * open, and `takeChoice` reads and clears the fields on the next entry. The same fields are
 * cleared when the page starts and ends, so that no choice passes to another visit.
 */
import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  OnDestroy,
  OnInit,
  ViewChild,
  ViewContainerRef,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { delay, from } from 'rxjs';
import { type Address, Job } from '@core/models';
import { JobService } from '@core/services/jobs/job.service';
import {
  type NewCardDetails,
  type PaymentBody,
  type PaymentCard,
  PaymentService,
} from '@core/services/money/payment.service';
import { LiveContent } from '@core/services/live/live-content';
import { SessionService } from '@core/services/session/session.service';
import { AppService } from '@core/services/ui/app.service';
import { ModalService } from '@core/services/ui/modal.service';
import { PageContext } from '@platform/page-stack';
import { painted } from '@platform/time';
import { scrollToField, warnField } from '@shared/field-warning/field-warning';
import { HBtnChatComponent } from '@shared/h-btn-chat/h-btn-chat.component';
import { HCheckBoxComponent } from '@shared/h-check-box/h-check-box.component';
import { JobAddressComponent } from '@shared/job/job-address/job-address.component';
import { consumerChatOpener } from '@shared/job/job-chat';
import { jobKind } from '@shared/job/job-kind';
import { PageFrame } from '@shared/page-frame';
import { HModalTermsConditionsComponent } from '../../legal/h-modal-terms-conditions/h-modal-terms-conditions.component';
import { AddressOptionComponent } from '../address-option/address-option.component';
import { CardRowComponent } from '../card-row/card-row.component';
import { Payment } from '../payment';
import { billingAddressesOf, newCardBody, savedCardBody, savedCardsReader, shownNewCard } from '../payment-cards';
import { JobChargesComponent } from './job-charges.component';

/** The first use of `Intl` takes longer than drawing the page, so the zone's name comes just after it. */
const ZONE_AFTER_MS = 150;

/** Where the consumer checks a priced job and pays it. */
@Component({
  selector: 'job-payment-review-consumer-page',
  templateUrl: './job-payment-review-consumer-page.component.html',
  styleUrl: './job-payment-review-consumer-page.component.scss',
  host: { class: 'scenery has-chat' },
  imports: [
    PageFrame,
    AddressOptionComponent,
    CardRowComponent,
    HBtnChatComponent,
    HCheckBoxComponent,
    HModalTermsConditionsComponent,
    JobAddressComponent,
    JobChargesComponent,
  ],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class JobPaymentReviewConsumerPageComponent implements OnInit, OnDestroy {
  selectJob?: Job;
  /** The card that is shown and charged; for a typed one `selectPayNewCard` has what is sent. */
  selectPaymentCards?: PaymentCard;
  /**
   * Null means that the card shown is a saved one, which is paid by its id. `takeChoice` must
   * change both fields together, or the page would show one card and charge another.
   */
  selectPayNewCard: NewCardDetails | null = null;
  selectBillingAddress?: Address = this.firstBillingAddress;
  /**
   * While this is true the job's own address is billed and `selectBillingAddress` isn't sent.
   */
  isUseBillingAddress = true;
  isIAgree = false;
  isGoToInfoPopap = false;

  protected readonly payment = new Payment({
    purpose: 'job',
    show: (job) => (this.selectJob = job),
    // The text '80' gives 80, and a job without a total gives NaN.
    total: () => Number(this.total),
    leave: () => this.goHome(),
    finish: ({ job }) => this.postAsseptPay(job),
  });
  /**
   * True until the cards have first been read, whether that works or fails.
   */
  protected isReadingCards = true;
  @ViewChild('terms') private readonly terms?: ElementRef<HTMLElement>;
  /** The first button that stands for something that is still to be chosen. */
  @ViewChild('missing', { read: ElementRef }) private readonly missing?: ElementRef<HTMLElement>;
  /**
   * May be undefined; then neither the job nor the cards are read.
   */
  private readonly uuid: string | undefined = this.page.params['uuidJob'];
  private readonly savedCards = new LiveContent({
    load: savedCardsReader(),
    // `??=` keeps a card that was chosen before the answer came. An empty list leaves the field
    // undefined, and `goPay` then asks for a payment method.
    show: ([first]) => {
      this.selectPaymentCards ??= first;
      this.isReadingCards = false;
    },
    // A card can still be chosen by hand.
    failed: () => (this.isReadingCards = false),
  });
  private readonly openChat = consumerChatOpener();
  private zoneNames?: Intl.DateTimeFormat;
  /** The page on top is the one that chooses address or card. */
  private isChoosing = false;

  private readonly live = new LiveContent({
    load: async (load) => {
      // The lock is looked at only after this wait, since a payment may have ended in the
      // meantime.
      await this.payment.atRest();
      // `undefined` makes `show` do nothing, so the job on the screen stays as it is.
      if (!this.uuid || this.payment.isLocked) return undefined;
      // An empty answer is turned into a rejection, so that it isn't mistaken for the `undefined`
      // above, which means there is nothing to do.
      const json = await load.call(() => this.jobService.jobGetDetail(this.uuid!));
      return json ? new Job(json) : Promise.reject();
    },
    show: (job, load) => job && this.payment.take(job, load),
    // A job already shown stays on the screen when a reading fails. Without one the page has
    // nothing to offer and goes back, but not before it is in view.
    failed: (load) => this.selectJob || load.whenInView(() => this.goPrev()),
    news: [this.payment.news, this.jobService.timelines.newsOf(this.uuid)],
  });

  constructor(
    protected readonly page: PageContext,
    private readonly jobService: JobService,
    private readonly appService: AppService,
    private readonly paymentService: PaymentService,
    private readonly sessionService: SessionService,
    private readonly modalService: ModalService,
    private readonly vcRef: ViewContainerRef,
  ) {
    // Entries that don't follow a choice come through here too; `takeChoice` tells them apart by
    // `isChoosing`.
    page.entered.pipe(takeUntilDestroyed()).subscribe(() => this.takeChoice());
    from(painted())
      .pipe(delay(ZONE_AFTER_MS), takeUntilDestroyed())
      .subscribe(() => (this.zoneNames = new Intl.DateTimeFormat('en-US', { timeZoneName: 'short' })));
  }

  /** As the back end sent it. */
  get total(): unknown {
    return this.selectJob?.paymentDetails?.['total'];
  }

  get isPayBtn(): boolean {
    // A missing or unreadable total becomes NaN, and NaN > 0 is false, so such a job counts as
    // having nothing to pay.
    return Number(this.total) > 0;
  }

  /**
   * The time belongs to the consumer's end of the trip: the start for a disposal, the end for a
   * delivery, and null for other kinds.
   */
  get startTime(): string | null | undefined {
    const job = this.selectJob;
    const { isDelivery, isDisposal } = jobKind(job);
    if (isDisposal) return job?.consumerStartpointTimePreferenceFormattedOne;
    return isDelivery ? job?.consumerEndpointTimePreferenceFormattedOne : null;
  }

  /** On the job's day: the clocks may change before it. */
  get timeZoneName(): string | undefined {
    const time = this.selectJob?.scheduledLocalTimeMoment;
    // Formatting gives a whole date such as '3/5/2031, EST', of which only the zone is wanted.
    // Until `zoneNames` is set, or when the job has no time, the result is undefined.
    const parts = time && this.zoneNames?.formatToParts(time);
    return parts?.find(({ type }) => type === 'timeZoneName')?.value;
  }

  private get firstBillingAddress(): Address | undefined {
    return billingAddressesOf(this.sessionService.currentUser)[0];
  }

  /**
   * With start point 1 and end point 2 a disposal gives 1 and any other kind 2. Undefined means
   * that there is nothing to bill to, and `goPay` then asks for an address.
   */
  private get billingAddressId(): Address['id'] {
    if (!this.isUseBillingAddress) return this.selectBillingAddress?.id;
    const job = this.selectJob;
    return (jobKind(job).isDisposal ? job?.startpointAddress : job?.endpointAddress)?.id;
  }

  ngOnInit(): void {
    // Comes first, so that a choice left in the shared service by an earlier page isn't taken for
    // one made here.
    this.paymentService.forgetChoices();
    if (!this.uuid) return;
    // A job from the list can be shown at once, before its reading has come back.
    this.selectJob = this.jobService.jobs.find((job) => job.uuid === this.uuid);
    // The list may be older than the price.
    void (this.selectJob ? this.live.reload() : this.live.refresh());
    // Runs beside the reading of the job; neither waits for the other.
    void this.savedCards.refresh({ loader: false });
  }

  /**
   * Drops a typed card from both places that may hold it, the service and this page.
   */
  ngOnDestroy(): void {
    this.paymentService.forgetChoices();
    this.selectPayNewCard = null;
  }

  /**
   * Does nothing while the page is held. `payment` leaves through `goHome` instead, which has no
   * such check.
   */
  goPrev(): void {
    if (!this.page.isHeld) this.goHome();
  }

  tabMessageBox(): void {
    if (this.selectJob) void this.openChat(this.selectJob);
  }

  chooseAddress(): void {
    void this.choose('pay-billing-address-page', this.selectBillingAddress?.id);
  }

  /**
   * Null is written too when the current card is a saved one, which clears an older typed card
   * from the service.
   */
  chooseCard(): void {
    // A typed card goes back into the form, so that a slip in it can be mended.
    this.paymentService.selectPayNewCard = this.selectPayNewCard;
    void this.choose('pay-card-page', this.selectPaymentCards?.id);
  }

  /**
   * Stops at the first thing missing, in the order terms, address, card. A saved card `c` and
   * address 2 give `{ pay_payment_token_id: 'c', billingAddressId: 2 }`; a typed card sends its
   * details in place of the id.
   */
  async goPay(): Promise<void> {
    if (!this.hasAgreed()) return;
    const { billingAddressId, selectPaymentCards: card, selectPayNewCard: typed } = this;
    if (!billingAddressId) return this.tellMissing('Billing address', 'Please enter billing address.');
    if (!card) return this.tellMissing('Payment method', 'Please select payment method.');
    await this.pay({ ...(typed ? newCardBody(typed) : savedCardBody(card)), billingAddressId });
  }

  /**
   * Needs neither card nor address; only the terms are checked.
   */
  async goProceed(): Promise<void> {
    if (this.hasAgreed()) await this.pay({ pay_100_discount: true });
  }

  private async pay(body: PaymentBody): Promise<void> {
    // Taken at the tap, so that `payment` gets the job the consumer was looking at, to compare
    // with a fresh reading.
    const job = this.selectJob;
    // A tap while a choosing page is opening is dropped, as the choice may still change what is to
    // be sent.
    if (job && !this.isChoosing) await this.payment.pay(() => ({ job, body }));
  }

  /**
   * Runs after the charge, so the typed card is no longer needed. It may be called again if
   * opening the timeline fails, and so relies on nothing but `job`.
   */
  private postAsseptPay(job: Job): Promise<void> {
    this.selectPayNewCard = null;
    return this.payment.openTimeline(job);
  }

  private goHome(): void {
    void this.appService.goRoute(['tab_home'], null, true);
  }

  private hasAgreed(): boolean {
    if (!this.isIAgree) void warnField(this.terms?.nativeElement, 'Please accept Terms and Conditions.');
    return this.isIAgree;
  }

  private async tellMissing(title: string, message: string): Promise<void> {
    // There may be no such button on the screen; the message is shown all the same.
    if (this.missing) scrollToField(this.missing.nativeElement);
    const context = { title, messages: [{ style: 'default' as const, message }], btnCancelColor: 'yellow' };
    // A modal that rejects has nothing to add here, and the rejection would otherwise go
    // unhandled.
    await this.modalService.showMessageModalNativeModal(this.vcRef, context).catch(() => {});
  }

  /**
   * An absent id goes into the route as the text 'null', as happens for a typed card, whose id is
   * null.
   */
  private async choose(path: string, id: PaymentCard['id'] | undefined): Promise<void> {
    if (this.isChoosing) return;
    this.isChoosing = true;
    // If this page is still in view, the other one didn't open and the flag is dropped, or payment
    // would stay blocked. `&&=` leaves it false when `takeChoice` has already reset it.
    await this.appService.goRoute([path, id ?? 'null']).finally(() => (this.isChoosing &&= !this.page.inView));
  }

  private takeChoice(): void {
    if (!this.isChoosing) return;
    this.isChoosing = false;
    // Copied before `forgetChoices` clears them. If none of the branches below applies, the
    // consumer came back without choosing and all stays as it was.
    const { selectPayBillingType, selectBillingAddress, selectPaySaveCard, selectPayNewCard } = this.paymentService;
    this.paymentService.forgetChoices();
    if (selectPayBillingType === 'address') {
      // Without a chosen address the user's first billing address is taken, and failing that the
      // one before stays.
      this.selectBillingAddress = selectBillingAddress ?? this.firstBillingAddress ?? this.selectBillingAddress;
    } else if (selectPaySaveCard) {
      this.selectPaymentCards = selectPaySaveCard;
      this.selectPayNewCard = null;
    } else if (selectPayNewCard) {
      // The masked card is for display; the full details are kept beside it for sending.
      this.selectPaymentCards = shownNewCard(selectPayNewCard, this.paymentService);
      this.selectPayNewCard = selectPayNewCard;
    }
  }
}
