import type { Browser } from '@playwright/test';
import type { BackEnd } from '../../e2e/back-end.ts';
import { device } from '../../e2e/device.ts';
import { Phone } from '../../e2e/phone.ts';
import { arrive, type NamedVisit, open, pathOf, prepare } from '../../e2e/tour/visit.ts';
import { startEnded, type Yardstick } from './cold-start.ts';
import { type Figure, holds, limits, median, printFigure, slowDown } from './figures.ts';
import { time } from './stopwatch.ts';

/** One try settles a figure below this part of its limit. */
const CLEARLY_WITHIN = 0.9;
const MOST_TRIES = 5;
const STEP_TIMEOUT_MS = 10_000;

type Tap = Figure & { limit: number };

/**
 * Prints each try as it ends, and answers with the figures, the slowest first.
 * @param backEnds as many phones start side by side; they are timed one after the other
 */
export async function tapsToDrawn(
  browser: Browser,
  backEnds: BackEnd[],
  yardstick: Yardstick,
  visits: NamedVisit[],
): Promise<Figure[]> {
  const tries = new Map(distinctOpenings(visits).map((visit) => [visit, [] as Tap[][]]));
  const failures = new Map<NamedVisit, Tap>();

  async function tryEach(heading: string, isOpen: (all: Tap[][]) => boolean): Promise<void> {
    const waiting = [...tries].filter(([visit, all]) => !failures.has(visit) && isOpen(all)).map(([visit]) => visit);
    if (waiting.length) console.log(`\n${heading}: ${waiting.length}`);
    for (let first = 0; first < waiting.length; first += backEnds.length) {
      const some = waiting.slice(first, first + backEnds.length);
      const phones = some.map((visit, i) => readyPhone(browser, backEnds[i], visit));
      await Promise.allSettled(phones);
      const unit = await yardstick.now();
      for (const [i, visit] of some.entries()) {
        try {
          const taps = await timeVisit(await phones[i], visit, unit);
          tries.get(visit)!.push(taps);
          taps.forEach(printFigure);
        } catch (error) {
          const note = String(error).split('\n')[0];
          failures.set(visit, { name: visit.title, value: Infinity, limit: visit.limit ?? limits.tap, note });
          printFigure(failures.get(visit)!);
        }
      }
      await Promise.all(browser.contexts().map((context) => context.close()));
    }
  }

  const isClose = ({ value, limit }: Tap) => value > limit * CLEARLY_WITHIN;
  /** Until most of all tries agree, the remaining ones could move the median across the limit. */
  const isUndecided = (all: Tap[][]) =>
    all[0].some((first, i) => {
      const within = all.filter((taps) => holds(taps[i])).length;
      return isClose(first) && Math.max(within, all.length - within) < MOST_TRIES / 2;
    });
  await tryEach('Pages to open', () => true);
  for (let nth = 2; nth <= MOST_TRIES; nth++) await tryEach(`Near or over their limit, try ${nth}`, isUndecided);

  const figures = [...tries].flatMap(
    ([visit, all]) =>
      failures.get(visit) ?? all[0].map((tap, i) => ({ ...tap, value: median(all.map((taps) => taps[i].value)) })),
  );
  return figures.sort((one, other) => other.value - one.value);
}

/** Visits that differ only in what they do on the open page would time the same tap again. */
function distinctOpenings(visits: NamedVisit[]): NamedVisit[] {
  const opensAlike = (one: NamedVisit, other: NamedVisit) =>
    JSON.stringify(one.who) === JSON.stringify(other.who) &&
    (['address', 'before', 'open', 'limit'] as const).every((key) => one[key] === other[key]);
  return visits.filter((visit) => visit.timed || visit === visits.find((other) => opensAlike(visit, other)));
}

/** A freshly started app, so that the page opens as at a user's first tap. */
async function readyPhone(browser: Browser, backEnd: BackEnd, visit: NamedVisit): Promise<Phone> {
  await backEnd.reset();
  const context = await browser.newContext({ ...device, baseURL: backEnd.address });
  const phone = await Phone.on(await context.newPage(), backEnd, { realTimers: true, loadsAhead: true });
  await prepare(phone, visit);
  await startEnded(phone.page);
  return phone;
}

async function timeVisit(phone: Phone, visit: NamedVisit, unit: number): Promise<Tap[]> {
  const { page } = phone;
  const { title, limit = limits.tap, timed } = visit;
  page.setDefaultTimeout(STEP_TIMEOUT_MS);
  try {
    await slowDown(page);
    const opening = await time(page, () => open(phone, visit), pathOf(visit), visit.drawn);
    const taps = [{ name: title, value: opening / unit, limit }];
    if (timed) {
      await arrive(phone, visit);
      const value = (await time(page, () => timed.step(phone))) / unit;
      taps.push({ name: `${title}: ${timed.name}`, value, limit: timed.limit ?? limits.tap });
    }
    return taps;
  } finally {
    // A slowed page keeps a processor busy.
    await page.close();
  }
}
