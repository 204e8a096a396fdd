/*
 * Plays the driver on the back end while a customer's phone is open, and checks what the phone
 * shows, which pages it stacks and which requests it sends. The driver's steps reach the page as
 * events, and the back end's rules delay, refuse or lose chosen answers in between. A rule has to
 * be in place before the step or tap that it should hit. Stacks are compared from the bottom page
 * to the top one.
 */
import { jobUuid } from '../../backend/state.ts';
import { expect, type Phone, test } from '../app.ts';
import { smallPhone } from '../device.ts';
import { servicesPage } from '../steps/charging.ts';
import { playDriver } from '../steps/play-driver.ts';
import { leftOvers } from '../tour/checks.ts';

const follower = { name: 'follower', role: 'consumer' } as const;
const screen = (job: string) => `job_timeline_consumer_page/${jobUuid(job)}`;
/**
 * Several pages can be in the document at once. Leaving out the inert ones keeps the locator on
 * the page that can be used.
 */
const band = ({ page }: Phone) => page.locator('.page:not([inert]) event-band');
/**
 * Gives the pages in document order, so that a list such as tab_home followed by a timeline also
 * checks what lies beneath.
 */
const paths = ({ page }: Phone) =>
  page.locator('.page').evaluateAll((pages) => pages.map((one) => one.dataset['path']));
/**
 * Opens the timeline through the app's own service, with the uuid handed over as an argument
 * because the callback runs inside the page.
 */
const openTimeline = (phone: Phone, job: string) =>
  phone.inApp((app, uuid) => app.get('JobService').goRouteJobTimelineConsumerPage({ uuid }), jobUuid(job));

for (const [job, collected, arrived] of [
  ['follower-posted', 'Hank Moreno has confirmed picking up your items.', 'has arrived at the drop-off location.'],
  ['follower-rescheduled', 'Done and dusted!', 'has arrived at a Way Station.'],
]) {
  test(`the customer watches the whole road of ${job} without a tap`, async ({ phone, backEnd }) => {
    await phone.page.setViewportSize(smallPhone);
    await phone.startAs(follower);
    await openTimeline(phone, job);
    const driver = await playDriver(backEnd, job);
    for (const words of ['has been assigned', 'coming your way', 'Your driver Hank Moreno has arrived', collected]) {
      // Scrolling to the bottom before each event makes the later check meaningful: the new
      // heading is fully in view only if the page moved to it by itself.
      await phone.page.getByRole('main').evaluate((main) => main.scrollTo(0, main.scrollHeight));
      await driver.next();
      await expect(band(phone)).toContainText(words);
      await expect(phone.page.locator('.cdk-live-announcer-element'), 'is read out').toContainText(words);
      await expect(band(phone).getByRole('heading')).toBeInViewport({ ratio: 1 });
      await expect(phone.page.getByText('You have new job')).toHaveCount(0);
    }

    // One timeline answer comes a second late, and the band must still get to the arrival without
    // a tap.
    await backEnd.rule({ path: '/jobs.timeline/', after: true, delay: 1000, times: 1 });
    await driver.goOnTo('driverArrivedAtEndpoint');
    await expect(band(phone)).toContainText(arrived);
    await expect(phone.page.locator('.pin-code')).toHaveText(/^\d+$/);

    await driver.next();
    await phone.seePage('job_timeline_consumer_page_v2_job_completed');
    await phone.rest();
    expect(await paths(phone)).toHaveLength(5);

    // Remembering the count limits the check to requests sent during the following minute of page
    // time, in which a completed job must not be loaded again.
    const asked = phone.requests.length;
    await phone.page.clock.fastForward('01:00');
    await phone.rest();
    expect(phone.requests.slice(asked).filter((path) => path.includes('/jobs'))).toEqual([]);

    await phone.page.getByRole('radio', { name: '5 of 5 stars' }).check();
    await phone.tap('DONE');
    await expect(band(phone)).toContainText('Review submitted!');
    await expect(phone.page.getByRole('img', { name: '5 of 5 stars' })).toBeVisible();
    await phone.rest();
    // The review adds a sixth page to the five counted above, yet a single step back has to leave
    // just the home tab.
    expect(await paths(phone)).toHaveLength(6);
    await phone.back();
    await expect.poll(() => paths(phone)).toEqual(['tab_home']);
    await phone.rest();
    expect(await leftOvers(phone)).toEqual([]);
  });
}

test('news whose load fails once still reach the customer, on her timeline and at home', async ({ phone, backEnd }) => {
  // The rule is used up by one request. Nobody taps to reload afterwards, so the news can appear
  // only if the app asks again by itself.
  const failOnce = () => backEnd.rule({ path: '/jobs.timeline/', status: 503, times: 1 });
  const driver = await playDriver(backEnd, 'follower-started');
  await phone.startAs(follower);
  await openTimeline(phone, 'follower-started');
  await failOnce();
  await driver.next();
  await expect(band(phone)).toContainText('has arrived');
  await phone.back();
  await phone.rest();
  // The same failure is set up again for the home tab, where the services page has to open without
  // the timeline's help.
  await failOnce();
  await driver.addService();
  await phone.seePage(servicesPage);
  await phone.back();
  await phone.rest();
  await driver.changeItems({ reject: [0] });
  await phone.seePage('items-confirmation-from-driver');
});

