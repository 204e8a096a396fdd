/*
 * Tests what a driver can report on a route and how those reports arrive. Stops are opened from
 * the list by the customer's name, marked through shared steps, and then checked both on the
 * screen and in the request or the recorded calls. A second phone with the same driver shows
 * whether changes spread, and a lost answer shows whether one visit is counted twice.
 */
import { loadId } from '../../backend/state.ts';
import { expect, test } from '../app.ts';
import { confirmTwice, reportMissed } from '../steps/handing-over.ts';

const underway = { name: 'route-underway', role: 'driver' } as const;

test('a driver misses a stop and ends the day early, and her second phone follows', async ({ phone, secondPhone }) => {
  const second = await secondPhone();
  await Promise.all([phone.startAs(underway), second.startAs(underway)]);
  await phone.tap(/Peter Novak/);
  await reportMissed(phone, 'Refused');
  // The second phone was not touched, yet it has to show the missed stop as well.
  for (const { page } of [phone, second]) {
    await expect(page.getByRole('button', { name: /Peter Novak/ })).toContainText('MISSED');
  }

  await phone.tap('STOP ROUTE');
  // Blanks and a line break are no reason, so the warning must come and the route go on.
  await phone.page.getByLabel('Reason').fill(' \n ');
  await phone.tap('CONFIRM STOP');
  await expect(phone.page.getByText('Please select comment.')).toBeVisible();
  await phone.page.getByLabel('Reason').fill(' Flat tyre ');
  // Starts to wait before the tap, or the request could pass unnoticed.
  const closing = phone.page.waitForRequest((request) => request.method() === 'PUT');
  await phone.tap('CONFIRM STOP');
  expect((await closing).url()).toContain(`loads/${loadId('half-done')}`);
  // The reason goes out exactly as typed, with its outer blanks, although blanks alone are
  // refused.
  expect((await closing).postDataJSON()).toEqual({ statusId: 10, stopReason: ' Flat tyre ' });
  await phone.seePage('driver_status');
  await second.seePage('driver_status');
});

test('one visit counts once, though the answer was lost', async ({ phone, backEnd }) => {
  await phone.startAs(underway);
  await phone.tap(/Peter Novak/);
  await phone.tap('CANNOT DELIVER');
  // The report takes effect, but the answer is replaced by a 504, so the app cannot know that it
  // arrived.
  await backEnd.rule({ method: 'PUT', path: '/way-point/', after: true, status: 504, times: 1 });
  await phone.page.getByRole('checkbox', { name: 'Refused' }).click();
  await confirmTwice(phone);
  await phone.tap('OK');
  await confirmTwice(phone);
  // "MISSED" fits, "MISSED - " followed by more does not.
  await expect(phone.page.getByRole('button', { name: /Peter Novak/ })).toContainText(/MISSED(?! -)/);
  // The driver confirmed again after the error, and still the back end has a single call.
  expect(await backEnd.calls('/way-point/')).toHaveLength(1);
});

test("an ordinary job's timeline leads back to the loads", async ({ phone }) => {
  await phone.startAs({ name: 'route', role: 'driver' });
  await phone.tap('JOB TIMELINE');
  await expect(phone.page.getByRole('button', { name: /PICKUP/ })).toHaveCount(0);
  await phone.back();
  await phone.tap(/already scanned/);
  await phone.seePage('pylo-directions-stock-page/1/0');
});
