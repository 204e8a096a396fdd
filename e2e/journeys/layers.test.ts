/*
 * Checks how dialogs, layers, toasts and pages lie over one another, on the gallery page that can
 * open them in combination. The tests press back, tap or change the page, and then look at what
 * has closed and what is still there. The last one makes sure that quick taps on a checkbox all
 * count.
 */
import { expect, test } from '../app.ts';

test('each press of the back key closes one thing: the dialog, the layer, the page', async ({ phone }) => {
  const { page } = phone;
  await phone.open('gallery');
  const dialog = page.locator('dialog');
  const layer = page.locator('.page h-message-modal');
  await page.getByRole('button', { name: 'Dialog over a layer' }).click();
  await expect(dialog).toBeVisible();

  // Each is pressed twice in a hurry.
  await phone.pressBack();
  await expect(dialog).toHaveCount(0);
  await phone.pressBack();
  // Two presses in a hurry have closed the dialog only; the layer beneath it is still open.
  await expect(layer.getByRole('dialog')).toBeVisible();
  await phone.back();
  await expect(layer).toHaveCount(0);
  await phone.pressBack();
  await phone.seePage('gallery');
  await phone.back();
  await phone.seePage('');
});

test('a question is covered with its page, and still there on the way back', async ({ phone }) => {
  const { page } = phone;
  await phone.open('gallery');
  await page.getByRole('button', { name: 'Inline, confirm word' }).click();
  const word = page.getByLabel('Please enter DELETE here');
  await word.fill('DELETE');
  await phone.goTo('consumer_forgot_password');
  await expect(word).toBeHidden();
  await page.goBack();
  // The word isn't typed again: the button works only if the field has kept it under the other
  // page.
  await page.getByRole('dialog').getByRole('button', { name: 'Delete', exact: true }).click();
  await expect(page.locator('gallery-dialogs').getByRole('status')).toHaveText('true');
});

test('a tap on a toast closes the toast, not the dialog beneath it', async ({ phone }) => {
  const { page } = phone;
  await phone.open('gallery');
  await phone.seePage('gallery');
  // The toasts must not go by themselves meanwhile.
  await page.clock.pauseAt((await page.evaluate(() => Date.now())) + 10000);
  await page.getByRole('button', { name: 'Toasts over a dialog' }).click();
  const toasts = page.locator('dialog .toast');
  await expect(toasts).toHaveCount(2);
  // With the browser's own height Safari would have them take all taps.
  const height = (shelf: Element) => String(shelf.computedStyleMap().get('height'));
  expect(await page.locator('.toasts').evaluate(height)).toBe('auto');
  // The second click of the pair must close neither the other toast nor the dialog.
  await toasts.last().dblclick();
  await expect(toasts).toHaveCount(1);
  await expect(page.locator('dialog')).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(page.locator('dialog')).toHaveCount(0);
  await expect(page.locator('.toast')).toBeVisible();
});

test('a box can be ticked and unticked as fast as one likes', async ({ phone }) => {
  await phone.open('gallery');
  const box = phone.page.getByRole('checkbox', { name: 'square-blue, 40 wide' });
  await box.tap();
  const isTicked = await box.isChecked();
  const { x, y } = (await box.boundingBox())!;
  // Sets the first tap well apart from the quick pair that follows.
  await phone.page.waitForTimeout(400);
  // Raw touches, without the checks and waiting of a locator's tap. Two of them cancel out, so if
  // one were lost the box would end up in the opposite state.
  for (let taps = 0; taps < 2; taps++) await phone.page.touchscreen.tap(x + 20, y + 20);
  await expect(box).toBeChecked({ checked: isTicked });
});
