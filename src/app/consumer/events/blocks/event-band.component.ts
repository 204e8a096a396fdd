import { ChangeDetectionStrategy, Component, Input } from '@angular/core';
import type { Job } from '@core/models';
import { jobKind } from '@shared/job/job-kind';

/** The sheet that heads an event: a band in the job's colour with the content's lines, and below it a job map, if given. */
@Component({
  selector: 'event-band',
  template: `
    <header class="kind">
      <h2>{{ heading }}</h2>
      <ng-content />
    </header>
    <ng-content select="h-points-routes-map" />
  `,
  styles: `
    :host {
      --kind-used: #fedd00;

      display: block;
      overflow-wrap: anywhere;
    }
    h2 {
      color: var(--heading-ink, inherit);
    }
  `,
  host: { class: 'sheet rows', '[class]': 'kitClass' },
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class EventBandComponent {
  @Input() job?: Job;
  @Input({ required: true }) heading = '';

  protected get kitClass(): string {
    return jobKind(this.job).kitClass;
  }
}
