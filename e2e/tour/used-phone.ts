import type { Page } from '@playwright/test';
import { test as base } from '../app.ts';
import { device } from '../device.ts';
import { axeLoader } from './checks.ts';

/** Each start of the app plays again all that was ever done to the page's clock, so a page gets slower with age. */
const VISITS_OF_A_PAGE = 20;

/**
 * A new browser context costs more than a whole visit, so those of one worker follow one another in the same page.
 * Each still has the app started anew, with nothing stored, in a world of its own.
 */
export const test = base.extend<object, { used: { page?: Page; visits: number } }>({
  used: [({}, use) => use({ visits: 0 }), { scope: 'worker' }],
  page: async ({ browser, used }, use) => {
    if (!used.page || used.visits++ % VISITS_OF_A_PAGE === VISITS_OF_A_PAGE - 1) {
      await used.page?.context().close();
      used.page = await (await browser.newContext({ deviceScaleFactor: 1 })).newPage();
      await used.page.addInitScript(axeLoader);
    }
    const { page } = used;
    await use(page);
    for (const event of ['pageerror', 'console', 'request', 'requestfinished', 'requestfailed']) {
      page.removeAllListeners(event);
    }
    const context = page.context();
    await context.clearPermissions();
    await Promise.all([
      context.grantPermissions(device.permissions),
      context.setGeolocation(device.geolocation),
      context.setOffline(false),
      page.setViewportSize(device.viewport),
      page.unrouteAll(),
    ]);
  },
});
