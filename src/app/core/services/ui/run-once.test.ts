import { Subject } from 'rxjs';
import { toastTexts } from '@testing/fakes';
import { runOnce } from './run-once';

it('runs one action at a time, and takes the next one also after a failure', async () => {
  const loader = { showLoader: vi.fn(), hideLoader: vi.fn() };
  const once = runOnce(loader);
  const pay = vi.fn(async () => Promise.reject({ message: 'Declined' }));
  expect(await Promise.all([once(pay), once(pay)])).toEqual([undefined, undefined]);
  expect(pay).toHaveBeenCalledTimes(1);
  expect(await once(async () => 'paid')).toBe('paid');
  expect(loader.hideLoader).toHaveBeenCalledTimes(2);
  expect(toastTexts()).toEqual([]);
  await expect(once(async () => Promise.reject(new Error('fault')))).rejects.toThrow('fault');
  expect(loader.hideLoader).toHaveBeenCalledTimes(3);
  expect(toastTexts()).toEqual(['Http Error Response']);
});

it('brings the loader back when a call goes on after the warning of a lost connection', async () => {
  const envConnected = new Subject<void>();
  const loader = { showLoader: vi.fn(), hideLoader: vi.fn(), envConnected };
  const sent = runOnce(loader)(async () => envConnected.next());
  await sent;
  envConnected.next();
  expect(loader.showLoader).toHaveBeenCalledTimes(2);
});
