import { format, formatDistanceToNow, isValid, parseISO } from 'date-fns';

const windowTime = /^\d{4}-(0[1-9]|1[0-2])-(0[1-9]|[12]\d|3[01]) ([01]\d|2[0-3]):[0-5]\d(:[0-5]\d)?$/;

/** Reads a time of the back end, which is in UTC when it names no zone; null when it is none. */
export function readUtc(value: unknown): Date | null {
  if (typeof value !== 'string' || !value.trim()) {
    return null;
  }
  const text = value.trim();
  const hasZone = /:.*(z|[+-]\d\d:?\d\d)$/i.test(text);
  const date = parseISO(hasZone ? text : text.includes(':') ? `${text}Z` : `${text} 00:00Z`);
  return isValid(date) ? date : null;
}

/** Reads "YYYY-MM-DD" as the start of that day on this phone; null when it is none. */
export function readDay(value: unknown): Date | null {
  const [day] = /^\d{4}-\d\d-\d\d/.exec(String(value)) ?? [''];
  const date = parseISO(day);
  return isValid(date) ? date : null;
}

/** "YYYY-MM-DD", the form in which days are sent. */
export function dayText(date: Date): string {
  return format(date, 'yyyy-MM-dd');
}

let shortForm: Intl.DateTimeFormat | undefined;

/** A day in the phone's short form, as "03/01/2026". */
export function shortDay(date: Date): string {
  // The first call of `Intl` takes longer than drawing a page, so most phones go without it.
  if (/^en(-US)?$/.test(navigator.language)) return format(date, 'MM/dd/yyyy');
  // Kept, since to make one takes a phone a millisecond, and a driver has hundreds of payouts.
  shortForm ??= new Intl.DateTimeFormat(navigator.language, { day: '2-digit', month: '2-digit', year: 'numeric' });
  return shortForm.format(date);
}

/** "YYYY-MM-DD HH:mm:ss" in UTC, the form in which times are sent. */
export function utcText(date: Date): string {
  return date.toISOString().slice(0, 19).replace('T', ' ');
}

/** Writes a time of the back end in local time; null when it can't be read. */
export function formatUtc(value: unknown, pattern: string): string | null {
  const date = readUtc(value);
  return date && format(date, pattern);
}

/** As "Monday, January 5, 2026 3:07 PM". */
export function formatLong(value: unknown): string | null {
  return formatUtc(value, 'EEEE, MMMM d, yyyy h:mm a');
}

/** As "3 days ago" or "in 2 hours". */
export function fromNow(value: unknown): string | null {
  const date = readUtc(value);
  return date && formatDistanceToNow(date, { addSuffix: true });
}

function windowEdge(time: string | null | undefined, hours: number): string {
  if (!time) {
    return 'Time not specified';
  }
  const date = windowTime.test(time) ? readUtc(time) : null;
  if (!date) return 'Invalid time';
  // By hand: every job and most of its events have these, and `format` made a list of jobs slow to read.
  date.setTime(date.getTime() + hours * 3_600_000);
  const hour = date.getHours();
  return `${hour % 12 || 12}:${String(date.getMinutes()).padStart(2, '0')}\u00a0${hour < 12 ? 'am' : 'pm'}`;
}

export function formatWindowStart(time: string | null | undefined): string {
  return windowEdge(time, 0);
}

export function formatWindowEnd(time: string | null | undefined, isTwoHours = false): string {
  return windowEdge(time, isTwoHours ? 2 : 4);
}

export function formatTimeWindow(time: string | null | undefined, isTwoHours = false): string {
  const start = formatWindowStart(time);
  const end = formatWindowEnd(time, isTwoHours);
  return start === end ? start : `${start}\u00a0- ${end}`;
}
