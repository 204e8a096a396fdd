/*
 * Checks that tips and additional services are charged exactly as shown, and once, when answers
 * are late, lost or refused. The tests bring a customer to a payment, often with a driver played
 * on the back end, then compare the page with three records: the requests, the charges and the
 * reports to the driver. Those counts differ on purpose, since a request can fail before it
 * charges and a charge can succeed without its answer. The stack of open pages is checked as well,
 * because services may interrupt whatever the customer was doing.
 */
import { jobUuid } from '../../backend/state.ts';
import { chooseAddress } from '../steps/addresses.ts';
import { expect, test } from '../app.ts';
import {
  billingDialog,
  chooseBillingAddress,
  chooseTip,
  payServices,
  payWithSavedCard,
  rejectServices,
  servicesPage,
  shownTotal,
} from '../steps/charging.ts';
import { charges, holdAnswer, typeCard } from '../steps/paying.ts';
import type { Phone } from '../phone.ts';
import { fillJobForm } from '../steps/creation.ts';
import { playDriver } from '../steps/play-driver.ts';

const completed = 'job_timeline_consumer_page_v2_job_completed';
const button = ({ page }: Phone, name: string | RegExp) => page.getByRole('button', { name });
/**
 * The bottom page comes first, so the last entry is the page on top.
 */
const openPages = ({ page }: Phone) =>
  page.locator('.page').evaluateAll((pages) => pages.map((one) => one.getAttribute('data-path')));

/**
 * Leaves the phone at the payment with a tip chosen but nothing paid. Both jobs used here show
 * $12.00 for 15 percent, which fits a price of $80.
 */
async function openTip(phone: Phone, name: string, job: string): Promise<void> {
  await phone.startAs({ name, role: 'consumer' });
  await phone.inApp((app, uuid) => app.get('JobService').goRouteJobTimelineConsumerPage({ uuid }), jobUuid(job));
  await chooseTip(phone, '15');
  await expect(shownTotal(phone)).toHaveText('$12.00');
}

test('a tip is charged once, whatever is tapped while its answer is late', async ({ phone, backEnd }) => {
  const { page } = phone;
  await openTip(phone, 'payer', 'to-tip');
  await phone.tap('*1111');
  await billingDialog(phone).waitFor();
  // A tap beside the dialog and a step back abandon the first attempt. Choosing the tip anew must
  // then work as if nothing had been started.
  await page.mouse.click(200, 20);
  await phone.tap('Back');
  await chooseTip(phone, '15');

  const release = await holdAnswer(phone);
  // The place is measured while the card can still be found. Later taps go to bare coordinates, so
  // they hit whatever lies there, just as a finger would.
  const card = (await button(phone, '*1111').boundingBox())!;
  await payWithSavedCard(phone);
  // The charge must exist before the tapping starts, or the test would not cover the time between
  // a charge and its answer.
  await expect.poll(() => charges(backEnd)).toHaveLength(1);
  // With the loader gone the following taps reach the page itself, and the app has to withstand
  // them without that cover.
  await phone.inApp((app) => app.get('LoadingIndicatorService').hideLoader());
  await page.mouse.click(card.x + 50, card.y + 20);
  await page.mouse.click(25, 25);
  await phone.back();
  await expect(billingDialog(phone)).toBeHidden();
  await expect(shownTotal(phone)).toBeVisible();

  // Only now does the app learn of the payment. It must go on to the completed job by itself and
  // leave no payment page beneath it.
  release();
  await expect(page.getByText('SELECTED TIP 15% $12')).toBeVisible();
  await phone.rest();
  expect(await openPages(phone)).toEqual(['tab_home', completed]);
  expect(await backEnd.calls('transactions')).toHaveLength(1);
  expect(await charges(backEnd)).toEqual([{ jobUuid: jobUuid('to-tip'), purpose: 'tip', amount: 12 }]);
});

