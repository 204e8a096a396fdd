/*
 * Takes a consumer through the first steps of creating or editing a job: coupon or promotion, kind
 * of items, date and times. Choices are made by taps and by turning wheels, and are then checked
 * on the page or in the form that the app's JobService holds. That form outlives a step back,
 * which is why several tests leave a page and return to it. The time tests run on a set clock and
 * move it by hand.
 */
import { jobUuid } from '../../backend/state.ts';
import { expect, test } from '../app.ts';
import type { Phone } from '../phone.ts';

/**
 * Reads the form inside the app, so that values the page doesn't show, such as the address of a
 * photo, can be checked too.
 */
const formOf = (phone: Phone) => phone.inApp((app) => app.get('JobService').selectJobForm.getRawValue());

async function start(phone: Phone, address = 'discounts_consumer_create_job'): Promise<void> {
  await phone.startAs({ name: 'planner', role: 'consumer' });
  await phone.goTo(address);
}

/** Turns each named wheel to its row, and confirms. */
async function pick(phone: Phone, button: string | RegExp, rows: Record<string, string>): Promise<void> {
  // Wheels that aren't named in rows stay as they stand, so an empty object just confirms what is
  // offered.
  await phone.tap(button);
  for (const [name, row] of Object.entries(rows)) {
    const wheel = phone.page.getByRole('listbox', { name, exact: true });
    // Home goes to the first row, so the index found below equals the number of presses: index 3
    // takes three times ArrowDown.
    await wheel.press('Home');
    // The first row that begins with the text wins, so a short text such as '1' depends on the
    // order of the rows.
    const index = (await wheel.getByRole('option').allInnerTexts()).findIndex((text) => text.startsWith(row));
    // A row that isn't found gives -1. The loop would then press nothing and DONE would confirm
    // the first row unnoticed.
    expect(index, `${row} is offered`).toBeGreaterThanOrEqual(0);
    for (let step = 0; step < index; step++) await wheel.press('ArrowDown');
  }
  await phone.tap('DONE');
}

test('a coupon is checked without its blanks, and skipping drops it', async ({ phone }) => {
  const panel = phone.page.getByRole('dialog', { name: 'Enter coupon' });
  const apply = async (code: string) => {
    await panel.getByLabel('Coupon code').fill(code);
    await panel.getByRole('button', { name: 'APPLY COUPON' }).click();
  };
  await start(phone);
  await phone.tap('APPLY COUPON');
  await apply('  ');
  await expect(phone.page.getByText('Fill in the input')).toBeVisible();
  await apply('WRONG');
  await expect(phone.page.getByText('This coupon is not valid.')).toBeVisible();
  // The blanks around the code must be gone in the form, while a code of nothing but blanks counts
  // as empty.
  await apply(' WELCOME10 ');
  await phone.seePage('create_job');
  expect(await formOf(phone)).toMatchObject({ coupon: 'WELCOME10', couponObj: { discountAmount: 10 } });

  await phone.rest();
  await phone.tap('Back');
  // Back from the job leads to the coupon again. The next step back closes the panel, so that the
  // step can be skipped.
  await expect(panel).toBeVisible();
  await phone.rest();
  await phone.back();
  await phone.tap('skip this step');
  await phone.seePage('create_job');
  // The accepted coupon was still in the form, and skipping has to clear it.
  expect((await formOf(phone)).coupon).toBeNull();
});

test('the promotion names the two photos that are shown, also after a refused upload', async ({ phone, backEnd }) => {
  test.slow();
  const panel = phone.page.getByRole('dialog', { name: 'Proof of purchase' });
  const apply = panel.getByRole('button', { name: 'APPLY PROMOTION' });
  // Sets the answer to a single upload before taking the photo, so each photo gets its own. The
  // answer is spread last and could override the fields before it.
  const photograph = async (tile: RegExp, answer: object) => {
    await backEnd.rule({ path: '/api/main/media', method: 'POST', times: 1, ...answer });
    await phone.tap(tile);
    await phone.takePhoto();
    await phone.rest();
  };
  await start(phone);
  await phone.tap('APPLY PROMOTION');
  await photograph(/^UPC code/, { status: 200, body: { path: '/media/get/barcode.png' } });
  // With one photo of the two the promotion must not go through.
  await apply.click();
  await expect(phone.page.getByText('Please add image')).toBeVisible();
  await photograph(/^Store receipt/, { status: 200, body: { path: '/media/get/receipt.png' } });
  const shown = () => panel.locator('.photo').first().getAttribute('src');
  // Kept for comparison: after a refused upload the tile has to show the earlier receipt, not the
  // photo that was turned down.
  const former = await shown();
  await photograph(/^Store receipt/, { status: 422, body: { message: 'Too large.' } });
  await expect(phone.page.getByText('The photo could not be uploaded.')).toBeVisible();
  expect(await shown()).toBe(former);

  await apply.click();
  await phone.seePage('create_job');
  expect(await formOf(phone)).toMatchObject({
    coupon: 'DISCOUNTS-38',
    promotionReceiptUrl: '/media/get/receipt.png',
    promotionBarcodeUrl: '/media/get/barcode.png',
  });
});

