/*
 * Takes priced jobs through the payment review page and checks that a job is charged once,
 * whatever happens to the answer. The payment tests start as a named user, open the review, accept
 * the terms and pay, then compare the charges and calls at the back end with what is expected.
 * Late, missing and broken answers are made by holding, silencing or rerouting the transactions
 * request. The last tests turn to the cards themselves: choosing, typing, refusing, saving and
 * deleting them.
 */
import { jobUuid } from '../../backend/state.ts';
import { expect, test } from '../app.ts';
import { smallPhone } from '../device.ts';
import { acceptTerms, charges, holdAnswer, openCardForm, payJob, typeCard } from '../steps/paying.ts';
import type { Phone } from '../phone.ts';

const posted = 'job_timeline_consumer_page_v2_job_posted';
const charge = (job: string, amount: number) => ({ jobUuid: jobUuid(job), purpose: 'job', amount });
const review = (phone: Phone, job: string) => phone.goTo(`job_payment_review_consumer_page/${jobUuid(job)}`);

test('a priced job is paid once the terms are accepted, and a free one goes on', async ({ phone, backEnd }) => {
  const { page } = phone;
  await phone.startAs({ name: 'payer' });
  await review(phone, 'priced-coupon');
  await phone.tap('Pay $108');
  await expect(page.getByText('Please accept Terms and Conditions.')).toBeVisible();
  const notice = page.getByRole('dialog');
  const strip = notice.getByRole('button', { name: 'Close' });
  // Closing the terms by `OK`, by `Close` or by the back key is not accepting them: the box stays
  // unchecked, and no transaction has been sent.
  for (const close of [() => phone.tap(/^OK$/), () => strip.click(), () => phone.back()]) {
    await phone.tap('I agree with');
    await expect(notice).toContainText('TERMS & CONDTIONS.');
    await close();
    await expect(notice).toBeHidden();
  }
  await expect(page.getByRole('checkbox', { name: 'I agree' })).not.toBeChecked();
  expect(await backEnd.calls('transactions')).toEqual([]);

  expect(await payJob(phone)).toBe(108);
  await phone.back();
  await phone.seePage('tab_home');
  // A free job also goes through the payment: it reaches the back end as a charge of 0.
  await review(phone, 'priced-free');
  expect(await payJob(phone)).toBe(0);
  expect(await charges(backEnd)).toEqual([charge('priced-coupon', 108), charge('priced-free', 0)]);
});

test('nothing acts while the answer is late, also without the loader', async ({ phone, backEnd }) => {
  const { page } = phone;
  await phone.startAs({ name: 'payer' });
  await review(phone, 'priced-plain');
  await phone.rest();
  await acceptTerms(phone);
  // The places are measured beforehand and their centres clicked as bare points later, since a
  // click by name would wait for the button to be free again and so prove nothing.
  const places = [];
  for (const name of ['Pay $', 'Exp:', 'Chat', 'Back', 'Close']) {
    places.push((await page.getByRole('button', { name }).boundingBox())!);
  }
  const release = await holdAnswer(phone);
  await phone.tap('Pay $');
  // The charge is already made here and only its answer is held. With the loader hidden, the page
  // itself has to ignore the clicks and the back key.
  await expect.poll(() => charges(backEnd)).toHaveLength(1);
  await phone.inApp((app) => app.get('LoadingIndicatorService').hideLoader());
  for (const { x, y, width, height } of places) await page.mouse.click(x + width / 2, y + height / 2);
  await phone.back();
  release();
  await phone.seePage(posted);
  expect(await backEnd.calls('transactions')).toHaveLength(1);
});

test('a charge whose answer never comes counts as paid after the warning', async ({ phone, backEnd }) => {
  await phone.startAs({ name: 'payer' });
  await review(phone, 'priced-plain');
  await phone.rest();
  await acceptTerms(phone);
  // The back end makes the charge and then stays silent, for one request. The double click must
  // still send just one.
  await backEnd.rule({ path: '/transactions/', after: true, silent: true, times: 1 });
  await phone.page.getByRole('button', { name: 'Pay $72.5' }).dblclick();
  await expect.poll(() => charges(backEnd)).toHaveLength(1);
  await phone.page.clock.fastForward(21_000);
  // The loader is a dialog as well, so it is excluded to reach the button of the warning.
  await phone.page.locator('dialog:not(.loader-layer)').getByRole('button').last().click();
  await phone.seePage(posted);
  expect(phone.requests.filter((path) => path.includes('transactions'))).toHaveLength(1);
});

test('a job that was charged as the line went down moves on when the line is back', async ({ phone, backEnd }) => {
  const { page } = phone;
  await phone.startAs({ name: 'payer' });
  await review(phone, 'priced-plain');
  await phone.rest();
  await acceptTerms(phone);
  // The order matters: the fetch lets the charge go through, the line goes down, the app shows a
  // dialog, and only then does the request fail. Aborting without the fetch would leave the job
  // uncharged.
  await page.route('**/transactions/**', async (route) => {
    await route.fetch();
    await page.context().setOffline(true);
    await page.getByRole('dialog').waitFor();
    await route.abort();
  });
  await phone.tap('Pay $72.5');
  await page.waitForEvent('requestfailed', (request) => request.url().includes('transactions'));
  await page.context().setOffline(false);
  await phone.seePage(posted);
  expect(await backEnd.calls('transactions')).toHaveLength(1);
});