test('a tip that never arrived is tried again, and one whose answer is lost counts as paid', async ({
  phone,
  backEnd,
}) => {
  await openTip(phone, 'payer', 'to-tip');
  // This request is answered with nothing before it is carried out, so there is no charge and the
  // customer must be able to pay again.
  await backEnd.rule({ path: '/transactions/', empty: true, times: 1 });
  await payWithSavedCard(phone);
  await expect(phone.page.getByText('Payment error!')).toBeVisible();

  // This one is carried out but never answered. Together the two attempts make two requests and
  // one charge.
  await backEnd.rule({ path: '/transactions/', after: true, silent: true, times: 1 });
  await payWithSavedCard(phone);
  await expect.poll(() => charges(backEnd)).toHaveLength(1);
  // Moving the page's clock by 21 seconds lets the app give up waiting without the test having to
  // wait that long.
  await phone.page.clock.fastForward(21_000);
  await phone.page.getByRole('dialog').getByRole('button').last().click();
  await expect(phone.page.getByText('SELECTED TIP 15% $12')).toBeVisible();
  expect(await backEnd.calls('transactions')).toHaveLength(2);
});

test('a typed card waits while its billing address is added', async ({ phone, backEnd }) => {
  await openTip(phone, 'nocard', 'nocard-done');
  await typeCard(phone);
  await phone.page.getByRole('checkbox', { name: 'Save the card' }).uncheck();
  // Opening the date and going back must not lose what has been typed into the card form.
  await phone.tap('Expire date');
  await phone.back();
  await phone.tap(/^PAY$/);
  await phone.tap('add address');
  await phone.tap('Add new address');
  await phone.rest();
  await chooseAddress(phone, '1200 E Cam');
  await phone.page.getByRole('checkbox', { name: 'Billing address' }).check();
  await phone.tap(/^save$/);
  await expect(phone.page.locator('edit-address-page article:visible')).toHaveCount(2);
  await phone.tap(/^Back$/);

  // The card isn't typed again: this payment works only if the form survived the trip to the
  // addresses. The new address has to be offered too.
  await phone.tap(/^PAY$/);
  await expect(billingDialog(phone)).toContainText('1200 E Camelback');
  await chooseBillingAddress(phone);
  await expect(phone.page.getByText('SELECTED TIP 15% $12')).toBeVisible();
  expect(await charges(backEnd)).toMatchObject([{ purpose: 'tip', amount: 12 }]);
  expect(await backEnd.calls('/transactions/')).toMatchObject([{ body: { pay_remember_card: false } }]);
});

test('two jobs wait for their services: one after the other, each for what was shown', async ({ phone, backEnd }) => {
  const { page } = phone;
  await phone.startAs({ name: 'extras', role: 'consumer' });
  await expect(button(phone, 'CONFIRM & PAY $49.50')).toBeVisible();
  await expect(page.getByRole('heading', { level: 2 })).toHaveText(['Carry upstairs', 'Unpacking']);
  await phone.tap('CONFIRM & PAY');
  await expect(shownTotal(phone)).toHaveText('$49.50');
  await phone.tap('Back');
  // The first job is charged but its answer is empty. The app must find out that it was paid and
  // move on to the second job.
  await backEnd.rule({ path: '/transactions/', after: true, empty: true, times: 1 });
  await payServices(phone);

  await expect(page.getByText('Coupon FREE100:')).toBeVisible();
  // The refusal comes with status 200, so the app has to read the result in the body and not rely
  // on the status.
  await backEnd.rule({ path: '/transactions/', status: 200, body: { result: 'error', message: 'Not now' }, times: 1 });
  await phone.tap('CONFIRM');
  await expect(page.getByText('Not now')).toBeVisible();
  await phone.rest();
  expect(await openPages(phone)).toEqual(['tab_home', servicesPage]);
  await phone.tap('CONFIRM');
  await phone.seePage('tab_home');
  await phone.rest();

  expect(await openPages(phone)).toEqual(['tab_home']);
  expect((await charges(backEnd)).map(({ amount }) => amount)).toEqual([49.5, 0]);
  const ids = async (path: string) =>
    (await backEnd.calls(path)).map(({ body }) => (body as { jobAddonIds: number[] }).jobAddonIds);
  // Three payments were sent: the first job's, the refused one and its repetition. The gap skips
  // the refused one, and the reports to the driver must carry the same ids as the other two.
  const [paid, , free] = await ids('transactions');
  expect(paid).toHaveLength(2);
  expect(await ids('/event')).toEqual([paid, free]);
});

