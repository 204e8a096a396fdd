/*
 * Charges a saved or a newly typed card for one of three purposes, which `PaymentService` holds
 * when the page is created. The job is read live and passes through `payment`, which calls `take`
 * to set the job and the sum on the screen. Both kinds of card end in `payWith`, which asks for a
 * billing address and builds the request. The outcome comes back through `finish` or `leave`, and
 * events tell the page that opened this one.
 */
import { ChangeDetectionStrategy, Component, OnDestroy, OnInit, ViewContainerRef } from '@angular/core';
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
import { HBtnChatComponent } from '@shared/h-btn-chat/h-btn-chat.component';
import { DollarsPipe } from '@shared/job/dollars';
import { consumerChatOpener } from '@shared/job/job-chat';
import { PageFrame } from '@shared/page-frame';
import { CardChooserComponent } from '../card-chooser/card-chooser.component';
import { PageExit } from '@shared/page-exit';
import { type Paid, Payment } from '../payment';
import { billingAddressesOf, newCardBody, savedCardBody, savedCardsReader } from '../payment-cards';
import { servicesDue } from '../dues';

/** Takes one card payment for a job: its tip, its extra services or its total. */
@Component({
  selector: 'job-payment-consumer-page',
  templateUrl: './job-payment-consumer-page.component.html',
  styleUrl: './job-payment-consumer-page.component.scss',
  host: { class: 'scenery has-chat' },
  imports: [PageFrame, CardChooserComponent, DollarsPipe, HBtnChatComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class JobPaymentConsumerPageComponent implements OnInit, OnDestroy {
  selectJob?: Job;
  /**
   * Dollars. It is 0 until the first job is taken, and also when the sum is missing or isn't a
   * number.
   */
  totalToPay = 0;
  /** Nothing until the list has answered, so that the form doesn't show and then make way for it. */
  paymentCards?: PaymentCard[];

  // Taken now: the service forgets its purpose with the first event.
  private readonly purpose = this.paymentService.payType;
  /**
   * `wasCalledOff` counts as set for any text in the query that isn't empty. It matters for tips:
   * `isDue` accepts a called-off job only for a tip with this flag.
   */
  protected readonly payment = new Payment({
    purpose: this.purpose,
    wasCalledOff: !!this.page.query['wasCalledOff'],
    show: (job) => this.take(job),
    // A function, because each job that is taken can change the sum.
    total: () => this.totalToPay,
    leave: () => this.leave(),
    finish: (paid) => this.postAsseptPay(paid),
  });
  /**
   * Read once, so the sum shown and the amount sent are the same even if the service's value
   * changes.
   */
  private readonly tip = this.paymentService.tipMoneyValues;
  private readonly exit = new PageExit();
  private readonly cards = new LiveContent({
    load: savedCardsReader(),
    show: (cards) => (this.paymentCards = cards),
    // Until it comes, a new card can be typed.
    failed: () => (this.paymentCards ??= []),
  });
  private readonly openChat = consumerChatOpener();
  private readonly live = new LiveContent({
    load: async () => {
      const json = await this.jobService.jobGetDetail(this.page.params['uuidJob']);
      // From the tap to the outcome, the sum on the screen is the one that is charged.
      await this.payment.atRest();
      return json;
    },
    // An answer that arrives while the page closes is dropped. Otherwise the payment gets the job
    // first, and the screen changes only through its `show`.
    show: (json, load) => json && !this.exit.isClosing && this.payment.take(new Job(json), load),
    news: [this.payment.news, this.jobService.timelines.newsOf(this.page.params['uuidJob'])],
  });

  constructor(
    private readonly page: PageContext,
    private readonly paymentService: PaymentService,
    private readonly jobService: JobService,
    private readonly sessionService: SessionService,
    private readonly modalService: ModalService,
    private readonly appService: AppService,
    private readonly vcRef: ViewContainerRef,
  ) {}

  /**
   * The two reads don't wait for each other, so slow or failing cards don't hold up the job.
   */
  ngOnInit(): void {
    void this.live.refresh();
    void this.cards.refresh();
  }

  ngOnDestroy(): void {
    // Resets the shared purpose, so that the next payment page doesn't inherit a tip or services;
    // 'job' is the default.
    this.paymentService.payType = 'job';
  }

  goPayCard(card: PaymentCard): Promise<void> {
    return this.payWith(savedCardBody(card));
  }

  goPayValuesCard(details: NewCardDetails): Promise<void> {
    return this.payWith(newCardBody(details));
  }

  tabMessageBox(): void {
    if (this.selectJob) void this.openChat(this.selectJob);
  }

  goPrev(): void {
    // While the payment is locked, going back has no effect and no event is sent.
    if (this.payment.isLocked) return;
    // Tells the listeners that no tip was paid. The check on `isClosing` keeps a second tap from
    // telling them again, or from contradicting a tip that was just paid.
    if (this.purpose === 'tipPay' && !this.exit.isClosing) this.paymentService.envPayTip.emit(false);
    this.exit.dismiss();
  }

  private take(job: Job): void {
    this.selectJob = job;
    // Services are summed from the job after a percentage coupon: one line of $20.00 with 10% off
    // gives 2000 * 90 / 100 = 1800 cents, so 18.
    const totals = { tipPay: this.tip, tipAddons: servicesDue(job).total, job: job.paymentDetails?.total };
    this.totalToPay = Number(totals[this.purpose]) || 0;
  }

  private leave(): void {
    // The services page listens to this event and closes itself as well, as there is nothing left
    // to ask there.
    if (this.purpose === 'tipAddons') this.paymentService.envPayAddonsNUll.emit();
    this.exit.close();
  }

  private async payWith(card: PaymentBody): Promise<void> {
    const { selectJob: job, purpose } = this;
    if (!job) return;
    // The kinds are taken from the same job as the sum on the screen, so what is sent matches what
    // was shown.
    const due = { tipPay: { tipsAmount: this.tip }, tipAddons: { jobAddonIds: servicesDue(job).jobAddonIds }, job: {} };
    // The address is asked for inside the payment's callback. Without one the callback yields no
    // request, so there is nothing to charge.
    await this.payment.pay(async () => {
      const address = await this.checkBillingAddress();
      return address && { job, body: { ...card, ...due[purpose], billingAddressId: address.id } };
    });
  }

  /**
   * A dialog that fails or is rejected counts as no address. For 'edit_address' the address page
   * is opened first, and the result is still whatever the dialog gave as `data`.
   */
  private async checkBillingAddress(): Promise<Address | null | undefined> {
    const options = billingAddressesOf(this.sessionService.currentUser);
    const result = await this.modalService.openSelectBillingAddress(this.vcRef, { options }).catch(() => undefined);
    if (result?.cmd === 'edit_address') await this.appService.goRoute(['consumer_edit_address']);
    return result?.data;
  }

  private async postAsseptPay({ job, amount }: Paid): Promise<void> {
    // A paid job moves on to its timeline, without an event and without closing through `exit`.
    if (this.purpose === 'job') return this.payment.openTimeline(job);
    if (this.purpose === 'tipPay') {
      // It may be another tip than the chosen one, which was there before.
      this.paymentService.tipMoneyValues = amount ?? this.tip;
      // Both tip fields are set before the event, so that listeners already find the amount and
      // the flag.
      this.paymentService.isPayTip = true;
      this.paymentService.envPayTip.emit(true);
    } else {
      this.paymentService.envPayAddons.emit();
    }
    this.exit.close();
  }
}
