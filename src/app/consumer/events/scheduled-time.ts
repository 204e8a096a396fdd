import type { Job, JobEvent } from '@core/models';
import { formatUtc } from '@core/models/dates';

/** The time that an event names, else the job's, on this phone's clock; null without both. */
export function formatScheduled(job: Job, event: JobEvent | undefined, pattern: string): string | null {
  return formatUtc(event?.payload['scheduledTime'], pattern) ?? formatUtc(job.scheduledTime, pattern);
}
