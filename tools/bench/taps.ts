import type { Browser } from '@playwright/test';
import type { BackEnd } from '../../e2e/back-end.ts';
import { device } from '../../e2e/device.ts';
import { Phone } from '../../e2e/phone.ts';
import { arrive, type NamedVisit, open, pathOf, prepare } from '../../e2e/tour/visit.ts';
import type { Yardstick } from './cold-start.ts';
import { type Figure, limits, median, slowDown } from './figures.ts';
import { time } from './stopwatch.ts';

/** One try settles a figure below this part of its limit; any other is the median of three. */
const CLEARLY_WITHIN = 0.8;
/** What the app puts off at its start comes within this time, and belongs to no page. */
const AFTER_START_MS = 2000;

type Tap = Figure & { limit: number };

/**
 * The slowest first.
 * @param backEnds as many phones start side by side; they are timed one after the other
 */
export async function tapsToDrawn(
  browser: Browser,
  backEnds: BackEnd[],
  yardstick: Yardstick,
  visits: NamedVisit[],
): Promise<Figure[]> {
  const tries = new Map(visits.map((visit) => [visit, [] as Tap[][]]));
  const failures = new Map<NamedVisit, string>();

  async function tryEach(waiting: NamedVisit[]): Promise<void> {
    for (let first = 0; first < waiting.length; first += backEnds.length) {
      const some = waiting.slice(first, first + backEnds.length);
      const phones = some.map((visit, i) => readyPhone(browser, backEnds[i], visit));
      await Promise.allSettled(phones);
      const unit = await yardstick.now();
      for (const [i, visit] of some.entries()) {
        try {
          tries.get(visit)!.push(await timeVisit(await phones[i], visit, unit));
        } catch (error) {
          failures.set(visit, String(error).split('\n')[0]);
        }
      }
      for (const context of browser.contexts()) await context.close();
    }
  }

  await tryEach(visits);
  const isClose = ({ value, limit }: Tap) => value > limit * CLEARLY_WITHIN;
  const close = visits.filter((visit) => tries.get(visit)![0]?.some(isClose));
  await tryEach([...close, ...close]);

  const figures = [...tries].flatMap(([visit, all]): Figure[] => {
    const note = failures.get(visit);
    if (note) return [{ name: visit.title, value: Infinity, limit: visit.limit ?? limits.tap, note }];
    return all[0].map((tap, i) => ({ ...tap, value: median(all.map((taps) => taps[i].value)) }));
  });
  return figures.sort((one, other) => other.value - one.value);
}

/** A freshly started app, so that the page's code has to be fetched as at a user's first tap. */
async function readyPhone(browser: Browser, backEnd: BackEnd, visit: NamedVisit): Promise<Phone> {
  await backEnd.reset();
  const context = await browser.newContext({ ...device, baseURL: backEnd.address });
  const phone = await Phone.on(await context.newPage(), backEnd, { realTimers: true });
  await prepare(phone, visit);
  await phone.page.waitForTimeout(AFTER_START_MS);
  return phone;
}

async function timeVisit(phone: Phone, visit: NamedVisit, unit: number): Promise<Tap[]> {
  const { page } = phone;
  const { title, limit = limits.tap, timed } = visit;
  await slowDown(page);
  const taps = [{ name: title, value: (await time(page, () => open(phone, visit), pathOf(visit))) / unit, limit }];
  if (timed) {
    await arrive(phone, visit);
    const value = (await time(page, () => timed.step(phone))) / unit;
    taps.push({ name: `${title}: ${timed.name}`, value, limit: timed.limit ?? limits.tap });
  }
  // A slowed page keeps a processor busy.
  await page.close();
  return taps;
}
