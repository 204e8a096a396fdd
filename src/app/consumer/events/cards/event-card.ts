import { Directive, Input } from '@angular/core';
import type { Job, JobEvent, User } from '@core/models';
import { type JobKind, jobKind } from '@shared/job/job-kind';

/** What every card of an event is. Its blocks stand directly in the page's column. */
@Directive({ host: { style: 'display: contents' } })
export abstract class EventCard {
  @Input({ required: true }) jobData!: Job;
  @Input({ required: true }) jobEvent?: JobEvent;

  protected get kind(): JobKind {
    return jobKind(this.jobData);
  }

  protected get driver(): User | null {
    return this.jobEvent?.payload['driver'] ?? this.jobData.driver;
  }
}

/** Joins with single blanks, whichever parts are missing. */
export function sentence(...parts: (string | false | null | undefined)[]): string {
  return `${parts.filter(Boolean).join(' ').replace(/\s+/g, ' ').trim()}.`;
}
