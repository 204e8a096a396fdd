import { ChangeDetectionStrategy, Component, OnInit } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { skip } from 'rxjs';
import { Job } from '@core/models';
import type { MessageLine } from '@core/models/dialogs';
import { JobService } from '@core/services/jobs/job.service';
import { PaymentService } from '@core/services/money/payment.service';
import { LiveContent } from '@core/services/live/live-content';
import { AppService } from '@core/services/ui/app.service';
import { PageContext } from '@platform/page-stack';
import { HBtnChatComponent } from '@shared/h-btn-chat/h-btn-chat.component';
import { HMessageModalComponent } from '@shared/h-message-modal/h-message-modal.component';
import { DollarsPipe } from '@shared/job/dollars';
import { consumerChatOpener } from '@shared/job/job-chat';
import { PageFrame } from '@shared/page-frame';
import { PageExit } from '@shared/page-exit';
import { Payment } from '../payment';
import { servicesDue } from '../dues';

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
  private readonly payment = new Payment({
    purpose: 'tipAddons',
    show: (job) => this.take(job),
    leave: () => this.leave(),
    finish: () => this.onPaid(),
  });
  private readonly openChat = consumerChatOpener();
  private readonly live = new LiveContent({
    load: async () => {
      if (this.exit.isClosing) return null;
      const json = await this.jobService.getJobDetail(this.uuid);
      await this.payment.atRest();
      return json;
    },
    show: (json, load) => json && !this.exit.isClosing && this.payment.take(new Job(json), load),
    // On the return the payment screen may have paid without knowing it.
    news: [this.payment.news, this.jobService.timelines.newsOf(this.uuid), this.page.entered.pipe(skip(1))],
  });

  constructor(
    protected readonly page: PageContext,
    private readonly jobService: JobService,
    private readonly paymentService: PaymentService,
    private readonly appService: AppService,
  ) {
    // Unlike on the other pages that pay, nothing is entered here. Only an answer that isn't through yet would be lost.
    page.holdsWork = () => page.isHeld;
    paymentService.envPayAddons.pipe(takeUntilDestroyed()).subscribe(() => this.onPaid());
    paymentService.envPayAddonsNUll.pipe(takeUntilDestroyed()).subscribe(() => this.leave());
  }

  ngOnInit(): void {
    // The job that was handed over may be as old as the items confirmation before this screen.
    if (this.due.lines.length) void this.live.reload();
    else this.exit.close();
  }

  async onConfirm(): Promise<void> {
    const { selectJob: job, due } = this;
    await this.payment.pay(() => job && { job, body: { pay_100_discount: true, jobAddonIds: due.jobAddonIds } });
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
    const { selectJob: job, due } = this;
    if (!job) return;
    await this.payment.refuse(job, async (now) => {
      // Its answer would refuse a service that has come meanwhile, too.
      if (servicesDue(now).lines.length > due.lines.length) return this.take(now);
      try {
        await this.jobService.addonsRejected(this.uuid);
      } catch (error) {
        void this.live.reload();
        throw error;
      }
      this.jobService.envRejectPayAddons.emit();
      this.exit.close();
    });
  }

  tabMessageBox(): void {
    if (this.selectJob) void this.openChat(this.selectJob);
  }

  goPrev(): void {
    this.exit.dismiss();
  }

  private take(job: Job): void {
    const shown = this.due.lineIds;
    this.selectJob = this.jobService.selectWiteItemsJob = job;
    this.due = servicesDue(job);
    // The question would hide a new service, and its answer would refuse that one too.
    if (this.due.lineIds.some((id) => !shown.includes(id))) this.isModalReject = false;
  }

  private leave(): void {
    this.jobService.envQuestionGone.emit();
    this.exit.close();
  }

  private onPaid(): void {
    this.jobService.envPayAddons.emit();
    this.exit.close();
  }
}
