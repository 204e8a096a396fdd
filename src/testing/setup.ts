// The tests' TypeScript program holds only what they import, and the polyfills have to be in it.
import type {} from '../zone-flags';
import { asyncScheduler, Subscription } from 'rxjs';
import { openScreens } from './open-screens';

// jsdom has no scrolling.
Element.prototype.scrollIntoView ??= () => {};

// All test files share one page, and toasts of the last one may still be there.
beforeEach(() => document.querySelectorAll('.toast').forEach((toast) => toast.remove()));

// A service's timer that outlived its test would start anew on a later test's clock, and count as left behind there.
const timers: Subscription[] = [];
const { schedule } = Object.getPrototypeOf(asyncScheduler);
asyncScheduler.schedule = (...given) => {
  const timer = schedule.apply(asyncScheduler, given);
  timers.push(timer);
  return timer;
};

afterEach(async () => {
  try {
    for (const close of openScreens.splice(0)) await close();
  } finally {
    for (const timer of timers.splice(0)) timer.unsubscribe();
    vi.useRealTimers();
  }
});
