/*
 * Tests when `Payment` sends a charge, when it only reads, and which callback it ends with, for a
 * job, a tip and added services. `open` renders a bare page whose callbacks write into `done`, and
 * puts a changeable `server` behind the routes. A test sets `server.read` and `server.charge`,
 * taps with `pay`, and compares the number of payments sent with the content of `done`. Time is
 * moved on with `settle`, since much depends on how long ago a payment went out.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { Job, type Json } from '@core/models';
import type { PaymentPurpose } from '@core/services/money/sent-payments';
import type { LiveLoad } from '@core/services/live/live-content';
import { SessionService } from '@core/services/session/session.service';
import { PageStack } from '@platform/page-stack';
import { wait } from '@platform/time';
import { type FakeAnswer, toastTexts } from '@testing/fakes';
import { openScreen, type ScreenOptions } from '@testing/open-screen';
import { Payment } from './payment';

/**
 * The callbacks write into this one array, so `open` empties it in place. In `[await pay(), done]`
 * it is compared after the tap has had its effect.
 */
const done: string[] = [];
let purpose: PaymentPurpose;
/**
 * Read while the page is being built, so a test has to set it before `open`.
 */
let wasCalledOff = false;

@Component({ selector: 'paying-page', template: '', changeDetection: ChangeDetectionStrategy.Eager })
class PayingPage {
  /**
   * Shares the injected services with `later` but is an object of its own, so what one knows of
   * the other's payments has to come through those services.
   */
  readonly payment = this.make();
  /** Stands for that of a page opened later. */
  readonly later = this.make();

  private make(): Payment {
    return new Payment({
      purpose,
      wasCalledOff,
      show: () => done.push('shown'),
      leave: () => done.push('left'),
      finish: () => done.push('finished'),
    });
  }
}

const success = { json: { result: 'success' } };
/**
 * A gateway timeout leaves it open whether the charge went through, unlike a refusal.
 */
const lost = { status: 504 };
const job = (name: string, paymentDetails: Json = {}) => ({ uuid: 'j', status: { name }, paymentDetails });
/**
 * `id` names the line and `jobAddonId` the kind of service. They are equal unless a test wants two
 * lines of one kind.
 */
const line = (id: number, more: Json = {}) => ({ id, jobAddonId: id, total: 10, ...more });
const services = (...jobAddons: Json[]) => job('live', { jobAddons });

/** A job as the screen shows it, once it is paid, once it was called off, and with another sum. */
const jobs: Record<PaymentPurpose, Record<'shown' | 'paid' | 'calledOff' | 'changed', Json>> = {
  job: {
    shown: job('draft', { total: '80' }),
    paid: job('unassigned', { total: '80' }),
    calledOff: job('canceled', { total: '80' }),
    changed: job('draft', { total: '90' }),
  },
  tipPay: {
    shown: job('completed'),
    paid: job('completed', { tips: '4.50' }),
    calledOff: job('expired'),
    // A tip is what the consumer makes it.
    changed: job('completed', { total: 90 }),
  },
  tipAddons: {
    shown: services(line(1), line(2)),
    paid: services(line(1, { isPaid: true }), line(2, { isPaid: true }), line(3)),
    calledOff: job('unassigned', { jobAddons: [line(1), line(2)] }),
    changed: services(line(1), line(2, { rejectedByConsumer: true })),
  },
};
const purposes = Object.keys(jobs) as PaymentPurpose[];

/**
 * `purpose` must be set before the screen opens, because the page makes its payments while it is
 * built.
 */
async function open(wanted: PaymentPurpose, options: ScreenOptions = {}) {
  purpose = wanted;
  done.length = 0;
  const { shown } = jobs[purpose];
  const server: { charge: FakeAnswer | (() => Promise<FakeAnswer>); read: FakeAnswer } = {
    charge: success,
    read: { json: shown },
  };
  // A function lets a test hold the answer back, or change `server.read` at the moment of the
  // charge.
  const charge = () => (typeof server.charge === 'function' ? server.charge() : server.charge);
  // The answers are functions, so each request sees what `server` holds by then and not what it
  // held at the opening.
  const answers = {
    'jobs/j': () => server.read,
    'timeline/j': () => server.read,
    'job/j': charge,
    '/driver-tips': charge,
    '/addons': charge,
  };
  const screen = await openScreen(PayingPage, { ...options, answers });
  const body = { pay_payment_token_id: 'c', tipsAmount: 3 };
  /** Resolves with the number of payments sent so far. */
  const pay = async (payment = screen.page.payment, job = shown) => {
    // Not awaited, since some tests keep the charge unanswered and the promise would not end.
    void payment.pay(() => ({ job: new Job(job), body }));
    await screen.settle();
    // Counts over the whole test: 2 after a first payment means that one more was sent.
    return screen.http.sent.filter(({ url }) => url.includes('transactions')).length;
  };
  return { ...screen, server, pay };
}

