/*
 * Follows a truck on the maps of a job, once as the customer who watches it and once as the driver
 * who is led by directions. The position is set through the browser's geolocation, answers are
 * spoilt by rules on the back end, and the page's clock is pushed forward so that polling needs no
 * real waiting. What the map does is judged by where the truck's picture stands on the screen, and
 * polling by the number of requests the phone has sent.
 */
import type { Locator } from '@playwright/test';
import { jobUuid } from '../../backend/state.ts';
import { expect, type Phone, test } from '../app.ts';
import { phoenix } from '../device.ts';

const ride = `gallery-maps/${jobUuid('both-in-transit')}`;
/**
 * A degree of latitude is about 111,195 metres, so north(400) adds roughly 0.0036 degrees and
 * leaves the longitude alone.
 */
const north = (metres: number) => ({ ...phoenix, latitude: phoenix.latitude + metres / 111_195 });
const count = (phone: Phone, end: string) => phone.requests.filter((path) => path.endsWith(end)).length;
const fullTruck = (phone: Phone) => phone.page.locator('full-screen-map img[alt=D]');
const enlarge = (phone: Phone, map: string) => phone.page.locator(map).getByLabel('Full screen').click();

async function middleOf(thing: Locator): Promise<{ x: number; y: number }> {
  // The short timeout makes a missing picture fail quickly, so that soon can move the clock on and
  // try again.
  const { x, y, width, height } = (await thing.boundingBox({ timeout: 1000 }))!;
  return { x: x + width / 2, y: y + height / 2 };
}

/** Hurries the maps' timers until the check holds. */
function soon(phone: Phone, check: () => unknown): Promise<void> {
  // Each try skips six seconds of the page's time, so a check has to bear being repeated. The
  // limit of 20 seconds is real time.
  return expect(async () => {
    await phone.page.clock.fastForward(6000);
    await phone.answered();
    await check();
  }).toPass({ intervals: [100], timeout: 20_000 });
}

test('the customer sees the truck come and move, whatever answers get lost', async ({
  phone,
  secondPhone,
  backEnd,
}) => {
  const driver = await secondPhone();
  await driver.startAs({ name: 'both', role: 'driver' });
  await driver.inApp((app) => app.get('DriverService').initWatchLocation());
  await driver.rest();
  await phone.startAs({ name: 'neighbour', role: 'consumer' });
  await phone.goTo(ride);
  await phone.rest();
  // Only the first answer lacks a position; the truck must appear from a later one.
  await backEnd.rule({ path: '/driver-live-location/', status: 200, body: { data: {} }, times: 1 });
  await enlarge(phone, 'h-points-routes-map');
  await soon(phone, () => expect(fullTruck(phone)).toBeVisible({ timeout: 200 }));
  const before = await middleOf(fullTruck(phone));

  await backEnd.rule({ path: '/driver-live-location/', status: 500, times: 1 });
  await driver.page.context().setGeolocation(north(400));
  await soon(phone, async () => {
    // Reported anew in each try, as one of the polls is answered with a 500.
    await driver.inApp((app) => app.get('DriverService').runGoReportLiveLocation());
    // North is up and y grows downwards, so a truck that drives north gets a smaller y.
    expect((await middleOf(fullTruck(phone))).y).toBeLessThan(before.y - 50);
  });
  await expect(phone.page.locator('dialog[open], .toast')).toHaveCount(0);

  await phone.inApp((app) => app.get('AppService').goRoute(['accept-states']));
  await phone.rest();
  const asked = count(phone, 'driver-live-location');
  await phone.page.clock.fastForward('01:00');
  await phone.rest();
  // A whole minute under another page has brought no further poll. The count may rise again only
  // after the way back.
  expect(count(phone, 'driver-live-location')).toBe(asked);
  await phone.back();
  await phone.seePage(ride);
  await expect(phone.page.locator('full-screen-map')).toHaveCount(0);
  await expect.poll(() => count(phone, 'driver-live-location')).toBeGreaterThan(asked);
});

test('the driver gets his turns after a failure, moves the map, and never sees them in the next job', async ({
  phone,
  backEnd,
}) => {
  const { page } = phone;
  await phone.startAs({ name: 'both', role: 'driver' });
  await backEnd.rule({ path: '/directions/', status: 500, times: 3 });
  await phone.goTo(ride);
  await phone.rest();
  await enlarge(phone, 'h-points-routes-map-v2');
  await page.context().setGeolocation(north(31));
  const full = page.locator('full-screen-map');
  await soon(phone, () => expect(full).toContainText(/mins away \(ETA: \d+:\d\d am\)/, { timeout: 200 }));
  await expect(full.locator('.turn')).toHaveCount(2);

  const offCentre = async () => {
    // Measured between the two middles, so 0 means that the map is centred on the truck.
    const [truck, map] = [await middleOf(fullTruck(phone)), await middleOf(full.locator('map-view'))];
    return Math.hypot(truck.x - map.x, truck.y - map.y);
  };
  await page.mouse.move(120, 500);
  await page.mouse.down();
  // Drags the map 100 pixels right and 60 down, which is about 117 pixels in a straight line.
  await page.mouse.move(220, 560, { steps: 5 });
  // A finger that has come to rest leaves no glide.
  await page.clock.runFor(300);
  await page.mouse.up();
  const asked = count(phone, 'directions/json');
  await page.context().setGeolocation(north(100));
  await soon(phone, () => expect(count(phone, 'directions/json')).toBeGreaterThan(asked));
  // New directions have been asked for since the drag, and still the map has not jumped back to
  // the truck.
  expect(await offCentre()).toBeGreaterThan(30);
  await phone.tap('Back to the place');
  await soon(phone, async () => expect(await offCentre()).toBeLessThan(2));

  await phone.back();
  await expect(full).toHaveCount(0);
  await phone.seePage(ride);
  const next = `gallery-maps/${jobUuid('both-tomorrow')}`;
  await phone.goTo(next);
  // Looked for within the page of the new path, so that nothing left of the former job's page can
  // match.
  await expect(page.locator(`.page[data-path="${next}"] h-points-routes-map-v2 img[alt=D]`)).toBeVisible();
  await expect(page.locator(`.page[data-path="${next}"] .turn`)).toHaveCount(0);
});
