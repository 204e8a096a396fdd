import { Pipe, PipeTransform } from '@angular/core';

type Amount = number | string | null | undefined;

const format = new Intl.NumberFormat('en-US', { style: 'currency', currency: 'USD' });

/** "$1,234.50", also for an amount that came as text; nothing for what is no amount. */
export function dollars(amount: Amount): string {
  const value = typeof amount === 'string' && amount.trim() ? Number(amount) : amount;
  if (typeof value !== 'number' || !Number.isFinite(value)) return '';
  // What is left of a subtraction would read "-$0.00".
  return format.format(Math.abs(value) < 0.005 ? 0 : value);
}

@Pipe({ name: 'dollars' })
export class DollarsPipe implements PipeTransform {
  transform(amount: Amount): string {
    return dollars(amount);
  }
}
