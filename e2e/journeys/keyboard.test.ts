import type { Locator } from '@playwright/test';
import { expect, test } from '../app.ts';
import { smallPhone } from '../device.ts';
import { fillJobForm } from '../steps/creation.ts';
import type { Phone } from '../phone.ts';

/** Neither the window's edge nor a button hides any of it. */
const isSeen = (field: Locator) =>
  field.evaluate((field) => {
    const { left, right, top, bottom } = field.getBoundingClientRect();
    return [top + 2, bottom - 2].every((y) => document.elementFromPoint((left + right) / 2, y) === field);
  });

/** The keyboard takes half of the window. */
async function typeInto({ page }: Phone, ...fields: Locator[]): Promise<void> {
  const { width, height } = page.viewportSize()!;
  for (const field of fields) {
    await field.focus();
    await page.setViewportSize({ width, height: height / 2 });
    await expect.poll(() => isSeen(field), `${field} is in sight`).toBe(true);
    // The page hears nothing of a window that is small again within the same frame.
    const resized = page.evaluate(() => new Promise<void>((done) => addEventListener('resize', () => done())));
    await Promise.all([resized, page.setViewportSize({ width, height })]);
  }
}

test('a keyboard leaves the field in sight that it types into', async ({ phone }) => {
  const { page } = phone;
  await phone.startAs(null);
  await phone.goTo('consumer_sigh_up');
  await typeInto(phone, page.getByLabel('Last name'), page.getByLabel('Year'));

  await phone.startAs({ name: 'customer', role: 'consumer' });
  await phone.goTo('consumer_edit_profile');
  await typeInto(phone, page.getByLabel('Landline'));
  await fillJobForm(phone, 'used_big');
  await phone.goTo('item_detail_job_consumer_used');
  await typeInto(phone, page.getByLabel('Weight'), page.getByLabel('Height, Inch'));

  await page.setViewportSize(smallPhone);
  await phone.startAs({ name: 'earner', role: 'driver' });
  await phone.goTo('driver_history_jobs/driver');
  await phone.tap('withdraw');
  await phone.tap('yes withdraw');
  await typeInto(phone, page.getByRole('dialog').getByRole('textbox'));
});
