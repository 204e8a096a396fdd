import type { Coupon, Job, JobAddonLine } from '@core/models';
import { asksConsumer, isCalledOff } from '@core/services/jobs/job-events';
import { arePaid, openLines, roundHalfUp, sumOf, toCents } from '@core/services/money/job-money';
import type { PaymentPurpose } from '@core/services/money/sent-payments';

export interface ServicesDue {
  lines: JobAddonLine[];
  lineIds: number[];
  /** What the back end takes: the kinds, one for each line. */
  jobAddonIds: number[];
  /** Only a percentage counts here: a fixed amount was spent on the job itself. */
  coupon?: Coupon;
  /** Dollars, after the coupon. */
  total: number;
}

/**
 * The extra services that wait for the consumer, or those of the given kinds: what is shown and what is sent, from one
 * reading of the job.
 */
export function servicesDue(job?: Job, kinds?: readonly JobAddonLine['jobAddonId'][]): ServicesDue {
  const open = job && asksConsumer(job) ? openLines(job).lines : [];
  const lines = kinds ? open.filter((line) => kinds.includes(line.jobAddonId)) : open;
  const given = job?.paymentDetails?.coupon;
  const coupon = given?.discountType === 'percentage' ? given : undefined;
  const total = toCents(sumOf(lines.map((line) => line.total)));
  const cents = roundHalfUp((total * (100 - (coupon?.discountAmount ?? 0))) / 100);
  return {
    lines,
    lineIds: lines.map((line) => line.id),
    jobAddonIds: lines.flatMap((line) => line.jobAddonId ?? []),
    coupon,
    total: Math.max(0, cents) / 100,
  };
}

/** Whether there is anything left that the page could take a payment for. A tip may have been chosen for a closed job. */
export function isDue(purpose: PaymentPurpose, job: Job, wasCalledOff = false): boolean {
  if (purpose === 'tipAddons') return servicesDue(job).lines.length > 0;
  return !isCalledOff(job) || (purpose === 'tipPay' && wasCalledOff);
}

/** Whether the job still asks for what the screen shows of it; more services may have come, but none of the same kinds. */
export function isUnchanged(purpose: PaymentPurpose, shown: Job, job: Job): boolean {
  if (purpose === 'tipPay') return true;
  if (purpose === 'job') return toCents(shown.paymentDetails?.total) === toCents(job.paymentDetails?.total);
  const before = servicesDue(shown);
  const kinds = before.lines.map((line) => line.jobAddonId);
  const now = servicesDue(job, kinds);
  const isSame = now.lineIds.length === before.lineIds.length && now.lineIds.every((id) => before.lineIds.includes(id));
  return isSame && before.total === now.total;
}

/** Whether the job shows the payment, for services that of these lines. */
export function showsPaid(purpose: PaymentPurpose, job: Job, lineIds?: readonly number[]): boolean {
  if (purpose === 'tipPay') return Number(job.paymentDetails?.['tips']) > 0;
  if (purpose === 'job') return !!job.status && job.status.name !== 'draft' && !isCalledOff(job);
  return arePaid(job, lineIds);
}
