/*
 * Runs the app on an acted Android phone and an acted iPhone, where a test can play the back key,
 * the settings, the network and push messages. Steps within a test build on each other: the
 * sign-in, the stored side, the location prompts and the recorded calls carry over, so a step
 * cannot be moved or left out alone. What the app did is read from its pages, the native calls,
 * the keystore and the requests at the back end.
 */
import type { Page } from '@playwright/test';
import { jobUuid } from '../../backend/state.ts';
import { expect, type BackEnd } from '../app.ts';
import { test } from '../native/phones.ts';

const sofa = jobUuid('sofa');
const camera = (page: Page) => page.locator('h-camera-modal-v2');
const reports = async (backEnd: BackEnd) => (await backEnd.calls('report-live-location')).map(({ body }) => body);

async function openRebateCamera(page: Page): Promise<void> {
  const form = page.locator('special-page');
  await form.getByRole('button', { name: 'SIGN UP' }).click();
  await form.getByRole('button', { name: 'Photo of your receipt' }).click();
  await expect(camera(page)).toBeVisible();
}

async function seeUpload(page: Page, backEnd: BackEnd): Promise<void> {
  // The array must match in length too, so exactly one upload may have been registered.
  await expect.poll(() => backEnd.calls('media-register')).toMatchObject([{ status: 200 }]);
  await expect(camera(page)).toBeHidden();
  await expect(page.getByText('Processing')).toBeHidden();
}

test('a driver on Android', async ({ phone, android, backEnd }) => {
  test.slow();
  const { page } = phone;
  const { app, keystore, location, push } = android;

  await test.step('uploads a photo', async () => {
    await phone.open('special');
    await openRebateCamera(page);
    await page.getByRole('button', { name: 'Take photo' }).click();
    await seeUpload(page, backEnd);
    expect(android.calls('CapacitorHttp.request')).toMatchObject([{ dataType: 'formData' }]);
  });

  await test.step('closes one thing with each press of the back key', async () => {
    await page.getByRole('button', { name: 'Photo of the UPC barcode' }).click();
    await expect(camera(page)).toBeVisible();
    // The first press closes only the camera, the second still leaves the app on `special`, and
    // the third leaves that page.
    await app.pressBack();
    await expect(camera(page)).toBeHidden();
    await app.pressBack();
    await phone.seePage('special');
    await page.clock.runFor(1000);
    await app.pressBack();
    await expect(page.locator('special-page')).toHaveCount(0);
  });

  await test.step('signs in and refuses the location', async () => {
    location.answer = 'refused';
    await phone.signIn('driver@vendaro.test', false);
    await phone.seePage('driver_schedule_page');
    await expect
      .poll(() => backEnd.calls('devices/register'))
      .toMatchObject([{ body: { uuid: push.token, platform: 'Android 14 - SDK 34', appVersion: '9.8.7 a' } }]);
    // `prompts` counts on through the whole test: 1 after sign-in, 2 at the map, 3 after the
    // restart by notification and 4 when location services are off.
    await expect.poll(() => location.prompts).toBe(1);
  });

  await test.step('sees a message that comes while the app is open, and follows it', async () => {
    const data = { type: 'job.driver.jobUpdated', jobUuid: sofa };
    // A message with data alone shows nothing. Only the second, with title and text, gives a
    // toast, and the array allows no other.
    await push.receive({ data });
    await push.receive({ title: 'Your job', body: 'The customer has changed it.', data });
    const toast = page.locator('.toast');
    await expect(toast).toHaveText(['Your job The customer has changed it.']);
    expect(location.prompts).toBe(1);
    await toast.click();
    await phone.seePage(`driver_driver_job_timeline_page/${sofa}`);
  });

  await test.step('is asked for the location once more, by the map of the job', async () => {
    await expect.poll(() => location.prompts).toBe(2);
    expect(await reports(backEnd)).toEqual([]);
  });

  await test.step('starts the app by a notification, still signed in, and allows a rough position', async () => {
    location.answer = 'approximate';
    // Waits until the side is stored. A restart before that could lose it, and the app might not
    // come back as a driver.
    await expect.poll(() => keystore.get('typeLogin')).toBe('driver');
    await android.restart(() => push.tap({ data: { type: 'job.driver.jobUpdated', jobUuid: sofa } }));
    await expect.poll(() => reports(backEnd)).toMatchObject([{ gpsOn: 1, gpsErrors: null, batery: 50 }]);
    await phone.seePage(`driver_driver_job_timeline_page/${sofa}`);
  });

  await test.step('reports on a return to the app, and is not asked for more', async () => {
    const { length } = await reports(backEnd);
    await app.leave();
    await app.comeBack();
    await expect.poll(async () => (await reports(backEnd)).length).toBeGreaterThan(length);
    expect(location.prompts).toBe(3);
  });

  await test.step('is located precisely once the settings allow it', async () => {
    // `choice` changes what the settings allow, without a prompt, while `answer` is what the next
    // prompt gets.
    location.choice = 'precise';
    await app.leave();
    await app.comeBack();
    await expect
      .poll(() => android.calls('Geolocation.getCurrentPosition').at(-1))
      .toMatchObject({ enableHighAccuracy: true });
  });

  await test.step('is asked once to turn location services on', async () => {
    await android.restart(() => (location.isOn = false));
    await phone.seePage('driver_schedule_page');
    // One registration at sign-in and one after each of the two restarts. Waiting for the third
    // shows that the app is up before the prompts are counted.
    await expect.poll(() => backEnd.calls('devices/register')).toHaveLength(3);
    await expect.poll(() => location.prompts).toBe(4);
  });
});

