import { addHours, set } from 'date-fns';
import type { Job, JobEvent } from '@core/models';
import { readUtc, utcText } from '@core/models/dates';
import { jobKind } from '@shared/job/job-kind';

const timesOfDay = /^\d\d?:\d\d\s*-\s*(\d\d?):(\d\d)$/;

/** What the customer is told, in UTC: today, at the time of day an hour before her window ends. */
export function estimatedArrivalTime(job: Job, { payload }: JobEvent, now = new Date()): string {
  const preference = payload[`consumer${jobKind(job).isDelivery ? 'End' : 'Start'}pointTimePreference`];
  const end = windowEnd(preference, job, now) ?? windowEnd(job.scheduledTime, job, now);
  const time = end && addHours(end, -1);
  const estimate = time ? set(now, { hours: time.getHours(), minutes: time.getMinutes() }) : addHours(now, 1);
  return utcText(estimate).slice(0, -':ss'.length);
}

/** Of "08:00-12:00" in local time, of two UTC times with a comma between, or of the window that one of them begins. */
function windowEnd(preference: unknown, job: Job, now: Date): Date | null {
  const text = String(preference ?? '').trim();
  const [, hours, minutes] = timesOfDay.exec(text) ?? [];
  if (hours) return set(now, { hours: Number(hours), minutes: Number(minutes) });
  const [start, end] = text.split(',').map(readUtc);
  return end ?? (start && addHours(start, job.typeHours ? 2 : 4));
}
