/*
 * Checks which texts `readTip` takes as a tip, and the amounts it gives with its default rounding.
 */
import { readTip } from './tips';

describe('readTip', () => {
  // 10% of 0.35 is 35 * 10 / 100 = 3.5 cents, which becomes 4.
  it.each([
    ['15', 80, true, 12],
    ['20', 9.55, true, 1.91],
    ['10', 0.35, true, 0.04],
    ['150', 10, true, 15],
    ['7.999', 80, false, 8],
    ['1.005', 80, false, 1.01],
    ['.5', 0, false, 0.5],
  ])('%s on a total of %d (percent: %s) is %d', (text, total, isPercent, amount) => {
    expect(readTip(text, total, isPercent)?.amount).toBe(amount);
  });

  // '0.004' is a plain number but comes to no cent; 400 nines are too large for a number.
  it.each(['', '.', 'abc', '0', '-5', '0.004', '1e3', '0x10', '1,000', '9'.repeat(400)])(
    'text %# is no tip',
    (text) => {
      expect([readTip(text, 80, false), readTip(text, 80, true)]).toEqual([undefined, undefined]);
    },
  );
});
