/*
 * Walks through the list and the editor of used items on a phone, for a job of big items and for
 * one of small parcels. Each test fills the job form through openList, acts by taps as a customer
 * would, and then compares the rows with selectItemsFormUsed, read inside the running app by
 * items. So a test checks both what is shown and what is stored. Sizes go in as feet and inches
 * and are stored as inches.
 */
import { expect, type Route } from '@playwright/test';
import { test } from '../app.ts';
import { fillJobForm } from '../steps/creation.ts';
import type { Phone } from '../phone.ts';

const list = 'items_list_consumer_create_job';
const items = (phone: Phone) => phone.inApp((app) => app.get('JobService').selectItemsFormUsed);

async function openList(phone: Phone, type: 'used_big' | 'used_small') {
  await phone.startAs({ name: 'customer', role: 'consumer' });
  await fillJobForm(phone, type);
  await phone.goTo(list);
}

async function photographAndMeasure(phone: Phone) {
  await phone.tap('Add photo');
  await phone.takePhoto();
  await phone.page.getByLabel('Weight').fill('140');
  for (const size of ['Length', 'Width', 'Height']) await phone.page.getByLabel(`${size}, Feet`).fill('2');
}

test('used items are added, changed and deleted, and a row carries the photo that it shows', async ({ phone }) => {
  const { page } = phone;
  await openList(phone, 'used_big');
  await phone.tap('NEXT');
  await expect(page.getByText('Please add item')).toBeVisible();
  for (const name of ['Sofa', 'Lamp', 'Desk']) {
    await phone.tap(/^ADD (EXTRA )?ITEM$/);
    await photographAndMeasure(phone);
    await page.getByLabel('Description').fill(name);
    await phone.tap('SAVE');
  }
  await expect(page.getByText('ITEMS LIST (3)')).toBeVisible();
  // The first row, the sofa, is skipped because it gets deleted; the other two are kept as they
  // were before the changes, for the comparison at the end.
  const [, lamp, desk] = await items(phone);

  await phone.tap('Lamp');
  await page.getByLabel('Length, Inch').fill('3');
  let upload: Route | undefined;
  // The handler answers nothing, so the upload hangs until the test fulfils it below.
  await page.route('**/media', (route) => void (upload = route));
  await phone.tap('Take another photo');
  // Not awaited yet, so that the loader can be seen and the upload answered while the photo is
  // still under way.
  const taken = phone.takePhoto();
  await expect.poll(() => !!upload).toBe(true);
  await expect(page.locator('.loader-layer')).toBeVisible();
  await upload!.fulfill({ status: 500, json: {} });
  await taken;
  await expect(page.getByText('The photo could not be uploaded')).toBeVisible();
  await phone.tap('SAVE');
  await phone.tap('Sofa');
  await phone.tap('DELETE');
  await expect(page.getByText('ITEMS LIST (2)')).toBeVisible();
  // Two feet and three inches make 2 * 12 + 3 = 27. Everything else in the row must equal the
  // earlier copy, so the failed upload has left the former photo in place.
  expect(await items(phone)).toEqual([{ ...lamp, length: 27 }, desk]);
});

test('a package picker that closes under another page asks again when the editor is back', async ({ phone }) => {
  const tote = phone.page.getByRole('button', { name: 'TOTE BAG' });
  await openList(phone, 'used_small');
  await phone.tap('ADD ITEM');
  await expect(tote).toBeVisible();
  await phone.goTo('debris_items_consumer_create_job');
  // The picker must go with its page, or it would lie over the other one.
  await expect(tote).toBeHidden();
  await phone.seePage('debris_items_consumer_create_job');
  await phone.back();
  await tote.click();
  await expect(phone.page.getByText('Item type: TOTE BAG')).toBeVisible();
});

test('a parcel weighs what its package does, and must be measured for a big job', async ({ phone }) => {
  const { page } = phone;
  await openList(phone, 'used_small');
  await phone.tap('ADD ITEM');
  await expect(page.getByRole('button', { name: 'TOTE BAG' })).toBeVisible();
  await phone.back();
  await phone.seePage(list);

  for (const name of ['Books', 'Shoes']) {
    await phone.tap(/^ADD (EXTRA )?ITEM$/);
    await phone.tap('TOTE BAG');
    await page.getByLabel('Description').fill(name);
    await phone.tap('SAVE');
  }
  const tote = await phone.inApp((app) =>
    app.get('JobService').jobCreationData!.packageTypes.find(({ id }) => id === 2)!,
  );
  // Nobody has measured the parcel: its weight comes from the package type, and its length is 1.
  const parcel = { packageTypeId: 2, weight: tote.weight, length: 1, item_image: '' };
  expect(await items(phone)).toMatchObject([parcel, parcel]);

  await phone.tap('Books');
  await page.getByLabel('Quantity').fill('2');
  await phone.back();
  await expect(page.getByText('Cancel submission')).toBeVisible();
  // The first back raised the question about the changed quantity. This one dismisses it and
  // leaves the editor open, where DELETE is.
  await phone.back();
  await phone.tap('DELETE');
  await expect(page.locator('[item-row]')).toHaveText([/Shoes/]);

  await phone.back();
  // Turns the same job into a big one while its parcel stays in the list, so that NEXT now refuses
  // the unmeasured row.
  await phone.inApp((app) => app.get('JobService').selectJobForm.patchValue({ type: 'used_big' }));
  await phone.goTo(list);
  await phone.tap('NEXT');
  await expect(page.getByText('Fill in the input')).toBeVisible();
  await phone.tap('Shoes');
  await photographAndMeasure(phone);
  await phone.tap('SAVE');
  await phone.tap('NEXT');
  await phone.seePage('adr_from_consumer_create_job');
  // The measured item has 2 * 12 = 24 inches, its own weight, and no package type any more.
  expect(await items(phone)).toMatchObject([{ name: 'Shoes', weight: 140, length: 24, packageTypeId: null }]);
});
