import { roundHalfUp, toCents } from '@core/services/jobs/job-money';

export interface Tip {
  /** Dollars, in whole cents. */
  amount: number;
  /** Of the total; none when that is 0. */
  percent: number | null;
}

export function shareOf(total: number, amount: number): number | null {
  return total > 0 ? (amount * 100) / total : null;
}

/** The tip that a text stands for; nothing unless it is a plain number that comes to a cent or more. */
export function readTip(text: string, total: number, isPercent: boolean): Tip | undefined {
  if (!/^\d*\.?\d*$/.test(text)) return undefined;
  const cents = isPercent ? roundHalfUp((toCents(total) * Number(text)) / 100) : toCents(text);
  if (!Number.isSafeInteger(cents) || cents <= 0) return undefined;
  const amount = cents / 100;
  return { amount, percent: isPercent ? Number(text) : shareOf(total, amount) };
}
