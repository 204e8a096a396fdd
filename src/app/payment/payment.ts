import { DestroyRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter, merge } from 'rxjs';
import { Job } from '@core/models';
import { JobService } from '@core/services/jobs/job.service';
import { type PaymentAnswer, type PaymentBody, PaymentService } from '@core/services/money/payment.service';
import { type PaymentPurpose, type SentPayment, SentPayments } from '@core/services/money/sent-payments';
import type { LiveLoad } from '@core/services/live/live-content';
import { HttpService } from '@core/services/session/http.service';
import { SessionService } from '@core/services/session/session.service';
import { AppService } from '@core/services/ui/app.service';
import { FeedbackNotifier } from '@core/services/ui/feedback-notifier';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { runOnce } from '@core/services/ui/run-once';
import { PageContext } from '@platform/page-stack';
import { tellCalledOff } from '@shared/job/called-off';
import { isDue, isUnchanged, servicesDue, showsPaid } from './dues';

export interface Order {
  /** As the screen shows it. */
  job: Job;
  body: PaymentBody;
}

export interface Paid {
  job: Job;
  /** Dollars, of a tip. */
  amount?: number;
}

/** The page's own part in its payment. */
export interface PayingPage {
  purpose: PaymentPurpose;
  /** The job already was when its tip was chosen. */
  wasCalledOff?: boolean;
  show(job: Job): void;
  /** The sum on the screen, where a change is easily missed. */
  total?(): number;
  /** Nothing is left to pay, and the user is told why. */
  leave(): unknown;
  /** Follows the charge behind the loader; if it fails, the next run repeats only that. */
  finish(paid: Paid): unknown;
}

const TOTAL_CHANGED = 'The total has changed. Please check it before you pay.';

type Prepare = () => Order | null | undefined | Promise<Order | null | undefined>;

/**
 * The one payment of a page, however often the user taps and whatever the line does: nothing is sent before a fresh
 * reading of the job, and no second request while the first may still arrive. Make it in a field.
 */
export class Payment {
  private readonly page = inject(PageContext);
  private readonly owner = inject(DestroyRef);
  private readonly app = inject(AppService);
  private readonly http = inject(HttpService);
  private readonly session = inject(SessionService);
  private readonly jobService = inject(JobService);
  private readonly paymentService = inject(PaymentService);
  private readonly sentPayments = inject(SentPayments);
  private readonly once = runOnce(inject(LoadingIndicatorService));

  /** News for the page: a short loss of the line takes the answer but not the socket, so nothing else reads the job. */
  readonly news = merge(
    this.sentPayments.lateEnd,
    this.app.envNetworkMonitoring.pipe(filter((connection) => connection !== 0)),
  );

  private running?: Promise<unknown>;
  /** The charge is through, by this page or before it; only `finish` is left. */
  private paid?: Paid;
  private isFinished = false;
  private seenTotal?: number;

  constructor(private readonly paying: PayingPage) {
    this.page.holdsWork = () => !this.paid && !this.isTipGiven;
  }

  /** Nothing on the page may act. */
  get isLocked(): boolean {
    return this.page.isHeld || this.isFinished;
  }

  /** Holds the page from the tap to the outcome. `prepare` may ask in a dialog, and stops by giving no order. */
  pay(prepare: Prepare): Promise<void> {
    return this.hold(async () => {
      const order = this.paid ? null : await prepare();
      if (!(order || this.paid) || this.owner.destroyed) return;
      await this.once(async () => {
        if (order && (await this.read(order.job))) await this.charge(order);
        await this.goOn();
      });
    });
  }

  /** For the refusal of what could be paid. `post` gets the fresh reading, and comes only if that asks for what is shown. */
  refuse(job: Job, post: (now: Job) => Promise<unknown>): Promise<void> {
    return this.hold(() =>
      this.once(async () => {
        const now = await this.read(job);
        if (now) await post(now);
        await this.goOn();
      }),
    );
  }

