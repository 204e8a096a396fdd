/*
 * Closes a finished job for the consumer: it shows what was paid, sends her to the payment for a
 * tip and submits her review. Each job that the timeline shows passes through readPayment, which
 * sets the total and the label of a booked tip. A new tip goes to the payment screen by way of
 * PaymentService, and its outcome comes back through envPayTip. The review is sent first and the
 * timeline refreshed after it.
 */
import { ChangeDetectionStrategy, Component, OnInit } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormsModule } from '@angular/forms';
import type { Job } from '@core/models';
import { chargedLines, roundHalfUp, sumOf } from '@core/services/money/job-money';
import { JobService } from '@core/services/jobs/job.service';
import { PaymentService } from '@core/services/money/payment.service';
import { SentOnce } from '@core/services/session/sent-once';
import { AppService } from '@core/services/ui/app.service';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { runOnce } from '@core/services/ui/run-once';
import { HButtonComponent } from '@shared/h-button/h-button.component';
import { TipChooserComponent } from '@shared/tip-chooser/tip-chooser.component';
import { shareOf, type Tip } from '@shared/tip-chooser/tips';
import { JobTimeline } from '../job-timeline';
import { TimelineFrameComponent } from '../timeline-frame/timeline-frame.component';
import { JobInvoiceComponent } from './job-invoice.component';

/** A finished job: its invoice, the tip and the review of the driver. */
@Component({
  selector: 'job-timeline-consumer-job-completed',
  templateUrl: './job-timeline-consumer-job-completed.component.html',
  styleUrl: './job-timeline-consumer-job-completed.component.scss',
  host: { class: 'scenery' },
  imports: [FormsModule, HButtonComponent, JobInvoiceComponent, TimelineFrameComponent, TipChooserComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class JobTimelineConsumerJobCompletedComponent implements OnInit {
  readonly timeline = new JobTimeline({
    owns: (name) => name === 'jobCompleted',
    show: (job) => this.readPayment(job),
  });

  /**
   * The base for the tip's percentage; set by readPayment before it makes a label.
   */
  totalPay = 0;
  /** Tells the paid tip. It stays when a reloaded job has none: the back end may not have booked it yet. */
  labelInputTip = '';
  /**
   * 0 means that no rating has been chosen, and is sent as null.
   */
  rate = 0;
  ratemessage = '';

  protected readonly ratePoints = [1, 2, 3, 4, 5];
  private readonly once = runOnce(this.loader);
  /** What the payment screen was given, until it tells the outcome. */
  private tipInPayment?: Tip;
  private readonly review = new SentOnce();
  private isReviewSent = false;

  constructor(
    private readonly jobService: JobService,
    private readonly paymentService: PaymentService,
    private readonly appService: AppService,
    private readonly loader: LoadingIndicatorService,
  ) {
    // takeUntilDestroyed without a DestroyRef needs an injection context, hence the subscription
    // in the constructor.
    paymentService.envPayTip.pipe(takeUntilDestroyed()).subscribe((isPaid) => {
      if (isPaid && this.tipInPayment) {
        // The amount paid may differ from the chosen one. With a total of 60, a choice of 6 at 10%
        // that ends as 9 is labelled with a new share, 15%.
        const amount = paymentService.tipMoneyValues;
        const isAsChosen = amount === this.tipInPayment.amount;
        this.labelInputTip = tipLabel(
          isAsChosen ? this.tipInPayment : { amount, percent: shareOf(this.totalPay, amount) },
        );
      }
      // Cleared on either outcome, so that a later payment started elsewhere doesn't label this
      // job.
      this.tipInPayment = undefined;
    });
  }

  ngOnInit(): void {
    void this.timeline.start();
  }

  payType(tip: Tip): void {
    // The route carries just the uuid, so the tip, the amount and the kind of payment must be set
    // before it opens.
    this.tipInPayment = tip;
    this.paymentService.tipMoneyValues = tip.amount;
    this.paymentService.payType = 'tipPay';
    void this.appService.goRoute(['job_payment_consumer_page', this.timeline.uuid]);
  }

  setRate(rate: number): void {
    this.rate = rate;
  }

  onDone(): Promise<void> {
    return this.once(async () => {
      if (!this.isReviewSent) {
        const review = { jobUuid: this.timeline.uuid, rating: this.rate || null, body: this.ratemessage };
        // The second function tells whether the review has arrived after all: it reads the job
        // anew and looks for a reviewSubmitted event.
        await this.review.send(
          (late) => this.jobService.consumerSendDriverReview(review, late),
          async () => (await this.timeline.read()).jobEvents.some(({ name }) => name === 'reviewSubmitted'),
        );
        // Set only once the send has succeeded. If the refresh below then fails, pressing Done
        // again repeats the refresh and not the review.
        this.isReviewSent = true;
      }
      await this.timeline.refresh();
    });
  }

  private readPayment(job: Job): void {
    const { total, jobCost, tips } = job.paymentDetails ?? {};
    // Number(undefined) is NaN, so a missing total falls back to the sum of the job's cost and its
    // charged add-ons. Null becomes 0 and counts as a total.
    const hasTotal = !Number.isNaN(Number(total));
    this.totalPay = hasTotal ? Number(total) : sumOf([jobCost, ...chargedLines(job).map((line) => line.total)]);
    // Missing tips give NaN, which isn't above 0, so an earlier label is kept.
    if (Number(tips) > 0)
      this.labelInputTip = tipLabel({ amount: tips, percent: shareOf(this.totalPay, Number(tips)) });
    // Follows the label and not this job's tips, so a tip that was just paid counts even before it
    // is booked.
    this.paymentService.isPayTip = !!this.labelInputTip;
  }
}

/**
 * A null percent is left out. The amount is printed as it came: '5.00' stays $5.00, 7.5 stays
 * $7.5.
 */
function tipLabel({ amount, percent }: Tip): string {
  return `SELECTED TIP ${percent === null ? '' : `${roundHalfUp(percent)}% `}$${amount}`;
}
