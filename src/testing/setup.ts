// The tests' TypeScript program holds only what they import, and the polyfills have to be in it.
import type {} from '../zone-flags';
import { openScreens } from './open-screens';

// jsdom has no scrolling.
Element.prototype.scrollIntoView ??= () => {};

// All test files share one page, and toasts of the last one may still be there.
beforeEach(() => document.querySelectorAll('.toast').forEach((toast) => toast.remove()));

afterEach(async () => {
  for (const close of openScreens.splice(0)) await close();
});
