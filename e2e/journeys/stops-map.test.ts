/*
 * Checks that a pin on the stops map opens the stop it stands for, although the pins skip an
 * order. The answer for the load is rewritten on its way to the page, once at the start and again
 * after a change.
 */
import type { RouteLoad } from '../../backend/state.ts';
import { expect, test } from '../app.ts';

/**
 * As plain text the tags stay readable. If they were parsed as HTML, the window would read only
 * "Elm St" and the check would fail.
 */
const MARKUP = '<img src=x> <b>Elm</b> St';

test("a pin's window opens its own stop, and after a change all pins are in view", async ({ phone }) => {
  const { page } = phone;
  // The route handler reads this at each request, so setting it later shortens the next load.
  let isLastGone = false;
  // A will-call order comes first, so that the places of pins and stops differ.
  await page.route(/pro-client\/loads\/\d+$/, async (route) => {
    if (route.request().method() !== 'GET') return route.fallback();
    const response = await route.fetch();
    const json: { data: RouteLoad } = await response.json();
    const stops = json.data.way_points;
    // The first pin must then show the address given to index 2.
    stops[1]!.quillet_order!.willcall = true;
    Object.assign(stops[2]!.address!, { lineOne: MARKUP });
    if (isLastGone) stops.pop();
    await route.fulfill({ response, json });
  });
  await phone.startAs({ name: 'route-chat', role: 'driver' });
  await phone.tap('MAP');
  const pins = page.locator('stops-map img');
  const info = page.locator('.info-window');
  await expect(pins).toHaveCount(5);

  await pins.first().press('Enter');
  await expect(info).toContainText(MARKUP);
  await page.locator('stops-map').click({ position: { x: 5, y: 200 } });
  await expect(info).toBeHidden();
  await pins.first().click();
  await info.click();
  await expect(page.getByText('Name: Omar Haddad')).toBeVisible();

  isLastGone = true;
  await phone.inApp((app) => app.get('WebSocketService').envPyloLoadUpdate.emit({}));
  await phone.back();
  await expect(pins).toHaveCount(4);
  await expect(info).toBeHidden();
  for (const pin of await pins.all()) await expect(pin).toBeInViewport({ ratio: 0.9 });

  await pins.last().click();
  await info.click();
  await expect(page.getByRole('button', { name: 'MAKE DELIVERY' })).toBeVisible();
  await expect(page.getByRole('button', { name: 'CANNOT DELIVER' })).toBeHidden();
});
