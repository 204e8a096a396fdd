import { EventEmitter, Injectable } from '@angular/core';
import { EnvironmentManagerService } from '../../environment/environment-manager.service';
import type { Address, Coupon, EstimateRequest, PriceEstimate } from '../../models';
import { type CardType, cardTypeOf } from './card-types';
import { HttpService } from '../session/http.service';
import { JobService } from '../jobs/job.service';
import { PaidServices } from './paid-services';
import { estimateBody, estimateRequest } from '../jobs/price-estimate';
import { type PaymentPurpose, SentPayments } from './sent-payments';
import { SessionService } from '../session/session.service';

export interface CardBrandIcon {
  name: string;
  icon: string;
}

/** A saved card, or a typed one without `id`, as the screens show it. */
export interface PaymentCard {
  id: string | number | null;
  cardNumber: string;
  /** "MM/YY" */
  expiryDate: string | null;
  isExpired: boolean;
  pay_cc_numberIcon: string | null;
}

/** The values of the new-card form. */
export interface NewCardDetails {
  pay_cc_number: string;
  pay_cc_name_on_card: string;
  pay_cc_exp_month_year: string;
  pay_cc_exp_month: string;
  pay_cc_exp_year: string;
  pay_cvv: string;
  save_the_card: boolean;
}

export type PaymentBody = { billingAddressId?: Address['id']; tipsAmount?: number; jobAddonIds?: number[] } & (
  | {
      pay_cc_exp_month: number;
      pay_cc_exp_year: number;
      pay_cc_name_on_card: string;
      pay_cc_number: string;
      pay_cvv: string;
      pay_remember_card: boolean;
    }
  | { pay_payment_token_id: PaymentCard['id'] }
  | { pay_100_discount: true }
);

/** Any result but "success" and "error" means that the card was declined. */
export interface PaymentAnswer {
  result: string;
  message?: string | { error?: string };
}

const icons = 'assets/img/payment-icons-master/';

export const cardBrandIcons: readonly CardBrandIcon[] = [
  { name: 'Mastercard', icon: `${icons}mastercard.svg` },
  { name: 'Maestro', icon: `${icons}maestro.svg` },
  { name: 'Visa', icon: `${icons}visa.svg` },
  { name: 'American Express', icon: `${icons}amex.svg` },
  { name: 'Discover', icon: `${icons}discover.svg` },
];

/** Price estimates and payments, and what the payment screens hand to one another. */
@Injectable({ providedIn: 'root' })
export class PaymentService {
  readonly envPayTip = new EventEmitter<boolean>();
  readonly envPayAddons = new EventEmitter<void>();
  readonly envPayAddonsNUll = new EventEmitter<void>();

  /** What the payment screen pays next: the job, a tip or added services. */
  payType: PaymentPurpose = 'job';
  tipMoneyValues = 0;
  addnosMoneyValues = 0;
  isPayTip = false;
  selectBillingAddress: Address | null = null;
  selectPaySaveCard: PaymentCard | null = null;
  selectPayNewCard: NewCardDetails | null = null;
  selectPayBillingType: 'address' | 'card' = 'address';

  constructor(
    readonly http: HttpService,
    readonly envService: EnvironmentManagerService,
    readonly jobService: JobService,
    private readonly sentPayments: SentPayments,
    sessionService: SessionService,
    // Only to be there: it hears of paid services by itself.
    _paidServices: PaidServices,
  ) {
    sessionService.envSessionWiped.subscribe(() => this.forgetUser());
    // However a tip or extra-service payment ends, the next payment is for a job again.
    this.envPayTip.subscribe(() => (this.payType = 'job'));
    this.envPayAddons.subscribe(() => (this.payType = 'job'));
    this.envPayAddonsNUll.subscribe(() => (this.payType = 'job'));
  }

  sendPaymentRequest(body: PaymentBody, jobUuid: string): Promise<PaymentAnswer | null> {
    return this.pay('job', jobUuid, body);
  }

  sendPaymentDriverTipRequest(body: PaymentBody, jobUuid: string): Promise<PaymentAnswer | null> {
    return this.pay('tipPay', jobUuid, body);
  }

  /** The body names the kinds of the services, `lineIds` their lines. */
  sendPaymentAddonIdsRequest(body: PaymentBody, jobUuid: string, lineIds?: number[]): Promise<PaymentAnswer | null> {
    return this.pay('tipAddons', jobUuid, body, lineIds);
  }

  goGetPriceEstimate(request: EstimateRequest): Promise<PriceEstimate> {
    return this.http.post(`${this.envService.env.apiUrl}jobs/${request.type}/estimate`, estimateBody(request));
  }

  existCoupon(code: string | number): Promise<Coupon> {
    const segment = encodeURIComponent(String(code).trim());
    return this.http.get(`${this.envService.env.apiUrl}auth-consumer/exist-coupon/${segment}`);
  }

  /** The price of the job being created; rejects without a reason, since the failure has been shown. */
  async goPay(): Promise<PriceEstimate> {
    try {
      const estimate = await this.goGetPriceEstimate(estimateRequest(this.jobService, this.envService.jobTypes));
      this.jobService.selectJobForm.controls.priceEstimate.setValue(estimate);
      return estimate;
    } catch {
      return Promise.reject();
    }
  }

  /** The number of bags or donated things of the job being created. */
  bagCount(jobTypeValue: string): number {
    const { selectItemsFormDebris, selectItemsFormDonation } = this.jobService;
    const items = { waste: selectItemsFormDebris, donation: selectItemsFormDonation }[jobTypeValue] ?? [];
    return items.reduce((sum, item) => sum + Number(item.quantity), 0);
  }

  /** The brand of a card number, also while it is being typed. */
  getTypePaymentCard(cardNumber: string | number | null): { card: CardType; icon: string | null } | null {
    const card = cardTypeOf(cardNumber);
    return card && { card, icon: cardBrandIcons.find(({ name }) => name === card.name)?.icon ?? null };
  }

  /** A choice belongs to one payment; a typed card must not outlive it. */
  forgetChoices(): void {
    this.selectBillingAddress = null;
    this.selectPaySaveCard = null;
    this.selectPayNewCard = null;
  }

  private async pay(
    purpose: PaymentPurpose,
    jobUuid: string,
    body: PaymentBody,
    lineIds?: number[],
  ): Promise<PaymentAnswer | null> {
    const kind = { job: '', tipPay: '/driver-tips', tipAddons: '/addons' }[purpose];
    const url = `${this.envService.env.apiUrl}transactions/job/${encodeURIComponent(jobUuid)}${kind}`;
    const { jobAddonIds, tipsAmount: amount } = body;
    const answer = await this.sentPayments.send<PaymentAnswer | null>(
      { purpose, jobUuid, jobAddonIds, lineIds, amount },
      url,
      body,
    );
    if (answer?.result === 'success') this.selectPayNewCard = null;
    return answer;
  }

  private forgetUser(): void {
    this.payType = 'job';
    this.tipMoneyValues = 0;
    this.addnosMoneyValues = 0;
    this.isPayTip = false;
    this.forgetChoices();
    this.selectPayBillingType = 'address';
  }
}
