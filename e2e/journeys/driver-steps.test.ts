import { expect } from '@playwright/test';
import { jobUuid } from '../../backend/state.ts';
import { test } from '../app.ts';
import type { Phone } from '../phone.ts';
import { playCustomer } from '../steps/play-customer.ts';
import { playDriver } from '../steps/play-driver.ts';

const trucker = { name: 'trucker', role: 'driver' } as const;

const openJob = (phone: Phone, job: string) =>
  phone.inApp((app, uuid) => app.get('JobService').goRouteJobTimelineDriverPage({ uuid }), jobUuid(job));
const button = (phone: Phone, name: string) => phone.page.getByRole('button', { name });

/** Past the loader, as a second finger or a key would be. */
async function hammer(phone: Phone, name: string): Promise<void> {
  await button(phone, name).evaluate(async (element: HTMLElement) => {
    for (let taps = 0; taps < 12; taps++) {
      element.click();
      await new Promise((resolve) => setTimeout(resolve, 50));
    }
  });
}

test('on a slow line each step is sent once, however often its button is tapped', async ({ phone, backEnd }) => {
  const posts = (name: string) => backEnd.calls(`type=${name}`);
  await phone.startAs(trucker);
  await backEnd.rule({ path: '/type=driver|jobs\\/timeline/', delay: 300 });

  await openJob(phone, 'road-assigned');
  await hammer(phone, "I'm on my way now");
  await backEnd.rule({ path: '/type=driverArrivedAt/', body: { status: 'error' }, times: 1 });
  await phone.tap('I have arrived');
  await expect(phone.page.getByRole('dialog')).toContainText(/500 yards\s*from the pick-up location/);
  await phone.tap(/^OK$/);
  await hammer(phone, 'I have arrived');
  await phone.seePage('driver_driver_arrived_at_startpoint_tl');
  expect(await posts('driverStartedJob')).toHaveLength(1);
  expect(await posts('driverArrivedAtStartpoint')).toHaveLength(2);

  await openJob(phone, 'road-collected');
  await expect(phone.page.getByRole('button', { name: /^Photo: / })).toHaveText(['', '']);
  await hammer(phone, "I'm leaving now");
  await hammer(phone, 'I have arrived');
  await expect(button(phone, 'I have arrived')).toBeHidden();
  // The window is from 14:00 to 18:00 in Phoenix, where 17:00 is midnight in UTC.
  expect(await posts('driverInTransit')).toMatchObject([
    { body: { estimatedArrivalTime: expect.stringMatching(/ 00:00$/), gpsOn: 1 } },
  ]);
  expect(await posts('driverArrivedAtEndpoint')).toHaveLength(1);
});

test('the driver waits for added services, and goes on when they are paid', async ({ phone, backEnd }) => {
  await (await playDriver(backEnd, 'road-waiting', 'trucker')).addService();
  const customer = await playCustomer(backEnd, 'road-waiting');
  await phone.startAs(trucker);
  await openJob(phone, 'road-waiting');
  await customer.confirmItems();
  await phone.rest();
  await expect(phone.page.getByText('Please wait until Customer')).toBeVisible();

  await customer.payServices();
  await expect(button(phone, "I'm leaving now")).toBeVisible();
  expect(await backEnd.calls('type=driverItemsCollected')).toHaveLength(1);
});
