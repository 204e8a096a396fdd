/*
 * Checks that of two calls made together only the first runs, and that a failed action does not
 * block the next.
 */
import { runOnce } from './run-once';

it('runs one action at a time, and takes the next one also after a failure', async () => {
  const loader = { showLoader: vi.fn(), hideLoader: vi.fn() };
  const once = runOnce(loader);
  const pay = vi.fn(async () => Promise.reject({ message: 'Declined' }));
  expect(await Promise.all([once(pay), once(pay)])).toEqual([undefined, undefined]);
  expect(pay).toHaveBeenCalledTimes(1);
  expect(await once(async () => 'paid')).toBe('paid');
  // Two for three calls: the one that was dropped never touched the loader.
  expect(loader.hideLoader).toHaveBeenCalledTimes(2);
  await expect(once(async () => Promise.reject(new Error('fault')))).rejects.toThrow('fault');
  expect(loader.hideLoader).toHaveBeenCalledTimes(3);
});
