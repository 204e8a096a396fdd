/*
 * Walks drivers through the chain of consent pages, from the welcome page over the disclosures to
 * the signature or background check. Rules on the back end refuse, delay or empty its answers, and
 * the recorded calls show what the app sent and how often. The tests look at both sides: the page
 * that is open and the requests behind it. Page addresses ending in -old-drv belong to the chain
 * as an old driver sees it, the plain ones to the other chain.
 */
import { expect } from '@playwright/test';
import { test } from '../app.ts';
import { acceptWelcome, box, openChainAsOldDriver, passWelcomeDisclosure, tickConsents } from '../steps/consenting.ts';

const formCall = '/api/main/auth-driver/turn/get-form';
const saveCall = '/api/main/auth-consumer/update';
/**
 * The spelling has to match the address that the app calls. With any other text the checks for an
 * empty list would pass whatever was sent.
 */
const acceptance = 'accerp-new-terms-driver';

test('an old driver passes no consent unticked, and reading loses no tick', async ({ phone, backEnd }) => {
  const { page } = phone;
  const fullDocument = page.getByRole('button', { name: 'See full document' });
  await phone.startAs({ name: 'screening', role: 'driver' });
  await openChainAsOldDriver(phone);
  await phone.tap('NEXT');
  await expect(page.getByText('You must accept Terms of Use to continue')).toBeVisible();
  await page.getByText('I have read completely').click();
  // The position in the list picks the button: the first "See full document" opens the terms, the
  // second the screening policy. The tick is looked at after each return, since reading must not
  // clear it.
  for (const [index, path] of ['terms-driver', 'driver-screening-policy-page'].entries()) {
    await fullDocument.nth(index).click();
    await phone.seePage(path);
    await phone.tap('Back');
    await expect(box(phone, 'I have read completely')).toBeChecked();
  }
  await acceptWelcome(phone);
  await passWelcomeDisclosure(phone);

  // Space on a ticked box clears it, so one missing consent is enough to stop NEXT STEP.
  await box(phone, 'summary of my rights').press('Space');
  await phone.tap('NEXT STEP');
  await expect(page.getByText('You must accept Disclosure to continue')).toBeVisible();
  await tickConsents(phone);
  await fullDocument.first().click();
  await phone.seePage('terms-dinamik/summary_of_rights');
  await phone.tap('Back');
  await phone.seePage('terms-v2-old-drv');
  await phone.tap('Back');
  await phone.seePage('terms-welcome-v2-old-drv');
  await phone.tap('NEXT STEP');
  // The user has gone back to the welcome page and forward again, and the four ticks must have
  // outlasted it. Up to here nothing may have been accepted on the back end.
  await expect(page.locator('terms-v2-page').getByRole('checkbox', { checked: true })).toHaveCount(4);
  expect(await backEnd.calls(acceptance)).toEqual([]);

  await phone.tap('NEXT STEP');
  await phone.seePage('driver-accept-sign-old-drv');
  await phone.rest();
  expect(await backEnd.calls(acceptance)).toHaveLength(1);
  // One call for the form serves the whole walk, the ways back included.
  expect(await backEnd.calls(formCall)).toHaveLength(1);
  expect(await backEnd.calls(saveCall)).toEqual([]);
});

test('a middle name is asked for, outlasts a refusal and is saved once', async ({ phone, backEnd }) => {
  const { page } = phone;
  const field = page.getByPlaceholder('Your middle name');
  const saves = () => backEnd.calls(saveCall);
  await phone.startAs({ name: 'consenting' });
  await phone.goTo('driver-welcome-to-vendaro-page');
  await acceptWelcome(phone);
  await phone.rest();
  await phone.tap('NEXT STEP');
  await expect(page.getByText('Please enter middle name or checking this box')).toBeVisible();

  await field.fill('Maj');
  await box(phone, 'My name is written').check();
  // The refusal is set for one save, so the next attempt gets through. The typed name must stay in
  // the field meanwhile.
  await backEnd.rule({ path: saveCall, status: 422, body: { message: 'Not now.' }, times: 1 });
  await phone.tap('NEXT STEP');
  await expect(page.getByText('Not now.')).toBeVisible();
  await phone.rest();
  await expect(field).toHaveValue('Maj');

  // The delay keeps the first save open while the second click of the double click lands. Without
  // it the save might be over before that click, and the test would prove little.
  await backEnd.rule({ path: saveCall, delay: 300, times: 1 });
  await page.getByRole('button', { name: 'NEXT STEP' }).dblclick();
  await phone.seePage('terms-v2');
  await expect(page.locator('terms-v2-page')).toHaveCount(1);
  await phone.tap('Back');
  await phone.seePage('terms-welcome-v2');
  await phone.tap('NEXT STEP');
  await phone.seePage('terms-v2');
  // Two saves in all: the refused one, whose content isn't checked, and the accepted one. Neither
  // the double click nor the return with an unchanged name may add a third.
  expect((await saves()).map(({ body }) => body)).toMatchObject([{}, { firstName: 'Cora', middleName: 'Maj' }]);

  await tickConsents(phone);
  await phone.tap('NEXT STEP');
  await phone.seePage('driver_background_check_page-sign_ip');
});