test('a stored photo counts without its picture; a job that fails to load ends the steps', async ({
  phone,
  backEnd,
}) => {
  // The picture can't be fetched, but its address is stored with the job. The promotion must count
  // it as present and not ask for a new photo.
  await backEnd.rule({ path: '/barcode.png/', status: 404 });
  await start(phone, `edit_job/${jobUuid('draft-new-big')}`);
  await phone.rest();
  await phone.page.getByRole('dialog').getByRole('button', { name: 'APPLY PROMOTION' }).click();
  await expect(phone.page.getByRole('button', { name: 'START TIME 10:00 AM' })).toBeVisible();
  expect(await formOf(phone)).toMatchObject({ type: 'new_big', promotionBarcodeUrl: '/media/get/barcode.png' });
  expect((await backEnd.calls('barcode.png')).map(({ status }) => status)).toEqual([404, 404]);

  const other = jobUuid('draft-debris');
  // The one failure hits the loading of the job for editing; later requests for it are answered as
  // usual.
  await backEnd.rule({ path: `/api/main/jobs/timeline/${other}`, status: 500, times: 1 });
  await phone.goTo(`edit_job/${other}`);
  await phone.page.locator('dialog').getByRole('button').last().click();
  await phone.seePage(`job_payment_review_consumer_page/${other}`);
  // No job is left in editing and a single page is open, so the steps can't be resumed by going
  // back.
  expect(await phone.inApp((app) => [app.get('JobService').selectEditJob, app.pages.size])).toEqual([null, 1]);
});

test('a session that ends while the job loads goes straight to the sign-in page', async ({ phone, backEnd }) => {
  const uuid = jobUuid('draft-debris');
  await backEnd.rule({ path: `/api/main/jobs/timeline/${uuid}`, status: 401 });
  // The slow logout leaves half a second in which a wrong page could come up before the sign-in
  // page.
  await backEnd.rule({ path: '/logout/', delay: 500 });
  await start(phone, `edit_job/${uuid}`);
  await phone.page.locator('page-outlet').evaluate((outlet) => {
    // Notes the page in front at each change of the outlet. A page that shows up briefly would be
    // gone again by the time of a check at the end.
    const note = () => (document.body.dataset['seen'] += ` ${outlet.lastElementChild?.getAttribute('data-path')}`);
    new MutationObserver(note).observe(outlet, { childList: true });
  });
  await phone.page.getByRole('dialog').getByRole('button').click();
  await phone.seePage('');
  await expect(phone.page.locator('body')).not.toHaveAttribute('data-seen', /job_payment_review/);
});

test.describe('with the slides of pages', () => {
  // Asks for full motion, so that pages slide and a second tap can land during the slide.
  test.use({ contextOptions: { reducedMotion: 'no-preference' } });

  test('an impatient finger chooses nothing that it has not seen', async ({ phone }) => {
    const { page } = phone;
    const card = page.locator('button.choice');
    await start(phone);
    await phone.tapAgainAndAgain('skip this step', 3, 120);
    await phone.seePage('create_job');
    await phone.tapAgainAndAgain('JUNK & DEBRIS', 2, 120);
    await expect(card).toHaveText('JUNK & DEBRIS');
    // An extra tap that reached NEXT on the new page would have brought up this message.
    await expect(page.getByText('Please select a service')).toHaveCount(0);

    await card.click();
    await phone.tapAgainAndAgain(/^ITEMS$/, 2, 120);
    await expect(page.getByRole('dialog', { name: 'Choose the kind of items' })).toBeVisible();
    await phone.tapAgainAndAgain('New and Retail items', 4, 150);
    await expect(page.getByRole('dialog', { name: 'Choose the size' })).toBeVisible();
    await phone.tap(/^MIDSIZED/i);
    await expect(card).toHaveText('MIDSIZED TO BIG & BULKY');
  });
});

