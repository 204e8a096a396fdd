import { ChangeDetectionStrategy, Component, OnInit } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter, merge } from 'rxjs';
import { Job } from '@core/models';
import type { MessageLine } from '@core/models/dialogs';
import { JobService } from '@core/services/jobs/job.service';
import { PaymentService, type SentPayment } from '@core/services/jobs/payment.service';
import { LiveContent } from '@core/services/live/live-content';
import { WebSocketService } from '@core/services/live/web-socket.service';
import { AppService } from '@core/services/ui/app.service';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { runOnce } from '@core/services/ui/run-once';
import { PageContext } from '@platform/page-stack';
import { HBtnChatComponent } from '@shared/h-btn-chat/h-btn-chat.component';
import { HMessageModalComponent } from '@shared/h-message-modal/h-message-modal.component';
import { DollarsPipe } from '@shared/job/dollars';
import { consumerChatOpener } from '@shared/job/job-chat';
import { PageFrame } from '@shared/page-frame';
import { PageExit } from '@shared/page-exit';
import { Payment } from '../payment';
import { hasServices, servicesDue } from '../services-due';

/** The extra services that a driver has added: the consumer confirms them, pays for them or rejects them. */
@Component({
  selector: 'addons-paid-page',
  templateUrl: './addons-paid-page.component.html',
  styleUrl: './addons-paid-page.component.scss',
  host: { class: 'scenery has-chat' },
  imports: [PageFrame, DollarsPipe, HBtnChatComponent, HMessageModalComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class AddonsPaidPageComponent implements OnInit {
  selectJob = this.jobService.selectWiteItemsJob;
  isModalReject = false;

  protected due = servicesDue(this.selectJob);
  protected readonly exit = new PageExit();
  protected readonly rejectQuestion: MessageLine[] = [
    { style: 'default', message: 'Are you sure you want to reject additional services?' },
  ];

  private readonly uuid = this.selectJob?.uuid ?? '';
  private readonly payment = new Payment();
  private readonly once = runOnce(this.loader);
  private readonly openChat = consumerChatOpener();
  private readonly live = new LiveContent({
    load: async () => {
      if (this.exit.isClosing) return null;
      const json = await this.jobService.getJobDetail(this.uuid);
      await this.payment.atRest();
      return json;
    },
    show: (json, load) => {
      if (!json || this.exit.isClosing) return;
      const job = new Job(json);
      this.take(job);
      load.whenInView(() => this.exit.isClosing || this.payment.catchUp('tipAddons', job, (paid) => this.onPaid(paid)));
    },
    news: [
      this.payment.lineBack,
      merge(this.socket.envJobUpdated, this.socket.envAddonsAdded).pipe(
        filter((notice) => notice?.jobUuid === this.uuid),
      ),
    ],
  });

  constructor(
    protected readonly page: PageContext,
    private readonly jobService: JobService,
    private readonly paymentService: PaymentService,
    private readonly socket: WebSocketService,
    private readonly appService: AppService,
    private readonly loader: LoadingIndicatorService,
  ) {
    paymentService.envPayAddons.pipe(takeUntilDestroyed()).subscribe(() => this.onPaidByCard());
    paymentService.envPayAddonsNUll.pipe(takeUntilDestroyed()).subscribe(() => this.exit.close());
  }

  ngOnInit(): void {
    // The job that was handed over may be as old as the items confirmation before this screen.
    if (hasServices(this.selectJob)) void this.live.reload();
    else this.exit.close();
  }

  async onConfirm(): Promise<void> {
    const job = this.selectJob;
    if (!job) return;
    await this.payment.run(
      () => ({ purpose: 'tipAddons', job, body: { pay_100_discount: true, jobAddonIds: this.due.jobAddonIds } }),
      (paid) => this.onPaid(paid),
    );
  }

  onConfirmPay(): void {
    this.paymentService.addnosMoneyValues = this.due.total;
    this.paymentService.payType = 'tipAddons';
    void this.appService.goRoute(['job_payment_consumer_page', this.uuid]);
  }

  onTapReject(): void {
    this.isModalReject = true;
  }

  onCancelRejectModal(): void {
    this.isModalReject = false;
  }

  async onReject(): Promise<void> {
    const reject = async () => {
      await this.jobService.addonsRejected(this.uuid);
      this.jobService.envRejectPayAddons.emit();
      this.exit.close();
    };
    await this.page.hold(() => this.once(reject));
  }

  tabMessageBox(): void {
    if (this.selectJob) void this.openChat(this.selectJob);
  }

  goPrev(): void {
    this.exit.dismiss();
  }

  private take(job: Job): void {
    const shown = this.due.jobAddonIds;
    this.selectJob = this.jobService.selectWiteItemsJob = job;
    this.due = servicesDue(job);
    // The question would hide a new service, and its answer would refuse that one too.
    if (this.due.jobAddonIds.some((id) => !shown.includes(id))) this.isModalReject = false;
    if (!hasServices(job)) this.exit.close();
  }

  private async onPaid({ jobAddonIds }: SentPayment): Promise<void> {
    await this.postPaid(jobAddonIds);
    this.jobService.envPayAddons.emit();
    this.exit.close();
  }

  private onPaidByCard(): void {
    this.jobService.envPayAddons.emit();
    // The money is in, so nobody is kept waiting; the request tells its own failure.
    this.postPaid(this.paymentService.paidAddonIds).catch(() => {});
    this.exit.close();
  }

  private postPaid(jobAddonIds: readonly number[] = []): Promise<unknown> {
    return this.jobService.setJobEvent(this.uuid, { jobAddonIds }, 'addonsPaid');
  }
}
