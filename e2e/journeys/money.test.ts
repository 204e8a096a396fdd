/*
 * Makes sure that money moves once at most, for jobs, tips, services and early payouts, when the
 * line is slow, the app is closed or the job changes meanwhile. Three kinds of payment share one
 * description, and each goes through the same tests. A request is held back, the payment is tried
 * again, and then the requests sent by the phone are compared with the charges that the back end
 * has booked. The functions that hold requests back are called after the page is open and before
 * the payment.
 */
import type { Page } from '@playwright/test';
import { jobUuid } from '../../backend/state.ts';
import { expect, type Phone } from '../app.ts';
import { type NativeSide, test } from '../native/phones.ts';
import { chooseTip, payWithSavedCard, servicesPage, shownTotal } from '../steps/charging.ts';
import { acceptTerms, charges, openCardForm, typeCard } from '../steps/paying.ts';

// A real back end may book what is sent twice, and say nothing to who has sent it: so the requests are counted.
test.beforeEach(({ backEnd }) => backEnd.control('POST', 'strict'));

const posted = 'job_timeline_consumer_page_v2_job_posted';
const stillChecked = 'is still being checked. Please try again in a minute.';

/**
 * What the shared tests need to know of one kind of payment: who pays, for which job, and how to
 * get there, pay and see that it is done. The members are taken out of the object and called
 * alone, so they can't use this.
 */
interface Payment {
  name: string;
  job: string;
  /** From the home to the page that pays. */
  open(phone: Phone): Promise<void>;
  /** Doesn't wait for the outcome. */
  pay(phone: Phone): Promise<void>;
  seeDone(phone: Phone): Promise<void>;
}

const payments: Record<'job' | 'tip' | 'services', Payment> = {
  job: {
    name: 'payer',
    job: 'priced-plain',
    async open(phone) {
      await phone.goTo(`job_payment_review_consumer_page/${jobUuid('priced-plain')}`);
      await phone.rest();
      await acceptTerms(phone);
    },
    // The label is matched without the amount, so the same step pays whatever price is shown.
    pay: (phone) => phone.tap('Pay $'),
    seeDone: (phone) => phone.seePage(posted),
  },
  tip: {
    name: 'payer',
    job: 'to-tip',
    async open(phone) {
      await phone.inApp(
        (app, uuid) => app.get('JobService').goRouteJobTimelineConsumerPage({ uuid }),
        jobUuid('to-tip'),
      );
      await chooseTip(phone, '15');
      // 15% comes to $12.00, so the job itself cost $80.
      await expect(shownTotal(phone)).toHaveText('$12.00');
    },
    pay: (phone) => payWithSavedCard(phone),
    seeDone: (phone) => expect(phone.page.getByText('SELECTED TIP 15% $12')).toBeVisible(),
  },
  services: {
    name: 'extras',
    job: 'extras-open',
    async open(phone) {
      await phone.tap('CONFIRM & PAY $49.50');
      await shownTotal(phone).waitFor();
    },
    pay: (phone) => payWithSavedCard(phone),
    // The next job that waits.
    seeDone: (phone) => expect(phone.page.getByText('Coupon FREE100:')).toBeVisible(),
  },
};

/**
 * Counts what the phone has sent, while charges tells what the back end has booked. The two differ
 * as long as a request is held back.
 */
const requests = ({ requests }: Phone) => requests.filter((path) => path.includes('/transactions/')).length;

/** The job as the next readings tell it, without any news. */
async function changeUnheard({ page }: Phone, job: string, change: object): Promise<void> {
  // The true answer is fetched and then altered, so the back end itself knows nothing of the
  // change and sends no news of it. Only whole top-level fields are replaced: a new paymentDetails
  // drops all that the old one held.
  await page.route(`**/jobs/${jobUuid(job)}`, async (route) => {
    const response = await route.fetch();
    const { data } = await response.json();
    await route.fulfill({ response, json: { data: { ...data, ...change } } });
  });
}

/** The line is so slow that the payment arrives only when the returned function is called. */
async function slowLine(page: Page): Promise<() => void> {
  let release!: () => void;
  const released = new Promise<void>((resolve) => (release = resolve));
  // Set on the context and not on the page, so it still applies when the page that sent the
  // request is gone.
  await page.context().route('**/transactions/**', async (route) => {
    await released;
    // The payment reaches the back end here, but the abort after it keeps the answer from the app.
    // The abort itself may fail if the page has closed, which doesn't matter.
    await route.fetch();
    await route.abort().catch(() => {});
  });
  return release;
}

