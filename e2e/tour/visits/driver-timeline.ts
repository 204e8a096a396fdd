/*
 * Visits to the driver's job timeline in its different states, one seeded job per state. A state's
 * name gives both the visit's name and the job to open. Other visits add a tap for the full map or
 * a photo, a refused arrival, or a loss of location.
 */
import { jobUuid } from '../../../backend/state.ts';
import type { Phone } from '../../phone.ts';
import type { Visit } from '../visit.ts';

const who = { name: 'trucker', role: 'driver' } as const;
/**
 * For "started" the address ends in the uuid of the job seeded as "road-started".
 */
const timeline = (job: string) => `driver_driver_job_timeline_page/${jobUuid(`road-${job}`)}`;
const cards = ['tomorrow', 'started', 'waiting', 'refused', 'collected', 'transit'];

/**
 * The page must be at rest before the button is tapped.
 */
async function fullMap(phone: Phone): Promise<void> {
  await phone.rest();
  await phone.tap('Full screen');
}

export const visits: Visit[] = [
  {
    who,
    name: 'assigned',
    address: timeline('assigned'),
    // This visit comes in through the first JOB TIMELINE button of the schedule, so the schedule
    // has to be open.
    before: (phone) => phone.goTo('driver_schedule_page'),
    open: (phone) => phone.page.getByRole('button', { name: 'JOB TIMELINE' }).first().click(),
  },
  ...cards.map((name) => ({ who, name, address: timeline(name) })),
  { who, address: 'driver_driver_job_timeline_page_demo' },
  { who, name: 'directions', address: timeline('started'), steps: fullMap },
  { who, name: 'directions in transit', address: timeline('transit'), steps: fullMap },
  { who, name: 'photo', address: timeline('collected'), steps: (phone) => phone.tap(/^Photo: .*sofa/i) },
  {
    who,
    name: 'too far',
    address: timeline('started'),
    before: (phone) => phone.backEnd.rule({ path: '/type=driverArrivedAt/', body: { status: 'error' }, times: 1 }),
    steps: (phone) => phone.tap('I have arrived'),
  },
  {
    who,
    name: 'location off',
    address: timeline('waiting'),
    steps: (phone) =>
      phone.inApp((app) => {
        // Monitoring stops before false is emitted; in the other order it would still be running
        // when listeners hear that location is off.
        app.get('AppService').stopGeolocationMon();
        app.get('AppService').envGeolocationMon.emit(false);
      }),
  },
];
