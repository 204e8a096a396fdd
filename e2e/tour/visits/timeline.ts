/*
 * Lists the tour's visits to the job timeline as a consumer sees it. Addresses that carry a job's
 * uuid are built by screen, while loaded gives a function that has the running app's JobService
 * reload the page for a job before the visit goes on. The cards table yields one visit per state
 * of a job, and the entries after it open a photo, the map or a request on top of such a page.
 */
import { jobUuid } from '../../../backend/state.ts';
import type { Phone } from '../../phone.ts';
import type { Visit } from '../visit.ts';

const who = { name: 'follower', role: 'consumer' } as const;
const screen = (job: string) => `job_timeline_consumer_page/${jobUuid(job)}`;

/** The pages without a uuid in their path find their job as the opener leaves it. */
const loaded = (job: string) => (phone: Phone) =>
  phone.inApp((app, uuid) => app.get('JobService').goReloadJobTimelineConsumerPage({ uuid }), jobUuid(job));

/**
 * Each word serves as the visit's name and as the end of a job's name: 'collected' becomes the
 * visit 'collected' to the job 'follower-collected'. A new word therefore needs a job of that name
 * in the back end's state.
 */
const cards = [
  'started',
  'at-pickup',
  'collected',
  'in-transit',
  'at-dropoff',
  'reviewed',
  'rescheduled',
  'given-back',
];

export const visits: Visit[] = [
  { who, address: 'job_timeline_consumer_page_v2_job_posted', before: loaded('follower-posted') },
  { who, address: 'job_timeline_consumer_page_v2_driver_assigned', before: loaded('follower-assigned') },
  { who, address: 'job_timeline_consumer_page_v2_driver_started-job' },
  ...cards.map((name) => ({ who, name, address: screen(`follower-${name}`), before: loaded(`follower-${name}`) })),
  { who, address: `job_timeline_consumer_page_reload/${jobUuid('follower-started')}/driverStartedJob` },
  { who, name: 'photo', address: screen('follower-collected'), steps: (phone) => phone.tap(/^Photo: .*sofa/i) },
  { who, name: 'full map', address: screen('follower-in-transit'), steps: (phone) => phone.tap('Full screen') },
  {
    who: { name: 'doorstep', role: 'consumer' },
    name: 'contactless',
    address: screen('doorstep-asked'),
    open: (phone) => phone.tap('View request'),
  },
];
