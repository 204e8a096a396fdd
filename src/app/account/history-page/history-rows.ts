import type { JobTypeOption } from '@core/environment/environment-tables';
import { formatUtc, Job, type Json, listOf } from '@core/models';
import { dollars } from '@shared/job/dollars';

/** In the order in which a driver's page lists them. */
const paidStatuses = [
  { sent: 'Processing', id: 1, text: 'Processing' },
  { sent: 'Pending', id: 0, text: 'Unpaid' },
  { sent: 'Paid', id: 2, text: 'Paid' },
] as const;

export interface HistoryRow {
  id: string;
  uuid: string;
  isCanceled: boolean;
  jobType?: JobTypeOption;
  updated_at: string;
  addressTo: string;
  /** Null hides the paid status as well. */
  earnings: string | null;
  /** Drivers only. */
  jobPaidStatusId?: (typeof paidStatuses)[number]['id'];
  jobPaidStatus?: string;
}

/** One page of past jobs. A driver's are grouped by their paid status, and one with an unknown status is left out. */
export function historyRows(
  data: Json[] | null | undefined,
  isDriver: boolean,
  jobTypes: JobTypeOption[],
): HistoryRow[] {
  // No row shows an event, and they are most of a job.
  const jobs = listOf(data, (json) => new Job({ ...json, jobEvents: [] }));
  if (!isDriver) return jobs.map((job) => rowOf(job, job.paymentDetails?.['total'], jobTypes));
  return paidStatuses.flatMap(({ sent, id, text }) =>
    jobs
      .filter((job) => job.paymentDetails?.['jobPaidStatus'] === sent)
      .map((job) => ({ ...rowOf(job, job.earnings, jobTypes), jobPaidStatusId: id, jobPaidStatus: text })),
  );
}

function rowOf(job: Job, amount: number | string | null | undefined, jobTypes: JobTypeOption[]): HistoryRow {
  return {
    id: job.id,
    uuid: job.uuid,
    isCanceled: job.status?.name === 'canceled',
    jobType: jobTypes.find(({ value }) => value === job.subtype),
    updated_at: formatUtc(job.updated_at, 'MMM dd') ?? '',
    addressTo: job.endpointAddress?.asInlineWithoutName ?? '',
    earnings: amount === 0 ? null : dollars(amount),
  };
}
