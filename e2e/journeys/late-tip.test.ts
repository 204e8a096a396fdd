/*
 * Tips a job from the history page, after first trying the ways to leave without paying, and then
 * opens the same job as its driver. Both phones talk to one back end, so the driver's page shows
 * what the customer's payment has left there.
 */
import { jobUuid } from '../../backend/state.ts';
import { expect, type Phone, test } from '../app.ts';
import { chooseTip, payWithSavedCard, shownTotal } from '../steps/charging.ts';
import { charges } from '../steps/paying.ts';

const uuid = jobUuid('past-untipped');
const figures = ({ page }: Phone) => page.locator('history-detail-page .figures');

test('a past job is tipped afterwards, and its driver sees the tip', async ({ phone, secondPhone, backEnd }) => {
  const { page } = phone;
  const tipButton = page.getByRole('button', { name: 'PLEASE SELECT A TIP' });
  await phone.startAs({ name: 'regular', role: 'consumer' });
  await phone.goTo(`history_detail/consumer/${uuid}`);

  await tipButton.click();
  await phone.back();
  await chooseTip(phone, 'ENTER');
  // No number, zero and a negative amount are each refused, and the dialog stays open for the next
  // try.
  for (const text of ['abc', '0', '-5']) {
    await page.getByLabel('ENTER TIP').fill(text);
    await phone.tap('DONE');
    await expect(page.getByText('Fill in the input')).toBeVisible();
  }
  await phone.tap(/^CLOSE$/);

  await chooseTip(phone, '10');
  await expect(shownTotal(phone)).toHaveText('$4.50');
  await phone.tap('Back');
  await expect(tipButton).toBeVisible();
  // A tip that was chosen but not paid must leave no mark on the job.
  await expect(figures(phone)).not.toContainText('TIP');

  await chooseTip(phone, '10');
  await payWithSavedCard(phone);
  await expect(page.getByText('TIP: $4.50')).toBeInViewport();
  await expect(tipButton).toHaveCount(0);
  // Exactly one charge, so the attempt left with Back has cost nothing.
  expect(await charges(backEnd)).toEqual([{ jobUuid: uuid, purpose: 'tip', amount: 4.5 }]);

  const driver = await secondPhone();
  await driver.startAs({ name: 'earner', role: 'driver' });
  await driver.goTo(`history_detail/driver/${uuid}`);
  await expect(figures(driver)).toContainText('TIP: $4.50');
  await expect(driver.page.locator('.party')).toHaveText('Rosa Delgado');
  for (const one of [phone, driver]) await expect(one.page.locator('.party .picture')).toBeVisible();
});