test('what a disclosure brings neither runs nor leaves its card, and its links tick nothing', async ({
  phone,
  backEnd,
}) => {
  const { page } = phone;
  // A changed document title is the trace that any of this code would leave if it ran. It's tried
  // as a script element, as the error handler of an image that is missing, and as a link.
  const run = "document.title='ran'";
  const copy_html = `<script>${run}</script><img src="/none.png" alt="" onerror="${run}">
    <p><a href="javascript:${run}">Run</a> <a href="/elsewhere">Leave</a></p><p class="veil">Covers</p>
    <table width="800"><tr>${'<td>Unbreakable</td>'.repeat(9)}</tr></table>`;
  const checkboxes = ['I accept <a href="https://agency.vendaro.test/terms">these terms</a>'];
  // Slash, blank and percent sign have a meaning of their own in an address, so this key shows
  // whether the full document still opens with them.
  const disclosures = [{ key: 'state/city 100%', title: 'Odd', copy_html, checkboxes }];
  await backEnd.rule({ path: formCall, status: 200, body: { disclosures } });
  await phone.startAs({ name: 'consenting' });
  await phone.goTo('terms-v2');
  // Notes the address in the body's data instead of opening a window, and returns null as a
  // blocked window.open does.
  await page.evaluate(() => (window.open = (url) => ((document.body.dataset['opened'] = String(url)), null)));

  await page.getByRole('link', { name: 'these terms' }).press('Enter');
  await expect(page.locator('body')).toHaveAttribute('data-opened', 'https://agency.vendaro.test/terms');
  // The link sits in the label of the box, where following it could tick the box as well.
  await expect(box(phone, 'I accept these terms')).not.toBeChecked();

  await phone.tap('See full document');
  await expect(page.locator('terms-dinamik-page').getByRole('heading', { name: 'Odd' })).toBeVisible();
  await phone.rest();
  for (const name of ['Run', 'Leave']) await page.getByRole('link', { name }).press('Enter');
  // The difference is what sticks out sideways. The table of nine cells is 800 wide, and still the
  // page itself must not scroll to the side.
  const sideways = await page
    .locator('terms-dinamik-page main')
    .evaluate((main) => main.scrollWidth - main.clientWidth);
  expect(sideways).toBe(0);
  // The value is still that of the first link, so neither Run nor Leave has opened an address.
  await expect(page.locator('body')).toHaveAttribute('data-opened', 'https://agency.vendaro.test/terms');
  expect(await page.title()).not.toBe('ran');
  await phone.tap('Back');
  await phone.seePage('terms-v2');
});

for (const [mode, target] of [
  ['', 'driver_vehicle_editor_page_sign_ip'],
  ['-old-drv', 'start-menu'],
]) {
  test(`back from the welcome page opens ${target}, with no way into the chain again`, async ({ phone }) => {
    await phone.startAs({ name: 'consenting' });
    await phone.goTo(`driver-welcome-to-vendaro-page${mode}`);
    await phone.back();
    await phone.seePage(target);
    // A single page left means that no page of the chain lies beneath it to go back to.
    await expect(phone.page.locator('.page')).toHaveCount(1);
  });
}

for (const path of ['terms-welcome-v2', 'terms-v2']) {
  test(`${path} can't be passed without a form, and shows the one that comes later`, async ({ phone, backEnd }) => {
    // Two empty answers: one for opening the page, one for the first NEXT STEP. The second NEXT
    // STEP makes the third call and gets the form.
    await backEnd.rule({ path: formCall, empty: true, times: 2 });
    await phone.startAs({ name: 'consenting' });
    await phone.goTo(path);
    await expect(phone.page.getByText('The consent form could not be loaded. Please try again.')).toBeVisible();
    await phone.tap('NEXT STEP');
    await phone.rest();
    await expect(phone.page.getByRole('checkbox')).toHaveCount(0);

    await phone.tap('NEXT STEP');
    await expect(phone.page.getByRole('checkbox').first()).toBeVisible();
    await phone.rest();
    // The tap that fetched the form must not pass the page too, as the user hasn't seen the boxes
    // yet.
    await phone.seePage(path);
    expect(await backEnd.calls(formCall)).toHaveLength(3);
    expect(await backEnd.calls(acceptance)).toEqual([]);
  });
}

test('the pending page has no way back, and CONTINUE goes where the profile says', async ({ phone }) => {
  await phone.startAs({ name: 'driver', role: 'driver' });
  await phone.goTo('validate-turn-page');
  await phone.back();
  await phone.rest();
  await phone.seePage('validate-turn-page');
  await phone.tap('CONTINUE');
  await phone.rest();
  // Pages can lie on top of each other, so the last one is the page in front.
  await expect(phone.page.locator('.page').last()).toHaveAttribute('data-path', 'driver_schedule_page');
});
