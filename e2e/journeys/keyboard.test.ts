/*
 * Checks what a user of a keyboard depends on: that the field stays in sight, that the focus stays
 * in a dialog and returns afterwards, and that digits of other scripts are understood. The
 * on-screen keyboard is imitated by halving the window's height after a field has got the focus.
 * Composed input goes through a DevTools session, since Playwright's own keyboard has no call for
 * it.
 */
import type { Locator } from '@playwright/test';
import { jobUuid } from '../../backend/state.ts';
import { expect, test } from '../app.ts';
import { smallPhone } from '../device.ts';
import { fillJobForm } from '../steps/creation.ts';
import type { Phone } from '../phone.ts';
import { itemCard, openItems } from '../steps/pickup.ts';

/** Neither the window's edge nor a button hides any of it. */
const isSeen = (field: Locator) =>
  field.evaluate((field) => {
    const { left, right, top, bottom } = field.getBoundingClientRect();
    // Asks which element lies on top, two pixels inside the upper and the lower edge. A field from
    // 300 to 340 is probed at 302 and 338. A point outside the window gives null, which counts as
    // hidden.
    return [top + 2, bottom - 2].every((y) => document.elementFromPoint((left + right) / 2, y) === field);
  });

/** The keyboard takes half of the window. */
async function typeInto({ page }: Phone, ...fields: Locator[]): Promise<void> {
  const { width, height } = page.viewportSize()!;
  for (const field of fields) {
    // The focus comes before the window shrinks, as a real keyboard opens only once a field has
    // it.
    await field.focus();
    await page.setViewportSize({ width, height: height / 2 });
    await expect.poll(() => isSeen(field), `${field} is in sight`).toBe(true);
    // The page hears nothing of a window that is small again within the same frame.
    const resized = page.evaluate(() => new Promise<void>((done) => addEventListener('resize', () => done())));
    // The listener is sent to the page first, so the resize can't slip by before anyone waits for
    // it.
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

  // The dialog with the amount has to fit above the keyboard on the small screen too.
  await page.setViewportSize(smallPhone);
  await phone.startAs({ name: 'earner', role: 'driver' });
  await phone.goTo('driver_history_jobs/driver');
  await phone.tap('withdraw');
  await phone.tap('yes withdraw');
  await typeInto(phone, page.getByRole('dialog').getByRole('textbox'));
});

test('by keyboard an item is rejected without a way out of the dialog, which then gives the focus back', async ({
  phone,
}) => {
  const { page } = phone;
  const button = (name: string) => page.getByRole('dialog').getByRole('button', { name });
  await phone.startAs({ name: 'trucker', role: 'driver' });
  await openItems(phone, 'road-items');
  const card = itemCard(phone, 'Coffee table');
  await card.getByRole('button', { name: 'reject' }).press('Enter');
  await button('Upload a photo of item').press('Enter');
  await phone.takePhoto();
  await expect(button('Photo taken')).toBeFocused();
  // Leads from the photo button to the text field, where the reason is typed.
  await page.keyboard.press('Tab');
  await page.keyboard.type('It leaks.');
  // From the text field Tab passes the two buttons and comes round to the photo button again,
  // never reaching the page behind.
  for (const name of ['yes reject', 'back', 'Photo taken']) {
    await page.keyboard.press('Tab');
    await expect(button(name)).toBeFocused();
  }
  await button('yes reject').press('Enter');
  // The button that opened the dialog has a new name by now, yet it must be the one that gets the
  // focus.
  await expect(card.getByRole('button', { name: 'rejected' })).toBeFocused();
});

test('while a tip is chosen, the DONE of the review behind is out of reach', async ({ phone }) => {
  const { page } = phone;
  await phone.startAs({ name: 'follower', role: 'consumer' });
  await phone.inApp(
    (app, uuid) => app.get('JobService').goRouteJobTimelineConsumerPage({ uuid }),
    jobUuid('follower-completed'),
  );
  const choose = page.getByRole('button', { name: 'PLEASE SELECT A TIP' });
  // Leaves out whatever lies inside an inert element. So a count of 1 with the dialog open means
  // that the review's own DONE is not reachable beside the dialog's.
  const done = page.getByRole('button', { name: 'DONE' }).and(page.locator(':not([inert] *)'));
  await choose.press('Enter');
  await expect(page.getByRole('dialog').and(page.locator(':has(:focus)'))).toBeVisible();
  await expect(done).toHaveCount(1);
  await page.keyboard.press('Escape');
  await expect(choose).toBeFocused();
  await expect(done).toHaveCount(1);
});

test('the digits of every script count, typed, composed or filled in', async ({ phone, backEnd }) => {
  const { page } = phone;
  const inputMethod = await page.context().newCDPSession(page);
  const number = page.getByLabel('Phone number');
  const code = page.getByLabel('Code', { exact: true });
  const type = async (digits: string) => {
    // Inserts the text without key presses, one digit at a time, so that the field reformats after
    // each and has to keep the caret in its place.
    for (const digit of digits) await page.keyboard.insertText(digit);
  };
  await phone.startAs(null);
  await phone.goTo('phone-confirmation-send');
  await number.fill('+۱ ۴۱۵ ۵۵۵ ۰۱');
  // Selects the 41 of (415) 555-01, which the two Devanagari digits for 60 replace, giving (605)
  // 555-01. The two Arabic digits for 88 are added at the end, which makes 6055550188.
  await number.evaluate((field: HTMLInputElement) => field.setSelectionRange(1, 3));
  await type('६०');
  await expect(number).toHaveValue('(605) 555-01');
  await number.press('End');
  await type('٨٨');
  await phone.tap('Proceed');

  await code.focus();
  // The composition grows from 1 to 12 to 12345 as an input method would show it, and is committed
  // only by the insertText after the loop.
  for (const text of ['١', '١٢', '١٢٣٤٥']) {
    const end = text.length;
    await inputMethod.send('Input.imeSetComposition', { text, selectionStart: end, selectionEnd: end });
  }
  await inputMethod.send('Input.insertText', { text: '١٢٣٤٥' });
  await phone.tap('verify');
  await phone.seePage('consumer_sigh_up');
  const [{ body }] = await backEnd.calls('phone-confirmation-check');
  // The back end must get plain ASCII digits, without the brackets and spaces of the field.
  expect(body).toEqual({ phone: '6055550188', code: '12345' });
});
