/*
 * Follows two kinds of job through their item lists: a purchase read from a photographed receipt,
 * and debris entered by hand. Both start from a job form filled in by a shared step and then jump
 * to the page with the items. The receipt test changes what the reading of a photo returns, while
 * the debris test changes the app's own state from inside the page. In both, NEXT is the gate: it
 * warns and stays until the photo or the way station is there.
 */
import { expect } from '@playwright/test';
import { test } from '../app.ts';
import { fillJobForm } from '../steps/creation.ts';
import type { Phone } from '../phone.ts';

const mover = { name: 'mover', role: 'consumer' } as const;

test('a receipt names its store and items, and only the last photo counts', async ({ phone, backEnd }) => {
  const { page } = phone;
  const proposal = page.getByText('Is the following correct?');
  // Takes the first photo and also later ones: the button changes its name once a photo is there,
  // and the pattern covers both names.
  const photograph = async () => {
    await phone.tap(/UPLOAD THE|take another photo/);
    await phone.takePhoto();
    await phone.rest();
  };
  await phone.startAs(mover);
  await fillJobForm(phone, 'new_big');
  await phone.goTo('new_items_consumer_create_job');

  await photograph();
  await expect(page.getByRole('button', { name: 'Store: Desert Home Center' })).toBeVisible();
  // Accepting the proposal turns the items that were read into rows of the list and closes the
  // question.
  await phone.tap('Almost! Apply to the list.');
  const rows = [/CEILING FAN WHITE\s*Qty:2/, /FLOOR LAMP BRASS\s*Qty:1/];
  await expect(page.locator('button[item-row]')).toHaveText(rows);
  await expect(proposal).toBeHidden();

  await photograph();
  await expect(proposal).toBeVisible();
  // A text without items. The photo before it left a proposal open, and this one must take that
  // proposal away instead of leaving the older items on offer.
  const kiosk = { path: '/media/get/receipt.png', OCRResults: 'KIOSK<br/>THANK YOU' };
  await backEnd.rule({ path: '/api/main/media-ocr', status: 200, body: kiosk, times: 1 });
  await photograph();
  await expect(page.getByAltText('Receipt, take another photo')).toBeVisible();
  await expect(proposal).toBeHidden();

  // A refused photo costs the job its receipt but not its rows: they survive leaving the page and
  // coming back, while NEXT asks for a photo again.
  await backEnd.rule({ path: '/api/main/media-ocr', status: 422, times: 1 });
  await photograph();
  await expect(page.getByText('The photo could not be uploaded.')).toBeVisible();
  await phone.back();
  await phone.goTo('new_items_consumer_create_job');
  await expect(page.locator('button[item-row]')).toHaveText(rows);
  await phone.tap('NEXT');
  await expect(page.getByText('Upload the photo of the receipt')).toBeVisible();

  await photograph();
  await phone.tap('NEXT');
  await phone.seePage('adr_from_consumer_create_job');
});

/**
 * Adds one entry through the dialog and the editor, starting and ending on the list. "Other Items"
 * needs more than the bags do: a description, sizes and a photo.
 */
async function addDebris(phone: Phone, tile: string, quantity: string): Promise<void> {
  const editor = phone.page.locator('item-detail-job-page');
  // The button may carry either name, and the anchors keep the pattern from matching longer texts.
  await phone.tap(/^ADD (EXTRA )?ITEM$/);
  await phone.page.getByRole('dialog').getByRole('button', { name: tile }).click();
  await editor.getByLabel('Quantity').fill(quantity);
  await editor.getByLabel('Weight').fill('40');
  await editor.getByRole('checkbox').first().click();
  if (tile === 'Other Items') {
    await editor.getByLabel('Description').fill('Old door');
    // Fills the first input of each size, the feet. Two feet reach the estimate as length 24, in
    // inches.
    for (const size of await editor.locator('h-input-feet-inch').all()) await size.locator('input').first().fill('2');
    await phone.tap('Add photo');
    await phone.takePhoto();
    await phone.rest();
  }
  await phone.tap('SAVE');
  // Waits until the editor has gone, so that the next call does not type into the old one.
  await expect(editor).toHaveCount(0);
}

test('rubble is listed without reference data at hand, and goes on only with a way station', async ({
  phone,
  backEnd,
}) => {
  const { page } = phone;
  // Moves the pick-up by writing into the form that JobService holds. The addresses must have been
  // filled in before, or there is no addressesForm to write to. The void keeps the assigned object
  // from being returned out of the page.
  const pickUpAt = (place: { latitude: number; longitude: number; zipcode: string }) =>
    phone.inApp(
      (app, place) => void Object.assign(app.get('JobService').selectJobForm.value.addressesForm!, place),
      place,
    );
  await phone.startAs(mover);
  await fillJobForm(phone, 'debris', { addresses: true });
  // Drops the reference data after the form is filled and before the item page opens, so the page
  // has to cope without it.
  await phone.inApp((app) => (app.get('JobService').jobCreationData = undefined));
  await phone.goTo('debris_items_consumer_create_job');

  await phone.tap('ADD ITEM');
  await expect(page.getByRole('button', { name: 'Small bag' })).toBeVisible();
  // The back key closes the choice of types and leaves the list page open for the additions that
  // follow.
  await phone.back();
  await expect(page.getByText('Select Type')).toBeHidden();
  await addDebris(phone, 'Small bag', '3');
  await addDebris(phone, 'Large bag', '3');
  await addDebris(phone, 'Other Items', '2');
  await expect(page.locator('button[item-row]')).toHaveText([/Small bag/, /Large bag/, /Old door/]);

  // On a screen this small the warning could end up out of sight, so nine tenths of it must be in
  // view.
  await page.setViewportSize({ width: 360, height: 640 });
  // A place in Honolulu, for which no way station is found; the later one in Phoenix has one.
  await pickUpAt({ latitude: 21.3136, longitude: -157.8455, zipcode: '96813' });
  await phone.tap('NEXT');
  await expect(page.getByText('suitable Way Station')).toBeInViewport({ ratio: 0.9 });

  await pickUpAt({ latitude: 33.45, longitude: -112.07, zipcode: '85003' });
  await phone.tap('NEXT');
  await phone.seePage('summary_consumer_create_job');
  // Takes the last estimate, as earlier ones may have been asked for. The bags carry their ids, 1
  // and 2, and the item of free choice carries null.
  expect((await backEnd.calls('disposal/estimate')).at(-1)!.body).toMatchObject({
    subtype: 'waste',
    jobContentItems: [
      { quantity: 3, weight: 40, wasteBagId: 1 },
      { quantity: 3, weight: 40, wasteBagId: 2 },
      { quantity: 2, length: 24, wasteBagId: null },
    ],
  });
});