test('on a small phone, too, who has no card yet sees where to choose one', async ({ phone }) => {
  await phone.page.setViewportSize(smallPhone);
  await phone.startAs({ name: 'nocard' });
  await review(phone, 'nocard-priced');
  await acceptTerms(phone);
  await phone.tap('Pay $64');
  const notice = phone.page.getByRole('dialog');
  await expect(notice).toContainText('Please select payment method.');
  await notice.getByRole('button', { name: 'Back' }).click();
  await expect(notice).toBeHidden();
  // A ratio of 1 asks for the whole button in view, with no scrolling by the test.
  await expect(phone.page.getByRole('button', { name: 'Select payment method' })).toBeInViewport({ ratio: 1 });
});

test('a typed card is grouped, checked, refused, and at last charged and saved', async ({ phone, backEnd }) => {
  const { page } = phone;
  // Gathers the console from the start and later the error log, so that the end of the test can
  // search both for card data.
  const logged: string[] = [];
  page.on('console', (message) => logged.push(message.text()));
  const number = page.getByRole('textbox', { name: 'Card number' });
  const confirm = page.getByRole('button', { name: 'confirm' });
  await phone.startAs({ name: 'nocard' });
  await review(phone, 'nocard-priced');
  await openCardForm(phone);

  // Fourteen digits are one short for this kind of card. The fifteenth completes it, and the
  // grouping is 4-6-5: `3782-822463-10005`.
  await typeCard(phone, { number: '37828224631000', code: '1234' });
  await expect(confirm).toBeDisabled();
  await number.press('End');
  await number.press('5');
  await expect(number).toHaveValue('3782-822463-10005');
  await expect(page.getByLabel('Secure code')).toHaveValue('1234');
  await expect(confirm).toBeEnabled();
  await page.getByLabel('Name on card').fill('Nick');
  await expect(confirm).toBeDisabled();
  await page.getByLabel('Name on card').fill('Nick Carver');

  // Pasted over the shorter number, then mended in the middle.
  await number.selectText();
  await page.keyboard.insertText('4000 0990 0000 0002');
  // In `4000-0990-0000-0002` position 8 is just after the second 9. Two Backspaces remove both
  // nines and two zeros replace them, so the caret has to keep its place among the digits while
  // the dashes are set anew.
  await number.evaluate((field: HTMLInputElement) => field.setSelectionRange(8, 8));
  for (const key of ['Backspace', 'Backspace', '0', '0']) await page.keyboard.press(key);
  await expect(number).toHaveValue('4000-0000-0000-0002');
  await page.getByLabel('Secure code').fill('987');
  await confirm.click();
  await acceptTerms(phone);
  await phone.tap('Pay $64');
  await expect(page.getByText('Your card was declined.')).toBeVisible();
  // The error log listens only once something has asked for it.
  await phone.inApp((app) => void app.get('ErrorLogsService'));
  // One refusal with 422 makes the app write to its error log, whose body must not hold the card
  // either.
  await backEnd.rule({ path: '/transactions/', status: 422, body: { message: 'Not now' }, times: 1 });
  await phone.tap('Pay $64');
  await expect.poll(() => backEnd.calls('error-logs-app')).toHaveLength(1);
  logged.push(JSON.stringify(await backEnd.calls('error-logs-app')));
  await phone.tap('400000******0002');
  await expect(number).toHaveValue('4000-0000-0000-0002');
  await expect(confirm).toBeEnabled();
  await phone.back();

  await payJob(phone, { number: '4242424242424242', code: '012' });
  const sent = (await backEnd.calls('transactions')).at(-1)!.body;
  expect(sent).toMatchObject({ pay_cc_number: '4242424242424242', pay_cvv: '012', pay_remember_card: true });
  expect(await charges(backEnd)).toEqual([charge('nocard-priced', 64)]);
  expect(logged.join()).not.toMatch(/4242424242|4000000000|pay_cvv/);
  await phone.goTo('credit_card');
  await expect(page.locator('credit-card-page')).toContainText('424242******4242');
});

test('a saved card goes only when its deletion is accepted', async ({ phone, backEnd }) => {
  const rows = phone.page.locator('[card-row]');
  const deleteFirst = async () => {
    await rows.first().getByRole('button', { name: 'Delete' }).click();
    await phone.tap('YES DELETE');
    // Without this rest, the count of 2 after the refused deletion could pass before the answer is
    // in.
    await phone.rest();
  };
  await phone.startAs({ name: 'customer', role: 'consumer' });
  await phone.goTo('credit_card');
  await backEnd.rule({ path: '/user/cards/', method: 'DELETE', status: 422, body: { message: 'In use.' }, times: 1 });
  await deleteFirst();
  await expect(phone.page.getByText('In use.')).toBeVisible();
  await expect(rows).toHaveCount(2);
  await deleteFirst();
  await expect(rows).toHaveCount(1);
  await deleteFirst();
  await expect(phone.page.getByText('You have no credit cards.')).toBeVisible();
});
