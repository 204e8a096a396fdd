import { LiveAnnouncer } from '@angular/cdk/a11y';
import { ChangeDetectionStrategy, Component, Input, OnChanges, SimpleChanges } from '@angular/core';
import type { Job } from '@core/models';
import { jobKind } from '@shared/job/job-kind';

/** Afterwards nobody shall come upon the words at the end of another page. */
const SAID_MS = 5000;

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
export class EventBandComponent implements OnChanges {
  @Input() job?: Job;
  @Input({ required: true }) heading = '';

  constructor(private readonly announcer: LiveAnnouncer) {}

  /** Each event brings a new sheet, and a screen reader is silent about a live region that comes with its words. */
  ngOnChanges({ heading }: SimpleChanges): void {
    if (heading) void this.announcer.announce(this.heading, SAID_MS);
  }

  protected get kitClass(): string {
    return jobKind(this.job).kitClass;
  }
}
