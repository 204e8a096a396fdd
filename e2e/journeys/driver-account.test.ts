/*
 * Tests the driver's own settings: weekly working hours, the account tab with its rows, and the
 * other settings. Working hours are read and saved under one address, so the helpers tell the two
 * apart by method, GET or POST. A save carries the whole week, not the changed day, and the tests
 * therefore compare complete weeks. The last tests check that rows lead to their pages and back,
 * that quick taps open nothing twice, and what the settings form sends.
 */
import { expect, test } from '../app.ts';
import { dayEditor, pickTime, setWorkingDay, weekday } from '../steps/availability.ts';
import type { BackEnd } from '../back-end.ts';

/**
 * The const assertion keeps the role as the literal 'driver' instead of widening it to string.
 */
const driver = { name: 'driver', role: 'driver' } as const;
const hours = (day: number, startTime: string, endTime: string) => ({ day, startTime, endTime });

/**
 * Gives the bodies of the saves in the order they were sent. Reads of the week go to the same
 * address and are left out.
 */
async function sentWeeks(backEnd: BackEnd): Promise<unknown[]> {
  const calls = await backEnd.calls('work-hours');
  return calls.filter(({ method }) => method === 'POST').map(({ body }) => body);
}

/**
 * Bound to GET, so that saves to the same address don't get the week as their answer.
 */
function answerWeek(backEnd: BackEnd, data: unknown[]): Promise<unknown> {
  return backEnd.rule({ path: '/work-hours/', method: 'GET', status: 200, body: { data } });
}

test('a changed day goes out with the whole week, and a refused one is taken back', async ({ phone, backEnd }) => {
  const sunday = hours(7, '08:00:00', '12:00:00');
  const monday = [hours(1, '06:00:00', '10:00:00'), hours(1, '14:00:00', '18:30:00')];
  // Entries that can't be shown as hours: nothing at all, a day outside 1 to 7, and a missing
  // start. They must neither break the page nor go back out with the next save.
  const unusable = [null, hours(0, '08:00:00', '12:00:00'), hours(3, '', '12:00:00')];
  await answerWeek(backEnd, [...monday, ...unusable, sunday]);
  await phone.startAs(driver);
  await phone.goTo('driver_working_hours');
  await expect(weekday(phone, 'Monday')).toContainText('6:00 AM - 10:00 AM');

  await setWorkingDay(phone, 'Tuesday', '9:00 AM', '1:00 PM');
  // One save with the whole week: Sunday, day 7, goes first although it came last, Monday keeps
  // both its spans, and the unusable entries are gone.
  expect(await sentWeeks(backEnd)).toEqual([[sunday, ...monday, hours(2, '09:00:00', '13:00:00')]]);

  await backEnd.rule({ path: '/work-hours/', method: 'POST', status: 422, body: { message: 'Not on Tuesdays.' } });
  await weekday(phone, 'Tuesday').click();
  await pickTime(phone, 'START TIME', '5:15 PM');
  await phone.back();
  // A start of 5:15 PM is pulled back to 4:00 PM, which leaves four hours until 8:00 PM.
  await expect(dayEditor(phone).locator('.row')).toHaveText([/4:00 PM/, /8:00 PM/]);
  await dayEditor(phone).getByRole('button', { name: 'Back' }).click();
  await expect(phone.page.getByText('Not on Tuesdays.')).toBeVisible();
  // The refused hours must not stay on the page as if they had been saved.
  await expect(weekday(phone, 'Tuesday')).toContainText('9:00 AM - 1:00 PM');
});

