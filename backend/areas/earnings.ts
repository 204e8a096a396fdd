/*
 * Works out what a driver has earned and pays it out early on request. The balance is not stored:
 * it follows from the completed jobs whose `paidStatus` is 'Pending', plus the late tips. A payout
 * therefore moves those jobs on to 'Processing' and clears the tips, which brings the balance back
 * to zero.
 */
import type { FastifyInstance } from 'fastify';
import { utc } from '../clock.ts';
import { type Backend, type Call, refuse, routes } from '../http.ts';
import { cents, earningsOf } from '../jobs/price.ts';
import type { Job } from '../state.ts';
import { driverOf } from './drivers.ts';
import { changeEmail } from './profile.ts';

const earlyPayout = { minimum: 20, fee: 2.5 };

const jobsDone = ({ world, user }: Call): Job[] =>
  world.jobs.filter((job) => job.driverUuid === user.uuid && job.status === 'completed');

const jobsUnpaid = (call: Call): Job[] => jobsDone(call).filter((job) => job.paidStatus === 'Pending');

const balanceOf = (call: Call): number => cents(earningsOf(jobsUnpaid(call)) + driverOf(call.user).lateTips);

/** A driver's early payout, and the confirmed address that it needs. */
export function earnings(app: FastifyInstance, backend: Backend): void {
  const main = routes(app, backend, '/api/main/');

  main.post('auth-driver/request-payout-now', (call) => {
    const driver = driverOf(call.user);
    const { bankAccounts, payouts } = driver;
    const balance = balanceOf(call);
    if (call.world.isStrict && !balance && payouts.length) return void payouts.unshift({ ...payouts[0] });
    // The minimum itself is enough: a balance of 20 passes and pays 17.5 after the fee. The
    // refusals come before any change.
    if (balance < earlyPayout.minimum) refuse(422, `An early payout needs a balance of $${earlyPayout.minimum}.`);
    if (!bankAccounts.length) refuse(422, 'Add a bank account before you ask for a payout.');
    if (!call.user.emailVerified) refuse(422, 'Confirm your email address before you ask for a payout.');
    // `balance` was taken before this loop; worked out afterwards, it would miss these jobs.
    for (const job of jobsUnpaid(call)) job.paidStatus = 'Processing';
    driver.lateTips = 0;
    // The newest payout goes to the front of the list.
    payouts.unshift({ amount: cents(balance - earlyPayout.fee), status: 'Processing', updated_at: utc() });
  });

  main.post('auth-driver/user/email-visual-verification', ({ world, user, body }) => {
    // The flag is set after the change, so an address that is refused does not count as confirmed.
    changeEmail(world, user, body['email']);
    user.emailVerified = true;
  });
}

/** What a driver's history tells beside the jobs. */
export function earningsView(call: Call) {
  // `accountAmount` counts all completed jobs, paid or not, while `forWithdrawalAmount` holds only
  // what is still unpaid. In the list below 'Paid' becomes 2 and any other status 1.
  const { bankAccounts, payouts } = driverOf(call.user);
  return {
    paymentStatistics: {
      accountAmount: earningsOf(jobsDone(call)),
      requestPayoutNowMinimum: earlyPayout.minimum,
      requestPayoutNowFee: earlyPayout.fee,
      forWithdrawalAmount: balanceOf(call),
      driverHasActiveCard: bankAccounts.length > 0,
    },
    payouts: payouts.map((payout) => ({ ...payout, statusId: payout.status === 'Paid' ? 2 : 1 })),
  };
}