test.describe('on the day before the clocks change', () => {
  // Clocks in New York go forward in the night to March 14th, 2027, so the next day has 23 hours.
  // Times reckoned by adding 24 hours would be an hour off.
  test.use({ time: '2027-03-13T11:30:00-05:00', timezoneId: 'America/New_York' });

  test("today's default start still passes minutes later", async ({ phone, backEnd }) => {
    await start(phone, 'create_job');
    await phone.tap('JUNK & DEBRIS');
    await pick(phone, 'PLEASE SELECT DATE', { Choose: 'Sat, Mar 13th' });
    await phone.tap('NEXT');
    await expect(phone.page.getByText('Please confirm that you do not have hazardous')).toBeVisible();
    await phone.page.getByText('I DO NOT have hazardous').click();
    // The text means minutes and seconds, so three minutes pass here and not three hours.
    await phone.page.clock.fastForward('03:00');
    await backEnd.rule({ path: '/api/main/jobs/create', status: 422, body: { message: 'Not now.' } });
    await phone.tap('NEXT');
    await phone.seePage('adr_from_consumer_create_job');
    // The call was made and refused, and the address page has opened all the same.
    expect(await backEnd.calls('jobs/create')).toMatchObject([{ status: 422 }]);
  });

  test('so it does after a way back to the discounts, while a chosen start stays', async ({ phone }) => {
    const { page } = phone;
    await start(phone);
    // Each round takes three minutes on the page's clock, long enough for a default start reckoned
    // from the present to be out of date.
    const leaveAndReturn = async () => {
      await phone.back();
      await page.clock.fastForward('03:00');
      await phone.tap('skip this step');
    };
    await phone.tap('skip this step');
    await phone.tap('JUNK & DEBRIS');
    await pick(phone, 'PLEASE SELECT DATE', { Choose: 'Sat, Mar 13th' });
    await leaveAndReturn();
    await page.getByText('I DO NOT have hazardous').click();
    await phone.tap('NEXT');
    await phone.seePage('adr_from_consumer_create_job');

    await phone.back();
    await pick(phone, 'START TIME', { Hour: '4', Minute: '00', 'AM or PM': 'PM' });
    await leaveAndReturn();
    await pick(phone, /Mar 13th/, { Choose: 'Sun, Mar 14th' });
    // The chosen 4:00 PM has to outlast both the way back and the move to the day with the changed
    // clocks.
    await expect(page.locator('.times')).toHaveText(/START TIME 4:00 PM/);
  });

  test('at noon only a small job can still go today, and a late start is pulled in', async ({ phone }) => {
    const { page } = phone;
    await start(phone);
    // Thirty minutes from 11:30 make it exactly noon.
    await page.clock.fastForward('30:00');
    await phone.tap('skip this step');
    // Nothing is turned, so the date on the button is the one offered by default: tomorrow.
    await pick(phone, 'PLEASE SELECT DATE', {});
    await expect(page.getByRole('button', { name: 'Sun, Mar 14th, 2027' })).toBeVisible();
    await pick(phone, 'START TIME', { Hour: '5', Minute: '03', 'AM or PM': 'PM' });
    // 5:03 PM is too late and becomes 4:00 PM, with the end four hours later. For the small job
    // below the same start ends after two hours, at 6:00 PM.
    await expect(page.locator('.times')).toHaveText(/START TIME 4:00 PM\s*END TIME 8:00 PM/);

    for (const name of ['ITEMS', 'Used and General items', 'SMALL / COURIER']) await phone.tap(name);
    await expect(page.locator('.times')).toHaveText(/START TIME 4:00 PM\s*END TIME 6:00 PM/);
    await pick(phone, /Mar 14th/, { Choose: 'Sat, Mar 13th' });
    // Just the hour is turned. The time is then too close to noon for the two hours that the
    // message asks for.
    await pick(phone, 'END TIME', { Hour: '1' });
    await phone.tap('NEXT');
    await expect(page.getByText('You can schedule expedited job 2 hours or more from now.')).toBeVisible();
  });
});