test('a week that didn’t load can’t be overwritten, and only a real change is sent', async ({ phone, backEnd }) => {
  await answerWeek(backEnd, [hours(5, '08:00:00', '12:00:00')]);
  // No method is given, so the two refusals would hit a save as well as a read. They are used up
  // before the edits: the page opens without its week, and Friday opens no editor.
  await backEnd.rule({ path: '/work-hours/', status: 422, body: { message: 'Try again.' }, times: 2 });
  await phone.startAs(driver);
  await phone.goTo('driver_working_hours');
  await phone.rest();
  await weekday(phone, 'Friday').click();
  await phone.rest();
  await expect(dayEditor(phone)).toHaveCount(0);

  const edit = async (day: string, ...taps: string[]) => {
    await weekday(phone, day).click();
    for (const name of taps) await dayEditor(phone).getByRole('button', { name }).click();
    await phone.rest();
  };
  await edit('Friday', 'Save');
  await edit('Friday', 'Full day', 'Close');
  // The week holds nothing but Friday, so making Monday a day off changes nothing.
  await edit('Monday', 'Not working day', 'Save');
  await weekday(phone, 'Monday').click();
  await pickTime(phone, 'START TIME', '9:00 AM');
  await phone.tap('Save');
  await edit('Friday', 'Full day', 'Save');
  await edit('Friday', 'Not working day', 'Save');
  // Of the six edits two are sent: Friday as a full day, then Friday cleared. The empty array is a
  // save of a week without hours, not a save left out.
  expect(await sentWeeks(backEnd)).toEqual([[hours(5, '06:00:00', '20:00:00')], []]);
});

test('every row of the account tab opens its page and comes back; the arrow and "Log out" leave', async ({ phone }) => {
  const openTab = async () => {
    await phone.startAs(driver);
    await phone.goTo('driver_status');
    await phone.tap('Account');
  };
  const tab = phone.page.locator('driver-account-page');
  await openTab();
  for (const [row, path] of [
    ['Edit profile', 'consumer_edit_profile'],
    ['Address', 'consumer_edit_address'],
    ['Cards', 'credit_card'],
    ['Driver Information', 'driver_vehicle_editor_page_account_info'],
    ['Change your password', 'consumer_change_your_password'],
    ['Notification settings', 'consumer_notification_settings'],
    ['Terms of Use', 'terms-driver'],
    ['Privacy Policy', 'privacy-policy'],
  ]) {
    await phone.tap(row);
    await phone.seePage(path);
    await expect(tab).toBeHidden();
    await phone.page
      .getByRole('button', { name: /^(Back|Close)$/ })
      .first()
      .click();
    // The closed page has to be gone before the next row is tapped, or its buttons could be found
    // in place of the new page's.
    await expect(phone.page.locator(`.page[data-path="${path}"]`)).toHaveCount(0);
  }
  // The wait starts before the tap, so the request can't slip by. It listens on the whole context
  // because a link may open in another tab.
  const site = phone.page.context().waitForEvent('request', (request) => request.url() === 'https://www.vendaro.test/');
  await phone.tap('Visit www.vendaro.test');
  await site;

  await phone.page.bringToFront();
  await phone.tap('Back');
  await phone.seePage('start-menu');
  await expect(phone.page.locator('page-outlet > .page')).toHaveCount(1);

  await openTab();
  await phone.tap('Log out');
  await expect(phone.page.getByRole('button', { name: 'Log in' })).toBeVisible();
});

test('two quick taps open one page, one day editor and one wheel', async ({ phone }) => {
  const { page } = phone;
  await phone.startAs(driver);
  await phone.goTo('driver_account_page');
  for (const [name, opened] of [
    ['Driver Information', 'driver-vehicle-editor-page'],
    ['availability', 'working-hours'],
    ['Monday', 'working-dey'],
    ['START TIME', 'h-select-pick-v2'],
  ]) {
    // Both clicks run in one go inside the page, closer together than separate taps from the test
    // could be.
    await page.getByRole('button', { name }).evaluate((button: HTMLElement) => [button.click(), button.click()]);
    await expect(page.locator(opened).last()).toBeVisible();
    // A second copy could turn up late, so they are counted after the page has settled.
    await phone.rest();
    await expect(page.locator(opened)).toHaveCount(1);
  }
});

test('the other settings go out as five answers, the shirt size cleaned', async ({ phone, backEnd }) => {
  await phone.startAs(driver);
  await phone.goTo('driver-other-settings');
  await phone.page.getByLabel('Shirt size').fill('2X-l');
  await phone.page.getByText('Agree to be helper').click();
  await phone.tap('SAVE');
  await expect(phone.page.locator('other-settings-page')).toHaveCount(0);
  const [{ body }] = await backEnd.calls('auth-consumer/settings');
  // The hyphen is dropped from the size and its letters keep their case. Answers that weren't
  // touched go out as false, since toEqual would fail if they were missing.
  expect(body).toEqual({
    tShirtSize: '2Xl',
    agreeToBeHelper: true,
    experienceWithUber: false,
    experienceWithLift: false,
    experienceWithOther: false,
  });
});
