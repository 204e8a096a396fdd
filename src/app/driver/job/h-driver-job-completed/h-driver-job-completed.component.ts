/*
 * Shows a job's final step with the amount earned. The amount is worked out anew at each read from
 * the two inputs: first the shown event, then, for a review only, the completion event and at last
 * the job itself.
 */
import { ChangeDetectionStrategy, Component, EventEmitter, Input, Output } from '@angular/core';
import type { Job, JobEvent } from '@core/models';
import { HButtonComponent } from '@shared/h-button/h-button.component';
import { dollars } from '@shared/job/dollars';
import { jobKind } from '@shared/job/job-kind';
import { StepSheetComponent } from '../step-card/step-sheet.component';

/** The last card of a job; it stays when the customer has rated it. */
@Component({
  selector: 'h-driver-job-completed',
  templateUrl: './h-driver-job-completed.component.html',
  styleUrl: './h-driver-job-completed.component.scss',
  imports: [HButtonComponent, StepSheetComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class HDriverJobCompletedComponent {
  @Input({ required: true }) jobData!: Job;
  @Input({ required: true }) jobEvent!: JobEvent;
  @Output() readonly envCompleteThisJob = new EventEmitter<void>();

  protected get isDelivery(): boolean {
    return jobKind(this.jobData).isDelivery;
  }

  /** A review need not repeat the earnings. */
  protected get earnings(): string {
    const { jobData, jobEvent } = this;
    const reported = dollars(jobEvent.payload['earnings']);
    // Tests the formatted text and not the number, so earnings of 0 count as reported: "$0.00" is
    // not empty. A completion without earnings stops here with an empty text.
    if (reported || jobEvent.name !== 'reviewSubmitted') return reported;
    const completion = jobData.jobEvents.find(({ name }) => name === 'jobCompleted');
    // With a completion of 0 this gives "$0.00", not the job's "$64.00". The job's own figure is
    // used when the completion is absent or names no amount.
    return dollars(completion?.payload['earnings']) || dollars(jobData.earnings);
  }
}
