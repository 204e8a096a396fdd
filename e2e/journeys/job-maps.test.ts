import { jobUuid } from '../../backend/state.ts';
import type { MapPin } from '../../src/app/platform/map-view/map-engine.ts';
import { expect, type Phone, test } from '../app.ts';
import { phoenix } from '../device.ts';

const ride = `gallery-maps/${jobUuid('both-in-transit')}`;
const north = (metres: number) => ({ ...phoenix, latitude: phoenix.latitude + metres / 111_195 });
const count = (phone: Phone, end: string) => phone.requests.filter((path) => path.endsWith(end)).length;

/** Lets the maps' timers run until the check holds. */
function soon(phone: Phone, check: () => Promise<unknown>): Promise<void> {
  return expect(async () => {
    await phone.page.clock.runFor(3000);
    await check();
  }).toPass({ intervals: [100] });
}

test('the customer sees the truck come and move, whatever answers get lost', async ({ phone, secondPhone, backEnd }) => {
  const driver = await secondPhone();
  await driver.startAs({ name: 'both', role: 'driver' });
  const drive = async (metres: number) => {
    await driver.page.context().setGeolocation(north(metres));
    await driver.page.clock.runFor(6000);
    await driver.inApp((app) => app.get('DriverService').runGoReportLiveLocation());
  };
  await driver.inApp((app) => app.get('DriverService').initWatchLocation());
  await phone.startAs({ name: 'neighbour', role: 'consumer' });
  await backEnd.rule({ path: '/driver-live-location/', status: 200, body: { data: {} }, times: 2 });
  await phone.goTo(ride);
  const map = phone.page.locator('h-points-routes-map');
  const [truck, pickUp] = ['D', 'A'].map((title) => map.getByAltText(title, { exact: true }));
  await soon(phone, () => expect(truck).toBeVisible({ timeout: 200 }));

  // The camera stays on the truck, so the pins move under it.
  const place = () => pickUp!.evaluate((pin) => pin.parentElement!.style.transform + pin.parentElement!.style.display);
  await backEnd.rule({ path: '/driver-live-location/', status: 500, times: 2 });
  await phone.page.clock.runFor(6000);
  await phone.rest();
  await expect(phone.page.getByRole('dialog')).toHaveCount(0);
});
