/*
 * Checks the history of jobs and payouts for a customer and for drivers. The first test turns to a
 * second page, opens a job and comes back to the same scroll position; the other two withdraw a
 * balance and make sure that a double tap or a lost answer leads to one request.
 */
import { jobUuid } from '../../backend/state.ts';
import { expect, test } from '../app.ts';
import { top } from '../steps/driving.ts';
import { historyRows } from '../steps/history.ts';

test('a customer’s history comes after a refusal, and keeps page and place under a job', async ({ phone, backEnd }) => {
  const rows = historyRows(phone);
  // Low enough that the three rows of the second page overflow; otherwise there would be no scroll
  // position to keep.
  await phone.page.setViewportSize({ width: 360, height: 420 });
  await phone.startAs({ name: 'regular', role: 'consumer' });
  await backEnd.rule({ path: '/archived/', status: 422, body: { message: 'Not now.' }, times: 1 });
  await phone.goTo('tab_to_history/consumer');
  await phone.page.getByText('Not now.').click();
  // A refused list may not pass for an empty one.
  await expect(phone.page.getByText('no history')).toHaveCount(0);
  await phone.tap('Refresh');
  await expect(rows).toHaveCount(10);
  await expect(rows.filter({ hasText: 'canceled' })).toContainText(jobUuid('past-canceled').slice(0, 6).toUpperCase());

  await rows.last().scrollIntoViewIfNeeded();
  await phone.tap('Page 2');
  await expect(rows).toHaveCount(3);
  const place = () =>
    top(phone)
      .locator('main')
      .evaluate((main) => main.scrollTop);
  // The first page was scrolled to its last row, and the second still has to begin at the top.
  expect(await place()).toBe(0);
  await rows.last().evaluate((row) => row.scrollIntoView());
  const before = await place();
  expect(before).toBeGreaterThan(0);
  await rows.last().click();
  await phone.seePage(`history_detail/consumer/${jobUuid('past-fridge')}`);
  await phone.rest();
  await phone.back();
  await expect(rows).toHaveCount(3);
  expect(await place()).toBe(before);
});

test('a driver confirms his address and withdraws his balance once', async ({ phone, backEnd }) => {
  const { page } = phone;
  const statuses = historyRows(phone).locator('.paid');
  const payouts = page.locator('tbody tr');
  await phone.startAs({ name: 'earner', role: 'driver' });
  await phone.goTo('driver_status');
  await phone.tap('History');
  await expect(payouts).toHaveCount(2);
  await phone.tap(/^Jobs$/i);
  await expect(statuses).toHaveCount(9);
  // A Set keeps the order of first appearance, so this also checks that order among the nine rows.
  expect([...new Set(await statuses.allTextContents())]).toEqual(['Processing', 'Unpaid', 'Paid']);
  await phone.tap('Payouts');

  await phone.tap('withdraw');
  await phone.tap('yes withdraw');
  const address = page.getByLabel('Your current email is:');
  await expect(address).toHaveValue('earner@vendaro.test');
  // An incomplete address, which Confirm has to hold back: the back end gets a single email, the
  // one typed next.
  await address.fill('eli@');
  await phone.tap(/^Confirm$/i);
  await address.fill('eli@vendaro.test');
  await page.getByRole('button', { name: /^Confirm$/i }).evaluate((button: HTMLElement) => {
    button.click();
    button.click();
  });
  await expect(page.getByText('Your request has been processed')).toBeVisible();
  await phone.tap(/^ok$/i);

  // The new payout stands above the two older rows; a list of patterns demands exactly three.
  await expect(payouts).toHaveText([/Processing\s*\$1,1\d\d\.\d\d/, /Processing/, /Paid/]);
  await expect(page.getByRole('button', { name: 'withdraw' })).toHaveCount(0);
  await phone.tap(/^Jobs$/i);
  await expect(statuses).toHaveCount(9);
  expect(await statuses.allTextContents()).not.toContain('Unpaid');
  expect((await backEnd.calls('email-visual')).map(({ body }) => body)).toEqual([{ email: 'eli@vendaro.test' }]);
  expect(await backEnd.calls('request-payout-now')).toHaveLength(1);
});

test('a payout whose answer is lost is neither called done nor offered again', async ({ phone, backEnd }) => {
  const { page } = phone;
  await phone.startAs({ name: 'driver', role: 'driver' });
  await phone.goTo('driver_history_jobs/driver');
  // The request takes effect and just its answer becomes a 504, so the payout shows as Processing.
  // The page may not say it was processed, offer another or ask again.
  await backEnd.rule({ path: '/request-payout-now/', after: true, status: 504 });
  await phone.tap('withdraw');
  await phone.tap('yes withdraw');

  await expect(page.locator('tbody tr')).toHaveText([/Processing/, /Paid/]);
  await expect(page.locator('history-page')).not.toContainText(/withdraw|processed/i);
  expect(await backEnd.calls('request-payout-now')).toHaveLength(1);
});
