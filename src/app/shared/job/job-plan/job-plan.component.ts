import { ChangeDetectionStrategy, Component, Input } from '@angular/core';
import type { Job } from '@core/models';

/** The middle of a job card: both addresses, and beside them the time column, which is its content. */
@Component({
  selector: 'job-plan',
  template: `
    <div class="from"><span class="cap">FROM:</span>{{ job.startpointAddress?.asInline }}</div>
    <div class="to">
      <span class="cap">{{ toLabel }}</span>{{ job.endpointAddress?.asInline }}
    </div>
    <div class="time"><ng-content /></div>
  `,
  host: { class: 'plan' },
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class JobPlanComponent {
  @Input({ required: true }) job!: Job;
  @Input() toLabel = 'To:';
}
