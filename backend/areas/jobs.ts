/*
 * Serves jobs from the first estimate to the moment a driver takes them, and the lists in which
 * they appear. Creating and changing a job both go through `readJob`, which turns the body into
 * job fields with the price worked out here, not taken from the app. Handlers for one job get it
 * through `ownJob`, which checks the user's part in it, except for accepting an offer, where
 * `isOfferedTo` decides. Changes are made on the objects in `world`; price confirmations come
 * later through `quote`.
 */
import type { FastifyInstance } from 'fastify';
import { readUtc, utc } from '../clock.ts';
import { coupons, isSmall, jobCreation, packageOf, wasteBags, waystations } from '../data/catalogue.ts';
import { distance, placeById, type Point, pointOf, readPoint } from '../data/geography.ts';
import { states } from '../data/states.ts';
import type { Backend, Body, Call } from '../http.ts';
import { isRecord, number, records, refuse, refuseFields, routes, text, whole } from '../http.ts';
import { isOfferedTo, isOpen, record, announce, tellDrivers } from '../jobs/events.ts';
import { type Part, uuidOf } from '../jobs/parts.ts';
import { driverPosition } from '../jobs/position.ts';
import { discounted, jobPrice } from '../jobs/price.ts';
import { jobView } from '../jobs/view.ts';
import type { Address, Job, JobItem, User, World } from '../state.ts';
import { newAddress, newJob } from '../defaults.ts';
import { nextId, userByUuid } from '../state.ts';
import { isCrew, publicDriver } from '../views.ts';
import { earningsView } from './earnings.ts';
import { readAddress } from './profile.ts';

const pageSize = 10;
const quoteTime = 4000;
/** How far a disposal is driven: 100 miles, in metres. */
const stationReach = 160_934;

