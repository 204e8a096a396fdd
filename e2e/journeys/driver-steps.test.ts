/*
 * Drives a job through its steps from the driver's side and counts the posts that reach the back
 * end. The first test sends bursts of taps over a delayed line and expects one post per step,
 * except where the back end itself turned one down. The second has the customer played from the
 * back end's side and leaves the phone untouched once the job is open, so that the app has to move
 * on by itself.
 */
import { expect } from '@playwright/test';
import { jobUuid } from '../../backend/state.ts';
import { test } from '../app.ts';
import { smallPhone } from '../device.ts';
import type { Phone } from '../phone.ts';
import { postedSteps, seeJobDone, trucker } from '../steps/driving.ts';
import { playCustomer } from '../steps/play-customer.ts';
import { playDriver } from '../steps/play-driver.ts';

const openJob = (phone: Phone, job: string) =>
  phone.inApp((app, uuid) => app.get('JobService').goRouteJobTimelineDriverPage({ uuid }), jobUuid(job));
const button = (phone: Phone, name: string) => phone.page.getByRole('button', { name });

/** As a finger does it, on one point of the screen, whatever comes up there meanwhile. */
async function hammer(phone: Phone, name: string): Promise<void> {
  await button(phone, name).scrollIntoViewIfNeeded();
  const { x, y, width, height } = (await button(phone, name).boundingBox())!;
  // Six taps 300 ms apart go on for at least 1.5 seconds, well past the delay of 300 ms, so taps
  // also land after the first answer could have come.
  for (let taps = 0; taps < 6; taps++) {
    await phone.page.touchscreen.tap(x + width / 2, y + height / 2);
    await phone.page.waitForTimeout(300);
  }
}

test.describe('on a small phone, with the slides of pages', () => {
  test.use({ viewport: smallPhone, contextOptions: { reducedMotion: 'no-preference' } });

  test('on a slow line each step is sent once, however often its button is tapped', async ({ phone, backEnd }) => {
    await phone.startAs(trucker);
    await backEnd.rule({ path: '/type=driver|jobs\\/timeline/', delay: 300 });

    await openJob(phone, 'road-assigned');
    await hammer(phone, "I'm on my way now");
    expect(await postedSteps(backEnd)).toEqual(['driverStartedJob']);
    // The refusal comes in the body of an answer, once, and shows as the dialog about 500 yards.
    // The burst that follows is then accepted, which gives two posts of this step.
    await backEnd.rule({ path: '/type=driverArrivedAt/', body: { status: 'error' }, times: 1 });
    await phone.tap('I have arrived');
    await expect(phone.page.getByRole('dialog')).toContainText(/500 yards\s*from the pick-up location/);
    await phone.tap(/^OK$/);
    await hammer(phone, 'I have arrived');
    await phone.seePage('driver_driver_arrived_at_startpoint_tl');
    const tooFarAndThere = ['driverArrivedAtStartpoint', 'driverArrivedAtStartpoint'];
    expect(await postedSteps(backEnd)).toEqual(['driverStartedJob', ...tooFarAndThere]);

    await openJob(phone, 'road-collected');
    await expect(phone.page.getByRole('button', { name: /^Photo: / })).toHaveText(['', '']);
    await hammer(phone, "I'm leaving now");
    // The window is from 14:00 to 18:00 in Phoenix, where 17:00 is midnight in UTC.
    expect(await backEnd.calls('type=driverInTransit')).toMatchObject([
      { body: { estimatedArrivalTime: expect.stringMatching(/ 00:00$/), gpsOn: 1 } },
    ]);

    await openJob(phone, 'road-transit');
    await hammer(phone, 'I have arrived');
    await expect(button(phone, 'Confirm')).toBeVisible();
    // Four posts came before: the start, two arrivals at the pick-up and the departure. The slice
    // leaves those of this job.
    expect((await postedSteps(backEnd)).slice(4)).toEqual(['driverArrivedAtEndpoint']);
    await phone.tap('Confirm');
    await seeJobDone(phone);
  });
});

test('the driver waits for added services, and goes on when they are paid', async ({ phone, backEnd }) => {
  await (await playDriver(backEnd, 'road-waiting', 'trucker')).addService();
  const customer = await playCustomer(backEnd, 'road-waiting');
  await phone.startAs(trucker);
  await openJob(phone, 'road-waiting');
  // Confirming the items is not enough while the added service is unpaid, so after a rest the
  // driver still has to wait.
  await customer.confirmItems();
  await phone.rest();
  await expect(phone.page.getByText('Please wait until Customer')).toBeVisible();

  // Nobody taps for what follows, so nobody would try it again.
  await backEnd.rule({ path: '/type=driverItemsCollected/', status: 503, times: 1 });
  // The app has to ask again after both refusals, or the button would not appear.
  await backEnd.rule({ path: '/jobs\\/timeline/', status: 503, times: 2 });
  await customer.payServices();
  await expect(button(phone, "I'm leaving now")).toBeVisible();
  await expect(phone.page.getByRole('dialog')).toHaveCount(0);
  expect((await backEnd.calls('type=driverItemsCollected')).map(({ status }) => status)).toEqual([503, 200]);
});
