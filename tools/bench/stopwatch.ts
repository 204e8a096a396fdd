import type { Page } from '@playwright/test';
import type { AppWindow } from '../../e2e/phone.ts';

const GIVE_UP_MS = 10_000;

/**
 * Milliseconds from the last tap of a step, or without a tap from its first call into the app. The watch runs inside
 * the page, so that the browser's remote control is not timed along.
 * @param path ends when a new page of this path is drawn; without it, with the last change that the step waited for
 * @param part a selector for the words that count as drawn
 */
export async function time(page: Page, step: () => Promise<unknown>, path?: string, part?: string): Promise<number> {
  const watch = await page.evaluateHandle(startWatch, { path, part, giveUp: GIVE_UP_MS });
  await step();
  return watch.evaluate((watch) => watch.stop());
}

/** Runs in the page. */
function startWatch({ path, part, giveUp }: { path?: string; part?: string; giveUp: number }) {
  const app = window as unknown as AppWindow;
  const started = performance.now();
  let begun: number | undefined;

  const onTap = () => (begun = performance.now());
  const taps = ['pointerup', 'keydown'];
  for (const type of taps) addEventListener(type, onTap, true);
  const { dev } = app;
  const { go } = app.pages;
  app.dev = () => dev().finally(() => (begun ??= performance.now()));
  app.pages.go = (...given) => {
    begun ??= performance.now();
    return go.apply(app.pages, given);
  };

  const topPage = () => document.querySelector<HTMLElement>('page-outlet > .page:last-child');
  const oldPage = topPage();
  /** The page stands with its first words, be they only a button's name, and no loader lies over it. */
  const isDrawn = () => {
    const top = topPage();
    if (!top || top === oldPage || top.dataset['path'] !== path) return false;
    if (part) return top.querySelector(part);
    const hasWords = top.textContent.trim() || top.querySelector('[aria-label]');
    return hasWords && !document.querySelector('.loader-layer');
  };
  // A timer would also wait for the pictures that arrive after the frame.
  const nextPaint = () =>
    new Promise<number>((resolve) =>
      requestAnimationFrame(() => scheduler.postTask(() => resolve(performance.now()), { priority: 'user-blocking' })),
    );

  let lastChange: Promise<number> | undefined;
  let onDrawn: (at: number) => void;
  const drawn = new Promise<number>((resolve) => (onDrawn = resolve));
  const observer = new MutationObserver(() => {
    lastChange = nextPaint();
    if (isDrawn()) void lastChange.then((at) => isDrawn() && onDrawn(at));
  });
  observer.observe(document, { childList: true, subtree: true, characterData: true, attributes: true });

  const never = () =>
    new Promise<never>((_, reject) => setTimeout(() => reject(new Error('the page is never drawn')), giveUp));
  return {
    async stop(): Promise<number> {
      const ended = await (path === undefined ? (lastChange ?? nextPaint()) : Promise.race([drawn, never()]));
      observer.disconnect();
      for (const type of taps) removeEventListener(type, onTap, true);
      app.dev = dev;
      app.pages.go = go;
      return ended - (begun ?? started);
    },
  };
}