/** Lists, creation, prices and offers of jobs; their steps are in `steps.ts`. */
export function jobs(app: FastifyInstance, backend: Backend): void {
  const main = routes(app, backend, '/api/main/');
  lists(main);
  estimates(main);

  main.get('jobs/create', () => jobCreation);
  main.get('jobs/waste/bags', () => wasteBags);
  // A user without a driver part gets the same 404 as an unknown uuid.
  main.get('drivers/:uuid', ({ world, params }) => {
    const driver = userByUuid(world, params['uuid'] ?? null);
    return driver?.driver ? publicDriver(driver) : refuse(404, 'There is no such driver.');
  });

  main.post('jobs', ({ world, user, body }) => {
    const job = newJob({ consumerUuid: user.uuid, ...readJob(world, user, body) });
    world.jobs.push(job);
    return jobView(world, job, user);
  });
  main.put('auth-consumer/jobs/:uuid', (call) => {
    const job = ownJob(call, 'consumer');
    if (job.driverUuid || !isOpen(job.status)) refuse(409, 'This job can no longer be changed.');
    // Overwrites only the fields that `readJob` returns, so uuid, consumer and history stay. A
    // body without a coupon clears the former one. The cost may differ now, hence the new quote
    // below.
    Object.assign(job, readJob(call.world, call.user, call.body), { updated_at: utc() });
    quote(job);
    return jobView(call.world, job, call.user);
  });
  main.delete('jobs/:uuid', (call) => {
    const job = ownJob(call, 'consumer');
    // A job that has a driver can be deleted only once it is no longer open.
    if (job.driverUuid && isOpen(job.status)) refuse(409, 'A driver has this job. Cancel it instead.');
    call.world.jobs = call.world.jobs.filter((one) => one !== job);
    tellDrivers(backend, job, 6008);
  });
  main.post('auth-consumer/jobs/:uuid/request-price-confirmation', (call) => {
    const job = ownJob(call, 'consumer');
    // Below zero means that no quote has been started; 0 is waiting and 1 is confirmed. Asking
    // again while one is waiting therefore starts no second timer.
    if (job.isPriceConfirmed < 0) quote(job);
  });

  for (const path of ['jobs/timeline/:uuid', 'jobs/:uuid']) {
    main.get(path, (call) => jobView(call.world, ownJob(call, 'any'), call.user));
  }
  main.get('jobs/:uuid/driver-live-location', (call) => {
    const position = driverPosition(call.world, ownJob(call, 'any'));
    return position ? { driverLiveLocationLatlng: `${position.lat},${position.lng}` } : {};
  });
  main.post('jobs/:uuid/makenow', (call) => {
    const job = ownJob(call, 'consumer', 'driver');
    job.scheduledTime = utc();
    return jobView(call.world, job, call.user);
  });

  main.get('auth-consumer/exist-coupon/:code', ({ params }) => couponOf(params['code']));
  main.post('auth-consumer/jobs/:uuid/apply-coupon', (call) => {
    const job = ownJob(call, 'consumer');
    // `couponOf` refuses an unknown code before the assignment, so the former coupon survives a
    // wrong entry.
    job.coupon = couponOf(call.body['code']);
    return jobView(call.world, job, call.user);
  });
  main.post('auth-consumer/jobs/:uuid/remove-coupon', (call) => {
    const job = ownJob(call, 'consumer');
    // `cost` is kept without the discount, so nothing has to be worked out again here.
    job.coupon = null;
    return jobView(call.world, job, call.user);
  });

  main.put('auth-driver/jobs/:uuid/accept-or-reject-unassigned', ({ world, user, params, body }) => {
    const job = world.jobs.find((one) => one.uuid === params['uuid']);
    // Asked again at this moment, since the list the driver saw may be out of date. Nothing is
    // awaited between this check and the assignment below, so its result still holds there.
    if (!job || !isOfferedTo(job, user)) refuse(409, 'This job is no longer available.');
    // A missing `acceptStatus` counts as a refusal. The job then remembers the driver in
    // `rejectedBy` and is otherwise unchanged.
    if (!body['acceptStatus']) {
      job.rejectedBy.push(user.uuid);
      return whole({ message: 'The job was declined.' });
    }
    // Driver and status are set before the event is recorded and the drivers are told, so both
    // work with the job as it now stands.
    job.driverUuid = user.uuid;
    job.status = 'assigned';
    record(backend, job, 'driverAssigned', { estimatedArrivalTime: job.scheduledTime });
    tellDrivers(backend, job, 6008);
    return whole({ message: 'The job is yours.' });
  });

  /** The price comes a moment later, by a frame. */
  function quote(job: Job): void {
    job.isPriceConfirmed = 0;
    backend.later(quoteTime, () => {
      // If the job was quoted twice within the waiting time, the first timer confirms it and the
      // second stops here, so only one frame goes out.
      if (job.isPriceConfirmed) return;
      job.isPriceConfirmed = 1;
      job.updated_at = utc();
      announce(backend, job, 'isPriceConfirmed');
    });
  }
}

/** The job that the path names, when the signed-in user has one of those parts in it. "any" takes in an offer, too. */
export function ownJob({ world, user, params }: Call, ...parts: Part[] | ['any']): Job {
  // An unknown job gives 404, somebody else's 403. The job returned is the stored one, so callers
  // change it directly.
  const job = world.jobs.find((one) => one.uuid === params['uuid']) ?? refuse(404, 'There is no such job.');
  const mayHave = parts.some((part) =>
    part === 'any'
      ? job.consumerUuid === user.uuid || isCrew(job, user) || isOfferedTo(job, user)
      : uuidOf(job, part) === user.uuid,
  );
  return mayHave ? job : refuse(403, 'This is the job of somebody else.');
}

interface ListOptions {
  /** what the answer holds beside the jobs */
  more?: (call: Call) => object;
  /** the highest stands on top; among equals, the newest job */
  rank?: (job: Job) => number;
}

