/*
 * Covers the customer's home: the cards of his jobs, the news that arrives about them and the
 * dialogs it opens. While the phone shows the home, playDriver or a frame from the back end
 * changes a job, and the test checks how card, dialog or page responds. Cards are found by the
 * start of the job's id, and a rest often comes before a check that something has stayed as it
 * was.
 */
import { jobUuid } from '../../backend/state.ts';
import { expect, type Phone, test } from '../app.ts';
import { playDriver } from '../steps/play-driver.ts';

const follower = { name: 'follower', role: 'consumer' } as const;
/**
 * The card shows the first six characters of the id; hasText ignores case, so it does not matter
 * how they are written.
 */
const card = ({ page }: Phone, job: string) => page.locator('h-card-job', { hasText: jobUuid(job).slice(0, 6) });
const tapOn = (phone: Phone, job: string, name: string) => card(phone, job).getByRole('button', { name }).click();

async function setTime(phone: Phone, row: string, time: string[]): Promise<void> {
  await phone.tap(row);
  for (const [place, name] of time.entries()) {
    // The position in the list picks the wheel: ['4', '15', 'PM'] sets Hour to 4, Minute to 15 and
    // the last wheel to PM. Waiting for the selected option keeps DONE from coming while a wheel
    // still turns.
    const wheel = phone.page.getByRole('listbox', { name: ['Hour', 'Minute', 'AM or PM'][place] });
    await wheel.pressSequentially(name);
    await expect(wheel.getByRole('option', { selected: true })).toHaveText(name);
  }
  await phone.tap('DONE');
}

test('the list follows the driver, and is where it was after a look at the details', async ({ phone, backEnd }) => {
  await phone.startAs(follower);
  await (await playDriver(backEnd, 'follower-started')).next();
  await expect(card(phone, 'follower-started')).toContainText('has arrived at the pick-up location');

  await phone.tap('Next page');
  const last = card(phone, 'follower-free');
  await last.scrollIntoViewIfNeeded();
  const place = await last.boundingBox();
  // Forgets the calls that filled the list, so an empty record at the end proves that coming back
  // did not load it again.
  await backEnd.control('DELETE', 'calls');
  await tapOn(phone, 'follower-free', 'Details');
  await phone.seePage('job_detail_page');
  await phone.rest();
  await phone.back();
  await phone.rest();
  expect(await last.boundingBox()).toEqual(place);
  expect(await backEnd.calls('auth-consumer/jobs')).toEqual([]);
});

test('a price is announced on the home, and only its button leads to the payment', async ({ phone, backEnd }) => {
  const announce = (job: string) =>
    backEnd.control('POST', 'frame', {
      user: 'follower@vendaro.test',
      data: { type: 6200, eventName: 'isPriceConfirmed', isPriceConfirmed: 1, jobUuid: jobUuid(job) },
    });
  await phone.startAs(follower);
  await announce('follower-priced');
  await phone.tap('Close');
  await phone.rest();
  await phone.seePage('tab_home');

  // The back end's own price would come at a time of its choosing.
  await backEnd.rule({ path: '/request-price-confirmation/', body: {} });
  await phone.tap('Post Job for Quote');
  await expect(phone.page.getByRole('dialog')).toContainText('Proccesing your quote');
  await phone.tap(/^OK$/);
  await phone.rest();
  // The price comes after the customer has put the quote dialog away, and still has to offer the
  // way to the payment.
  await announce('follower-unquoted');
  await phone.tap('Click here to review');
  await phone.seePage(`job_payment_review_consumer_page/${jobUuid('follower-unquoted')}`);
});

