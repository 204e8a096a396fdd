/*
 * Opens the start menu for a driver whose stored side is the consumer's, taps DRIVER and counts
 * the position readings. One reading is expected when the profile arrives and none when its call
 * fails with 400.
 */
import { openScreen } from '@testing/open-screen';
import { LoadService } from '@core/services/session/load.service';
import { blankPosition, GeoLocation } from '@platform/location';
import { wait } from '@platform/time';
import { StartMenuPageComponent } from './start-menu-page.component';

const user = { uuid: 'me', roles: [{ name: 'driver' }], driver: {} };

it.each([
  ['reads the position at once, and once', { json: user }, 1],
  ['reads no position when its call fails', { status: 400 }, 0],
])('DRIVER %s', async (_, answer, readings) => {
  const current = vi.fn(async () => ({ ...blankPosition(), latitude: 33.4, longitude: -112 }));
  const screen = await openScreen(StartMenuPageComponent, {
    user,
    role: 'driver',
    stored: { typeLogin: 'consumer' },
    answers: { 'main/user': () => wait(200).then(() => answer) },
    providers: [
      { provide: GeoLocation, useValue: { isEnabled: async () => true, current } },
      { provide: LoadService, useValue: { goCheckDriverErrorRegitry: async () => {} } },
    ],
  });
  await screen.tap('DRIVER');
  // The settling time of 1000 exceeds the answer's wait of 200, so the count is taken after the
  // reload has succeeded or failed.
  await screen.settle(1000);
  expect(current).toHaveBeenCalledTimes(readings);
});
