/*
 * Pins down how a picked time is moved into the bounds, when it pushes the other edge, and how
 * times are written as text.
 */
import { clockText, intervalOf, timesOf, withEnd, withStart } from './day-hours';

/**
 * From 6:00 to 20:00 with a least span of four hours, the latest start is 16:00 and the earliest
 * end 10:00. A start picked at 17:15 thus becomes 16:00 and pushes an end of 18:00 to 20:00.
 */
const bounds = { start: 6 * 60, end: 20 * 60 };
/**
 * A missing side reads as null, so '5:30' alone is a day with only a start.
 */
const day = (text: string) => timesOf({ startTime: text.split('-')[0], endTime: text.split('-')[1] });

describe('the hours of one day', () => {
  it.each([
    ['-', 'start', '5:30', '6:00-'],
    ['8:00-18:00', 'start', '17:15', '16:00-20:00'],
    ['8:00-12:00', 'start', '9:20', '9:20-13:20'],
    ['8:00-14:00', 'start', '9:00', '9:00-14:00'],
    ['7:00-22:00', 'start', '9:00', '9:00-22:00'],
    ['8:00-18:00', 'end', '9:00', '6:00-10:00'],
    ['-', 'end', '21:00', '-20:00'],
    ['11:00-18:00', 'end', '14:00', '10:00-14:00'],
    ['0:00-18:00', 'end', '14:00', '0:00-14:00'],
  ])('%s with the %s picked at %s becomes %s', (before, edge, picked, after) => {
    const apply = edge === 'start' ? withStart : withEnd;
    expect(apply(day(before), day(picked).start!, bounds)).toEqual(day(after));
  });

  it('writes midnight and noon, and needs both times for an interval', () => {
    expect([0, 725, 1440, null].map(clockText)).toEqual(['12:00 AM', '12:05 PM', '12:00 AM', '##:##']);
    expect(intervalOf(day('0:00-13:05'))).toEqual({ startTime: '00:00:00', endTime: '13:05:00' });
    expect(intervalOf(day('9:00-'))).toBeNull();
  });
});
