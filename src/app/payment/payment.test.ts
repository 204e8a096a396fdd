import { ChangeDetectionStrategy, Component } from '@angular/core';
import { Job, type Json } from '@core/models';
import type { PaymentPurpose } from '@core/services/jobs/payment.service';
import { type FakeAnswer, toastTexts } from '@testing/fakes';
import { openScreen } from '@testing/open-screen';
import { type Order, Payment } from './payment';

@Component({ selector: 'paying-page', template: '', changeDetection: ChangeDetectionStrategy.Eager })
class PayingPage {
  readonly payment = new Payment();
  /** Stands for that of a page opened later. */
  readonly later = new Payment();
}

const success = { json: { result: 'success' } };
const job = (json: Json) => ({ json: { uuid: 'j', ...json } });
const draft = job({ status: { name: 'draft' } });
const posted = job({ status: { name: 'unassigned' } });
const lines = (...paid: boolean[]) =>
  job({ paymentDetails: { jobAddons: paid.map((isPaid, jobAddonId) => ({ jobAddonId, isPaid })) } });

async function open(
  charge: FakeAnswer | (() => Promise<FakeAnswer>),
  read: FakeAnswer = draft,
  purpose: PaymentPurpose = 'job',
  before: Json = {},
) {
  const answers = { 'job/j': charge, '/driver-tips': charge, '/addons': charge, 'jobs/j': read };
  const screen = await openScreen(PayingPage, { answers });
  const order: Order = {
    purpose,
    job: new Job({ uuid: 'j', ...before }),
    body: { pay_payment_token_id: 'c', jobAddonIds: [0, 1] },
  };
  const [prepare, finish] = [vi.fn(() => order), vi.fn()];
  const pay = async () => {
    const outcome = screen.page.payment.run(prepare, finish);
    await screen.settle();
    return outcome;
  };
  const sent = () => screen.http.sent.filter(({ url }) => url.includes('transactions')).length;
  return { ...screen, order, prepare, finish, pay, sent };
}

describe('Payment', () => {
  it('takes no second tap while the answer is out, nor after the success', async () => {
    let answer!: (answer: FakeAnswer) => void;
    const { pay, sent, prepare, finish } = await open(() => new Promise((resolve) => (answer = resolve)));
    const first = pay();
    expect(await pay()).toBeUndefined();
    answer(success);
    expect(await first).toBe('paid');
    await pay();
    expect([sent(), prepare.mock.calls.length, finish.mock.calls.length]).toEqual([1, 1, 1]);
  });

  it.each([
    [{ result: 'error', message: { error: 'No funds.' } }, 'No funds.'],
    [{ result: 'error', message: 'Expired.' }, 'Expired.'],
    [{ result: 'error', message: {} }, 'Payment error!'],
    [{ result: 'declined' }, 'Payment error!'],
  ])('tells the refusal %j', async (json, text) => {
    const { pay, finish } = await open({ json });
    expect(await pay()).toBe('declined');
    expect(toastTexts()).toEqual([expect.stringContaining(text)]);
    expect(finish).not.toHaveBeenCalled();
  });

  const tipped = { paymentDetails: { tips: '5.00' } };
  it.each<[PaymentPurpose, string, FakeAnswer, Json]>([
    ['job', 'paid', posted, {}],
    ['job', 'declined', draft, {}],
    ['job', 'unknown', { status: 500 }, {}],
    ['tipPay', 'paid', job(tipped), {}],
    ['tipPay', 'declined', job(tipped), tipped],
    ['tipAddons', 'paid', lines(true, true, false), {}],
    ['tipAddons', 'declined', lines(true, false, true), {}],
  ])('after an empty answer to "%s" reads the job: %s', async (purpose, outcome, read, before) => {
    const { pay, finish } = await open({}, read, purpose, before);
    expect(await pay()).toBe(outcome);
    expect([finish.mock.calls.length, toastTexts().length]).toEqual(outcome === 'paid' ? [1, 0] : [0, 1]);
  });

  it.each([
    [{ status: 500 }, 0],
    [{ status: 429 }, 1],
  ])('says "Payment error!" after %j only if nothing was told', async (answer, toasts) => {
    await (await open(answer)).pay();
    expect(toastTexts()).toHaveLength(toasts);
  });

  it.each([
    ['goes on when it has gone through meanwhile', posted, 1, 1],
    ['pays when it never arrived', draft, 2, 1],
    ["doesn't pay while the job can't be read", { status: 429 }, 1, 0],
  ])('at the tap after an unanswered payment %s', async (_, read, charges, finished) => {
    const { pay, http, sent, finish } = await open({});
    await pay();
    Object.assign(http.answers, { 'job/j': success, 'jobs/j': read });
    await pay();
    expect([sent(), finish.mock.calls.length]).toEqual([charges, finished]);
  });

  it.each<[string, FakeAnswer, FakeAnswer]>([
    ['was answered', success, job({})],
    ['has gone through unanswered', {}, job(tipped)],
  ])("doesn't repeat another page's tip that %s", async (_, charge, read) => {
    const { page, pay, http, sent, prepare, finish } = await open(charge, { status: 500 }, 'tipPay');
    await pay();
    http.answers['jobs/j'] = read;
    expect(await page.later.run(prepare, finish)).toBe('paid');
    expect(sent()).toBe(1);
  });

  it('looks at an unanswered payment after the dialog, in which it may have gone through', async () => {
    const { pay, http, sent, order, prepare } = await open({});
    await pay();
    prepare.mockImplementation(() => {
      http.answers['jobs/j'] = posted;
      return order;
    });
    expect([await pay(), sent()]).toEqual(['paid', 1]);
  });

  it('repeats only what follows the charge when that has failed', async () => {
    const { pay, sent, finish } = await open(success);
    finish.mockRejectedValueOnce(undefined);
    await pay();
    await pay();
    expect([sent(), finish.mock.calls.length]).toEqual([1, 2]);
  });
});