/** The same on a phone, whose requests don't come from the page. The answer reaches the app. */
const slowNativeLine = ({ http }: NativeSide) => http.holdBack(/transactions|payout/);

// Three tests for each kind: the app is closed, the answer comes late, or the job is called off.
for (const [kind, { name, job, open, pay, seeDone }] of Object.entries(payments)) {
  test(`a payment for ${kind} that outlives the app is not sent again`, async ({ phone, backEnd }) => {
    await phone.startAs({ name, role: 'consumer' });
    await open(phone);
    // Set up after the page has opened, just before the payment it is meant to hold.
    const release = await slowLine(phone.page);
    await pay(phone);
    await expect.poll(() => requests(phone)).toBe(1);

    // The app goes away while its payment is still on the line, and has to remember that after the
    // new start.
    await phone.close();
    await phone.open();
    await phone.rest();
    await open(phone);
    await pay(phone);
    await expect(phone.page.getByText(stillChecked)).toBeVisible();
    release();
    await expect.poll(() => charges(backEnd)).toHaveLength(1);
    // The payment is booked by now. This tap has to find that out and finish, without sending
    // anything.
    await pay(phone);
    await seeDone(phone);
    // Three taps on pay have made one request.
    expect(requests(phone)).toBe(1);
    if (kind !== 'services') return;
    const { jobAddonIds } = (await backEnd.calls('/transactions/'))[0].body as { jobAddonIds: number[] };
    // The services reported as paid are the very ones that the payment named, though the app never
    // got its answer.
    await expect.poll(() => backEnd.calls('type=addonsPaid')).toMatchObject([{ body: { jobAddonIds } }]);
  });

  test(`a payment for ${kind} that is answered after the time-out goes on by itself on a phone`, async ({
    phone,
    android,
    backEnd,
  }) => {
    const { page } = phone;
    await phone.signIn(`${name}@vendaro.test`);
    await phone.page.locator('.page[data-path="tab_home"]').waitFor({ state: 'attached' });
    await phone.rest();
    await open(phone);
    const { urls, release } = slowNativeLine(android);
    await pay(phone);
    await expect.poll(() => urls).toHaveLength(1);
    // Past the time-out, while the request is still held back.
    await page.clock.fastForward(21_000);
    await page.locator('dialog:not(.loader-layer)').getByRole('button').last().click();
    await phone.rest();
    await pay(phone);
    await expect(page.getByText(stillChecked)).toBeVisible();
    release();
    // No tap comes after the release: the late answer alone has to lead on to the end.
    await seeDone(phone);
    expect(await charges(backEnd)).toMatchObject([{ jobUuid: jobUuid(job) }]);
    expect(urls).toHaveLength(1);
  });

  test(`nothing is paid for ${kind} of a job that was called off unheard`, async ({ phone, backEnd }) => {
    await phone.startAs({ name, role: 'consumer' });
    await open(phone);
    // Else the page would hear of it by its first reading.
    await phone.rest();
    // Set only after the page is at rest, so the app can learn of it no earlier than its check on
    // paying.
    await changeUnheard(phone, job, { status: { id: 6, name: 'canceled' } });
    await pay(phone);
    await expect(phone.page.getByText('Job Canceled')).toBeVisible();
    expect(await backEnd.calls('/transactions/')).toEqual([]);
  });
}

test('a job that is cancelled during the payment of its tip can be tipped afterwards, like one cancelled before', async ({
  phone,
  backEnd,
}) => {
  const { page } = phone;
  // Goes as far as the payment form, with a tip chosen and nothing sent yet.
  const tipped = async (job: string) => {
    await phone.goTo(`history_detail/consumer/${jobUuid(job)}`);
    await chooseTip(phone, '10');
    await shownTotal(phone).waitFor();
    await phone.rest();
  };
  await phone.startAs({ name: 'regular', role: 'consumer' });
  await tipped('past-untipped');
  await changeUnheard(phone, 'past-untipped', { status: { id: 6, name: 'canceled' } });
  await payWithSavedCard(phone);
  await expect(page.getByText('Job Canceled')).toBeVisible();
  // The job was read again before paying, and its new state stopped the payment.
  expect(requests(phone)).toBe(0);

  await expect(page.locator('history-detail-page .canceled')).toBeVisible();
  // The customer has now seen that the job is cancelled, so the same tip goes through, although
  // the readings still say so.
  await chooseTip(phone, '10');
  await payWithSavedCard(phone);
  await expect(page.getByText('TIP: $4.50')).toBeVisible();
  await tipped('past-canceled');
  await payWithSavedCard(phone);
  // One charge for each of the two jobs; the attempt that was stopped has left none.
  await expect.poll(() => charges(backEnd)).toHaveLength(2);
  expect(requests(phone)).toBe(2);
});

