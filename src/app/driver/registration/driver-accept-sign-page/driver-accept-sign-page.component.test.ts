/*
 * Opens the signing page for an old driver whose stored signature hangs or fails, and checks when
 * the loader goes away.
 */
import { HttpRequests } from '@platform/http';
import { openScreen } from '@testing/open-screen';
import { DriverAcceptSignPageComponent } from './driver-accept-sign-page.component';

it.each([
  ['does not come', () => new Promise<Blob>(() => {}), 10_000, 1],
  ['can not be had', () => Promise.reject(new Error('503')), 0, 2],
])('an old driver signs anew when the stored signature %s', async (_, answer, waits, requests) => {
  let asked!: ReturnType<typeof vi.spyOn>;
  const screen = await openScreen(DriverAcceptSignPageComponent, {
    role: 'driver',
    data: { type: 'old_drv' },
    user: { uuid: 'me', driver: { driverConsentSign: '/media/sign.jpg' } },
    before: ({ get }) => (asked = vi.spyOn(get(HttpRequests), 'getBlob').mockImplementation(answer)),
  });
  // This stops 100 ms short of the limit, at 9,900 ms, so the loader must still show; the next 100
  // ms bring the timeout.
  if (waits) await screen.settle(waits - 100);
  expect(screen.hasLoader()).toBe(waits > 0);
  await screen.settle(100);
  expect(screen.hasLoader()).toBe(false);
  // The extra time would reveal further requests.
  await screen.settle(20_000);
  expect(asked).toHaveBeenCalledTimes(requests);
});
