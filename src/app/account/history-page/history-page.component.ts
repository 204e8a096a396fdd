import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  OnInit,
  ViewChild,
  ViewContainerRef,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter } from 'rxjs';
import { listOf, PaymentStatistics, Payout } from '@core/models';
import { DriverService } from '@core/services/drivers/driver.service';
import type { HistoryJson, PageMeta } from '@core/services/jobs/job-requests';
import { JobService } from '@core/services/jobs/job.service';
import { type SentPayment, SentPayments } from '@core/services/money/sent-payments';
import { SessionService } from '@core/services/session/session.service';
import { UserService } from '@core/services/session/user.service';
import { AppService } from '@core/services/ui/app.service';
import { FeedbackNotifier } from '@core/services/ui/feedback-notifier';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { runOnce } from '@core/services/ui/run-once';
import { PageContext } from '@platform/page-stack';
import { confirm } from '@shared/confirm/confirm';
import { HDriverTabComponent } from '@shared/h-driver-tab/h-driver-tab.component';
import { HPaginationComponent } from '@shared/h-pagination/h-pagination.component';
import { HTabComponent } from '@shared/h-tab/h-tab.component';
import { DollarsPipe } from '@shared/job/dollars';
import { PageFrame } from '@shared/page-frame';
import { TopFirstPipe } from '@shared/top-first/top-first.pipe';
import { type HistoryRow, historyRows } from './history-rows';
import { emailQuestion, withdrawNotice, withdrawQuestion } from './payout-questions';