  /** For each reading that the page makes itself: shows it, leaves, or goes on as after a success. */
  take(job: Job, load: LiveLoad): void {
    if (this.isFinished) return;
    const isLeft = this.paid || this.findPayment(job) || !this.isDue(job);
    if (isLeft) return load.whenInView(() => (this.paid ? this.pay(() => null) : this.leave(job)));
    this.paying.show(job);
    load.whenInView(() => this.seesNewTotal() && new FeedbackNotifier().info(TOTAL_CHANGED));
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

  private async hold(action: () => Promise<unknown>): Promise<void> {
    if (this.isLocked) return;
    const attempt = this.page.hold(action);
    await (this.running = attempt.finally(() => (this.running = undefined)));
  }

  /** The reading before each request. Nothing if that must not follow: the page shows why, or goes on. */
  private async read(shown: Job): Promise<Job | undefined> {
    const { purpose } = this.paying;
    const lineIds = this.lineIdsOf(shown);
    const json = await this.jobService.jobGetDetail(shown.uuid).catch((error) => {
      tellIfSilent(error);
      return Promise.reject(error);
    });
    if (json?.['uuid'] !== shown.uuid) throw new Error('The answer holds no job.');
    const job = new Job(json);
    if (this.owner.destroyed || this.findPayment(job, lineIds)) return undefined;
    if (!this.isDue(job)) return this.leave(job);
    const notifier = new FeedbackNotifier();
    if (!isUnchanged(purpose, shown, job)) {
      this.paying.show(job);
      this.seesNewTotal();
      notifier.info(TOTAL_CHANGED);
    } else if (this.sentBefore(job).some((sent) => this.isInDoubt(sent, job, lineIds))) {
      notifier.info('Your last payment is still being checked. Please try again in a minute.');
    } else {
      return job;
    }
    return undefined;
  }

  private async charge({ job, body }: Order): Promise<void> {
    let failure: { status?: number } | undefined;
    const answer = await this.send(job, body).catch((error) => {
      failure = error ?? {};
      return null;
    });
    if (answer?.result === 'success') {
      this.paid = { job, amount: body.tipsAmount };
      return;
    }
    // Unless the back end has refused it, it may have gone through all the same, or one before it.
    if (this.sentBefore(job).length) {
      const json = await this.http.quietly(() => this.jobService.jobGetDetail(job.uuid)).catch(() => null);
      if (json && this.findPayment(new Job(json), this.lineIdsOf(job))) return;
    }
    // The user may have left the page, and would believe to have paid.
    if (!this.session.token) return;
    if (failure) tellIfSilent(failure);
    else new FeedbackNotifier().error({ message: refusalText(answer) });
  }

  private send(job: Job, body: PaymentBody): Promise<PaymentAnswer | null> {
    const service = this.paymentService;
    if (this.paying.purpose === 'tipPay') return service.sendPaymentDriverTipRequest(body, job.uuid);
    if (this.paying.purpose === 'tipAddons')
      return service.sendPaymentAddonIdsRequest(body, job.uuid, this.lineIdsOf(job));
    return service.sendPaymentRequest(body, job.uuid);
  }

  private async goOn(): Promise<void> {
    if (!this.paid || this.owner.destroyed) return;
    await this.paying.finish(this.paid);
    this.isFinished = true;
  }

  /** The first one is no news. */
  private seesNewTotal(): boolean {
    const before = this.seenTotal;
    this.seenTotal = this.paying.total?.();
    return before !== undefined && before !== this.seenTotal;
  }

  /** By a payment page above this one, to which a notification has led. */
  private get isTipGiven(): boolean {
    const { purpose } = this.paying;
    const sent = this.sentPayments.of({ purpose, jobUuid: this.page.params['uuidJob'] });
    return purpose === 'tipPay' && sent.some(({ state }) => state === 'done');
  }

  private isDue(job: Job): boolean {
    return isDue(this.paying.purpose, job, this.paying.wasCalledOff);
  }

  private leave(job: Job): undefined {
    tellCalledOff(job);
    this.paying.leave();
  }

  private sentBefore({ uuid: jobUuid }: Job): SentPayment[] {
    return this.sentPayments.of({ purpose: this.paying.purpose, jobUuid });
  }

  /** The services that the page asks to pay. */
  private lineIdsOf(shown: Job): number[] | undefined {
    return this.paying.purpose === 'tipAddons' ? servicesDue(shown).lineIds : undefined;
  }

  /** It may still be on its way, or some of these services are paid, and the job doesn't show it yet. */
  private isInDoubt(sent: SentPayment, job: Job, lineIds: readonly number[] = []): boolean {
    if (showsPaid(this.paying.purpose, job, sent.lineIds)) return false;
    const isAmong = !!sent.lineIds?.some((id) => lineIds.includes(id));
    return this.sentPayments.isOnItsWay(sent) || (isAmong && sent.state === 'done' && this.sentPayments.isRecent(sent));
  }

  /** Sets `paid` by what the job shows, or by an answer that the back end has not booked yet. */
  private findPayment(job: Job, lineIds?: readonly number[]): boolean {
    const { purpose } = this.paying;
    const isSame = (sent: SentPayment) => lineIds?.every((id) => sent.lineIds?.includes(id));
    const done = this.sentBefore(job).find(
      (sent) => sent.state === 'done' && (purpose !== 'tipAddons' || isSame(sent)),
    );
    if (!done && !showsPaid(purpose, job, lineIds)) return false;
    this.paid = { job, amount: Number(job.paymentDetails?.['tips']) || done?.amount };
    return true;
  }
}

/** The client tells every failure but "too many requests". */
function tellIfSilent(error?: { status?: number }): void {
  if (error?.status === 429) new FeedbackNotifier().error({ message: refusalText(null) });
}

function refusalText(answer: PaymentAnswer | null): string {
  const message = answer?.result === 'error' ? answer.message : undefined;
  return (typeof message === 'string' ? message : message?.error) || 'Payment error!';
}