test('a service that comes during the payment is not charged, and is asked for afterwards', async ({
  phone,
  backEnd,
}) => {
  const driver = await playDriver(backEnd, 'extras-open');
  await phone.startAs({ name: 'extras', role: 'consumer' });
  await driver.addService();
  await phone.tap('CONFIRM & PAY $72.00');
  await phone.tap('*1111');
  await billingDialog(phone).waitFor();
  // The service arrives while the billing address is being chosen. The total has to stay at the
  // $72.00 that the customer agreed to, and the newcomer gets a page of its own at $40.50.
  await driver.addService(3);
  await phone.rest();
  await expect(shownTotal(phone)).toHaveText('$72.00');
  await chooseBillingAddress(phone);

  await expect(button(phone, 'CONFIRM & PAY $40.50')).toBeVisible();
  // Three seconds of page time give a late or doubled services page the chance to appear before
  // the stack is compared.
  await phone.page.clock.runFor(3000);
  await phone.rest();
  expect(await openPages(phone)).toEqual(['tab_home', servicesPage]);
  expect(await charges(backEnd)).toMatchObject([{ amount: 72 }]);
});

test('the same service once more is paid and told like the first, whose answer was lost just before', async ({
  phone,
  backEnd,
}) => {
  const driver = await playDriver(backEnd, 'follower-assigned');
  await driver.goOnTo('driverArrivedAtStartpoint');
  await driver.addService(4);
  await phone.startAs({ name: 'follower', role: 'consumer' });
  await backEnd.rule({ path: '/transactions/', after: true, status: 504, times: 1 });
  await phone.tap('CONFIRM & PAY $25.00');
  await payWithSavedCard(phone);
  await phone.tap(/^ok$/i);
  await phone.seePage('tab_home');

  // The service has the same id as the one just paid. An app that remembered paid ids alone would
  // take this one for settled, so two charges of 25 and two equal reports are expected.
  await driver.addService(4);
  await phone.page.clock.runFor(3000);
  await expect(button(phone, 'CONFIRM & PAY $25.00')).toBeVisible();
  await payServices(phone);
  await phone.seePage('tab_home');
  await phone.rest();
  expect((await charges(backEnd)).map(({ amount }) => amount)).toEqual([25, 25]);
  expect((await backEnd.calls('type=addonsPaid')).map(({ body }) => body)).toEqual(Array(2).fill({ jobAddonIds: [4] }));
});

test('services that were charged unnoticed are reported to the driver on the way back', async ({ phone, backEnd }) => {
  await phone.startAs({ name: 'extras', role: 'consumer' });
  await phone.tap('CONFIRM & PAY');
  await phone.rest();
  // After the payment nobody answers what has become of it.
  await phone.page.route(`**/jobs/${jobUuid('extras-open')}`, async (route) =>
    (await backEnd.calls('transactions')).length ? route.fulfill({ status: 429 }) : route.fallback(),
  );
  // The charge is made, but the answer is empty and the route above refuses the job from then on.
  // The app can't tell that it was paid and has to show an error.
  await backEnd.rule({ path: '/transactions/', after: true, empty: true, times: 1 });
  await payWithSavedCard(phone);
  await expect(phone.page.getByText('Payment error!')).toBeVisible();
  await phone.back();

  await expect(phone.page.getByText('Coupon FREE100:')).toBeVisible();
  // The ids in the report must equal those in the payment, although the app took that payment for
  // failed until the customer went back.
  const [paid] = await backEnd.calls('transactions');
  const { jobAddonIds } = paid.body as { jobAddonIds: number[] };
  expect(await backEnd.calls('/event')).toMatchObject([{ body: { jobAddonIds } }]);
});

/**
 * Each entry is one way to leave the services page, and the loop makes a test of each.
 */