test('a customer who also drives, on an iPhone', async ({ phone, iphone, backEnd }) => {
  test.slow();
  const { page } = phone;
  const { app, keystore, location, network, push } = iphone;
  const offline = page.getByText('No Internet connection, check your connection.');

  await test.step('uploads a photo from the library', async () => {
    await phone.open('special');
    await openRebateCamera(page);
    // Listening starts before the tap, or the file chooser could open unheard. The screenshot
    // serves as a real PNG, so no picture file is needed.
    const library = page.waitForEvent('filechooser');
    await page.getByRole('button', { name: 'Choose a photo from the library' }).click();
    await (await library).setFiles({ name: 'receipt.png', mimeType: 'image/png', buffer: await page.screenshot() });
    await seeUpload(page, backEnd);
    expect(iphone.calls('Keyboard.setAccessoryBarVisible')).toEqual([{ isVisible: true }]);
  });

  await test.step('signs in', async () => {
    // Without jobs to go by, the app lets the user choose a side.
    await backEnd.rule({
      path: '/active-job-counts/',
      body: { customerActiveJobs: 0, driverActiveJobs: 0 },
      status: 200,
    });
    await phone.signIn('both@vendaro.test');
    await phone.seePage('start-menu');
    await expect
      .poll(() => backEnd.calls('devices/register'))
      .toMatchObject([{ body: { uuid: push.token, appVersion: '9.8.7 i' } }]);
  });

  await test.step('hears nothing of a short gap in the connection, but of a long one', async () => {
    // Off and on at once must stay unheard, so the test waits in real time for a warning that
    // should not come. In the second gap the line stays down until the warning shows.
    await network.setOnline(false);
    await network.setOnline(true);
    // Longer than an iPhone waits with a warning.
    await page.waitForTimeout(800);
    await expect(offline).toBeHidden();
    await network.setOnline(false);
    await expect(offline).toBeVisible();
    await network.setOnline(true);
    await expect(offline).toBeHidden();
  });

  await test.step('gets one home tab for a double tap, however slow the keystore', async () => {
    // The taps come while the keystore is stalled, when the first has not finished its work and
    // another could start a second navigation.
    await keystore.stallDuring(() => phone.tapAgainAndAgain('PICKUP'));
    await phone.seePage('tab_home');
    await expect.poll(() => keystore.get('typeLogin')).toBe('consumer');
    // Navigations run in order: a second home tab would come before this page.
    await phone.goTo('start-menu');
    await expect(page.locator('.page[data-path="tab_home"]')).toHaveCount(1);
  });

  await test.step('is still signed in after a restart, and follows a tapped notification', async () => {
    await iphone.restart();
    await phone.seePage('tab_home');
    const notification = {
      title: 'On the way',
      data: { type: 'job.consumer.driverStartedJob', jobUuid: jobUuid('both-posted') },
    };
    await push.receive(notification);
    await app.leave();
    await push.tap(notification);
    // `Processing` shows that the tap was taken up. The toast count below is read once, without
    // waiting, so a toast that would vanish by itself is still caught.
    await expect(page.getByText('Processing')).toBeVisible();
    // An iPhone shows it by itself.
    expect(await page.locator('.toast').count()).toBe(0);
    await phone.seePage('job_timeline_consumer_page_v2_job_posted');
  });

  await test.step('refuses the location as a driver, and allows it in the settings', async () => {
    location.answer = 'refused';
    await phone.goTo('start-menu');
    await page.getByRole('button', { name: 'DRIVER' }).click();
    await phone.seePage('driver_status');
    await expect.poll(() => keystore.get('typeLogin')).toBe('driver');
    expect(location.prompts).toBe(1);
    expect(await reports(backEnd)).toEqual([]);

    // The permission is given during the restart, so the first report has to come from the new
    // start.
    await iphone.restart(() => (location.choice = 'precise'));
    await expect.poll(() => reports(backEnd)).toMatchObject([{ gpsOn: 1, gpsErrors: null }]);
  });
});

test('a notification on Android is for whoever was signed in, and leads to its side of the app', async ({
  phone,
  android,
  backEnd,
}) => {
  const { app, keystore, push } = android;
  const uuid = jobUuid('both-in-transit');
  const notification = { data: { type: 'job.driver.jobUpdated', jobUuid: uuid } };
  // Tells whether `keepAwake` and `allowSleep` have been called at all, in that order. Calls are
  // not forgotten, so `[true, false]` means the phone is kept awake and `[true, true]` that it has
  // also been let go.
  const awake = () => ['keepAwake', 'allowSleep'].map((method) => android.calls(`KeepAwake.${method}`).length > 0);

  // Tapped with nobody signed in, so it must not lead the later user anywhere: the home tab is
  // checked again after a rest.
  await push.tap(notification);
  await phone.signIn('both@vendaro.test');
  await phone.seePage('tab_home');
  await phone.rest();
  await phone.seePage('tab_home');
  expect([keystore.get('typeLogin'), ...awake()]).toEqual(['consumer', false, false]);

  // The same notification, tapped while a customer is signed in, switches the stored side to
  // `driver` and opens the job there.
  await app.leave();
  await push.tap(notification);
  await phone.seePage(`driver_driver_job_timeline_page/${uuid}`);
  await expect.poll(() => reports(backEnd)).toContainEqual(expect.objectContaining({ gpsOn: 1, job: uuid }));
  expect([keystore.get('typeLogin'), ...awake()]).toEqual(['driver', true, false]);

  // Leaving the driver's side for the customer's has to let the phone sleep again.
  await phone.goTo('start-menu');
  await phone.tap('PICKUP');
  await phone.seePage('tab_home');
  await expect.poll(awake).toEqual([true, true]);
});
