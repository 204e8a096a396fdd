// How fast the app starts and moves, beside an empty Angular page that is built and served the same way.
import { chromium } from '@playwright/test';
import { build, ensureChromium, installedChromium, startBackEnd } from './shared.ts';

const runs = 9;
const slowdown = 4;
const rounds = 100;
const limits = { start: 1.8, script: 180, back: 50, memory: 5 };

const median = (numbers) => numbers.toSorted((a, b) => a - b)[Math.floor(numbers.length / 2)];

await ensureChromium();
if (!process.env.VENDARO_APP) build('app', '', '--configuration', 'test');
build('bench', 'tools/bench');

const servers = [
  await startBackEnd(['--port', '0', '--static', process.env.VENDARO_APP ?? 'dist/app']),
  await startBackEnd(['--port', '0', '--static', 'dist/bench']),
];
const [app, empty] = servers.map(({ address }) => address);
const browser = await chromium.launch({ executablePath: installedChromium(), args: ['--no-sandbox'] });

/** A phone that has never seen the app. */
async function openPhone(slow) {
  const context = await browser.newContext({ viewport: { width: 390, height: 844 }, reducedMotion: 'reduce' });
  const page = await context.newPage();
  const devtools = await context.newCDPSession(page);
  if (slow) await devtools.send('Emulation.setCPUThrottlingRate', { rate: slowdown });
  return { page, devtools, close: () => context.close() };
}

/** Milliseconds until the first button is painted, and the kilobytes of script that came before it. */
async function coldStart(address) {
  const { page, close } = await openPhone(true);
  await page.addInitScript(() => {
    globalThis.shown = new Promise((resolve) => {
      const look = (_, observer) => {
        if (!document.querySelector('button')) return;
        observer.disconnect();
        requestAnimationFrame(() => setTimeout(() => resolve(performance.now())));
      };
      new MutationObserver(look).observe(document, { childList: true, subtree: true });
    });
  });
  await page.goto(address, { waitUntil: 'commit' });
  const start = await page.evaluate(async () => {
    const ms = await globalThis.shown;
    const scripts = performance
      .getEntriesByType('resource')
      .filter(({ name, responseEnd }) => name.endsWith('.js') && responseEnd < ms);
    return { ms, kilobytes: scripts.reduce((sum, { encodedBodySize }) => sum + encodedBodySize, 0) / 1000 };
  });
  await close();
  return start;
}

/** From the sign-in page to the sign-up form and back, each until it is painted. */
async function navigation() {
  const { page, close } = await openPhone(true);
  await page.goto(app);
  await page.locator('login-page').waitFor();
  const times = await page.evaluate(async (runs) => {
    const timed = async (move) => {
      const begun = performance.now();
      await move();
      await new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve)));
      return performance.now() - begun;
    };
    const times = { forward: [], back: [] };
    await globalThis.pages.go(['consumer_sigh_up']); // loads its code
    await globalThis.pages.back();
    for (let i = 0; i < runs; i++) {
      times.forward.push(await timed(() => globalThis.pages.go(['consumer_sigh_up'])));
      times.back.push(await timed(() => globalThis.pages.back()));
    }
    return times;
  }, runs);
  await close();
  return times;
}

/** What a hundred rounds forward and back leave behind. */
async function memory() {
  const { page, devtools, close } = await openPhone(false);
  await page.goto(app);
  await page.locator('login-page').waitFor();
  const go = (count) =>
    page.evaluate(async (count) => {
      for (let i = 0; i < count; i++) {
        await globalThis.pages.go(['consumer_sigh_up']);
        await globalThis.pages.back();
      }
    }, count);
  const measure = async () => {
    await page.waitForTimeout(1000); // timers of closed pages may still hold them
    await devtools.send('HeapProfiler.collectGarbage');
    const { usedSize } = await devtools.send('Runtime.getHeapUsage');
    const { nodes } = await devtools.send('Memory.getDOMCounters');
    return { megabytes: usedSize / 1e6, nodes };
  };
  await go(rounds); // the engine fills its caches
  const before = await measure();
  await go(rounds);
  const after = await measure();
  await close();
  return { before, after, growth: (after.megabytes / before.megabytes - 1) * 100 };
}

const starts = { app: [], empty: [] };
for (let i = -1; i < runs; i++) {
  const pair = { app: await coldStart(app), empty: await coldStart(empty) };
  // The first pair only warms the servers and the browser.
  if (i >= 0) for (const name of ['app', 'empty']) starts[name].push(pair[name]);
}
const moves = await navigation();
const kept = await memory();
await browser.close();
for (const { stop } of servers) stop();

const ms = { app: median(starts.app.map((one) => one.ms)), empty: median(starts.empty.map((one) => one.ms)) };
const kilobytes = { app: starts.app[0].kilobytes, empty: starts.empty[0].kilobytes };
const ratio = (pair) => `${(pair.app / pair.empty).toFixed(2)} times the empty page's ${pair.empty.toFixed(0)}`;
const back = median(moves.back);
const lines = [
  ['first screen', `${ms.app.toFixed(0)} ms`, ratio(ms), `${limits.start} times`, ms.app / ms.empty <= limits.start],
  [
    'script before it',
    `${kilobytes.app.toFixed(0)} kB`,
    ratio(kilobytes),
    `${limits.script} kB`,
    kilobytes.app <= limits.script,
  ],
  ['forward', `${median(moves.forward).toFixed(0)} ms`, 'to the sign-up form', '', true],
  ['back', `${back.toFixed(0)} ms`, 'to the covered sign-in page', `${limits.back} ms`, back <= limits.back],
  [
    'memory',
    `${kept.growth >= 0 ? '+' : ''}${kept.growth.toFixed(1)} %`,
    `after ${rounds} rounds: ${kept.after.megabytes.toFixed(1)} MB, ${kept.after.nodes - kept.before.nodes} more nodes`,
    `${limits.memory} %`,
    kept.growth <= limits.memory,
  ],
];
console.log(`\nMedian of ${runs}, CPU slowed ${slowdown} times\n`);
for (const [name, value, note, limit, holds] of lines) {
  console.log(
    `${name.padEnd(18)}${value.padStart(8)}  ${note.padEnd(48)}${limit && `limit ${limit}`}${holds ? '' : '  BROKEN'}`,
  );
}
process.exit(lines.every(([, , , , holds]) => holds) ? 0 : 1);
