import type { Coupon, Job, JobAddonLine } from '@core/models';
import { openLines, roundHalfUp, toCents } from '@core/services/jobs/job-money';

export interface ServicesDue {
  lines: JobAddonLine[];
  jobAddonIds: number[];
  /** Only a percentage counts here: a fixed amount was spent on the job itself. */
  coupon?: Coupon;
  /** Dollars, after the coupon. */
  total: number;
}

/** The extra services that wait for the consumer: what is shown and what is sent, from one reading of the job. */
export function servicesDue(job?: Job): ServicesDue {
  const { lines, total } = openLines(job);
  const given = job?.paymentDetails?.coupon;
  const coupon = given?.discountType === 'percentage' ? given : undefined;
  const cents = roundHalfUp((toCents(total) * (100 - (coupon?.discountAmount ?? 0))) / 100);
  return {
    lines,
    jobAddonIds: lines.flatMap((line) => line.jobAddonId ?? []),
    coupon,
    total: Math.max(0, cents) / 100,
  };
}

/** Open or not. */
export function hasServices(job?: Job): boolean {
  return !!job?.paymentDetails?.jobAddons?.length;
}
