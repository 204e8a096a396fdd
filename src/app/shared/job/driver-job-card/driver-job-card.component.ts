import { NgTemplateOutlet } from '@angular/common';
import { booleanAttribute, ChangeDetectionStrategy, Component, EventEmitter, Input, Output } from '@angular/core';
import type { Job } from '@core/models';
import { HButtonComponent } from '../../h-button/h-button.component';
import { type JobKind, jobKind } from '../job-kind';
import { JobPlanComponent } from '../job-plan/job-plan.component';

/** One job in a driver's list: a scheduled one, or an offer. */
@Component({
  selector: 'driver-job-card',
  templateUrl: './driver-job-card.component.html',
  styles: ':host { display: block; }',
  imports: [HButtonComponent, JobPlanComponent, NgTemplateOutlet],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class DriverJobCardComponent {
  @Input({ required: true }) job!: Job;
  @Input({ transform: booleanAttribute }) isOffer = false;
  /** The job has another driver, and so no timeline for this one. */
  @Input() isHelper = false;
  /** An offer's head opens its review, too. That of a scheduled job always opens the details. */
  @Input({ transform: booleanAttribute }) opensByHead = false;

  @Output() readonly envDetail = new EventEmitter<void>();
  @Output() readonly envTimeline = new EventEmitter<void>();

  get kind(): JobKind {
    return jobKind(this.job);
  }

  get jobCardTitleOverline(): string {
    switch (this.job.status?.name) {
      case 'unassigned':
        return '';
      case 'draft':
        return 'Draft';
      case 'canceled':
      case 'completed':
        return `Posted ${this.job.createdAtFromNow ?? ''}`;
      default:
        return this.job.shortSummary;
    }
  }

  get windowRows(): string[] {
    const { job, kind } = this;
    const start = job.consumerEndpointTimePreferenceFormattedOne ?? '';
    const end = job.consumerEndpointTimePreferenceFormattedTwo ?? '';
    // Without a time both say the same.
    if (start === end) return [start];
    if (kind.isDelivery) return [`${start} -`, end];
    return kind.isDisposal ? [`${start},`] : [];
  }

  protected get buttonLabel(): string {
    if (this.isOffer) return 'JOB REVIEW';
    return this.isHelper ? 'JOB DETAILS' : 'JOB TIMELINE';
  }

  protected onButton(): void {
    (this.isOffer || this.isHelper ? this.envDetail : this.envTimeline).emit();
  }
}
