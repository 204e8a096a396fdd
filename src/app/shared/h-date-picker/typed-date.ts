/** Parts as typed; an empty or zero part is missing. */
export interface DateParts {
  month: number;
  day: number;
  year: number;
}

const REACH_YEARS = 150;

/** The day that the parts name, at local midnight; null when there is none or when it lies 150 years or more from now. */
export function typedDate({ month, day, year }: DateParts, now = new Date()): Date | null {
  if (!month || !day || !year) return null;
  const fullYear = year >= 10 && year <= 99 ? year + (year < 69 ? 2000 : 1900) : year;
  const date = new Date(2000, 0, 1);
  date.setFullYear(fullYear, month - 1, day);
  if (date.getMonth() !== month - 1 || date.getDate() !== day) return null;
  return Math.abs(date.getUTCFullYear() - now.getUTCFullYear()) < REACH_YEARS ? date : null;
}
