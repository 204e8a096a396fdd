/*
 * Journeys around the job board: a driver takes, declines or loses offers, a customer cancels a
 * job under way, and a driver works with or without access to the location. They run on the phones
 * of `native/phones.ts`, whose `android` fixture lets a test set the location permission, count
 * its prompts and press the system's back key. Jobs are found on the page by a short id derived
 * from their uuid.
 */
import { jobUuid } from '../../backend/state.ts';
import { expect, type Phone } from '../app.ts';
import { test } from '../native/phones.ts';
import { playDriver } from '../steps/play-driver.ts';

const trucker = { name: 'trucker', role: 'driver' } as const;
/**
 * A uuid that starts with 3fa85f64 is shown as 3FA85F. Cards and headings carry this form, so it
 * ties the page to the job in the back end.
 */
const shortId = (job: string) => jobUuid(job).slice(0, 6).toUpperCase();
const card = ({ page }: Phone, job: string) => page.locator('driver-job-card', { hasText: shortId(job) });

test('a notice opens its offer; one is taken, one declined, and one has gone meanwhile', async ({ phone, backEnd }) => {
  const { page } = phone;
  const review = (job: string) => card(phone, job).getByRole('button', { name: 'JOB REVIEW' }).click();
  await phone.startAs(trucker);
  // The driver must be signed in before the notice is sent, as the test goes on by clicking it.
  await backEnd.control('POST', 'frame', {
    user: 'trucker@vendaro.test',
    data: { type: 6007, jobUuid: jobUuid('offer-today') },
  });
  await page.getByText('You have available job').click();
  await expect(page.getByRole('heading', { name: shortId('offer-today') })).toBeVisible();

  await phone.tap('Photo of Three-seat sofa');
  await expect(page.getByAltText('The photo, full size')).toBeVisible();
  // Back closes only the photo. The offer stays open underneath and can be accepted right away.
  await phone.back();
  await phone.tap('Accept job');
  await expect(page.getByText('The job is yours.')).toBeVisible();
  await expect(card(phone, 'offer-today')).toHaveCount(0);

  await review('offer-11');
  await phone.tap('Decline job');
  await phone.tap('YES DECLINE');
  await expect(card(phone, 'offer-11')).toHaveCount(0);

  await review('offer-10');
  await expect(page.getByText('Base earnings')).toBeVisible();
  // Another driver takes the job while this phone still shows its details, so Accept works on an
  // offer that is already out of date. The refusal must also remove the card from the board.
  await (await playDriver(backEnd, 'offer-10', 'helper')).take();
  await phone.tap('Accept job');
  await expect(page.getByText('This job is no longer available.')).toBeVisible();
  await expect(card(phone, 'offer-10')).toHaveCount(0);

  await page.getByRole('tab', { name: 'ACTIVE' }).press('Enter');
  await expect(card(phone, 'offer-today')).toContainText('JOB TIMELINE');
});

test('a customer cancels a job under way by typing the word', async ({ phone, backEnd }) => {
  const { page } = phone;
  const job = page.locator('h-card-job', { hasText: shortId('road-started') });
  await phone.startAs({ name: 'shipper', role: 'consumer' });
  await job.getByRole('button', { name: 'Details' }).click();
  await phone.tap('Cancel Job');
  // Back closes the question without canceling anything, and it can be opened again.
  await phone.back();
  await phone.tap('Cancel Job');
  // The word must be typed in capitals; lower case leaves the button disabled.
  await page.getByPlaceholder('Please type CANCEL here').fill('cancel');
  await expect(page.getByRole('button', { name: 'YES CANCEL' })).toBeDisabled();
  await page.getByPlaceholder('Please type CANCEL here').fill('CANCEL');
  await phone.tap('YES CANCEL');
  await phone.seePage('tab_home');
  await expect(job).toHaveCount(0);
  expect(await backEnd.calls('jobCanceled')).toHaveLength(1);
});

test('a driver refuses the location, allows it later, and holds the emergency call', async ({
  phone,
  android,
  backEnd,
}) => {
  const { page } = phone;
  // Set before signing in, so that the first prompt is already met with a refusal.
  android.location.answer = 'refused';
  await phone.signIn('trucker@vendaro.test');
  // Either of the two may come first. `first()` is needed because Playwright fails when both are
  // on the page at once.
  await expect(page.getByText('GPS ERROR').or(page.locator('driver-schedule-page')).first()).toBeVisible();
  await phone.rest();
  await android.app.pressBack();
  await expect(page.getByText('Geolocation: off')).toBeVisible();
  await phone.tap('MY GIGS');
  await expect(page.getByRole('dialog')).toContainText('GPS ERROR');
  await page.getByRole('dialog').getByRole('button', { name: 'BACK' }).click();
  // Opening the gigs without a location shows the error again but doesn't prompt a second time.
  expect(android.location.prompts).toBe(1);

  // The permission is now granted in the system and not through a prompt. The app has to notice by
  // itself within the two seconds that the clock runs on.
  android.location.choice = 'precise';
  await page.clock.runFor(2000);
  await expect(page.getByText('Geolocation: off')).toBeHidden();
  await expect.poll(() => backEnd.calls('live-location')).not.toEqual([]);

  await page.getByRole('button', { name: 'EMERGENCY CALL' }).hover();
  // The pointer leaves the button while it is held down, and the hold still counts. The message
  // may appear only once, however long the hold lasts.
  await page.mouse.down();
  await page.mouse.move(200, 200);
  await page.clock.runFor(4000);
  await expect(page.getByText('nothing goes out to 911')).toHaveCount(1);
  await page.mouse.up();

  await phone.tap('MY GIGS');
  await expect(card(phone, 'road-assigned')).toBeVisible();
});

test('Android explains the location to a driver who has refused it before, and then asks once', async ({
  phone,
  android,
}) => {
  const told: string[] = [];
  // Attached before signing in, or the explanation could be missed. With a listener in place,
  // Playwright leaves the dialog to it, and the page stands still until the dialog is answered.
  phone.page.on('dialog', (dialog) => {
    told.push(dialog.message());
    void dialog.accept();
  });
  // `choice` is the refusal that already stands, `answer` the reply to the next prompt. Both are
  // refused, so a second prompt would show up in the count.
  android.location.choice = android.location.answer = 'refused';
  await phone.signIn('trucker@vendaro.test');
  await phone.seePage('driver_schedule_page');
  await phone.rest();
  await android.app.pressBack();
  await expect(phone.page.getByText('Geolocation: off')).toBeVisible();
  await phone.rest();
  expect(told).toEqual([expect.stringContaining('needs access to your location')]);
  expect(android.location.prompts).toBe(1);
});
