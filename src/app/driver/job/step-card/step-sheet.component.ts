import { ChangeDetectionStrategy, Component, Input } from '@angular/core';
import type { Job } from '@core/models';
import { jobKind } from '@shared/job/job-kind';

/** The white sheet that a step begins with: the customer's name, then the step's own rows in the job's colour. */
@Component({
  selector: 'step-sheet',
  template: `
    <p>
      Customer: <b>{{ job.consumer?.firstName }} {{ job.consumer?.lastName }}</b>
    </p>
    <ng-content />
  `,
  styles: ':host { display: block; flex: none; overflow-wrap: anywhere }',
  host: { class: 'sheet rows', '[class]': 'kitClass' },
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class StepSheetComponent {
  @Input({ required: true }) job!: Job;

  protected get kitClass(): string {
    return jobKind(this.job).kitClass;
  }
}
