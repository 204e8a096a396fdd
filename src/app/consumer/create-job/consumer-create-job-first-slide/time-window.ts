import { addDays, addHours, format, max, set } from 'date-fns';
import { jobDayPattern } from '@core/services/jobs/job-form';
import { scheduledStart } from '@core/services/jobs/price-estimate';

/** All in hours. */
export interface WindowRule {
  /** No window starts before this hour of the day. */
  opens: number;
  /** No window ends after it. */
  closes: number;
  /** How long a window is, and so how far ahead it must start. */
  length: number;
}

export interface WindowChoice {
  days: string[];
  /** Empty when the chosen day is no longer offered. */
  day: string;
  /** Only its time of day counts. */
  start: Date;
  isDefault: boolean;
  /** The minute of the day before which no start can be picked; nothing when it stays as it was. */
  earliest?: number;
}

export const minuteOfDay = (time: Date): number => time.getHours() * 60 + time.getMinutes();

export const atMinute = (day: Date, minutes: number): Date =>
  set(day, { hours: 0, minutes, seconds: 0, milliseconds: 0 });

export function sevenDays(first: Date): string[] {
  return Array.from({ length: 7 }, (_, index) => format(addDays(first, index), jobDayPattern));
}

/** The days on offer and the start, after the day, the window's length or the clock has changed. */
export function applyWindowRule(now: Date, rule: WindowRule, chosenDay: string, picked: Date | null): WindowChoice {
  const today = format(now, jobDayPattern);
  const hasRoomToday = now.getHours() < rule.closes - 2 * rule.length;
  const days = sevenDays(hasRoomToday ? now : addDays(now, 1));
  const day = days.includes(chosenDay) ? chosenDay : '';
  const isLaterDay = !!chosenDay && chosenDay !== today;
  const soonest = addHours(now, rule.length);

  if (picked) {
    const lastHour = rule.closes - rule.length;
    const isTooSoon = !isLaterDay && picked.getHours() < now.getHours() + rule.length;
    const isTooLate = chosenDay === today ? picked.getHours() > lastHour : minuteOfDay(picked) > lastHour * 60;
    if (!isTooSoon && !isTooLate) {
      const earliest = day === today ? minuteOfDay(soonest) : rule.opens * 60;
      return { days, day, start: picked, isDefault: false, earliest: day ? earliest : undefined };
    }
  }
  const opening = set(now, { hours: rule.opens, minutes: 0 });
  // At night the soonest start lies before the service opens.
  const start = hasRoomToday && !isLaterDay ? max([soonest, opening]) : opening;
  return { days, day, start, isDefault: true, earliest: minuteOfDay(start) };
}

/** The nearest start that the day allows, as a minute of the day. */
export function pullIntoLimits(start: number, earliest: number, rule: WindowRule): number {
  return Math.min(Math.max(start, earliest), (rule.closes - rule.length) * 60);
}

/** What speaks against a window. */
export function windowFaults(now: Date, rule: WindowRule, day: string, start: Date | '') {
  return {
    isTooSoon: !start || scheduledStart(day, start) < addHours(now, rule.length),
    isTooEarly: !!start && minuteOfDay(start) < rule.opens * 60,
    isTooLate: !!start && minuteOfDay(start) > (rule.closes - rule.length) * 60,
  };
}
