/*
 * Checks the time window rules with fixed clocks, for a service from 8 to 20 o'clock: which days
 * and start are offered, when a picked start survives, how a pick is pulled into the day and which
 * faults a window has.
 */
import { format } from 'date-fns';
import { applyWindowRule, pullIntoLimits, windowFaults } from './time-window';

/**
 * A date and time without a zone is read as local time, which is what `getHours` returns in the
 * rules.
 */
const at = (time: string) => new Date(`2024-01-01T${time}`);
const rule = (length: number) => ({ opens: 8, closes: 20, length });
const [today, tomorrow, eighth] = ['Mon, Jan 1st, 2024', 'Tue, Jan 2nd, 2024', 'Mon, Jan 8th, 2024'];

describe('the window rule', () => {
  // With 4 hours, today is offered only before 20 - 2 * 4 = 12 o'clock. At 12:00:30 the list
  // therefore begins tomorrow, and a chosen today is emptied.
  it.each([
    ['11:59:30', 4, '', today, '', '15:59:30'],
    ['01:30:20', 4, today, today, today, '08:00:20'],
    ['04:01:00', 4, today, today, today, '08:01:00'],
    ['12:00:30', 4, today, tomorrow, '', '08:00:30'],
    ['15:59:00', 2, today, today, today, '17:59:00'],
    ['16:00:00', 2, '', tomorrow, '', '08:00:00'],
    ['09:00:00', 4, tomorrow, today, tomorrow, '08:00:00'],
    ['14:00:00', 2, eighth, today, '', '08:00:00'],
  ])('at %s with %i hours and the day "%s" begins on %s', (now, length, chosen, first, day, start) => {
    const choice = applyWindowRule(at(now), rule(length), chosen, null);
    expect([choice.days[0], choice.day, format(choice.start, 'HH:mm:ss')]).toEqual([first, day, start]);
  });

  // At 9:20 plus 4 hours the comparison is by the hour, so 13:00 stays although the limit for new
  // picks is 13:20.
  it.each([
    ['13:00', today, true, 13 * 60 + 20],
    ['12:59', today, false, 13 * 60 + 20],
    ['08:30', tomorrow, true, 8 * 60],
    ['16:00', tomorrow, true, 8 * 60],
    ['16:01', tomorrow, false, 8 * 60],
    ['14:00', '', true, undefined],
    ['08:30', '', false, 13 * 60 + 20],
  ])('at 9:20 a start picked at %s for "%s" stays: %s', (picked, day, stays, earliest) => {
    expect(applyWindowRule(at('09:20'), rule(4), day, at(picked))).toMatchObject({ isDefault: !stays, earliest });
  });

  it('pulls a pick into the day', () => {
    const pull = (hour: number, length: number) => pullIntoLimits(hour * 60, 8 * 60, rule(length)) / 60;
    expect([pull(17.5, 4), pull(17.5, 2), pull(19, 2), pull(7, 4)]).toEqual([16, 17.5, 18, 8]);
  });

  // The soonest start is 13:20:10, which 13:20:00 misses by ten seconds. The closing limit counts
  // whole minutes, so 16:00:45 still passes.
  it.each([
    [today, '13:20:00', ['isTooSoon']],
    [today, '13:21:00', []],
    [tomorrow, '07:59:00', ['isTooEarly']],
    [tomorrow, '08:00:00', []],
    [tomorrow, '16:00:45', []],
    [tomorrow, '16:01:00', ['isTooLate']],
  ])('at 9:20:10 finds in %s %s: %j', (day, start, faults) => {
    const found = Object.entries(windowFaults(at('09:20:10'), rule(4), day, at(start)));
    expect(found.filter(([, isSo]) => isSo).map(([fault]) => fault)).toEqual(faults);
  });
});
