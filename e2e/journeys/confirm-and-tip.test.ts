/*
 * Plays a consumer who confirms or rejects what a driver has changed on a job, then tips and
 * reviews a finished one. The phone fixture drives the app, a scripted driver changes the job, and
 * backEnd both answers requests and records them. The two meet through seeded jobs and people,
 * named by keys that are turned into uuids. A rule on the back end shapes the answer to a later
 * request, so it has to be set before the tap that sends that request.
 */
import { jobUuid, personUuid } from '../../backend/state.ts';
import { expect, test } from '../app.ts';
import { chooseTip, payWithSavedCard, rejectServices, servicesPage, shownTotal } from '../steps/charging.ts';
import { charges } from '../steps/paying.ts';
import type { Phone } from '../phone.ts';
import { playDriver } from '../steps/play-driver.ts';

const confirmation = 'items-confirmation-from-driver';
const completed = 'job_timeline_consumer_page_v2_job_completed';
/**
 * The heading holds the first six characters of the job's uuid in capitals: a uuid starting with
 * ab12cd34 gives #AB12CD.
 */
const title = (job: string) => `#${jobUuid(job).slice(0, 6).toUpperCase()}`;
const heading = (phone: Phone, name: string) => phone.page.getByRole('heading', { name, exact: true });

/**
 * Starts as the follower and opens the timeline of the job by a call to the app's JobService, not
 * by taps. The rest at the end lets the page settle, so that a driver's change made next arrives
 * on an open timeline.
 */
async function follow(phone: Phone, job: string): Promise<void> {
  await phone.startAs({ name: 'follower', role: 'consumer' });
  await phone.inApp((app, uuid) => app.get('JobService').goRouteJobTimelineConsumerPage({ uuid }), jobUuid(job));
  await phone.rest();
}

test('two jobs wait: one question at a time, and only an accepted confirmation moves on', async ({
  phone,
  backEnd,
}) => {
  await phone.startAs({ name: 'pickup', role: 'consumer' });
  await expect(heading(phone, title('pickup-items'))).toBeVisible();
  await phone.back();
  await phone.rest();
  await phone.seePage('tab_home');
  // Going back from the question doesn't answer it, so a refresh of the home tab brings it up
  // again.
  await phone.tap('Refresh');
  await phone.seePage(confirmation);

  // With times: 1 the refusal meets the first tap on Confirm and is then used up. The heading must
  // still name the same job after it; the second tap is accepted and moves on to the bags.
  await backEnd.rule({ path: '/itemsConfirmedFromConsumer/', status: 422, body: { message: 'Not now' }, times: 1 });
  await phone.tap('Confirm');
  await phone.rest();
  await expect(heading(phone, title('pickup-items'))).toBeVisible();

  await phone.tap('Confirm');
  await expect(heading(phone, title('pickup-bags'))).toBeVisible();
  await expect(phone.page.getByRole('button', { name: /bag.*View/i })).toHaveCount(2);
  await phone.tap('Confirm');
  await phone.seePage('consumer-addons-paid');
});

test('a service, changed items and a message at once make one confirmation, not answered by a busy finger', async ({
  phone,
  backEnd,
}) => {
  const driver = await playDriver(backEnd, 'follower-assigned');
  await driver.goOnTo('driverArrivedAtStartpoint');
  await follow(phone, 'follower-assigned');
  await driver.changeItems({ reject: [1] });
  await driver.addService();
  await driver.write('The lamp is broken');
  // Where "Confirm" comes up.
  for (let taps = 0; taps < 12; taps++) {
    // A tap at fixed coordinates hits whatever is there at that moment, unlike a locator, which
    // would wait for its button. Twelve taps, 300 ms apart, cover about 3.6 seconds in which the
    // confirmation may slide in under the finger.
    await phone.page.touchscreen.tap(200, 796);
    await phone.page.waitForTimeout(300);
  }
  await phone.seePage(confirmation);
  await phone.page.clock.runFor(3000);
  await phone.rest();
  // Three changes by the driver must not stack up three confirmations, so the pages are counted
  // after the timers have run.
  await expect(phone.page.locator(`.page[data-path="${confirmation}"]`)).toHaveCount(1);
  await expect(heading(phone, 'COLLECTED ITEM')).toBeVisible();
  await expect(heading(phone, 'REJECTED ITEM')).toBeVisible();
});