/**
 * Event ids grow, so the job posted last ranks highest, and posting a job again lifts it. Jobs
 * with `offeredTo` set, or without such an event, rank 0 and stand below.
 */
const postedInApp = (job: Job): number =>
  job.offeredTo ? 0 : (job.events.findLast(({ name }) => name === 'jobPosted')?.id ?? 0);

/**
 * Falls back on the last change when neither end time is set.
 */
const endedAt = (job: Job): number => readUtc(job.completed_at ?? job.cancelled_at ?? job.updated_at);

function lists(main: ReturnType<typeof routes>): void {
  // Registers one list route: `isIn` picks the jobs for the user, `rank` orders them and `more`
  // adds fields to the answer.
  const page = (path: string, isIn: (job: Job, user: User) => boolean, { more, rank = () => 0 }: ListOptions = {}) =>
    main.get(path, (call) => {
      const { world, user, query } = call;
      // Sorting upwards and then reversing puts the newer job first among equals, because the sort
      // keeps their stored order. Jobs A, B, C with ranks 1, 2, 1 sort to A, C, B and come out as
      // B, C, A. Sorting downwards at once would give B, A, C.
      const all = world.jobs
        .filter((job) => isIn(job, user))
        .toSorted((a, b) => rank(a) - rank(b))
        .toReversed();
      // At least 1, so an empty list is page 1 of 1.
      const last = Math.max(1, Math.ceil(all.length / pageSize));
      // A page out of range is moved to the nearest one: with 25 jobs there are 3 pages, page 9
      // becomes 3 and page 0 becomes 1. Page 3 then shows the jobs from index 20 to 24.
      const current = Math.min(last, Math.max(1, number(query['page']) ?? 1));
      const shown = all.slice((current - 1) * pageSize, current * pageSize);
      return whole({
        data: shown.map((job) => jobView(world, job, user)),
        meta: { current_page: current, last_page: last, per_page: pageSize, total: all.length },
        ...more?.(call),
      });
    });
  // The status is spelled 'canceled' with one l, the time field `cancelled_at` with two.
  const isDone = (job: Job) => ['completed', 'canceled'].includes(job.status);

  // A finished job stays on the home list until it is rated.
  page('auth-consumer/jobs', (job, user) => {
    const isCurrent = !isDone(job) || (job.status === 'completed' && !job.review);
    return job.consumerUuid === user.uuid && isCurrent;
  });
  // A completed job without a review is in this list and on the home list at the same time.
  page('auth-consumer/jobs/archived', (job, user) => job.consumerUuid === user.uuid && isDone(job), { rank: endedAt });
  page('jobs-scheduled', (job, user) => isCrew(job, user) && isOpen(job.status));
  page('jobs-unassigned', isOfferedTo, { rank: postedInApp });
  // `earningsView` calls `driverOf`, so this list answers a user without a driver part with 403
  // and not with an empty page.
  page('auth-driver/jobs/history', (job, user) => job.driverUuid === user.uuid && isDone(job), {
    more: earningsView,
    rank: endedAt,
  });
}

/**
 * Upper and lower case and outer spaces don't matter: ' abc ' is looked up as 'ABC'. Codes in the
 * catalogue must therefore be in capitals.
 */
const couponOf = (code: unknown) =>
  coupons.find((one) => one.code === text(code).trim().toUpperCase()) ?? refuse(422, 'This coupon is not valid.');

