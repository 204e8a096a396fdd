/*
 * Checks windowWarnings at the edges of the service hours and around the present minute, on a
 * clock that stands still.
 */
import { hoursLater, windowWarnings } from './time-window';

describe('the warnings of a window', () => {
  // The 45 seconds matter: 10:30 on this day must still pass, since the present is cut to its
  // minute.
  beforeEach(() => void vi.useFakeTimers({ now: new Date(2031, 2, 4, 10, 30, 45) }));
  afterEach(() => void vi.useRealTimers());

  it.each<[day: number, hour: number, minute: number, length: number, words: string[]]>([
    [5, 6, 0, 4, []],
    [5, 16, 0, 4, []],
    [5, 16, 15, 2, ['late']],
    [5, 5, 30, 4, ['early', 'late']],
    [5, 22, 0, 4, ['late']],
    [4, 10, 30, 4, []],
    [4, 10, 29, 4, ['past']],
    [3, 15, 0, 4, ['past']],
  ])('on March %i at %i:%i for %i hours: %j', (day, hour, minute, length, words) => {
    const start = new Date(2000, 0, 1, hour, minute);
    const warnings = windowWarnings(new Date(2031, 2, day, 23), start, hoursLater(start, length));
    expect(warnings.map((text) => /early|late|past/.exec(text)?.[0])).toEqual(words);
  });
});
