/*
 * Visits to payment: the review of a priced job, the choice or entry of a card, the billing
 * address and the stored cards. Two people show the two sides, payer with cards and addresses and
 * nocard without. The end of a card page's address is a card's uuid, or the word null when none is
 * given.
 */
import { jobUuid, seededUuid } from '../../../backend/state.ts';
import { typeCard } from '../../steps/paying.ts';
import type { Phone } from '../../phone.ts';
import type { Visit } from '../visit.ts';

const payer = { name: 'payer' };
const nocard = { name: 'nocard' };
const review = (job: string) => `job_payment_review_consumer_page/${jobUuid(job)}`;
/**
 * A click toggles the box rather than setting it, so this works only while the box is ticked, and
 * a second call would tick it again.
 */
const untick = (phone: Phone) => phone.page.getByRole('checkbox', { name: 'Use same billing' }).click();

export const visits: Visit[] = [
  { who: payer, address: review('priced-coupon') },
  { who: payer, address: review('priced-junk'), name: 'junk with own billing address', steps: untick },
  { who: payer, address: review('priced-free'), name: 'terms notice', steps: (phone) => phone.tap('I agree with') },
  { who: nocard, address: review('nocard-priced'), name: 'nothing chosen', steps: untick },
  { who: payer, address: 'job_payment_review_consumer_page', name: 'no job' },
  { who: payer, address: `pay-card-page/${seededUuid('second card of payer')}` },
  {
    who: payer,
    address: 'pay-card-page/null',
    name: 'new card',
    // The form must be opened before typeCard can fill it.
    steps: async (phone) => {
      await phone.tap('Enter new card');
      await typeCard(phone);
    },
  },
  { who: nocard, address: 'pay-card-page/null', name: 'no cards' },
  { who: nocard, address: 'pay-card-page/null', name: 'expiry picker', steps: (phone) => phone.tap('Expire date') },
  { who: payer, address: 'pay-billing-address-page/null' },
  { who: nocard, address: 'pay-billing-address-page/null', name: 'no addresses' },
  { who: payer, address: 'credit_card' },
  {
    who: payer,
    address: 'credit_card',
    name: 'question',
    // Takes the first Delete button, since a click on several matches would fail.
    steps: (phone) => phone.page.getByRole('button', { name: 'Delete' }).first().click(),
  },
  { who: nocard, address: 'credit_card', name: 'no cards' },
];