test('a new price that came without a word is shown before it is paid', async ({ phone, backEnd }) => {
  const { name, job, open, pay, seeDone } = payments.job;
  await phone.startAs({ name, role: 'consumer' });
  await open(phone);
  await changeUnheard(phone, job, { paymentDetails: { total: 90 } });
  await pay(phone);
  await expect(phone.page.getByText('The total has changed.')).toBeVisible();
  // The first tap has only brought up the new total. Paying takes a second one, on a button that
  // names $90.
  expect(await backEnd.calls('/transactions/')).toEqual([]);
  await phone.tap('Pay $90');
  await seeDone(phone);
});

test('the services of a job that support cancels, or whose driver leaves, are asked for no more', async ({
  phone,
  backEnd,
}) => {
  await phone.startAs({ name: 'extras', role: 'consumer' });
  await phone.page.getByRole('button', { name: 'CONFIRM & PAY $49.50' }).waitFor();
  await backEnd.control('POST', 'job', { job: 'extras-open', do: 'cancel' });
  await expect(phone.page.getByText('Job Canceled')).toBeVisible();
  // The services of the cancelled job give way to those of the next one that waits.
  await expect(phone.page.getByText('Coupon FREE100:')).toBeVisible();
  // This was the last that waited, so losing its driver leads to the home page.
  await backEnd.control('POST', 'job', { job: 'extras-free', do: 'unassign' });
  await phone.seePage('tab_home');
  await phone.rest();
  await expect(phone.page.locator(servicesPage)).toHaveCount(0);
});

test('a typed card leaves no trace in memory', async ({ phone }) => {
  const { page } = phone;
  await phone.startAs({ name: 'nocard', role: 'consumer' });
  await phone.goTo(`job_payment_review_consumer_page/${jobUuid('nocard-priced')}`);
  await openCardForm(phone);
  await typeCard(phone, { number: '4539578763621486' });
  // An open form would rightly still hold the card, so the pages are closed and the app comes to
  // rest before memory is searched.
  await phone.inApp((app) => app.closePages());
  await phone.rest();
  const profiler = await page.context().newCDPSession(page);
  const heap: string[] = [];
  profiler.on('HeapProfiler.addHeapSnapshotChunk', ({ chunk }) => heap.push(chunk));
  // Otherwise the snapshot could still hold strings that nothing refers to any more.
  await profiler.send('HeapProfiler.collectGarbage');
  await profiler.send('HeapProfiler.takeHeapSnapshot');
  // Not the heap itself, or a failure would print all of it.
  const isThere = (text: RegExp) => text.test(heap.join(''));
  // The name has to be found, which proves that the search works. Without it, an empty snapshot
  // would pass as well. The pattern takes the card's first eight digits with or without a hyphen.
  expect([isThere(/Nick Carver/), isThere(/4539-?5787/)]).toEqual([true, false]);
});

test('an early payout that outlives the app, or its time-out, is not asked for twice', async ({ phone, android }) => {
  const { page } = phone;
  const withdraw = async () => {
    await phone.tap('withdraw');
    await phone.tap('yes withdraw');
  };
  const openHistory = () => phone.goTo('driver_history_jobs/driver');
  await phone.signIn('driver@vendaro.test');
  await phone.seePage('driver_schedule_page');
  await openHistory();
  const { urls, release } = slowNativeLine(android);
  await withdraw();
  await expect.poll(() => urls).toHaveLength(1);
  await page.clock.fastForward(21_000);
  await page.locator('dialog:not(.loader-layer)').getByRole('button').last().click();
  // The phone has given up on the first request, which is still held back, so asking again must
  // only bring the message.
  await withdraw();
  await expect(page.getByText(stillChecked)).toBeVisible();

  // The open request has to be remembered across a restart too.
  await android.restart();
  await phone.rest();
  await openHistory();
  await withdraw();
  await expect(page.getByText(stillChecked)).toBeVisible();
  release();
  // The payout shows up some time after the release, so each try refreshes the list. The short
  // timeout inside lets a stale list fail soon.
  await expect(async () => {
    await phone.tap('Refresh');
    await expect(page.locator('tbody tr')).toHaveText([/Processing/, /Paid/], { timeout: 1000 });
  }).toPass();
  // Three attempts to withdraw, one of them after the restart, have sent a single request.
  expect(urls).toHaveLength(1);
});