const answers = { paying: payServices, rejecting: rejectServices, 'the cross': (phone: Phone) => phone.tap('Close') };
for (const [name, answer] of Object.entries(answers)) {
  test(`after the items, ${name} leads from the services to the home tab`, async ({ phone, backEnd }) => {
    const driver = await playDriver(backEnd, 'follower-assigned');
    await driver.goOnTo('driverArrivedAtStartpoint');
    await driver.addService();
    await driver.changeItems({ reject: [1] });
    await phone.startAs({ name: 'follower', role: 'consumer' });
    await phone.tap(/^Confirm$/);
    await phone.seePage(servicesPage);
    await answer(phone);
    await phone.seePage('tab_home');
    await phone.rest();
    expect(await openPages(phone)).toEqual(['tab_home']);
    // The cross leaves the services unanswered, so the driver goes on to the end only after a
    // payment or a rejection.
    if (name !== 'the cross') await driver.goOnTo('jobCompleted');
  });
}

test('a driver’s questions leave the job that is being described alone', async ({ phone, backEnd }) => {
  const step = 'adr_from_consumer_create_job';
  const driver = await playDriver(backEnd, 'follower-assigned');
  await driver.goOnTo('driverArrivedAtStartpoint');
  await phone.startAs({ name: 'follower', role: 'consumer' });
  // These two pages stand for a job that is half described. All the questions that follow must
  // open above them and give the last one back.
  for (const path of ['discounts_consumer_create_job', step]) await phone.goTo(path);

  await driver.changeItems({ reject: [1] });
  await driver.addService();
  await phone.tap(/^Confirm$/);
  await phone.seePage(servicesPage);
  await payServices(phone);
  await phone.seePage(step);

  await driver.goOnTo('driverArrivedAtEndpoint');
  await driver.askContactless();
  await phone.tap('View request');
  await phone.tap('JOB COMPLETED');
  await phone.seePage('job_timeline_consumer_page_v2_job_completed');
  await phone.back();
  await phone.seePage(step);
  await phone.rest();
  // Only the top page is compared, after everything has come to rest, to catch a page that would
  // still slip over the form.
  expect((await openPages(phone)).at(-1)).toBe(step);
});

test('a second tap on a saved card chooses no billing address', async ({ phone, backEnd }) => {
  const driver = await playDriver(backEnd, 'follower-assigned');
  await driver.goOnTo('driverArrivedAtStartpoint');
  await driver.addService();
  await phone.startAs({ name: 'follower', role: 'consumer' });
  await phone.tap('CONFIRM & PAY');
  await phone.rest();
  // The first tap opens the billing dialog and the others fall on the same spot. Choosing an
  // address there would charge at once, so the empty list of charges shows that they did nothing.
  await phone.tapAgainAndAgain('*1111', 3, 650);
  await expect(billingDialog(phone)).toBeVisible();
  expect(await charges(backEnd)).toEqual([]);
  await chooseBillingAddress(phone);
  await expect.poll(() => charges(backEnd)).toHaveLength(1);
});

test('a second tap on CONFIRM doesn’t post the job whose summary lies beneath', async ({ phone, backEnd }) => {
  await phone.startAs({ name: 'extras', role: 'consumer' });
  await phone.tap('Close');
  await phone.rest();
  await phone.goTo('discounts_consumer_create_job');
  await fillJobForm(phone, 'used_big', { addresses: true });
  await phone.goTo('summary_consumer_create_job');
  // The free service comes while the summary is open, so its page covers the button that posts the
  // job.
  await (await playDriver(backEnd, 'extras-free')).addService();
  await phone.seePage(servicesPage);
  await phone.rest();
  // The first tap settles the service and uncovers the summary. The remaining taps must not reach
  // the button beneath.
  await phone.tapAgainAndAgain(/^CONFIRM$/, 3, 600);
  await phone.seePage('summary_consumer_create_job');
  await phone.rest();
  expect(await backEnd.calls('request-price-confirmation')).toEqual([]);
  // A deliberate tap afterwards has to work, which shows that the button is not simply left dead
  // by the protection.
  await phone.tap('Post Job for Quote');
  await expect(phone.page.getByRole('dialog')).toContainText('your quote');
});