describe('Payment', () => {
  it('takes no second tap while the answer is out, nor after the success', async () => {
    const { pay, server, settle } = await open('job');
    let answer!: (answer: FakeAnswer) => void;
    // The second tap falls before the answer and the third after the success; the count stays at
    // 1.
    server.charge = () => new Promise((resolve) => (answer = resolve));
    await pay();
    await pay();
    answer(success);
    await settle();
    expect([await pay(), done]).toEqual([1, ['finished']]);
  });

  // Each purpose has its own signs of being paid or called off, taken from `jobs`, but has to
  // follow the same rules.
  describe.each(purposes)('for "%s"', (purpose) => {
    it.each<[string, FakeAnswer, number, string[]]>([
      ["can't be read", { status: 429 }, 0, []],
      ['is not in the answer', { json: { data: null } }, 0, []],
      ['is paid', { json: jobs[purpose].paid }, 0, ['finished']],
      ['was called off', { json: jobs[purpose].calledOff }, 0, ['left']],
      purpose === 'tipPay'
        ? ['costs another sum, which no tip minds', { json: jobs[purpose].changed }, 1, ['finished']]
        : ['costs another sum', { json: jobs[purpose].changed }, 0, ['shown']],
    ])('goes by a fresh reading: the job %s', async (_, read, sent, outcome) => {
      const { pay, server } = await open(purpose);
      server.read = read;
      expect([await pay(), done]).toEqual([sent, outcome]);
    });

    it('only reads while a lost payment may still arrive', async () => {
      const { pay, page, server, settle } = await open(purpose);
      server.charge = lost;
      await pay();
      // Fifty seconds after the loss neither this payment nor that of another page sends anything,
      // though the reading still shows the job unpaid. Ten seconds later a tap charges again.
      await settle(50_000);
      expect([await pay(), await pay(page.later), done]).toEqual([1, 1, []]);
      expect(toastTexts().at(-1)).toBe('Your last payment is still being checked. Please try again in a minute.');
      await settle(10_000);
      server.charge = success;
      expect([await pay(), done]).toEqual([2, ['finished']]);
      await settle(30_000);
    });

    it('goes on by the reading when only the answer was lost', async () => {
      const { pay, server, settle } = await open(purpose);
      // The back end books the payment but its answer gets lost. The next reading shows the job
      // paid, so the page finishes after one charge.
      server.charge = async () => {
        server.read = { json: jobs[purpose].paid };
        return lost;
      };
      expect([await pay(), done]).toEqual([1, ['finished']]);
      await settle(3000);
    });

    it('remembers what was open when the app ended', async () => {
      // The stored payment went out 30 seconds ago. The first tap is therefore too early, and
      // another 30 seconds bring it to the minute after which a new charge is sent.
      const sent = { purpose, jobUuid: 'j', lineIds: [1, 2], state: 'open', sentAt: Date.now() - 30_000 };
      const { pay, settle } = await open(purpose, { stored: { sentPayments: JSON.stringify([sent]) } });
      expect(await pay()).toBe(0);
      await settle(30_000);
      expect(await pay()).toBe(1);
      await settle(30_000);
    });

    // `server.read` stays unpaid throughout. The second payment finishes without sending because
    // the first one's success is remembered outside both.
    it("doesn't repeat another page's payment that the back end has not booked yet", async () => {
      const { pay, page } = await open(purpose);
      await pay();
      expect([await pay(page.later), done]).toEqual([1, ['finished', 'finished']]);
    });
  });

  it('charges no service again that is paid, but not booked yet, when another one comes', async () => {
    const { pay, page, server, settle } = await open('tipAddons');
    await pay();
    const grown = services(line(1), line(2), line(3));
    server.read = { json: grown };
    expect(await pay(page.later, grown)).toBe(1);
    await settle(60_000);
    expect(await pay(page.later, grown)).toBe(2);
  });

  const paidOnce = [line(1, { isPaid: true }), line(2, { isPaid: true })];
  // The second row adds a new line of a kind that was paid before, which must not be taken for the
  // old one.
  it.each([
    ['another service', line(3)],
    ['the same service once more', line(3, { jobAddonId: 1 })],
  ])('takes the answer for %s at once, when the payment before lost its own but is booked', async (_, added) => {
    const { pay, page, server, settle } = await open('tipAddons');
    server.charge = async () => {
      server.read = { json: services(...paidOnce) };
      return lost;
    };
    expect([await pay(), done]).toEqual([1, ['finished']]);
    const grown = services(...paidOnce, added);
    // Once the reading shows the earlier lines as paid, the lost answer no longer holds anything
    // up: no wait is needed between the two payments.
    Object.assign(server, { read: { json: grown }, charge: success });
    const post = vi.fn(() => Promise.resolve());
    // `refuse` gets the job as shown and the call that posts the refusal; the count of `post`
    // tells whether it was let through.
    await page.later.refuse(new Job(grown), post);
    expect([post.mock.calls.length, await pay(page.later, grown)]).toEqual([1, 2]);
    await settle(3000);
  });

  it('takes a refusal of a service that is of no known kind', async () => {
    // Without a `jobAddonId` the line can't be matched by kind, and the refusal must still go out.
    const special = services(line(1, { jobAddonId: null }));
    const { page, server } = await open('tipAddons');
    server.read = { json: special };
    const post = vi.fn(() => Promise.resolve());
    await page.payment.refuse(new Job(special), post);
    expect(post).toHaveBeenCalledOnce();
  });

  it('shows a service of the same kind before it pays, since the back end may charge both', async () => {
    const { pay, server } = await open('tipAddons');
    server.read = { json: services(line(1), line(2), line(3, { jobAddonId: 1 })) };
    expect([await pay(), done]).toEqual([0, ['shown']]);
  });

  // Here the job was already called off when the page opened. A tip can still be paid then, while
  // the other two purposes leave.
  it.each<[PaymentPurpose, number, string]>([
    ['tipPay', 1, 'finished'],
    ['job', 0, 'left'],
    ['tipAddons', 0, 'left'],
  ])('for "%s" of a job that was called off before sends %d', async (purpose, sent, outcome) => {
    wasCalledOff = true;
    const { pay, server } = await open(purpose);
    // The page has read the flag by now; left true, it would reach the tests after this one.
    wasCalledOff = false;
    server.read = { json: jobs[purpose].calledOff };
    expect([await pay(), done]).toEqual([sent, [outcome]]);
  });

  // The back end's message may be an object with `error` or a plain text; without either the toast
  // is 'Payment error!'. A status 500 adds no toast here. Unlike the 504 of `lost`, none of these
  // makes the next tap wait.
  it.each([
    [{ json: { result: 'error', message: { error: 'No funds.' } } }, ['No funds.']],
    [{ json: { result: 'error', message: 'Expired.' } }, ['Expired.']],
    [{ json: { result: 'error', message: {} } }, ['Payment error!']],
    [{ json: { result: 'declined' } }, ['Payment error!']],
    [{}, ['Payment error!']],
    [{ status: 429 }, ['Payment error!']],
    [{ status: 500 }, []],
  ])('tells %j once, and the next tap pays', async (charge, toasts) => {
    const { pay, server } = await open('job');
    server.charge = charge;
    await pay();
    expect([toastTexts(), done]).toEqual([toasts, []]);
    server.charge = success;
    expect([await pay(), done]).toEqual([2, ['finished']]);
  });

  it.each([
    ['tells a refusal', { json: { result: 'declined' } }, false, ['Payment error!']],
    ['tells no success', success, false, []],
    ['tells nothing to whoever has signed out', { json: { result: 'declined' } }, true, []],
  ])('%s when the page has gone before the answer', async (_, answer, isSignedOut, toasts) => {
    const { pay, server, get, settle } = await open('tipPay');
    // Answers 100 ms later, when the page is already gone or the user has signed out.
    server.charge = () => wait(100).then(() => answer);
    await pay();
    if (isSignedOut) get(SessionService).removeSession();
    else void get(PageStack).go(['chat'], { clearHistory: true });
    await settle(2000);
    expect([toastTexts(), done]).toEqual([toasts, []]);
  });

  it('tells a declined card without another reading', async () => {
    const { pay, server, http } = await open('job');
    // A refusal is a certain answer, so the one reading made before the charge is enough.
    server.charge = { json: { result: 'declined' } };
    await pay();
    expect(http.sent.filter(({ url }) => url.endsWith('jobs/j'))).toHaveLength(1);
  });

  it('goes on once it is seen again, also if a newer reading has come by then', async () => {
    const { page, settle } = await open('job');
    const take = (whenInView: (step: () => void) => void) =>
      page.payment.take(new Job(jobs.job.paid), { whenInView } as LiveLoad);
    // The first reading never gets its step run, like a page that stays covered. The second runs
    // it at once, and the page has to finish exactly once.
    take(() => {});
    take((step) => step());
    await settle();
    expect(done).toEqual(['finished']);
  });

  it('repeats only what follows the charge when that has failed', async () => {
    const { page, pay } = await open('job');
    // The first `finish` fails after the charge has gone through. The second tap calls it again
    // without charging: one payment, two calls.
    const finish = vi.spyOn(page.payment['paying'], 'finish').mockRejectedValueOnce(undefined);
    await pay();
    expect([await pay(), finish.mock.calls.length]).toEqual([1, 2]);
  });
});
