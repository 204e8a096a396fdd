/*
 * Raises four toasts at once on a fake clock and reads back what is left.
 */
import { toastTexts } from '@testing/fakes';
import { showToast } from './toasts';

it('keeps the three newest toasts, and cuts a long text', () => {
  vi.useFakeTimers();
  for (const message of ['one', 'two', 'three', 'x'.repeat(2000)]) showToast({ kind: 'info', message });
  // 299 letters and the ellipsis make 300.
  expect(toastTexts()).toEqual(['two', 'three', `${'x'.repeat(299)}…`]);
  vi.advanceTimersByTime(5000);
  expect(toastTexts()).toEqual([]);
  vi.useRealTimers();
});
