import { mkdir } from 'node:fs/promises';
import type { Page } from '@playwright/test';
import axe from 'axe-core';
import { expect, password, test, type BackEnd } from './app.ts';
import { looseText } from './tour/loose-text.ts';
import { visits, type Visit, type Visitor } from './tour/pages.ts';

/** `npm run tour` names the folder for the pictures. */
const folder = process.env['TOUR_PICTURES'];
const phoneSize = { width: 390, height: 844 };
const smallPhone = { width: 360, height: 640 };
const shownPage = 'page-outlet > .page:last-child';
const pagesAtOnce = 10;

/** What the app and the checks put there. */
interface AppWindow {
  pages: { size: number; go(path: string[], options: object): Promise<boolean>; back(): Promise<boolean> };
  axe?: typeof axe;
}

for (const [visitor, all] of visits()) {
  for (let first = 0; first < all.length; first += pagesAtOnce) {
    const some = all.slice(first, first + pagesAtOnce);
    const names = some.map(({ path }) => path || 'the first page').join(', ');
    test(`${visitor.name} sees ${names}`, async ({ phone, backEnd }) => {
      test.setTimeout(20_000 * (some.length + 1));
      const { page } = phone;
      const calls = new Calls(page);
      await signIn(page, backEnd, visitor);
      const faults: string[] = [];
      let isReady = false;
      for (const visit of some) {
        if (!isReady) {
          await page.goto('/');
          await settled(page, calls, 250);
        }
        const found = await look(page, calls, visit).catch((error: Error) => [error.message]);
        for (const fault of [...found, ...phone.errors.splice(0)]) faults.push(`${visit.path}: ${fault}`);
        isReady = await leave(page);
      }
      expect(faults).toEqual([]);
    });
  }
}

async function look(page: Page, calls: Calls, { path, address }: Visit): Promise<string[]> {
  const faults: string[] = [];
  if (path) {
    calls.changed = Date.now();
    const pages = await page.evaluate(async (address) => {
      const { pages } = window as unknown as AppWindow;
      const [path = '', query] = address.split('?');
      await pages.go([path], { query: Object.fromEntries(new URLSearchParams(query)) });
      return pages.size;
    }, address);
    await settled(page, calls, 450);
    if ((await page.locator('page-outlet > .page').count()) !== pages) faults.push('does not stay open');
  }
  if (folder) await takePicture(page, `${folder}/${path.replace(/\/:\w+/g, '') || 'first'}.png`);
  faults.push(...(await unusableParts(page)));
  for (const size of [smallPhone, phoneSize]) {
    await page.setViewportSize(size);
    for (const text of await page.evaluate(looseText)) faults.push(`${text} at ${size.width} × ${size.height}`);
  }
  return faults;
}

/** False when something is left over that the next page should not meet. */
function leave(page: Page): Promise<boolean> {
  return page.evaluate(async () => {
    const { pages } = window as unknown as AppWindow;
    return pages.size === 2 && (await pages.back()) && !document.querySelector('dialog[open], :popover-open');
  });
}

/** Puts the session where the app keeps it, as if it had been signed in before. */
async function signIn(page: Page, backEnd: BackEnd, { name, role }: Visitor): Promise<void> {
  if (name === 'nobody') return;
  const answer = await fetch(`${backEnd.address}/api/auth/login`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify({ username: `${name}@vendaro.test`, password, client_id: 5 }),
  });
  const { token, ...user } = ((await answer.json()) as { data: Record<string, unknown> }).data;
  const session = { token: JSON.stringify(token), currentUser: JSON.stringify(user), ...(role && { typeLogin: role }) };
  await page.addInitScript((values) => {
    for (const [key, value] of Object.entries(values)) sessionStorage.setItem(`vendaro.${key}`, value);
  }, session);
}

/** What the page has asked for and not yet got. */
class Calls {
  readonly open = new Set<unknown>();
  changed = Date.now();

  constructor(page: Page) {
    const note = (change: () => void) => {
      change();
      this.changed = Date.now();
    };
    page.on('request', (request) => note(() => this.open.add(request)));
    page.on('requestfinished', (request) => note(() => this.open.delete(request)));
    page.on('requestfailed', (request) => note(() => this.open.delete(request)));
  }
}

/** Some screens load their content up to 400 ms after they have opened. */
async function settled(page: Page, calls: Calls, quiet: number): Promise<void> {
  await expect(page.locator(shownPage)).toBeAttached();
  const isBusy = () => calls.open.size > 0 || Date.now() - calls.changed < quiet;
  await expect.poll(isBusy, { intervals: [50], message: 'the page comes to rest' }).toBe(false);
  await expect(page.locator('.loader-layer')).toHaveCount(0);
}

/** What a screen reader or a keyboard can't use, such as a button without a name. */
async function unusableParts(page: Page): Promise<string[]> {
  if (!(await page.evaluate(() => 'axe' in window))) await page.evaluate(axe.source);
  const { violations } = await page.evaluate(() =>
    (window as unknown as AppWindow).axe!.run({
      resultTypes: ['violations'],
      preload: false,
      rules: { 'color-contrast': { enabled: false } },
    }),
  );
  const grave = violations.filter(({ impact }) => impact === 'serious' || impact === 'critical');
  return grave.flatMap(({ help, nodes }) => nodes.map(({ html }) => `${help}: ${html.slice(0, 200)}`));
}

/** The whole page, also where its middle scrolls. */
async function takePicture(page: Page, path: string): Promise<void> {
  await mkdir(folder!, { recursive: true });
  const hidden = await page.locator(shownPage).evaluate((element) => {
    const parts = [element, ...element.querySelectorAll('*')];
    const scrolls = parts.filter(
      (part) => /auto|scroll/.test(getComputedStyle(part).overflowY) && part.clientHeight > 300,
    );
    return Math.max(0, ...scrolls.map((part) => part.scrollHeight - part.clientHeight));
  });
  if (hidden) await page.setViewportSize({ ...phoneSize, height: Math.min(phoneSize.height + hidden, 8000) });
  await page.screenshot({ path, animations: 'disabled', scale: 'css' });
}
