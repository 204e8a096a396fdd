import type { Browser } from '@playwright/test';
import type { BackEnd } from '../../e2e/back-end.ts';
import { device } from '../../e2e/device.ts';
import { Phone } from '../../e2e/phone.ts';
import { arrive, type NamedVisit, open, pathOf, prepare } from '../../e2e/tour/visit.ts';
import type { Yardstick } from './cold-start.ts';
import { type Figure, limits, median, slowDown } from './figures.ts';
import { time } from './stopwatch.ts';

/** One try settles a figure below this part of its limit; any other is the median of several. */
const CLEARLY_WITHIN = 0.8;
const TRIES = 3;

type Tap = Figure & { limit: number };

/** The slowest first. */
export async function tapsToDrawn(
  browser: Browser,
  backEnd: BackEnd,
  yardstick: Yardstick,
  visits: NamedVisit[],
): Promise<Figure[]> {
  const figures: Figure[] = [];
  const once = async (visit: NamedVisit) => timeVisit(browser, backEnd, visit, await yardstick.now());
  for (const visit of visits) {
    try {
      const tries = [await once(visit)];
      const isClose = tries[0].some(({ value, limit }) => value > limit * CLEARLY_WITHIN);
      while (isClose && tries.length < TRIES) tries.push(await once(visit));
      figures.push(...tries[0].map((tap, i) => ({ ...tap, value: median(tries.map((taps) => taps[i].value)) })));
    } catch (error) {
      figures.push({ name: visit.title, value: Infinity, limit: limits.tap, note: String(error).split('\n')[0] });
    }
  }
  return figures.sort((one, other) => other.value - one.value);
}

/** On a freshly started app, so that the page's code has to be fetched as at a user's first tap. */
async function timeVisit(browser: Browser, backEnd: BackEnd, visit: NamedVisit, unit: number): Promise<Tap[]> {
  await backEnd.reset();
  const page = await browser.newPage({ ...device, baseURL: backEnd.address });
  try {
    const phone = await Phone.on(page, backEnd, { realTimers: true });
    await prepare(phone, visit);
    await slowDown(page);
    const { title, limit = limits.tap, timed } = visit;
    const taps = [{ name: title, value: (await time(page, () => open(phone, visit), pathOf(visit))) / unit, limit }];
    if (!timed) return taps;
    await arrive(phone, visit);
    const value = (await time(page, () => timed.step(phone))) / unit;
    return [...taps, { name: `${title}: ${timed.name}`, value, limit: timed.limit ?? limits.tap }];
  } finally {
    await page.close();
  }
}