function estimates(main: ReturnType<typeof routes>): void {
  for (const type of ['delivery', 'disposal'] as const) {
    main.post(`jobs/${type}/estimate`, ({ body }) => {
      const from = readPoint(text(body['startpoint'])) ?? refuse(422, 'The pick-up address has no position.');
      checkServed(body['stateId']);
      const station = nearestStation(from);
      // For a disposal the nearest station is the end, whatever the body names. With none in reach
      // the way runs from the start to itself and `waystation` is null; creating such a job is
      // refused in `stationOf`.
      const to = type === 'disposal' ? (station?.point ?? from) : readPoint(text(body['endpoint']));
      if (!to) refuse(422, 'The drop-off address has no position.');
      const is2HoursRange = !!body['is2HoursRange'];
      const { cost, miles } = jobPrice({
        subtype: text(body['subtype']),
        is2HoursRange,
        from,
        to,
        items: weights(body),
      });
      // An unknown coupon is ignored in an estimate, whereas `couponOf` refuses it when the job is
      // created.
      const coupon = coupons.find((one) => one.code === text(body['coupon']).trim().toUpperCase()) ?? null;
      const waystation = type === 'disposal' && station ? { uuid: station.uuid, name: station.name } : null;
      return { cost: discounted(cost, coupon), totalDistance: miles, waystation };
    });
  }
}

/**
 * A missing quantity counts as 1 and a missing weight as 0; a quantity of 0 that was sent stays 0.
 */
const weights = (body: Body) =>
  records(body['jobContentItems']).map((item) => ({
    quantity: number(item['quantity']) ?? 1,
    weight: number(item['weight']) ?? 0,
  }));

/**
 * Refuses only a state that is known and not active. A missing or unknown id passes.
 */
function checkServed(stateId: unknown): void {
  const state = states.find((one) => one.id === number(stateId));
  if (state && !state.isActive) refuse(422, `We do not work in ${state.name} yet.`);
}

/**
 * Worked out once, when the module loads. Each station's `placeId` must exist among the places,
 * since the result is used without a check.
 */
const stations = waystations.map((station) => {
  const place = placeById(station.placeId)!;
  return { ...station, place, point: pointOf(place) };
});

/**
 * Gives undefined when no station lies within reach; one at exactly that distance still counts.
 */
function nearestStation(from: Point) {
  return stations
    .filter(({ point }) => distance(from, point) <= stationReach)
    .toSorted((a, b) => distance(from, a.point) - distance(from, b.point))[0];
}

/**
 * A station named by uuid is taken at any distance, and an unknown uuid is refused, not replaced
 * by the nearest. The reach matters only when none is named.
 */
function stationOf(uuid: unknown, from: Point) {
  const station = uuid ? stations.find((one) => one.uuid === uuid) : nearestStation(from);
  return station ?? refuse(422, 'No way station takes this job.');
}

/**
 * Body fields that are copied into `details` as they came. A new field is lost unless it is listed
 * here, and one that the body leaves out stays absent.
 */
const keptDetails = [
  'description',
  'scheduledTimeNotes',
  'contactless',
  'mediaItemPaths',
  'isHazardous',
  'promotionReceiptAndBarcode',
  'consumerRoleInJob',
  'estimatedJobValue',
  'receiptImagePath',
  'receiptTypeId',
  'storeManagementUuid',
  'storeManagementCustom',
  'bagCount',
];

/**
 * Reads a request body into job fields and stores no job, so that creating and changing follow the
 * same rules. Any type other than 'disposal' is a delivery.
 */
