import type { Browser, Page } from '@playwright/test';
import type { BackEnd } from '../../e2e/back-end.ts';
import { device, phoneSize } from '../../e2e/device.ts';
import { Phone } from '../../e2e/phone.ts';
import { customer, driver } from '../../e2e/tour/visit.ts';
import { type Figure, limits, median, slowDown } from './figures.ts';

/** Single starts swing by a fifth. */
const COLD_STARTS = 21;
const EVERYDAY_STARTS = 11;
const RECENT_STARTS = 9;

/** The starts that people have every day: they have signed in long ago. */
const everyday = [
  { name: 'a customer’s start', who: customer, part: 'h-card-job', note: 'to the first job on the home' },
  { name: 'a driver’s start', who: driver, part: 'driver-status-page button', note: 'to the status' },
];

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
    const start = await coldStart(await newPhone(this.browser), this.address);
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
    pairs.push({ app: await coldStart(await newPhone(browser), address), empty: await yardstick.start() });
  pairs.shift(); // It has only warmed the servers and the browser.
  const middle = (page: 'app' | 'empty', key: keyof Start) => median(pairs.map((pair) => pair[page][key]));
  const kilobytes = middle('app', 'kilobytes');
  const note = `${(kilobytes / middle('empty', 'kilobytes')).toFixed(2)} times the empty page's`;
  return [
    { name: 'first screen', value: middle('app', 'ms') / middle('empty', 'ms'), limit: limits.firstScreen },
    { name: 'script before it', value: kilobytes, unit: 'kB', limit: limits.script, note },
  ];
}

export async function everydayStarts(browser: Browser, backEnd: BackEnd, yardstick: Yardstick): Promise<Figure[]> {
  await backEnd.reset();
  const figures: Figure[] = [];
  for (const { name, who, part, note } of everyday) {
    const pairs: Record<'app' | 'empty', number>[] = [];
    for (let i = 0; i <= EVERYDAY_STARTS; i++) {
      const context = await browser.newContext({ ...device, baseURL: backEnd.address });
      const phone = await Phone.on(await context.newPage(), backEnd, { realTimers: true, loadsAhead: true });
      await phone.become(who);
      const { ms: app } = await coldStart(phone.page, backEnd.address, part);
      await context.close();
      pairs.push({ app, empty: (await yardstick.start()).ms });
    }
    pairs.shift();
    const value = median(pairs.map(({ app }) => app)) / median(pairs.map(({ empty }) => empty));
    figures.push({ name, value, limit: limits.everydayStart, note });
  }
  return figures;
}

/** Until the first such part is painted, and the compressed script that came before it. */
async function coldStart(page: Page, address: string, part = 'button'): Promise<Start> {
  await slowDown(page);
  await page.addInitScript((part) => {
    const shown = new Promise((resolve) => {
      new MutationObserver((_, observer) => {
        if (!document.querySelector(part)) return;
        observer.disconnect();
        requestAnimationFrame(() =>
          scheduler.postTask(() => resolve(performance.now()), { priority: 'user-blocking' }),
        );
      }).observe(document, { childList: true, subtree: true });
    });
    Object.assign(window, { shown });
  }, part);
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
