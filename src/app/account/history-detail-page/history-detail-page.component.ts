import { ChangeDetectionStrategy, Component, DestroyRef, ElementRef, OnInit, ViewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { take } from 'rxjs';
import { Job, readDay, readUtc, shortDay, type User, utcText } from '@core/models';
import { JobService } from '@core/services/jobs/job.service';
import { isCalledOff } from '@core/services/jobs/job-events';
import { PaymentService } from '@core/services/money/payment.service';
import { AppService } from '@core/services/ui/app.service';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { runOnce } from '@core/services/ui/run-once';
import { PageContext } from '@platform/page-stack';
import { afterPaint } from '@platform/time';
import { HBtnChatComponent } from '@shared/h-btn-chat/h-btn-chat.component';
import { HDriverTabComponent } from '@shared/h-driver-tab/h-driver-tab.component';
import { HPhotoViewerComponent } from '@shared/h-photo-viewer/h-photo-viewer.component';
import { HTabComponent } from '@shared/h-tab/h-tab.component';
import { DollarsPipe } from '@shared/job/dollars';
import { pastJobChatOpener } from '@shared/job/job-chat';
import { StarsComponent } from '@shared/job/stars/stars.component';
import { PageFrame } from '@shared/page-frame';
import { RemoteImageComponent } from '@shared/remote-image/remote-image.component';
import { TipChooserComponent } from '@shared/tip-chooser/tip-chooser.component';
import type { ShareRule, Tip } from '@shared/tip-chooser/tips';
import { JobEndsComponent } from '../../consumer/events/blocks/job-ends.component';
import { FullScreenMapComponent } from '../../maps/full-screen-map/full-screen-map.component';
import { HPointsRoutesMapV2Component } from '../../maps/h-points-routes-map-v2/h-points-routes-map-v2.component';

const KIND_LABELS: Partial<Record<string, string>> = {
  as_is: 'DELIVERY',
  retail: 'DELIVERY',
  waste: 'DISPOSAL',
  donation: 'DONATION',
};

/** A past job, for its customer or its driver. The customer can still tip here. */
@Component({
  selector: 'history-detail-page',
  templateUrl: './history-detail-page.component.html',
  styleUrl: './history-detail-page.component.scss',
  host: { class: 'scenery has-chat' },
  imports: [
    DollarsPipe,
    FullScreenMapComponent,
    HBtnChatComponent,
    HDriverTabComponent,
    HPhotoViewerComponent,
    HPointsRoutesMapV2Component,
    HTabComponent,
    JobEndsComponent,
    PageFrame,
    RemoteImageComponent,
    StarsComponent,
    TipChooserComponent,
  ],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class HistoryDetailPageComponent implements OnInit {
  readonly appType = this.page.params['appType'];
  readonly currentUuidJob = this.page.params['uuidJob'];
  readonly isDriver = this.appType === 'driver';

  selectJob?: Job;
  /** The words are painted; map and photo may follow. */
  renderView = false;
  viewerBase64Photo: string | null = null;
  totalPay = 0;
  isInitTipView = false;
  /** A paid tip only. It stays when a reloaded job has none: the back end may not have booked it yet. */
  moneyPayTip?: number;

  protected updateDay = '';
  protected readonly defaultFace = 'assets/img/account/profile-avatar-icon.png';
  /** Rounds the product as it is stored, so 5 % of 45.5 is 2.27. */
  protected readonly shareRule: ShareRule = (total, percent) => Number(((total / 100) * percent).toFixed(2));

  @ViewChild(RemoteImageComponent) private photo?: RemoteImageComponent;
  @ViewChild('scroller', { static: true }) private scroller!: ElementRef<HTMLElement>;
  private readonly once = runOnce(this.loader);
  private readonly openChat = pastJobChatOpener();
  private awaitsPayment = false;

  constructor(
    private readonly page: PageContext,
    private readonly jobService: JobService,
    private readonly paymentService: PaymentService,
    private readonly loader: LoadingIndicatorService,
    private readonly destroyRef: DestroyRef,
    protected readonly appService: AppService,
  ) {
    paymentService.envPayTip.pipe(takeUntilDestroyed()).subscribe((isPaid) => {
      if (isPaid && this.awaitsPayment) this.showPaidTip();
      this.awaitsPayment = false;
    });
    page.entered.pipe(takeUntilDestroyed()).subscribe(() => {
      // The payment screen has closed by itself, so the job is no longer what this page shows.
      if (this.awaitsPayment) void this.getData();
      this.awaitsPayment = false;
    });
  }

  get titlePage(): string {
    return this.selectJob ? `#${this.selectJob.id}` : 'HISTORY';
  }

  get isJobCanceled(): boolean {
    return this.selectJob?.status?.name === 'canceled';
  }

  get getJobSubtype(): string {
    return KIND_LABELS[this.selectJob?.subtype ?? ''] ?? '';
  }

  get getReviewRating(): number {
    const job = this.selectJob;
    const review = job?.jobEvents.find(({ payload }) => payload['review'])?.payload['review'] ?? job?.review;
    return Number(review?.rating) || 0;
  }

  get isPayTip(): boolean {
    return !!this.moneyPayTip;
  }

  protected get otherParty(): User | null | undefined {
    return this.isDriver ? this.selectJob?.consumer : this.selectJob?.driver;
  }

  ngOnInit(): void {
    void this.getData();
  }

  async getData(): Promise<void> {
    await this.once(async () => {
      const json = await this.jobService.jobGetDetail(this.currentUuidJob);
      if (json) this.show(new Job(json));
    });
    if (!this.selectJob || this.renderView) return;
    await afterPaint();
    this.renderView = true;
  }

  goPrev(): void {
    void this.appService.goBack();
  }

  tabMessageBox(): void {
    if (this.selectJob) void this.openChat(this.selectJob, this.isDriver ? 'driver' : 'consumer');
  }

  payType({ amount }: Tip): void {
    this.awaitsPayment = true;
    this.paymentService.tipMoneyValues = amount;
    this.paymentService.payType = 'tipPay';
    const query = { wasCalledOff: isCalledOff(this.selectJob!) };
    void this.appService.goRoute(['job_payment_consumer_page', this.currentUuidJob], null, false, query);
  }

  private showPaidTip(): void {
    // The payment screen tells what was charged, which may be an earlier choice that went through after all.
    this.moneyPayTip = this.paymentService.tipMoneyValues;
    // The tip's row stands far above its button, and a covered page can't be scrolled.
    this.page.entered
      .pipe(take(1), takeUntilDestroyed(this.destroyRef))
      .subscribe(() => (this.scroller.nativeElement.scrollTop = 0));
  }

  private show(job: Job): void {
    this.selectJob = job;
    this.updateDay = utcDay(job.updated_at);
    this.photo?.loadIfMissing();
    if (!job.driver || !job.paymentDetails) return;
    const { total, tips } = job.paymentDetails;
    this.totalPay = Number(total) || 0;
    if (Number(tips) > 0) this.moneyPayTip = Number(tips);
    this.isInitTipView = true;
  }
}

/** The day that it was in UTC, whatever the phone's zone. */
function utcDay(time: string | null): string {
  const moment = readUtc(time);
  const day = moment && readDay(utcText(moment));
  return day ? shortDay(day) : '';
}