function readJob(world: World, user: User, body: Body): Partial<Job> {
  const type = body['type'] === 'disposal' ? 'disposal' : 'delivery';
  // Only the beginning is matched, so seconds may follow: '2030-01-05 09:30' and '2030-01-05
  // 09:30:00' both pass.
  if (!/^\d{4}-\d\d-\d\d \d\d:\d\d/.test(text(body['scheduledTime'])))
    refuseFields({ scheduledTime: 'Choose a day and a time.' });
  const startpointAddress =
    addressOf(world, user, body, 'startpoint') ?? refuse(422, 'The pick-up address is missing.');
  checkServed(startpointAddress.stateId);
  const from = { lat: startpointAddress.latitude ?? 0, lng: startpointAddress.longitude ?? 0 };
  const station = type === 'disposal' ? stationOf(body['endpointUuid'], from) : null;
  // A disposal ends at its station, and an end address in the body is ignored. The state is fixed
  // to 4, Arizona, so a station elsewhere would need this changed.
  const endpointAddress = station
    ? newAddress(nextId(world), {
        businessName: station.name,
        lineOne: `${station.place.number} ${station.place.street}`,
        city: station.place.city,
        stateId: 4,
        zipcode: station.place.zipcode,
        latitude: station.point.lat,
        longitude: station.point.lng,
      })
    : (addressOf(world, user, body, 'endpoint') ?? refuse(422, 'The drop-off address is missing.'));
  const to = { lat: endpointAddress.latitude ?? 0, lng: endpointAddress.longitude ?? 0 };
  const [subtype, is2HoursRange] = [text(body['subtype']), !!body['is2HoursRange']];
  // An unknown store gives null and does not refuse the job.
  const store = jobCreation.storeManagements.find((one) => one.uuid === body['storeManagementUuid']) ?? null;
  // `cost` is the price before the coupon, which is stored beside it. Items keep their package
  // type only if `isSmall` holds for the subtype; otherwise it is set to null before `readItem`
  // sees it.
  return {
    type,
    subtype,
    is2HoursRange,
    scheduledTime: text(body['scheduledTime']),
    cost: jobPrice({ subtype, is2HoursRange, from, to, items: weights(body) }).cost,
    coupon: body['coupon'] ? couponOf(body['coupon']) : null,
    startpointAddress,
    endpointAddress,
    waystation: station && { uuid: station.uuid, name: station.name },
    items: records(body['jobContentItems']).map((item) =>
      readItem(world, isSmall(subtype) ? item : { ...item, packageTypeId: null }),
    ),
    details: {
      ...Object.fromEntries(keptDetails.filter((key) => key in body).map((key) => [key, body[key]])),
      storeManagement: store && { uuid: store.uuid, name: store.name },
      storeManagementName: store?.name ?? null,
    },
  };
}

function addressOf(world: World, user: User, body: Body, end: 'startpoint' | 'endpoint'): Address | undefined {
  const id = number(body[`${end}AddressId`]);
  // Searches only the user's own addresses, so the id of another user's finds nothing, and the
  // body's written-out address is not tried instead. The job gets the saved object itself, not a
  // copy.
  if (id) return user.addresses.find((one) => one.id === id);
  const given = body[`${end}Address`];
  return isRecord(given) ? newAddress(nextId(world), readAddress(given)) : undefined;
}

/** Items as the app reads them back: bag and materials as records, the photo under its other name. */
export function readItem(world: World, item: Body): JobItem {
  // Takes out the four fields that are stored in another form; what remains is kept as it came.
  const { item_image, packageTypeId, wasteBag, wasteMaterials, ...rest } = item;
  // The fields after `rest` win over the body, so the app can't send an item in as collected or
  // rejected. An id of 0 or none gets a new one.
  return {
    ...rest,
    id: number(item['id']) || nextId(world),
    type: wasteBag ? 'bag' : 'item',
    itemImage: text(item_image) || null,
    packageType: packageOf(packageTypeId),
    wasteBag: bagOf(wasteBag),
    wasteMaterials: materialsOf(wasteMaterials),
    isCollected: false,
    isRejected: false,
    isRejectedReason: '',
  };
}

export const bagOf = (id: unknown) => jobCreation.jobWasteBag.find((bag) => bag.id === number(id)) ?? null;

export const materialsOf = (ids: unknown) => {
  // Takes plain ids and records with an id, so materials can be sent back in the form in which
  // they were read: [1, { id: 2 }] gives 1 and 2. Anything but a list counts as empty.
  const wanted = Array.isArray(ids) ? ids.map((one) => number(isRecord(one) ? one['id'] : one)) : [];
  // Filtering the catalogue gives its order, not that of the request, and drops duplicates and
  // unknown ids.
  return jobCreation.materialTypes.filter((material) => wanted.includes(material.id));
};
