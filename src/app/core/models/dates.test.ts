/*
 * Checks how the back end's time texts are read and written in a fixed zone, Phoenix, which stays
 * seven hours behind UTC all year. The tables pair input texts with the expected local text,
 * covering named zones, a crossed midnight and unusable input. The zone is stubbed before each
 * test and restored after it, so the results don't depend on the machine.
 */
import { formatTimeWindow, formatUtc, readDay, readUtc } from './dates';

describe('times of the back end', () => {
  beforeEach(() => void vi.stubEnv('TZ', 'America/Phoenix'));
  afterEach(() => void vi.unstubAllEnvs());

  it.each([
    ['2026-01-05 16:00:00', false, '9:00 am - 1:00 pm'],
    ['2026-01-05 16:00', true, '9:00 am - 11:00 am'],
    ['2026-01-06 05:30:00', false, '10:30 pm - 2:30 am'],
    ['', false, 'Time not specified'],
    [null, false, 'Time not specified'],
    ['2026-13-05 16:00', false, 'Invalid time'],
    ['2026-02-31 16:00', false, 'Invalid time'],
    ['2026-01-05T16:00', false, 'Invalid time'],
    ['2026-01-05 16:00Z', false, 'Invalid time'],
  ])('writes the window of %s (two hours: %s) as %s', (time, isTwoHours, text) => {
    expect(formatTimeWindow(time, isTwoHours).replace(/\u00a0/g, ' ')).toBe(text);
  });

  it.each([
    ['2026-01-05 02:00:00', '2026-01-04 19:00'],
    ['2026-01-05T02:00:00.000000Z', '2026-01-04 19:00'],
    ['2026-01-05T02:00:00+01:00', '2026-01-04 18:00'],
    ['2026-01-05', '2026-01-04 17:00'],
    ['0000-00-00 00:00:00', null],
    ['soon', null],
    [undefined, null],
  ])('reads %s as UTC and shows local time', (text, local) => {
    expect(formatUtc(text, 'yyyy-MM-dd HH:mm')).toBe(local);
  });

  it('reads a day as the local one, whatever the zone', () => {
    expect(readDay('2026-01-05')?.getDate()).toBe(5);
    // Midnight UTC on the 5th is still 17:00 on the 4th here, so only `readDay` yields the 5th.
    expect(readUtc('2026-01-05')?.getDate()).toBe(4);
    expect(['2026-02-31', '2026-02', '', null].map(readDay)).toEqual([null, null, null, null]);
  });
});
