import { set, startOfMinute } from 'date-fns';

const HOUR = 60;

export const inThePastText = 'You cannot schedule your job in the past.';

export function isInThePast(start: Date): boolean {
  return start < startOfMinute(Date.now());
}

/** The moment at which that day's clock shows that time. */
export function onDay(day: Date, time: Date): Date {
  return set(day, { hours: time.getHours(), minutes: time.getMinutes(), seconds: 0, milliseconds: 0 });
}

/** The time of day so many hours later, around midnight if need be; its day means nothing. */
export function hoursLater(time: Date, hours: number): Date {
  // On a day on which no zone changes its clocks.
  return new Date(2001, 0, 10, time.getHours() + hours, time.getMinutes());
}

/** What speaks against a window, in the order in which it is shown. */
export function windowWarnings(day: Date | null, start: Date | null, end: Date | null): string[] {
  const isOutside = (time: Date | null, first: number, last: number) => {
    const minutes = time && time.getHours() * HOUR + time.getMinutes();
    return minutes !== null && (minutes < first * HOUR || minutes > last * HOUR);
  };
  const tooEarly = !!start && start.getHours() < 6;
  const tooLate = isOutside(start, 6, 16) || isOutside(end, 7, 20);
  const inThePast = !!day && !!start && isInThePast(onDay(day, start));
  return [
    tooEarly && 'Our service is available as early as 6AM.',
    tooLate && 'Our service is available as late as 8PM. You can schedule your job on the next day instead.',
    inThePast && inThePastText,
  ].filter((warning) => warning !== false);
}
