// Times of day are minutes since midnight on the driver's own clock: no date, no zone.

/** As the back end keeps it: "HH:mm:ss". */
export interface Interval {
  startTime: string;
  endTime: string;
}

export interface DayTimes {
  start: number | null;
  end: number | null;
}

export interface Bounds {
  start: number;
  end: number;
}

const LEAST_SPAN = 4 * 60;

/** The picked start, moved into the bounds; it pushes an end that is too near. */
export function withStart({ end }: DayTimes, picked: number, bounds: Bounds): DayTimes {
  const start = Math.min(Math.max(picked, bounds.start), bounds.end - LEAST_SPAN);
  return { start, end: end === null ? null : Math.max(end, start + LEAST_SPAN) };
}

/** The picked end, moved into the bounds; it pushes a start that is too near. */
export function withEnd({ start }: DayTimes, picked: number, bounds: Bounds): DayTimes {
  const end = Math.min(Math.max(picked, bounds.start + LEAST_SPAN), bounds.end);
  return { start: start === null ? null : Math.min(start, end - LEAST_SPAN), end };
}

export function timesOf(interval: Interval | undefined): DayTimes {
  return { start: readMinutes(interval?.startTime), end: readMinutes(interval?.endTime) };
}

/** Null unless both times are set. */
export function intervalOf({ start, end }: DayTimes): Interval | null {
  return start === null || end === null ? null : { startTime: storedText(start), endTime: storedText(end) };
}

/** As "6:00 AM"; "##:##" for a time that isn't set. */
export function clockText(minutes: number | null): string {
  if (minutes === null) return '##:##';
  const hour = Math.floor(minutes / 60) % 24;
  return `${hour % 12 || 12}:${twoDigits(minutes % 60)} ${hour < 12 ? 'AM' : 'PM'}`;
}

function readMinutes(text = ''): number | null {
  const parts = /^(\d\d?):(\d\d)/.exec(text);
  return parts && Number(parts[1]) * 60 + Number(parts[2]);
}

function storedText(minutes: number): string {
  return `${twoDigits(Math.floor(minutes / 60))}:${twoDigits(minutes % 60)}:00`;
}

function twoDigits(value: number): string {
  return String(value).padStart(2, '0');
}