/** Past jobs of both roles; for a driver also the earnings, the payouts and the early payout. */
@Component({
  selector: 'history-page',
  templateUrl: './history-page.component.html',
  styleUrl: './history-page.component.scss',
  host: { class: 'scenery' },
  imports: [PageFrame, DollarsPipe, HDriverTabComponent, HPaginationComponent, HTabComponent, TopFirstPipe],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class HistoryPageComponent implements OnInit {
  @ViewChild('list', { static: true }) private list!: ElementRef<HTMLElement>;

  readonly appType = this.page.params['appType'];
  readonly isDriver = this.appType === 'driver';
  /** 1: a driver's payouts, 2: the jobs. */
  tabId: 1 | 2 = this.isDriver ? 1 : 2;

  jobsArchivedView: HistoryRow[] = [];
  payouts: Payout[] = [];
  metaPages?: PageMeta;
  paymentStatistics: PaymentStatistics | null = null;
  isWithdrawButton = false;
  isAnswered = false;

  private readonly once = runOnce(this.loadingIndicatorService);
  /** The request whose answer is waited for; any other comes too late. */
  private newest?: Promise<unknown>;

  constructor(
    private readonly jobService: JobService,
    private readonly appService: AppService,
    private readonly sessionService: SessionService,
    private readonly userService: UserService,
    private readonly driverService: DriverService,
    private readonly sentPayments: SentPayments,
    private readonly loadingIndicatorService: LoadingIndicatorService,
    private readonly page: PageContext,
    private readonly vcRef: ViewContainerRef,
    private readonly destroyRef: DestroyRef,
  ) {
    const isWaiting = () => this.isDriver && page.inView;
    sentPayments.lateEnd.pipe(filter(isWaiting), takeUntilDestroyed()).subscribe(() => this.goRefresh());
  }

  ngOnInit(): void {
    void this.getData();
  }

  async getData(page = 1): Promise<void> {
    if (this.destroyRef.destroyed) return;
    const request = this.isDriver ? this.jobService.getDriverJobsArchived(page) : this.jobService.getJobsArchived(page);
    this.newest = request;
    try {
      const answer = await this.loadingIndicatorService.during(() => request);
      if (this.newest === request) this.show(answer ?? {});
    } catch (error) {
      // The client has told of a failed request, and what is shown stays.
      if (error instanceof Error) throw error;
    } finally {
      if (this.newest === request) this.newest = undefined;
    }
  }

  goRefresh(): void {
    if (this.metaPages || !this.newest) void this.getData(this.metaPages?.current_page);
  }

  onRunPage(page: number): void {
    void this.getData(page);
  }

  onTapBtn(tabId: 1 | 2): void {
    if (tabId !== this.tabId) this.toTop();
    this.tabId = tabId;
  }

  goDetail(appType: string, uuid: string): void {
    void this.appService.goRoute(['history_detail', appType, uuid]);
  }

  async goPrev(): Promise<void> {
    if ((await this.sessionService.getTypeLogin()) === 'driver') {
      this.appService.stopGeolocationMon();
      await this.driverService.goStartMenu();
    } else {
      await this.sessionService.leaveConsumerSide();
    }
  }

  withdrawModal(): void {
    void this.page.hold(async () => {
      if (await confirm(this.vcRef, withdrawQuestion(this.getPayoutModalText()))) await this.onConfirmWithdrawModal();
    });
  }

  getPayoutModalText(): string {
    return `It has a $${this.paymentStatistics?.requestPayoutNowFee} processing charge.`;
  }

  private show({ data, meta, paymentStatistics, payouts }: HistoryJson): void {
    if (meta?.current_page !== this.metaPages?.current_page && this.isAnswered) this.toTop();
    this.isAnswered = true;
    this.metaPages = meta ?? this.metaPages;
    this.jobsArchivedView = historyRows(data, this.isDriver, this.jobService.envService.jobTypes);
    if (!this.isDriver) return;
    this.paymentStatistics = paymentStatistics ? new PaymentStatistics(paymentStatistics) : null;
    this.isWithdrawButton = !!this.paymentStatistics?.allowsEarlyPayout;
    // Else the next payout, perhaps weeks later, would be taken for this one.
    if (this.sentBefore && this.isPaidOut(this.sentBefore)) this.sentPayments.forget(this.sentBefore);
    if (payouts) this.payouts = listOf(payouts, (json) => new Payout(json));
  }

  private async onConfirmWithdrawModal(): Promise<void> {
    const user = this.sessionService.currentUser;
    if (!user?.emailVerified) {
      const email = await confirm(this.vcRef, emailQuestion(user?.email ?? ''));
      if (email !== null) await this.onConfirmMailVerifiedModal(email.trim());
      return;
    }
    // Even a request that fails may have been carried out, so only an answer asked for later offers money again.
    this.isWithdrawButton = false;
    this.newest = undefined;
    if ((await this.once(() => this.withdraw())) && !this.destroyRef.destroyed)
      await confirm(this.vcRef, withdrawNotice);
    await this.getData();
  }

  /** True once the money is on its way, perhaps by an earlier request whose answer was lost. */
  private async withdraw(): Promise<boolean> {
    const { sentBefore } = this;
    if (sentBefore) {
      this.show((await this.jobService.getDriverJobsArchived()) ?? {});
      if (this.isPaidOut(sentBefore)) return true;
      // The balance may not show a success yet.
      const isFresh = sentBefore.state === 'done' && this.sentPayments.isRecent(sentBefore);
      if (isFresh || this.sentPayments.isOnItsWay(sentBefore)) {
        new FeedbackNotifier().info('Your last request is still being checked. Please try again in a minute.');
        return false;
      }
      this.sentPayments.forget(sentBefore);
    }
    const { paymentStatistics: money } = this;
    if (!money?.allowsEarlyPayout) return false;
    await this.userService.requestPayoutDriver(null, money.forWithdrawalAmount!);
    return true;
  }

  /** The last payout that no reading has shown yet. */
  private get sentBefore(): SentPayment | undefined {
    return this.sentPayments.of({ purpose: 'payout' })[0];
  }

  private isPaidOut({ amount }: SentPayment): boolean {
    const balance = this.paymentStatistics?.forWithdrawalAmount ?? null;
    return balance !== null && balance < amount!;
  }

  private async onConfirmMailVerifiedModal(email: string): Promise<void> {
    const isVerified = await this.once(async () => {
      await this.userService.runEmailVerifiedSimple(email);
      const user = this.sessionService.currentUser;
      if (!user) return false;
      user.emailVerified = true;
      await this.sessionService.saveCurrentUser(user);
      return true;
    });
    if (isVerified) await this.onConfirmWithdrawModal();
  }

  private toTop(): void {
    this.list.nativeElement.scrollTop = 0;
  }
}
