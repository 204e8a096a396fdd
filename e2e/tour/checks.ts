import { readFileSync } from 'node:fs';
import type axe from 'axe-core';
import { phoneSize, smallPhone } from '../device.ts';
import type { Phone } from '../phone.ts';
import { looseText } from './loose-text.ts';

export const topPage = 'page-outlet > .page:last-child';

/** Given to a page once, it is compiled once, however often the app starts there. */
export const axeLoader = `window.loadAxe = () => {
  ${readFileSync(new URL(import.meta.resolve('axe-core/axe.min.js')), 'utf8')}
};`;

/** What goes on whichever page is open. */
const noPagesCall = /report-live-location|^\/api\/auth\//;

/** What a screen reader or a keyboard can't use, such as a button without a name. */
export async function unusableParts({ page }: Phone): Promise<string[]> {
  await page.evaluate('loadAxe()');
  return page.evaluate(async () => {
    const { violations } = await (window as unknown as { axe: typeof axe }).axe.run({
      resultTypes: ['violations'],
      preload: false,
      rules: { 'color-contrast': { enabled: false } },
    });
    const grave = violations.filter(({ impact }) => impact === 'serious' || impact === 'critical');
    return grave.flatMap(({ help, nodes }) => nodes.map(({ html }) => `${help}: ${html.slice(0, 200)}`));
  });
}

/** Texts that don't fit, on the usual phone and on a small one. With a file name it takes a picture of each. */
export async function misfits(phone: Phone, file?: string): Promise<string[]> {
  const { page } = phone;
  const found = (await page.evaluate(looseText)).map((text) => `${text} at ${phoneSize.width} × ${phoneSize.height}`);
  if (file) {
    const hidden = await page.locator(topPage).evaluate(scrolledAway);
    // Such a button lies over the page's words only where they scroll.
    if (hidden && (await page.locator(`${topPage} .act`).count())) {
      await page.screenshot({ path: `${file}.first.png`, animations: 'disabled' });
    }
    if (hidden) await resize(phone, { ...phoneSize, height: Math.min(phoneSize.height + hidden, 8000) });
    await page.screenshot({ path: `${file}.png`, animations: 'disabled' });
  }
  await resize(phone, smallPhone);
  for (const text of await page.evaluate(looseText))
    found.push(`${text} at ${smallPhone.width} × ${smallPhone.height}`);
  if (file) await page.screenshot({ path: `${file}.small.png`, animations: 'disabled' });
  return found;
}

/** Closes all pages, lets some minutes pass, and tells what of them lives on. */
export async function leftOvers(phone: Phone): Promise<string[]> {
  const { page } = phone;
  await phone.inApp((app) => app.closePages());
  await phone.answered();
  const asked = phone.requests.length;
  await page.clock.fastForward('02:00');
  await phone.rest();
  const calls = phone.requests.slice(asked).filter((path) => path.startsWith('/api/') && !noPagesCall.test(path));

  let kept: string[] = [];
  // What the browser itself still holds, for a frame or a decoder, it lets go of a moment later.
  for (const pause of [0, 50, 250, 1000]) {
    await page.waitForTimeout(pause);
    await page.requestGC();
    kept = await phone.inApp((app) => app.keptPages());
    if (!kept.length) break;
  }
  return [
    ...[...new Set(calls)].map((path) => `asks for ${path} after it was closed`),
    ...kept.map((path) => `"${path}" stays in memory after it was closed`),
  ];
}

async function resize(phone: Phone, size: { width: number; height: number }): Promise<void> {
  await phone.page.setViewportSize(size);
  await phone.page.clock.runFor(50);
  await phone.answered();
}

/** Runs in the page: how much higher the screen has to be to show all of it. */
function scrolledAway(page: Element): number {
  const scrolls = [page, ...page.querySelectorAll('*')].filter(
    (part) => /auto|scroll/.test(getComputedStyle(part).overflowY) && part.clientHeight > 300,
  );
  return Math.max(0, ...scrolls.map((part) => part.scrollHeight - part.clientHeight));
}
