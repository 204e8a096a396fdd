/*
 * Checks the money side of a driver's account through the HTTP API, with a backend opened for each
 * test. The first test walks through an early payout and compares the job history before and after
 * it; the second adds tips to finished jobs and watches the withdrawable balance grow.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { jobUuid } from './state.ts';
import { type Json, openBackend } from './testing.ts';

const api = '/api/main/auth-driver';

test('an early payout needs a confirmed address of his own, and pays each job once', async (t) => {
  const earner = await (await openBackend(t)).signIn('earner');
  const history = async () => (await earner.get(`${api}/jobs/history`)).json;
  const withdraw = async () => (await earner.post(`${api}/request-payout-now`, null)).status;
  const confirm = async (email: string) =>
    (await earner.post(`${api}/user/email-visual-verification`, { email })).status;
  const before = await history();
  // The cancelled job stays in the history but earns nothing.
  assert.equal(before.data.find((job: Json) => job.uuid === jobUuid('past-canceled')).earnings, 0);

  // The awaits in the list run from left to right, so each withdrawal sees the result of the
  // confirmation before it. Here the address is refused, so the payout is refused as well.
  assert.deepEqual([await confirm('Driver@vendaro.test'), await withdraw()], [422, 422]);
  // The second withdrawal gets 422 because the first has emptied the balance.
  assert.deepEqual([await confirm('eli@vendaro.test'), await withdraw(), await withdraw()], [200, 200, 422]);
  assert.equal((await earner.get('/api/main/user')).json.data.email, 'eli@vendaro.test');

  const { paymentStatistics, payouts } = await history();
  // A payout changes forWithdrawalAmount alone; the other statistics stay as they were.
  assert.deepEqual(paymentStatistics, { ...before.paymentStatistics, forWithdrawalAmount: 0 });
  // The new payout comes first in the list, with the older ones unchanged behind it.
  assert.deepEqual(payouts.slice(1), before.payouts);
  // Summing starts at the fee, because the payouts together fall short of the account's amount by
  // exactly that much.
  const paidOut = payouts.reduce(
    (sum: number, { amount }: Json) => sum + amount,
    paymentStatistics.requestPayoutNowFee,
  );
  // Compared as text with two decimals, since adding fractions can leave tiny differences.
  assert.equal(paidOut.toFixed(2), paymentStatistics.accountAmount.toFixed(2));
});

test('a tip on a job that was paid out or cancelled can be withdrawn, too', async (t) => {
  const { signIn } = await openBackend(t);
  const [customer, earner] = [await signIn('regular'), await signIn('earner')];
  const balance = async () =>
    (await earner.get(`${api}/jobs/history`)).json.paymentStatistics.forWithdrawalAmount as number;
  const before = await balance();
  const { cards, addresses } = { cards: (await customer.get('/api/main/user/cards')).json.data, ...customer.user };
  for (const [index, job] of ['past-small', 'past-canceled'].entries()) {
    const { json } = await customer.post(`/api/main/transactions/job/${jobUuid(job)}/driver-tips`, {
      pay_payment_token_id: cards[0].id,
      billingAddressId: addresses[0].id,
      tipsAmount: 7.5,
    });
    assert.equal(json.data.result, 'success');
    // The balance rises by the full tip each time: 7.5 after the first job and 15 after the
    // second.
    assert.equal(await balance(), before + 7.5 * (index + 1));
  }
});
