import { roundHalfUp, toCents } from '@core/services/money/job-money';

export interface Tip {
  /** Dollars, in whole cents. */
  amount: number;
  /** Of the total; none when that is 0. */
  percent: number | null;
}

export function shareOf(total: number, amount: number): number | null {
  return total > 0 ? (amount * 100) / total : null;
}

/** How many dollars a percentage of a total is, in whole cents. */
export type ShareRule = (total: number, percent: number) => number;

const halvesUp: ShareRule = (total, percent) => roundHalfUp((toCents(total) * percent) / 100) / 100;

/** The tip that a text stands for; nothing unless it is a plain number that comes to a cent or more. */
export function readTip(text: string, total: number, isPercent: boolean, share = halvesUp): Tip | undefined {
  if (!/^\d*\.?\d*$/.test(text)) return undefined;
  const cents = toCents(isPercent ? share(total, Number(text)) : text);
  if (!Number.isSafeInteger(cents) || cents <= 0) return undefined;
  const amount = cents / 100;
  return { amount, percent: isPercent ? Number(text) : shareOf(total, amount) };
}
