/*
 * Works out a job's money: its price from distance, weight and time window, the consumer's total
 * and the driver's earnings. Total and earnings are added up afresh from the job's cost, add-ons
 * and tips on each call, so they follow a change to the job at once.
 */
import { distance, type Point } from '../data/geography.ts';
import type { Job } from '../state.ts';

const basePrices: Record<string, number> = {
  retail: 49,
  retail_small: 19,
  as_is: 55,
  used_small: 22,
  waste: 79,
  donation: 39,
};

export interface Priced {
  subtype: string;
  is2HoursRange: boolean;
  from: Point;
  to: Point;
  items: { quantity: number; weight: number }[];
}

/** Base price, two dollars a mile, something for weight, a quarter more for the short window. */
export function jobPrice({ subtype, is2HoursRange, from, to, items }: Priced): { cost: number; miles: number } {
  const miles = distance(from, to) / 1609.34;
  const weight = items.reduce((sum, item) => sum + item.quantity * item.weight, 0);
  // A retail job over 10 miles with a weight of 100 comes to 49 + 20 + 3 = 72, or 90 in the short
  // window. An unknown subtype costs 49 as well.
  const cost = ((basePrices[subtype] ?? 49) + miles * 2 + weight * 0.03) * (is2HoursRange ? 1.25 : 1);
  return { cost: cents(cost), miles: Math.round(miles * 10) / 10 };
}

export const cents = (amount: number): number => Math.round(amount * 100) / 100;

export function discounted(amount: number, coupon: Job['coupon']): number {
  if (!coupon) return amount;
  const { discountType, discountAmount } = coupon;
  // A coupon of 60 off an amount of 50 leaves -10, which the next line lifts to 0.
  const rest = discountType === 'percentage' ? (amount * (100 - discountAmount)) / 100 : amount - discountAmount;
  return cents(Math.max(0, rest));
}

/** What the job costs the consumer: extra services that were added later count once they are paid. */
export function jobTotal(job: Job): number {
  const lines = job.addons.filter((line) => line.isPaid || !line.afterPayment);
  return discounted(
    lines.reduce((sum, line) => sum + line.total, job.cost),
    job.coupon,
  );
}

export const jobEarnings = (job: Job): number => {
  // The coupon does not lessen the driver's share: cost 100, a paid add-on of 20 and tips of 5
  // earn 120 * 0.75 + 5 = 95.
  if (job.status === 'canceled') return job.tips;
  const paid = job.addons.filter((line) => line.isPaid).reduce((sum, line) => sum + line.total, 0);
  return cents((job.cost + paid) * 0.75 + job.tips);
};

export const earningsOf = (jobs: Job[]): number => cents(jobs.reduce((sum, job) => sum + jobEarnings(job), 0));
