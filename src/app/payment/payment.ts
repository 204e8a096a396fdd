import { DestroyRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter } from 'rxjs';
import { Job } from '@core/models';
import { JobService } from '@core/services/jobs/job.service';
import {
  type PaymentAnswer,
  type PaymentBody,
  type PaymentPurpose,
  PaymentService,
  type SentPayment,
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
type Finish = (paid: SentPayment) => unknown;

/** The one payment of a page, however often the user taps and whatever the line does. Make it in a field. */
export class Payment {
  private readonly page = inject(PageContext);
  private readonly owner = inject(DestroyRef);
  private readonly app = inject(AppService);
  private readonly http = inject(HttpService);
  private readonly jobService = inject(JobService);
  private readonly paymentService = inject(PaymentService);
  private readonly once = runOnce(inject(LoadingIndicatorService));

  /** News for the page: a short loss of the line takes the answer but not the socket, so nothing else reads the job. */
  readonly lineBack = this.app.envNetworkMonitoring.pipe(filter((connection) => connection !== 0));

  private running?: Promise<unknown>;
  private paid?: SentPayment;
  private isFinished = false;

  get isPaid(): boolean {
    return !!this.paid;
  }

  /** Nothing on the page may act. */
  get isLocked(): boolean {
    return this.page.isHeld || this.isFinished;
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

  /** For each reading of the job: goes on as after a success if a payment whose answer was missed has gone through. */
  catchUp(purpose: PaymentPurpose, job: Job, finish: Finish): void {
    if (this.paid || this.isLocked) return;
    // A job that is past its draft has been paid, if not from this phone or in this run of the app.
    const sent = purpose === 'job' ? [{ purpose, job }] : this.sentBefore({ purpose, job });
    if (this.takePaid(sent, job)) void this.run(() => null, finish);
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
    const order = this.paid ? null : await prepare();
    if (!(order || this.paid) || this.owner.destroyed) return undefined;
    let outcome: Outcome = 'paid';
    await this.once(async () => {
      if (order) outcome = await this.lookUp(order);
      if (order && outcome === 'declined' && !this.owner.destroyed) outcome = await this.charge(order);
      if (!this.paid || this.owner.destroyed) return;
      await finish(this.paid);
      // A job and its tip are paid once, but more services may come.
      if (this.paid.purpose === 'tipAddons') {
        for (const sent of this.sentBefore(this.paid)) this.paymentService.sentPayments.delete(sent);
      }
      this.isFinished = true;
    });
    return outcome;
  }

  private async charge(order: Order): Promise<Outcome> {
    const { purpose, job, body } = order;
    let isTold = false;
    const request = this.send(order).catch((error) => {
      // The client is silent about "too many requests", which like a server error comes without a record.
      isTold = !!error || this.app.isOpenWarning5xEerror || this.http.isShowError;
      return null;
    });
    const sent: SentPayment = { purpose, job, jobAddonIds: body.jobAddonIds, tipsAmount: body.tipsAmount };
    sent.ended = request.then((answer) => {
      sent.isPaid = answer?.result === 'success';
      if (answer?.result && !sent.isPaid) this.paymentService.sentPayments.delete(sent);
    });
    this.paymentService.sentPayments.add(sent);
    await sent.ended;
    if (this.takePaid([sent])) return 'paid';
    if (this.owner.destroyed) return 'unknown';
    const answer = await request;
    const outcome = answer?.result ? 'declined' : await this.lookUp(order, { isQuiet: true });
    if (outcome !== 'paid' && !isTold) new FeedbackNotifier().error({ message: refusalText(answer) });
    return outcome;
  }

  private send({ purpose, job, body }: Order): Promise<PaymentAnswer | null> {
    if (purpose === 'tipPay') return this.paymentService.sendPaymentDriverTipRequest(body, job.uuid);
    if (purpose === 'tipAddons') return this.paymentService.sendPaymentAddonIdsRequest(body, job.uuid);
    return this.paymentService.sendPaymentRequest(body, job.uuid);
  }

  /** Asks the job what has become of the payments that got no answer. Declined: none has gone through. */
  private async lookUp(order: Order, { isQuiet = false } = {}): Promise<Outcome> {
    await Promise.all(this.sentBefore(order).map(({ ended }) => ended));
    const sent = this.sentBefore(order);
    if (!sent.length) return 'declined';
    if (this.takePaid(sent)) return 'paid';
    const read = () => this.jobService.jobGetDetail(order.job.uuid);
    const json = await (isQuiet ? this.http.quietly(read) : read()).catch(() => null);
    if (!json) return 'unknown';
    return this.takePaid(sent, new Job(json)) ? 'paid' : 'declined';
  }

  /** The newest first. */
  private sentBefore({ purpose, job }: Pick<Order, 'purpose' | 'job'>): SentPayment[] {
    const all = [...this.paymentService.sentPayments];
    return all.filter((sent) => sent.purpose === purpose && sent.job.uuid === job.uuid).reverse();
  }

  private takePaid(sent: SentPayment[], job?: Job): boolean {
    this.paid = sent.find((one) => one.isPaid || (job && showsPaid(job, one)));
    return !!this.paid;
  }
}

function showsPaid(job: Job, sent: SentPayment): boolean {
  const hasTip = ({ paymentDetails }: Job) => Number(paymentDetails?.['tips']) > 0;
  const isPaid = (id: number) => job.paymentDetails?.jobAddons?.some((line) => line.jobAddonId === id && line.isPaid);
  if (sent.purpose === 'tipPay') return hasTip(job) && !hasTip(sent.job);
  if (sent.purpose === 'tipAddons') return (sent.jobAddonIds ?? []).every(isPaid);
  return !!job.status && job.status.name !== 'draft';
}

function refusalText(answer: PaymentAnswer | null): string {
  const message = answer?.result === 'error' ? answer.message : undefined;
  return (typeof message === 'string' ? message : message?.error) || 'Payment error!';
}
