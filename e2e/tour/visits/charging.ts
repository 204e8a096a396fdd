/*
 * Describes visits to paying for a job: tips, cards, billing addresses and extra services. The
 * builders `tip` and `services` make most of the rows, with a `before` that puts into the app's
 * services what the address does not carry. Where a step brings up the billing dialog, it also
 * waits for it, so that the checks meet it on the screen.
 */
import { jobUuid } from '../../../backend/state.ts';
import { billingDialog, chooseBillingAddress, servicesPage } from '../../steps/charging.ts';
import { typeCard } from '../../steps/paying.ts';
import type { Phone } from '../../phone.ts';
import type { Step, Visit } from '../visit.ts';

const extras = { name: 'extras', role: 'consumer' } as const;

const tip = (who: string, job: string, name: string, steps?: Step): Visit => ({
  who: { name: who, role: 'consumer' },
  address: `job_payment_consumer_page/${jobUuid(job)}`,
  name,
  // The address names only the job; that a tip is paid, and how much, has to be in PaymentService
  // before the page opens.
  before: (phone) =>
    phone.inApp((app) => void Object.assign(app.get('PaymentService'), { payType: 'tipPay', tipMoneyValues: 17.4 })),
  steps,
});

/** The home asks `extras` by itself; this leaves the question, and chooses the job for the next one. */
const services = (job: string, name: string, steps?: Step): Visit => ({
  who: extras,
  address: servicesPage,
  name,
  before: async (phone) => {
    await phone.tap('Close');
    await phone.seePage('tab_home');
    await phone.inApp((app, uuid) => {
      // The job must already be in the loaded list: for an unknown id `find` gives undefined, and
      // no job would be chosen.
      const jobs = app.get('JobService');
      jobs.selectWiteItemsJob = jobs.jobs.find((one) => one.uuid === uuid);
    }, jobUuid(job));
  },
  steps,
});

/**
 * Takes a pattern as well as a text, for buttons whose words are part of another's.
 */
async function askForAddress(phone: Phone, button: string | RegExp): Promise<void> {
  await phone.tap(button);
  await billingDialog(phone).waitFor();
}

export const visits: Visit[] = [
  tip('payer', 'to-tip', 'tip'),
  tip('payer', 'to-tip', 'new card', (phone) => phone.tap('Enter new card')),
  {
    ...tip('payer', 'to-tip', 'billing address', (phone) => askForAddress(phone, '*1111')),
    timed: {
      name: 'request',
      limit: 0.2,
      step: async (phone) => {
        // Late, so that what the page makes of the answer is not timed along.
        await phone.backEnd.rule({
          path: '/transactions/',
          body: { result: 'declined' },
          status: 200,
          delay: 300,
          times: 1,
        });
        // Listening starts before the choice is made, so the request can't slip by. The step ends
        // with the sending and the choice, without waiting for the answer.
        await Promise.all([phone.page.waitForRequest(/transactions/), chooseBillingAddress(phone)]);
      },
    },
  },
  tip('nocard', 'nocard-done', 'no cards'),
  tip('nocard', 'nocard-done', 'no billing address', async (phone) => {
    // The card is typed in first, as this customer has none to choose; only then does PAY lead to
    // the address.
    await typeCard(phone);
    await askForAddress(phone, /^PAY$/);
  }),
  {
    who: extras,
    address: `job_payment_consumer_page/${jobUuid('extras-open')}`,
    name: 'extra services',
    // Needs no `before`: the button belongs to the question that the home asks by itself.
    open: (phone) => phone.tap('CONFIRM & PAY'),
  },
  services('extras-open', 'to pay'),
  services('extras-free', 'free'),
  services('extras-open', 'question', (phone) => phone.tap('REJECT')),
];