test('items to confirm open from their notification, though the services before them have no answer', async ({
  phone,
  backEnd,
}) => {
  const job = 'follower-at-pickup';
  await phone.startAs({ name: 'follower', role: 'consumer' });
  const driver = await playDriver(backEnd, job);
  await driver.addService();
  await phone.seePage(servicesPage);
  // The services page is still open and unanswered here, so the notification has to get past it.
  await driver.changeItems({ reject: [0] });
  await phone.tapPush({ type: 'job.consumer.itemsConfirmationFromDriver', jobUuid: jobUuid(job) });
  await phone.page.clock.runFor(3000);
  await phone.seePage(confirmation);
});

test('services that are rejected on a slow line stay so, though a notification is tapped meanwhile', async ({
  phone,
  backEnd,
}) => {
  const job = 'follower-at-pickup';
  const { page } = phone;
  await phone.startAs({ name: 'follower', role: 'consumer' });
  await (await playDriver(backEnd, job)).addService();
  await phone.seePage(servicesPage);
  await phone.rest();
  // A promise runs its executor at once, so release is set before anything can call it. The
  // exclamation mark tells TypeScript so.
  let release!: () => void;
  const released = new Promise<void>((resolve) => (release = resolve));
  // Requests for the job hang until release is called; fallback then hands them to the handlers
  // registered earlier.
  await page.route(`**/main/jobs/${jobUuid(job)}`, (route) => released.then(() => route.fallback()));
  await rejectServices(phone);
  await phone.tapPush({ type: 'job.consumer.jobUpdated', jobUuid: jobUuid(job) });
  await page.clock.runFor(3000);
  await expect(page.locator('job-timeline-consumer-page')).toBeAttached();
  release();
  // The rejection can reach the back end some time after the release, so the list of calls is read
  // again until it holds one.
  await expect.poll(() => backEnd.calls('type=addonsRejected')).toHaveLength(1);
  await phone.rest();
  await phone.seePage(`job_timeline_consumer_page/${jobUuid(job)}`);
});

test('a typed tip is paid, and a review is posted once', async ({ phone, backEnd }) => {
  const { page } = phone;
  await follow(phone, 'follower-completed');
  await expect(page.getByRole('row', { name: 'Carry upstairs $25.00' })).toBeVisible();
  await expect(page.getByText('Assembly')).toHaveCount(0);
  await page.getByRole('radio', { name: '4 of 5 stars' }).check();
  await page.getByLabel('Comment').fill('Careful');

  await chooseTip(phone, '15');
  // 15% gives $12.00, so the tip is reckoned on $80.00.
  await expect(shownTotal(phone)).toHaveText('$12.00');
  await phone.tap('Back');

  await chooseTip(phone, 'E');
  const field = page.getByRole('textbox', { name: 'ENTER TIP' });
  await field.fill('-5');
  await field.press('Enter');
  await expect(page.getByText('Fill in the input')).toBeVisible();
  // After this click the number counts as dollars: 7.999 is rounded to $8.00, where 7.999% of $80
  // would give $6.40. The page later shows the same $8 as 10%.
  await page.getByRole('checkbox', { name: '$' }).click();
  await field.fill('7.999');
  await field.press('Enter');
  await expect(shownTotal(phone)).toHaveText('$8.00');
  await payWithSavedCard(phone);
  await phone.seePage(completed);
  await phone.tap('Refresh');
  await phone.rest();
  await expect(page.getByText('SELECTED TIP 10% $8')).toBeVisible();
  // An array in toMatchObject must also agree in length, so a second charge would fail here.
  expect(await charges(backEnd)).toMatchObject([{ purpose: 'tip', amount: 8 }]);

  await backEnd.rule({ path: '/jobs/timeline/', status: 422, body: { message: 'Not now' }, times: 1 });
  await phone.tap('DONE');
  await phone.rest();
  await phone.seePage(completed);
  await phone.tap('DONE');
  await phone.seePage(`job_timeline_consumer_page/${jobUuid('follower-completed')}`);
  await expect(page.getByText('Careful', { exact: true })).toBeVisible();
  // DONE was tapped twice, with a refusal in between, and the review must still have gone out
  // once.
  expect(await backEnd.calls('/event')).toHaveLength(1);
});

test('the driver’s profile can be closed while it still loads', async ({ phone, backEnd }) => {
  await phone.startAs({ name: 'follower', role: 'consumer' });
  await backEnd.rule({ path: '/drivers/', silent: true });
  await phone.goTo(`driver-profile-viewer-page/${personUuid('hauler')}`);
  // The progress bar proves that the profile is still loading when Close is tapped.
  await expect(phone.page.getByRole('progressbar')).toBeVisible();
  await phone.tap('Close');
  await phone.seePage('tab_home');
});
