// Rounds from the sign-in page to the sign-up form and back.
import type { Browser, Page } from '@playwright/test';
import type { AppWindow } from '../../e2e/phone.ts';
import { newPhone, startEnded, type Yardstick } from './cold-start.ts';
import { type Figure, limits, median, RUNS, slowDown } from './figures.ts';

const ROUNDS = 100;

/**
 * Gives the median of RUNS timings each way, divided by the yardstick's unit so that machines
 * compare: a back median of 30 ms over a unit of 150 ms is 0.2, within the limit of 0.25.
 */
export async function forwardAndBack(browser: Browser, address: string, yardstick: Yardstick): Promise<Figure[]> {
  const page = await atSignIn(browser, address);
  await goRounds(page, 1); // the form's first drawing is a visit's
  await slowDown(page);
  // This function runs in the browser and sees nothing of the module, so RUNS has to be handed in
  // as an argument.
  const times = await page.evaluate(async (runs) => {
    const { pages } = window as unknown as AppWindow;
    const untilPainted = async (move: () => Promise<unknown>) => {
      const begun = performance.now();
      await move();
      // A frame callback runs before its frame is painted; the timeout queued inside it normally
      // fires after that.
      await new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve)));
      return performance.now() - begun;
    };
    const times = { forward: [] as number[], back: [] as number[] };
    for (let i = 0; i < runs; i++) {
      times.forward.push(await untilPainted(() => pages.go(['consumer_sigh_up'])));
      times.back.push(await untilPainted(() => pages.back()));
    }
    return times;
  }, RUNS);
  // A slowed page keeps a processor busy, so it is closed before the yardstick is timed.
  await page.close();
  const unit = await yardstick.now();
  return [
    { name: 'forward', value: median(times.forward) / unit, note: 'to a form that was open before' },
    { name: 'back', value: median(times.back) / unit, limit: limits.back, note: 'to the covered sign-in page' },
  ];
}

/** What a hundred rounds leave behind. */
export async function memory(browser: Browser, address: string): Promise<Figure> {
  const page = await atSignIn(browser, address);
  const devtools = await page.context().newCDPSession(page);
  const afterRounds = async () => {
    await goRounds(page, ROUNDS);
    await page.waitForTimeout(1000); // timers of closed pages may still hold them
    // Without this, usedSize would also count objects that nothing refers to any more.
    await devtools.send('HeapProfiler.collectGarbage');
    const { usedSize } = await devtools.send('Runtime.getHeapUsage');
    const { nodes } = await devtools.send('Memory.getDOMCounters');
    return { usedSize, nodes };
  };
  const before = await afterRounds(); // the engine has filled its caches
  const after = await afterRounds();
  await page.close();
  // Growth between two readings a hundred rounds apart: 10 MB, then 10.4 MB, gives 4 percent,
  // under the limit of 5. A heap that shrank gives a negative figure, which holds too.
  const value = (after.usedSize / before.usedSize - 1) * 100;
  const note = `${after.nodes - before.nodes} more nodes`;
  return { name: `more memory after ${ROUNDS} rounds`, value, unit: '%', limit: limits.memory, note };
}

async function atSignIn(browser: Browser, address: string): Promise<Page> {
  const page = await newPhone(browser);
  await page.goto(address);
  await startEnded(page);
  return page;
}

/**
 * Each round ends with a step back, so calls can follow one another on the same page.
 */
function goRounds(page: Page, count: number): Promise<void> {
  return page.evaluate(async (count) => {
    const { pages } = window as unknown as AppWindow;
    for (let i = 0; i < count; i++) {
      await pages.go(['consumer_sigh_up']);
      await pages.back();
    }
  }, count);
}
