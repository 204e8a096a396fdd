/*
 * Visits to the customer's home: filled, on its second page, empty, and with a job being
 * rescheduled.
 */
import { jobUuid } from '../../../backend/state.ts';
import type { Phone } from '../../phone.ts';
import type { Visit } from '../visit.ts';

const follower = { name: 'follower', role: 'consumer' } as const;
/**
 * Moves off the home, so that the visit arrives there from another page.
 */
const elsewhere = (phone: Phone) => phone.goTo('start-menu');

/**
 * A card is recognised by the first six characters of its job's uuid. They must single out one
 * card, as Playwright refuses to click when several buttons match.
 */
const reschedule = ({ page }: Phone, job: string) =>
  page
    .locator('h-card-job', { hasText: jobUuid(job).slice(0, 6) })
    .getByRole('button', { name: 'RESCHEDULE THE JOB' })
    .click();

export const visits: Visit[] = [
  { who: follower, address: 'tab_home', before: elsewhere },
  { who: follower, address: 'tab_to_home', name: 'second page', steps: (phone) => phone.tap('Next page') },
  { who: { name: 'new', role: 'consumer' }, address: 'tab_home', name: 'empty' },
  { who: follower, address: 'tab_home', name: 'reschedule', steps: (phone) => reschedule(phone, 'follower-expired') },
  {
    who: follower,
    address: 'tab_home',
    name: 'reschedule day',
    steps: async (phone) => {
      await reschedule(phone, 'follower-untimed');
      await phone.tap('Date');
    },
  },
];
