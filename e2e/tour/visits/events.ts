/*
 * Visits to what a customer sees after a driver's action: items to confirm, the driver's profile
 * and the completed job. Two builders turn a job's short name into a visit, each putting the
 * seeded job into the app's JobService beforehand, since their addresses carry no job.
 */
import { jobUuid, personUuid } from '../../../backend/state.ts';
import type { Phone } from '../../phone.ts';
import type { Visit } from '../visit.ts';

const follower = { name: 'follower', role: 'consumer' } as const;

/** The home asks `pickup` by itself; this leaves the question, and chooses the job for the next one. */
const confirmation = (job: string): Visit => ({
  who: { name: 'pickup', role: 'consumer' },
  address: 'items-confirmation-from-driver',
  name: job,
  // The question has to be closed and the home in view before the job is chosen.
  before: async (phone) => {
    await phone.tap('Close');
    await phone.seePage('tab_home');
    await phone.inApp(
      (app, uuid) => {
        const jobs = app.get('JobService');
        // A uuid that is not among the loaded jobs leaves the selection undefined.
        jobs.selectWiteItemsJob = jobs.jobs.find((one) => one.uuid === uuid);
      },
      jobUuid(`pickup-${job}`),
    );
  },
  // The index counts from zero, so this is the second button whose name ends in View.
  steps: (phone) => phone.page.getByRole('button', { name: /View$/ }).nth(1).click(),
});

const completed = (job: string, name: string, steps?: (phone: Phone) => Promise<unknown>): Visit => ({
  who: follower,
  address: 'job_timeline_consumer_page_v2_job_completed',
  name,
  // "completed" becomes the uuid of "follower-completed"; several visits share that job and differ
  // in name and steps.
  before: (phone) =>
    phone.inApp(
      (app, uuid) => app.get('JobService').goReloadJobTimelineConsumerPage({ uuid }),
      jobUuid(`follower-${job}`),
    ),
  steps,
});

export const visits: Visit[] = [
  confirmation('items'),
  confirmation('bags'),
  { who: follower, address: `driver-profile-viewer-page/${personUuid('hauler')}` },
  completed('completed', 'rated', (phone) => phone.page.getByRole('radio', { name: '4 of 5 stars' }).check()),
  completed('completed', 'tip picker', (phone) => phone.tap('PLEASE SELECT A TIP')),
  completed('completed', 'typed tip', async (phone) => {
    await phone.tap('PLEASE SELECT A TIP');
    // End moves to the last choice of the list, however many tips are offered.
    await phone.page.getByRole('listbox', { name: 'Choices' }).press('End');
    await phone.page.locator('picker-panel').getByRole('button', { name: 'DONE' }).click();
  }),
  completed('free', 'dollars only', (phone) => phone.tap('PLEASE SELECT A TIP')),
  completed('tipped', 'tipped'),
];
