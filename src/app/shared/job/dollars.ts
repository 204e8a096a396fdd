import { Pipe, PipeTransform } from '@angular/core';

type Amount = number | string | null | undefined;

/** "$1,234.50", also for an amount that came as text; nothing for what is no amount. */
export function dollars(amount: Amount): string {
  const value = typeof amount === 'string' && amount.trim() ? Number(amount) : amount;
  if (typeof value !== 'number' || !Number.isFinite(value)) return '';
  // Not by `Intl`, whose first use is slow. The fifteen digits let 1.005, which is stored a little lower, round up.
  const cents = Math.round(Number((Math.abs(value) * 100).toPrecision(15)));
  const digits = (cents / 100).toFixed(2).replace(/\B(?=(\d{3})+\.)/g, ',');
  return `${value < 0 && cents ? '-' : ''}$${digits}`;
}

@Pipe({ name: 'dollars' })
export class DollarsPipe implements PipeTransform {
  transform(amount: Amount): string {
    return dollars(amount);
  }
}