test("a refresh doesn't wait for a quiet load that hangs", async ({ phone, backEnd }) => {
  const driver = await playDriver(backEnd, 'follower-started');
  await phone.startAs(follower);
  await openTimeline(phone, 'follower-started');
  await backEnd.rule({ path: '/jobs.timeline/', silent: true, times: 1 });
  await driver.next();
  // Status 0 marks the call that got no answer. Waiting for it makes sure that the quiet load has
  // used up the rule, because otherwise the refresh itself could be the one that hangs.
  await expect.poll(async () => (await backEnd.calls('jobs/timeline')).at(-1)?.status).toBe(0);
  await phone.tap('Refresh');
  await expect(band(phone)).toContainText('has arrived', { timeout: 8000 });
  await expect(phone.page.locator('.loader-layer')).toHaveCount(0, { timeout: 8000 });
});

test('a review whose answer is lost counts once', async ({ phone, backEnd }) => {
  await phone.startAs(follower);
  await openTimeline(phone, 'follower-completed');
  await phone.page.getByRole('radio', { name: '4 of 5 stars' }).check();
  // The review is stored before the 504 goes out. The second DONE must therefore end in success
  // without sending another one, which the single logged call proves.
  await backEnd.rule({ path: '/type=reviewSubmitted/', after: true, status: 504, times: 1 });
  await phone.tap('DONE');
  await phone.tap(/^ok$/);
  await phone.tap('DONE');
  await expect(band(phone)).toContainText('Review submitted!');
  expect(await backEnd.calls('type=reviewSubmitted')).toHaveLength(1);
});

test('a contactless request is rejected, and accepted when the driver asks again', async ({ phone, backEnd }) => {
  const { page } = phone;
  const completed = page.getByRole('button', { name: 'JOB COMPLETED' });
  const reject = page.getByRole('button', { name: 'reject' });
  await phone.startAs({ name: 'doorstep', role: 'consumer' });
  await phone.tap('View request');
  await reject.click();
  await expect(page.getByText('Do you want to reject it?')).toBeVisible();
  // Going to another page has to take the open question away, so that after the way back the
  // customer starts again from the reject button.
  await phone.goTo('news');
  await expect(page.getByText('Do you want to reject it?')).toHaveCount(0);
  await phone.back();
  await reject.click();
  await phone.tap('yes');
  await expect(completed).toBeHidden();
  await phone.rest();

  await (await playDriver(backEnd, 'doorstep-asked')).askContactless();
  await phone.tap('View request');
  await phone.rest();
  // The second request must lead to one timeline on top of the home tab, not to one more above an
  // earlier one.
  expect(await paths(phone)).toEqual(['tab_home', screen('doorstep-asked')]);

  // Completion is refused once after the request has been accepted. The reject button must stay
  // hidden, and the next tap has to finish the job.
  await backEnd.rule({
    path: '/type=jobCompleted/',
    method: 'POST',
    status: 422,
    body: { message: 'Not now' },
    times: 1,
  });
  await completed.click();
  await expect(reject).toBeHidden();
  await phone.rest();
  await completed.click();
  await phone.seePage('job_timeline_consumer_page_v2_job_completed');
  // One answer is the rejection and the other the acceptance. A third would mean that the retry
  // had sent the acceptance again.
  expect(await backEnd.calls('contactless-close-response')).toHaveLength(2);
});

test('a tapped chat notification opens the chat once, over the page of the newest event', async ({ phone }) => {
  await phone.startAs(follower);
  await phone.tapPush({
    type: 'job.consumer.newMessage',
    role: 'customer',
    jobUuid: jobUuid('follower-assigned'),
    chatId: 1,
  });
  // Each attempt moves the page's clock on by a second, so the check is repeated until the app's
  // timers have built the whole stack.
  await expect(async () => {
    await phone.page.clock.runFor(1000);
    expect(await paths(phone)).toEqual([
      screen('follower-assigned'),
      'job_timeline_consumer_page_v2_driver_assigned',
      'h-chat',
    ]);
  }).toPass();
});

test('notifications that are tapped over a half-described job lie one step above it', async ({ phone }) => {
  const step = 'create_job';
  await phone.startAs(follower);
  for (const path of ['discounts_consumer_create_job', step]) await phone.goTo(path);
  // The second notification must replace the first one's timeline. If it were put on top, one step
  // back would show the collected job and not the half-described one.
  for (const job of ['follower-collected', 'follower-at-pickup']) {
    await phone.tapPush({ type: 'job.consumer.jobUpdated', jobUuid: jobUuid(job) });
    await phone.page.clock.runFor(3000);
    await phone.seePage(screen(job));
  }
  await phone.back();
  await phone.seePage(step);
});

test('a lost photo hides no other and opens no viewer', async ({ phone, backEnd }) => {
  const photos = phone.page.getByRole('button', { name: /^Photo: / });
  await phone.startAs(follower);
  // Without a limit on its uses the rule fails every matching photo request. The last photo must
  // still open, while the first two are disabled.
  await backEnd.rule({ path: '/sofa/', status: 404 });
  await openTimeline(phone, 'follower-collected');
  await photos.last().click();
  await expect(phone.page.locator('h-photo-viewer img')).toBeVisible();
  await phone.back();
  await expect(photos.nth(0)).toBeDisabled();
  await expect(photos.nth(1)).toBeDisabled();
  await phone.seePage(screen('follower-collected'));
});
