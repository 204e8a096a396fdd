import type { Browser, Page } from '@playwright/test';
import { phoneSize } from '../../e2e/device.ts';
import { type Figure, limits, median, slowDown } from './figures.ts';

/** Single starts swing by a fifth. */
const COLD_STARTS = 21;
const RECENT_STARTS = 9;

interface Start {
  ms: number;
  kilobytes: number;
}

/** A phone that has never seen the app. Closing the page closes all of it. */
export function newPhone(browser: Browser): Promise<Page> {
  return browser.newPage({ viewport: phoneSize, reducedMotion: 'reduce' });
}

/** Until the app has done what it puts off at its start, which belongs to no page. */
export async function startEnded(page: Page): Promise<void> {
  await page.waitForFunction(() => performance.getEntriesByName('start-ended').length, null, { polling: 100 });
}

/** The empty page's start. It is taken anew beside each measurement, since the machine's load changes during a run. */
export class Yardstick {
  private readonly browser: Browser;
  private readonly address: string;
  private readonly times: number[] = [];

  constructor(browser: Browser, address: string) {
    this.browser = browser;
    this.address = address;
  }

  async start(): Promise<Start> {
    const start = await coldStart(this.browser, this.address);
    this.times.push(start.ms);
    return start;
  }

  /** The milliseconds that it takes just now. */
  async now(): Promise<number> {
    do await this.start();
    while (this.times.length < RECENT_STARTS);
    return median(this.times.slice(-RECENT_STARTS));
  }
}

export async function firstScreen(browser: Browser, address: string, yardstick: Yardstick): Promise<Figure[]> {
  const pairs: Record<'app' | 'empty', Start>[] = [];
  for (let i = 0; i <= COLD_STARTS; i++)
    pairs.push({ app: await coldStart(browser, address), empty: await yardstick.start() });
  pairs.shift(); // It has only warmed the servers and the browser.
  const middle = (page: 'app' | 'empty', key: keyof Start) => median(pairs.map((pair) => pair[page][key]));
  const kilobytes = middle('app', 'kilobytes');
  const note = `${(kilobytes / middle('empty', 'kilobytes')).toFixed(2)} times the empty page's`;
  return [
    { name: 'first screen', value: middle('app', 'ms') / middle('empty', 'ms'), limit: limits.firstScreen },
    { name: 'script before it', value: kilobytes, unit: 'kB', limit: limits.script, note },
  ];
}

/** Until the first button is painted, and the compressed script that came before it. */
async function coldStart(browser: Browser, address: string): Promise<Start> {
  const page = await newPhone(browser);
  await slowDown(page);
  await page.addInitScript(() => {
    const shown = new Promise((resolve) => {
      new MutationObserver((_, observer) => {
        if (!document.querySelector('button')) return;
        observer.disconnect();
        requestAnimationFrame(() =>
          scheduler.postTask(() => resolve(performance.now()), { priority: 'user-blocking' }),
        );
      }).observe(document, { childList: true, subtree: true });
    });
    Object.assign(window, { shown });
  });
  await page.goto(address, { waitUntil: 'commit' });
  const start = await page.evaluate(async () => {
    const ms = await (window as unknown as { shown: Promise<number> }).shown;
    const files = performance.getEntriesByType('resource') as PerformanceResourceTiming[];
    const scripts = files.filter(({ name, responseEnd }) => name.endsWith('.js') && responseEnd < ms);
    return { ms, kilobytes: scripts.reduce((sum, { encodedBodySize }) => sum + encodedBodySize, 0) / 1000 };
  });
  await page.close();
  return start;
}