test.describe('five hours behind UTC', () => {
  test.use({ timezoneId: 'America/Bogota' });

  test('a job is moved to tomorrow morning', async ({ phone, backEnd }) => {
    const { page } = phone;
    const dialog = page.getByRole('dialog', { name: 'Reschedule Job' });
    await phone.startAs(follower);
    await tapOn(phone, 'follower-expired', 'RESCHEDULE');
    await expect(dialog).toContainText('You cannot schedule your job in the past.');
    await phone.tap('End Time');
    await expect(page.getByRole('button', { name: 'CLOSE' })).toBeVisible();
    await phone.back();
    await expect(dialog).toContainText('10:00 PM');
    // Start and end stay four hours apart: 4:15 PM moves the end to 8:15 PM, and an end of 10:00
    // PM moves the start to 6:00 PM.
    await setTime(phone, 'Start Time', ['4', '15', 'PM']);
    await expect(dialog).toContainText('8:15 PM');
    await expect(dialog).toContainText('as late as 8PM');
    await setTime(phone, 'End Time', ['10', '00', 'PM']);
    await expect(dialog.getByRole('button', { name: 'Start Time' })).toContainText('6:00 PM');
    // Giving up here sends nothing, as the single call checked at the end shows.
    await phone.back();
    await expect(dialog).toBeHidden();

    await tapOn(phone, 'follower-untimed', 'RESCHEDULE');
    await phone.tap(/^OK$/);
    await expect(page.getByText('Fill in the input')).toBeVisible();
    await phone.tap(/^Date/);
    // The second date of the wheel is tomorrow. The rest lets the wheel settle before DONE takes
    // its value.
    await page
      .locator('h-wheel')
      .getByText(/, \d{4}$/)
      .nth(1)
      .click();
    await phone.rest();
    await phone.tap('DONE');
    await phone.tap('Start Time');
    await phone.tap('DONE');
    await expect(dialog).toContainText('12:00 PM');
    await phone.tap(/^OK$/);
    await expect(card(phone, 'follower-untimed')).toContainText(/8:00\sam/);

    // The untouched start is 8:00 AM in Bogota, which is 13:00 in UTC, the time sent. The date is
    // reckoned from the back end's clock.
    const tomorrow = new Date(backEnd.now + 24 * 3_600_000).toISOString().slice(0, 10);
    expect((await backEnd.calls('jobRescheduled')).map(({ body }) => body)).toEqual([
      { jobUuid: jobUuid('follower-untimed'), scheduledTime: `${tomorrow} 13:00` },
    ]);
  });
});

test('of two jobs that wait one is asked for, and back gets past it', async ({ phone }) => {
  const confirmation = 'items-confirmation-from-driver';
  await phone.startAs({ name: 'pickup', role: 'consumer' });
  await phone.seePage(confirmation);
  // One step back has to reach the home; a page opened for the second job would lie in between.
  await phone.back();
  await phone.rest();
  await phone.seePage('tab_home');
  await phone.tap('Refresh');
  await phone.seePage(confirmation);
});

test('a driver who waits is not forgotten when the first list fails', async ({ phone, backEnd }) => {
  await backEnd.rule({ path: '/auth-consumer.jobs/', status: 503, times: 1 });
  await phone.startAs({ name: 'doorstep', role: 'consumer' });
  await phone.page.clock.runFor(2000);
  await expect(card(phone, 'doorstep-asked')).toBeVisible();
  await phone.tap(/^ok$/);
  await expect(phone.page.getByRole('dialog', { name: 'Contactless Delivery' })).toBeVisible();
});

test('a contactless request stays on screen until its job is closed', async ({ phone, backEnd }) => {
  const request = phone.page.getByRole('dialog', { name: 'Contactless Delivery' });
  await phone.startAs({ name: 'doorstep', role: 'consumer' });
  await expect(request).toBeVisible();
  await (await playDriver(backEnd, 'doorstep-later')).goOnTo('jobCompleted');
  // Waiting for this card first makes sure that the news of the other job has arrived; before
  // that, an open request would prove nothing.
  await expect(card(phone, 'doorstep-later')).toContainText('RATE & TIP');
  await expect(request).toBeVisible();
  await (await playDriver(backEnd, 'doorstep-asked')).next();
  await expect(request).toBeHidden();
});
