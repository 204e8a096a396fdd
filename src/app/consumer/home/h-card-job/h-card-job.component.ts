/*
 * Turns one job into a card: a line of state, a start time and the buttons for what can be done
 * next. The getters work everything out from the job and typeFun at each read, so the card keeps
 * no state of its own. A tap only emits an event, and the parent does the work.
 */
import { ChangeDetectionStrategy, Component, EventEmitter, Input, Output } from '@angular/core';
import type { Job } from '@core/models';
import { HButtonComponent } from '@shared/h-button/h-button.component';
import { type JobKind, jobKind } from '@shared/job/job-kind';
import { JobPlanComponent } from '@shared/job/job-plan/job-plan.component';

interface CardButton {
  label: string;
  color: 'grean' | 'blue' | 'yellow' | 'read';
  tap: () => void;
}

/** One job of the consumer, with the buttons that fit its price and status. */
@Component({
  selector: 'h-card-job',
  templateUrl: './h-card-job.component.html',
  styleUrl: './h-card-job.component.scss',
  imports: [HButtonComponent, JobPlanComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class HCardJobComponent {
  @Input({ required: true }) job!: Job;
  @Input() typeFun: 'listHome' | 'oneCardPay' = 'listHome';

  @Output() readonly envDetail = new EventEmitter<void>();
  @Output() readonly envReschedule = new EventEmitter<Job>();
  @Output() readonly envTimeline = new EventEmitter<Job>();
  @Output() readonly envReview_pay = new EventEmitter<Job>();
  @Output() readonly envPostJobForQuote = new EventEmitter<Job>();
  @Output() readonly envOpenChat = new EventEmitter<Job>();
  @Output() readonly envEdit = new EventEmitter<void>();
  @Output() readonly envDelete = new EventEmitter<void>();

  /**
   * The stock from which the buttons getter picks. Each tap reads this.job when it is called, so
   * it emits the job that the card has by then. RATE & TIP emits envTimeline, just as JOB TIMELINE
   * does.
   */
  private readonly button = {
    chat: { label: 'chat', color: 'yellow', tap: () => this.envOpenChat.emit(this.job) },
    quote: { label: 'Post Job for Quote', color: 'grean', tap: () => this.envPostJobForQuote.emit(this.job) },
    pay: { label: 'REVIEW & PAY', color: 'grean', tap: () => this.envReview_pay.emit(this.job) },
    reschedule: { label: 'RESCHEDULE THE JOB', color: 'grean', tap: () => this.envReschedule.emit(this.job) },
    timeline: { label: 'JOB TIMELINE', color: 'blue', tap: () => this.envTimeline.emit(this.job) },
    rate: { label: 'RATE & TIP', color: 'blue', tap: () => this.envTimeline.emit(this.job) },
    edit: { label: 'EDIT', color: 'blue', tap: () => this.envEdit.emit() },
    delete: { label: 'DELETE', color: 'read', tap: () => this.envDelete.emit() },
  } satisfies Record<string, CardButton>;

  get kind(): JobKind {
    return jobKind(this.job);
  }

  get iconCardBtn(): string {
    return `assets/img/card_job/icon_detail_${this.kind.isDisposal ? 'white' : 'black'}.png`;
  }

  /**
   * In state 0 the job is still being quoted. In states 1 and -1 the last update is shown, or the
   * short summary if that is empty. Other states leave the line blank.
   */
  get stateLine(): string {
    const { job } = this;
    if (job.isPriceReviewed === 0) return 'Quoting';
    return [1, -1].includes(job.isPriceReviewed) ? job.lastUpdateSummary || job.shortSummary : '';
  }

  /**
   * A disposal is timed by its start point and a delivery by its end point. Other kinds give null.
   */
  get startTime(): string | null {
    if (this.kind.isDisposal) return this.job.consumerStartpointTimePreferenceFormattedOne;
    return this.kind.isDelivery ? this.job.consumerEndpointTimePreferenceFormattedOne : null;
  }

  /**
   * The order of the checks matters: oneCardPay comes first and ignores the status, and the status
   * counts only in state 1. A draft in state 0 gives the chat in the list, and chat, EDIT and
   * DELETE in oneCardPay.
   */
  get buttons(): CardButton[] {
    const { button } = this;
    const { isPriceReviewed, status } = this.job;
    const chat = isPriceReviewed === 0 ? [button.chat] : [];
    if (this.typeFun === 'oneCardPay') return [...chat, button.edit, button.delete];
    if (isPriceReviewed === -1) return [button.quote];
    if (isPriceReviewed !== 1) return chat;
    switch (status?.name) {
      case 'draft':
        return [button.pay];
      case 'unassigned':
        return [button.reschedule, button.timeline];
      case 'expired':
        return [button.reschedule];
      case 'completed':
        return [button.rate];
      // Takes in a missing status too, as well as live and canceled.
      default:
        return [button.timeline];
    }
  }
}
