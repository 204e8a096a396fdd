/*
 * Takes a consumer's payments for a job, a tip or added services. Each route checks its own
 * conditions and works out the amount, then passes both the amount and a callback to one shared
 * function. That function tries the charge, books it in world.charges and only then runs the
 * callback that changes the job. A failed charge therefore leaves the job as it was.
 */
import type { FastifyInstance } from 'fastify';
import { now } from '../clock.ts';
import type { Backend, Call } from '../http.ts';
import { digits, list, number, refuse, routes, text } from '../http.ts';
import { announce, isOpen, record, tellDrivers } from '../jobs/events.ts';
import { cents, jobTotal } from '../jobs/price.ts';
import type { Charge, Job } from '../state.ts';
import { newUuid, userByUuid } from '../state.ts';
import { ownJob } from './jobs.ts';

type Result = { result: 'success' } | { result: 'error'; message: { error: string } } | { result: 'declined' };

/**
 * Unlike refuse, this only builds an answer, so the caller has to return it.
 */
const refused = (error: string): Result => ({ result: 'error', message: { error } });

/**
 * Card payments. A new card whose number ends in 0002 is refused with a message, one ending in 0119 without;
 * all others pay.
 */
export function payments(app: FastifyInstance, backend: Backend): void {
  const main = routes(app, backend, '/api/main/');

  main.post('transactions/job/:uuid', (call) => {
    const job = ownJob(call, 'consumer');
    // A strict world charges a paid job again. No callback is passed, so the status is not set
    // back and the drivers are not told twice. This has to stand before the next check, which
    // would refuse the payment.
    if (job.isPaid && call.world.isStrict) return paid(call, job, { purpose: 'job', amount: jobTotal(job) });
    if (job.isPaid) return refused('This job is already paid.');
    if (job.isPriceConfirmed !== 1) return refused('This job has no price yet.');
    return paid(call, job, { purpose: 'job', amount: jobTotal(job) }, () => {
      job.isPaid = true;
      job.status = 'unassigned';
      job.offeredTo = null;
      // Marks the added services as paid too, so that the addons route does not find them open.
      for (const line of job.addons) line.isPaid = true;
      record(backend, job, 'jobPosted');
      tellDrivers(backend, job, 6007);
    });
  });

  main.post('transactions/job/:uuid/driver-tips', (call) => {
    const job = ownJob(call, 'consumer');
    const amount = number(call.body['tipsAmount']);
    if (isOpen(job.status) || !amount || amount < 0) refuse(422, 'Only a closed job can have a tip.');
    if (job.tips && !call.world.isStrict) return refused('The tip is already paid.');
    return paid(call, job, { purpose: 'tip', amount }, () => {
      // Added rather than set, because a strict world accepts a second tip: 5 and then 3 make 8.
      job.tips += amount;
      // Without a driver the tip is still charged and recorded on the job.
      const driver = userByUuid(call.world, job.driverUuid)?.driver;
      // The earnings of a completed job bring it along until they are paid out.
      if (driver && (job.status !== 'completed' || job.paidStatus !== 'Pending')) driver.lateTips += amount;
      record(backend, job, 'driverTips', { tips: amount });
    });
  });

  main.post('transactions/job/:uuid/addons', (call) => {
    const job = ownJob(call, 'consumer');
    const wanted = list(call.body['jobAddonIds']).map(number);
    // Two lines of one kind have one id, which then asks for both.
    const fitting = job.addons.filter((line) => wanted.includes(line.jobAddonId) && !line.rejectedByConsumer);
    const open = fitting.filter((line) => !line.isPaid);
    // Only unpaid lines are charged. If none is left, a strict world charges the paid ones again.
    const lines = open.length || !call.world.isStrict ? open : fitting;
    const found = new Set(lines.map((line) => line.jobAddonId));
    // Sets count each id once, so two lines with id 7 match a request for 7. If 7 and 9 are wanted
    // and 9 was rejected, 1 is less than 2 and the whole payment is refused.
    if (found.size < new Set(wanted).size) return refused('One of these services is no longer to be paid.');
    return paid(call, job, { purpose: 'addons', amount: cents(addonsTotal(job, lines)) }, () => {
      for (const line of lines) line.isPaid = true;
      announce(backend, job, 'jobUpdated');
    });
  });
}

function addonsTotal(job: Job, lines: Job['addons']): number {
  const sum = lines.reduce((all, line) => all + line.total, 0);
  // Only a percentage coupon lowers the sum: 40 with 10 percent off gives 36. The result can hold
  // fractions of a cent, so the caller passes it through cents.
  return job.coupon?.discountType === 'percentage' ? (sum * (100 - job.coupon.discountAmount)) / 100 : sum;
}

function paid(call: Call, job: Job, due: Omit<Charge, 'jobUuid'>, done = () => {}): Result {
  const isCalledOff = job.status === 'canceled' || job.status === 'expired';
  // A tip is exempt, so a canceled or expired job can still get one.
  if (isCalledOff && due.purpose !== 'tip' && !call.world.isStrict) return refused('This job was called off.');
  const result = charge(call, job, due.amount);
  if (result.result !== 'success') return result;
  call.world.charges.push({ jobUuid: job.uuid, ...due });
  done();
  return result;
}

function charge({ user, body }: Call, job: Job, amount: number): Result {
  // This way needs neither address nor card, and succeeds only when the amount is not above 0.
  if (body['pay_100_discount']) return amount > 0 ? refused('There is still something to pay.') : { result: 'success' };

  // The billing address may be one of the user's own or either end of the job.
  const addresses = [...user.addresses, job.startpointAddress, job.endpointAddress];
  if (!addresses.some((one) => one?.id === number(body['billingAddressId'])))
    return refused('Choose a billing address.');

  // A saved card is settled here, so the card number fields and the special endings below count
  // for new cards only.
  const saved = text(body['pay_payment_token_id']);
  if (saved) {
    const card = user.cards.find((one) => one.id === saved);
    if (!card) return refused('This card is no longer there.');
    return card.isExpired ? refused('This card has expired.') : { result: 'success' };
  }

  const cardNumber = digits(body['pay_cc_number']);
  const [month, year] = [number(body['pay_cc_exp_month']), number(body['pay_cc_exp_year'])];
  if (cardNumber.length < 12 || !month || !year) return refused('The card number or its date is not complete.');
  // Date.UTC counts months from 0, so month 12 of 2030 means 1 January 2031, and a card works to
  // the end of its month. The year needs four digits, as 30 would be read as 1930.
  if (Date.UTC(year, month) <= now()) return refused('This card has expired.');
  if (cardNumber.endsWith('0002')) return refused('Your card was declined.');
  if (cardNumber.endsWith('0119')) return { result: 'declined' };
  if (body['pay_remember_card']) {
    // Reached only once the card has been accepted. 1234567890123456 is kept as 123456******3456,
    // and March 2030 as 0330.
    user.cards.push({
      id: newUuid(),
      cardNumber: `${cardNumber.slice(0, 6)}******${cardNumber.slice(12)}`,
      expiryDate: `${String(month).padStart(2, '0')}${String(year).slice(-2)}`,
      isExpired: false,
    });
  }
  return { result: 'success' };
}
