// How fast the app starts and moves, beside an empty Angular page from the same builder and server.
// Words pick the visits of the tour whose title has one, and leave out all else.
import { statSync } from 'node:fs';
import { availableParallelism } from 'node:os';
import { join } from 'node:path';
import { chromium } from '@playwright/test';
import { BackEnd } from '../e2e/back-end.ts';
import { launchOptions } from '../e2e/device.ts';
import { findVisits } from '../e2e/tour/visit.ts';
import { everydayStarts, firstScreen, Yardstick } from './bench/cold-start.ts';
import { type Figure, holds, printFigures, SLOWDOWN } from './bench/figures.ts';
import { forwardAndBack, memory } from './bench/rounds.ts';
import { tapsToDrawn } from './bench/taps.ts';
import { buildApp, buildEmptyPage, ensureChromium, installedChromium, root, startBackEnd } from './shared.ts';

const PHONES_AT_ONCE = Math.min(availableParallelism(), 8);

const words = process.argv.slice(2);
const visits = await findVisits(words);
if (!visits.length) {
  console.error(`No visit in e2e/tour/visits has ${words.join(' or ')} in its title.`);
  process.exit(1);
}

// The limits hold for the whole browser. Its headless shell starts the empty page in little more than half the time.
await ensureChromium({ whole: true });
if (!process.env['VENDARO_APP']) await buildApp('test');
// The empty page changes only with the packages and the way it is built, and a run with words shall be quick.
const changed = (path: string) => statSync(join(root, path), { throwIfNoEntry: false })?.mtimeMs ?? 0;
if (
  !words.length ||
  changed('dist/bench/index.html') < Math.max(changed('package-lock.json'), changed('tools/quick-start.ts'))
) {
  await buildEmptyPage();
}

const serve = async (folder: string) => (await startBackEnd(['--port', '0', '--static', folder])).address;
const [apps, empty, browser] = await Promise.all([
  Promise.all(Array.from({ length: PHONES_AT_ONCE }, () => serve(process.env['VENDARO_APP'] ?? 'dist/app'))),
  serve('dist/bench'),
  chromium.launch({ ...launchOptions(), executablePath: installedChromium({ whole: true }), channel: 'chromium' }),
]);
const [app] = apps;
const yardstick = new Yardstick(browser, empty);
console.log(`\nTimes are multiples of the empty page's start, with the CPU slowed ${SLOWDOWN} times.`);

const general: Figure[] = [];
if (visits.some(({ address }) => !address)) {
  general.push(...(await firstScreen(browser, app, yardstick)));
  general.push(...(await everydayStarts(browser, new BackEnd(app), yardstick)));
}
if (!words.length) general.push(...(await forwardAndBack(browser, app, yardstick)), await memory(browser, app));
printFigures('The app', general);

const pages = visits.filter(({ address }) => address);
const backEnds = apps.map((address) => new BackEnd(address));
const taps = await tapsToDrawn(browser, backEnds, yardstick, pages);
printFigures('Tap to drawn, the slowest first', taps);

const figures = [...general, ...taps];
console.log(`\n${figures.filter(holds).length} of ${figures.length} figures are within their limits.`);

await browser.close();
process.exit(figures.every(holds) ? 0 : 1);
