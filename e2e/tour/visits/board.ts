/*
 * Describes visits to the driver's board and to the job details, the latter for drivers and
 * customers alike. What a page shows comes from the demo world, from a service that is filled
 * beforehand, or from a rule that replaces an answer of the back end. Services and rules must be
 * set before the page opens, so they belong in `before`, while `steps` works on the open page.
 */
import { jobUuid } from '../../../backend/state.ts';
import type { JobDetailParams } from '../../../src/app/core/models/screen-params.ts';
import type { DriverStatusPageComponent } from '../../../src/app/driver/board/driver-status-page/driver-status-page.component.ts';
import type { Phone } from '../../phone.ts';
import type { Visit } from '../visit.ts';

const trucker = { name: 'trucker', role: 'driver' } as const;
const helper = { name: 'helper', role: 'driver' } as const;
const shipper = { name: 'shipper', role: 'consumer' } as const;

/** A driver with jobs starts on the jobs screen. */
const elsewhere = (phone: Phone) => phone.goTo('start-menu');

/**
 * Builds a row for the details page, whose address does not say which job to show: the parameters
 * go into JobDetailService instead.
 */
function detail(
  who: Visit['who'],
  name: string,
  job: string,
  type: JobDetailParams['type'],
  steps?: Visit['steps'],
): Visit {
  // Compares the object itself, not its name: a new literal with the same values as `helper` would
  // give false.
  const params = { jobUuid: jobUuid(job), type, isDriverHelper: who === helper };
  // The inner `params` is the argument handed to `inApp`, not the outer constant. `void` keeps the
  // assigned object from becoming the result.
  const before = (phone: Phone) =>
    phone.inApp((app, params) => void (app.get('JobDetailService').params = params), params);
  return { who, address: 'job_detail_page', name, before, steps };
}

export const visits: Visit[] = [
  { who: trucker, address: 'driver_status', before: elsewhere },
  {
    who: trucker,
    address: 'driver_status',
    name: 'checks',
    steps: (phone) =>
      phone.inApp((app) => {
        const page = app.screen<DriverStatusPageComponent>();
        // Stopped before the flag below is set by hand.
        app.get('AppService').stopGeolocationMon();
        page.isLocationEnabled = false;
        // These values are pinned on the page object by getters. The empty setters let later
        // assignments pass without effect; with a getter alone, they would throw in strict code.
        const fixed = { isOffline: true, isBatteryLow: true, batteryLevel: 12 };
        for (const [name, value] of Object.entries(fixed))
          Object.defineProperty(page, name, { get: () => value, set: () => {} });
      }),
  },
  {
    who: trucker,
    address: 'driver_schedule_page',
    // MY GIGS is tapped on the status page, so the visit goes there first.
    before: (phone) => phone.goTo('driver_status'),
    open: (phone) => phone.tap('MY GIGS'),
  },
  { who: trucker, address: 'driver_schedule_page', name: 'offers', steps: (phone) => phone.tap('AVAILABLE') },
  { who: helper, address: 'driver_schedule_page-tab', name: 'helper' },
  {
    who: trucker,
    address: 'driver_schedule_page',
    name: 'empty',
    // One pattern fits the calls for scheduled and for unassigned jobs, so both come back empty,
    // as page 1 of 1.
    before: (phone) =>
      phone.backEnd.rule({
        path: '/jobs-(scheduled|unassigned)/',
        body: { data: [], meta: { current_page: 1, last_page: 1 } },
      }),
  },
  {
    who: trucker,
    address: 'driver_schedule_page',
    name: 'without a time',
    before: (phone) => {
      // The job has only an id and a type. With no time in it, the page has to fall back on the
      // words that `steps` waits for.
      const job = { uuid: jobUuid('road-assigned'), type: { value: 'delivery' } };
      return phone.backEnd.rule({ path: '/jobs-scheduled/', body: { data: [job] } });
    },
    steps: (phone) => phone.page.getByText('Time not specified').waitFor(),
  },
  { who: trucker, address: 'accept-job' },
  { who: trucker, address: 'driver_find_jobs' },
  detail(trucker, 'offer', 'offer-today', 'accept-job'),
  detail(trucker, 'decline', 'offer-today', 'accept-job', (phone) => phone.tap('Decline job')),
  detail(trucker, 'driver', 'road-debris', 'driver'),
  detail(helper, 'helper', 'road-assigned', 'driver'),
  detail(shipper, 'consumer', 'road-items', 'consumer'),
  detail(shipper, 'cancel', 'road-items', 'consumer', (phone) => phone.tap('Cancel Job')),
  detail({ name: 'follower', role: 'consumer' }, 'payment', 'follower-quoting', 'consumer_payment'),
];
