import { DestroyRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Job } from '@core/models';
import { JobService } from '@core/services/jobs/job.service';
import {
  type PaymentAnswer,
  type PaymentBody,
  type PaymentPurpose,
  PaymentService,
} from '@core/services/jobs/payment.service';
import { HttpService } from '@core/services/session/http.service';
import { AppService } from '@core/services/ui/app.service';
import { FeedbackNotifier } from '@core/services/ui/feedback-notifier';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { runOnce } from '@core/services/ui/run-once';
import { PageContext } from '@platform/page-stack';

export interface Order {
  purpose: PaymentPurpose;
  /** As it stood before the payment. */
  job: Job;
  body: PaymentBody;
}

/** Unknown: neither the payment nor the read of the job after it was answered. */
export type Outcome = 'paid' | 'declined' | 'unknown';

type Prepare = () => Order | null | undefined | Promise<Order | null | undefined>;
type Finish = (order: Order) => unknown;

/** The one payment of a page, however often the user taps and whatever the line does. Make it in a field. */
export class Payment {
  private readonly page = inject(PageContext);
  private readonly owner = inject(DestroyRef);
  private readonly app = inject(AppService);
  private readonly http = inject(HttpService);
  private readonly jobService = inject(JobService);
  private readonly paymentService = inject(PaymentService);
  private readonly once = runOnce(inject(LoadingIndicatorService));

  private running?: Promise<unknown>;
  /** It may go through even after a read that found it unpaid, so every later try looks first. */
  private unanswered?: Order;
  private paid?: Order;
  private isFinished = false;

  get isRunning(): boolean {
    return !!this.running;
  }

  get isPaid(): boolean {
    return !!this.paid;
  }

  /** Nothing on the page may act. */
  get isLocked(): boolean {
    return this.isRunning || this.isFinished;
  }

  /**
   * Holds the page from the tap to the outcome. `prepare` may ask in a dialog, and stops by giving no order. `finish`
   * follows the charge behind the loader; if it fails, the next run repeats only that.
   */
  async run(prepare: Prepare, finish: Finish): Promise<Outcome | undefined> {
    if (this.isLocked) return undefined;
    const attempt = this.page.hold(() => this.attempt(prepare, finish));
    return (this.running = attempt.finally(() => (this.running = undefined)));
  }

  /** Resolves once no payment runs. */
  async atRest(): Promise<void> {
    while (this.running) await this.running.catch(() => {});
  }

  /** After a paid job. Its page has nothing left to offer, and leads home whenever it would be seen again. */
  async openTimeline(job: Job): Promise<void> {
    const goHome = () => this.app.goRoute(['tab_home'], null, true);
    this.page.entered.pipe(takeUntilDestroyed(this.owner)).subscribe(goHome);
    await this.jobService.goRouteJobTimelineConsumerPage(job, () => this.page.inView).catch(() => {});
    if (this.page.inView) await goHome();
  }

  private async attempt(prepare: Prepare, finish: Finish): Promise<Outcome | undefined> {
    const { unanswered } = this;
    if (unanswered && !this.paid) {
      const outcome = await this.once(() => this.lookUp(unanswered));
      if (outcome !== 'paid' && outcome !== 'declined') return 'unknown';
    }
    const order = this.paid ?? (await prepare());
    if (!order || this.owner.destroyed) return undefined;
    let outcome: Outcome = 'paid';
    await this.once(async () => {
      if (!this.paid) outcome = await this.charge(order);
      if (!this.paid || this.owner.destroyed) return;
      await finish(order);
      this.isFinished = true;
    });
    return outcome;
  }

  private async charge(order: Order): Promise<Outcome> {
    let isTold = false;
    const answer = await this.send(order).catch((error) => {
      // The client is silent about "too many requests", which like a server error comes without a record.
      isTold = !!error || this.app.isOpenWarning5xEerror || this.http.isShowError;
      return null;
    });
    if (this.owner.destroyed) return answer?.result === 'success' ? 'paid' : 'unknown';
    let outcome: Outcome = 'declined';
    if (answer?.result === 'success') {
      this.paid = order;
      outcome = 'paid';
    } else if (!answer?.result) {
      this.unanswered = order;
      outcome = await this.http.quietly(() => this.lookUp(order));
    }
    if (outcome !== 'paid' && !isTold) new FeedbackNotifier().error({ message: refusalText(answer) });
    return outcome;
  }

  private send({ purpose, job, body }: Order): Promise<PaymentAnswer | null> {
    if (purpose === 'tipPay') return this.paymentService.sendPaymentDriverTipRequest(body, job.uuid);
    if (purpose === 'tipAddons') return this.paymentService.sendPaymentAddonIdsRequest(body, job.uuid);
    return this.paymentService.sendPaymentRequest(body, job.uuid);
  }

  /** Asks the job what has become of a payment that got no answer. */
  private async lookUp(order: Order): Promise<Outcome> {
    const json = await this.jobService.jobGetDetail(order.job.uuid).catch(() => null);
    if (!json) return 'unknown';
    if (!showsPaid(new Job(json), order)) return 'declined';
    this.paid = order;
    return 'paid';
  }
}

function showsPaid(job: Job, order: Order): boolean {
  const hasTip = ({ paymentDetails }: Job) => Number(paymentDetails?.['tips']) > 0;
  const isPaid = (id: number) => job.paymentDetails?.jobAddons?.some((line) => line.jobAddonId === id && line.isPaid);
  if (order.purpose === 'tipPay') return hasTip(job) && !hasTip(order.job);
  if (order.purpose === 'tipAddons') return (order.body.jobAddonIds ?? []).every(isPaid);
  return !!job.status && job.status.name !== 'draft';
}

function refusalText(answer: PaymentAnswer | null): string {
  const message = answer?.result === 'error' ? answer.message : undefined;
  return (typeof message === 'string' ? message : message?.error) || 'Payment error!';
}
