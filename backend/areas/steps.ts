/*
 * Takes a job from event to event up to its review. One call receives the named events: completion
 * can come from either side, the customer's events go through a table of handlers, and the
 * driver's must come in the order of `driverSteps`. The events stored on the job are also its
 * memory: `lastStep` and `lastIndex` read them back to tell what is stale, next or still awaited.
 * Services, items and the contactless close have calls of their own, which set what the steps
 * check later.
 */
import type { FastifyInstance } from 'fastify';
import { utc } from '../clock.ts';
import { addonCatalogue, packageOf } from '../data/catalogue.ts';
import type { Backend, Call } from '../http.ts';
import { number, records, refuse, routes, text, texts } from '../http.ts';
import { announce, driverSteps, lastStep, record, tellDrivers } from '../jobs/events.ts';
import { close } from '../jobs/fates.ts';
import { jobView } from '../jobs/view.ts';
import type { Job } from '../state.ts';
import { nextId, userByUuid } from '../state.ts';
import { bagOf, materialsOf, ownJob, readItem } from './jobs.ts';

/**
 * What a handler returns becomes the payload of the recorded event; returning nothing gives an
 * empty payload.
 */
type Step = (call: Call, job: Job) => Record<string, unknown> | void;

/** How long the driver gets to read that the services were refused. */
const readingTime = 5000;

/** The road of a job from the driver's first step to the review. */
export function steps(app: FastifyInstance, backend: Backend): void {
  const main = routes(app, backend, '/api/main/');

  const byConsumer: Record<string, Step> = {
    jobCanceled: (_call, job) => close(backend, job, 'canceled'),
    jobRescheduled: ({ body }, job) => {
      const scheduledTime = text(body['scheduledTime']);
      // Looks at the shape, not at whether the day exists. '2030-05-04 09:30' has 16 characters
      // and is filled up to 19 as '2030-05-04 09:30:00'; a time with seconds stays as it is.
      if (!/^\d{4}-\d\d-\d\d \d\d:\d\d/.test(scheduledTime)) refuse(422, 'Choose a day and a time.');
      job.scheduledTime = scheduledTime.padEnd(19, ':00');
      if (job.status === 'expired') job.status = 'unassigned';
      tellDrivers(backend, job, 6007);
    },
    itemsConfirmedFromConsumer: (_call, job) => {
      if (lastIndex(job, 'addonsRejected') >= 0) goOnWithoutDriver(job);
    },
    addonsRejected: (_call, job) => {
      // `||=` keeps an earlier refusal, and services that are already paid are not refused.
      for (const line of job.addons) line.rejectedByConsumer ||= line.afterPayment && !line.isPaid;
      goOnWithoutDriver(job);
    },
    addonsPaid: ({ body }) => ({ jobAddonIds: body['jobAddonIds'] }),
    reviewSubmitted: ({ world, body }, job) => {
      if (job.status !== 'completed') refuse(409, 'A job can be rated once it is completed.');
      const review = { rating: number(body['rating']), body: text(body['body']) };
      job.review = review;
      const driver = userByUuid(world, job.driverUuid)?.driver;
      driver?.reviews.push({ ...review, created_at: utc() });
      // Reviews without a rating drop out of the mean: 5, null and 4 give 9 / 2 = 4.5. With no
      // ratings at all the driver's stays as it was, so there is no division by zero.
      const ratings = driver?.reviews.flatMap((one) => one.rating ?? []) ?? [];
      if (driver && ratings.length) driver.rating = ratings.reduce((sum, one) => sum + one, 0) / ratings.length;
      return { review };
    },
  };

  main.post('jobs/:uuid/event', (call) => {
    const name = call.query['type'] ?? '';
    // Lets both sides in; the branches for one side call `ownJob` again with the role they allow.
    const job = ownJob(call, 'consumer', 'driver');
    const isConsumer = job.consumerUuid === call.user.uuid;
    if (driverSteps.includes(name)) refuseCanceled(job);
    if (name === 'jobCompleted') {
      // Comes before `complete`, so a completion sent twice neither asks for the PIN again nor
      // moves `completed_at`.
      if (isStale(job, name)) return jobView(call.world, job, call.user);
      complete(call, job, isConsumer);
      record(backend, job, name);
      return jobView(call.world, job, call.user);
    }
    const step = byConsumer[name];
    if (step) {
      ownJob(call, 'consumer');
      const payload = step(call, job) ?? {};
      // Recorded after the handler has run, so a refusal leaves no event of this name, and the
      // handler looks back at what came before it.
      record(backend, job, name, payload);
      return jobView(call.world, job, call.user);
    }
    if (!driverSteps.includes(name) || name === 'driverAssigned') refuse(422, `There is no step ${name}.`);
    ownJob(call, 'driver');
    if (isStale(job, name)) return jobView(call.world, job, call.user);
    job.status = 'live';
    record(backend, job, name, driverPayload(call));
    return jobView(call.world, job, call.user);
  });

  /** After a refusal the driver's phone only shows it and waits, so the collection is recorded here. */
  function goOnWithoutDriver(job: Job): void {
    // The state is read when the delay is over, not when it starts, since the job may have moved
    // on or been cancelled meanwhile.
    backend.later(readingTime, () => {
      const isWaiting = job.addons.some((line) => line.afterPayment && !line.isPaid && !line.rejectedByConsumer);
      const wasRefused = lastIndex(job, 'addonsRejected');
      const asked = lastIndex(job, 'itemsConfirmationFromDriver');
      // With the question at event 6 and the refusal at 8 this goes on; if the driver has asked
      // again at 9, the older refusal no longer counts. It also stops when nothing was asked,
      // where `asked` is -1.
      if (job.status !== 'live' || isWaiting || wasRefused < asked || asked < 0 || waitsForItems(job)) return;
      // Two delays can run for one job, one from the refusal and one from the confirmation. The
      // first to get here records the step, and the second then finds a later last step.
      if (lastStep(job) === driverSteps.indexOf('itemsConfirmationFromDriver')) {
        record(backend, job, 'driverItemsCollected');
      }
    });
  }

  contactless(backend, main);
  itemsAndAddons(backend, main);
}

const lastIndex = (job: Job, name: string): number => job.events.findLastIndex((event) => event.name === name);

function refuseCanceled(job: Job): void {
  if (job.status === 'canceled') refuse(409, 'This job was cancelled.');
}

/** True for a step that was done before, as when a phone sends it twice; a step out of turn is refused. */
function isStale(job: Job, name: string): boolean {
  // Both are places in `driverSteps`. With the last step at 4, a wanted 3 or 4 is stale and 5 is
  // next; 6 passes just for 'driverItemsCollected', and anything else is refused.
  const [last, wanted] = [lastStep(job), driverSteps.indexOf(name)];
  if (last >= wanted) return true;
  // The customer is only asked when the driver changed something.
  const isNext = wanted === last + 1 || (name === 'driverItemsCollected' && wanted === last + 2);
  if (!isNext) refuse(409, 'This is not the next step of the job.');
  return false;
}

function waitsForItems(job: Job): boolean {
  // A later event that starts with 'items', such as the customer's confirmation, ends the wait.
  // Until then one item is enough to keep it up: with items 1, 2 and 3 and changed items 1 and 2,
  // item 3 does.
  const last = job.events.findLast((event) => event.name.startsWith('items'));
  if (last?.name !== 'itemsConfirmationFromDriver') return false;
  const changed = last.payload['changedItems'] as number[];
  return job.items.some((item) => !item.isCollected || !changed.includes(item.id));
}

function driverPayload({ body }: Call): Record<string, unknown> {
  const position = { driverLat: body['driverLat'], driverLng: body['driverLng'] };
  const arrival = text(body['estimatedArrivalTime']);
  return {
    ...position,
    ...(arrival ? { estimatedArrivalTime: arrival.padEnd(19, ':00') } : {}),
    ...(body['payload'] === undefined ? {} : { changedItems: idsOf(body['payload']) }),
  };
}

/** The item ids come as JSON text inside the JSON. */
function idsOf(payload: unknown): number[] {
  try {
    const ids: unknown = JSON.parse(text(payload));
    return Array.isArray(ids) ? ids.flatMap((id) => number(id) ?? []) : [];
  } catch {
    return refuse(422, 'The list of items can not be read.');
  }
}

function complete({ body }: Call, job: Job, isConsumer: boolean): void {
  // The driver of a delivery must bring a signature or the right PIN. A customer who completes it
  // needs neither, nor does a driver whose contactless close was accepted, which is
  // `contactlessCloseId` 2.
  const needsProof = job.type === 'delivery' && !isConsumer && job.contactlessCloseId !== 2;
  const isSigned = !!text(body['jobCompleteJobConfirmationSign']);
  if (needsProof && !isSigned && number(body['pin']) !== job.pin) refuse(422, 'The PIN is wrong.');
  const proofs = texts(body['completionConfirmationMediaItemPaths']);
  // Photos from an earlier contactless request stay when the completion brings none.
  if (proofs.length) job.proofs = proofs;
  Object.assign(job, { status: 'completed', completed_at: utc() });
}

function contactless(backend: Backend, main: ReturnType<typeof routes>): void {
  main.post('auth-driver/jobs/:uuid/contactless-close-request', (call) => {
    const job = ownJob(call, 'driver');
    refuseCanceled(job);
    job.proofs = texts(call.body['completionConfirmationMediaItemPaths']);
    if (!job.proofs.length) refuse(422, 'A photo of the delivery is needed.');
    // 1 marks an open request; the answer turns it into 2, which lifts the proof in `complete`, or
    // 3, which leaves it in force.
    job.contactlessCloseId = 1;
    record(backend, job, 'contactlessCloseJobRequest');
  });
  main.post('auth-consumer/jobs/:uuid/contactless-close-response', (call) => {
    const job = ownJob(call, 'consumer');
    refuseCanceled(job);
    const contactlessCloseId = number(call.body['contactlessCloseId']);
    if (contactlessCloseId !== 2 && contactlessCloseId !== 3) refuse(422, 'Accept or reject the request.');
    job.contactlessCloseId = contactlessCloseId;
    announce(backend, job, 'contactlessCloseResponse', { contactlessCloseId });
  });
}

function itemsAndAddons(backend: Backend, main: ReturnType<typeof routes>): void {
  main.post('auth-driver/jobs/:uuid/addons', (call) => {
    const job = ownJob(call, 'driver');
    for (const { addonId, quantity } of records(call.request.body)) {
      const addon =
        addonCatalogue.find((one) => one.id === number(addonId)) ?? refuse(422, 'There is no such service.');
      const count = number(quantity) ?? 1;
      // Unpaid and marked `afterPayment`, such a line holds back `goOnWithoutDriver` until it is
      // paid or refused. At a price of 20 and a quantity of 3 the total is 60.
      job.addons.push({
        id: nextId(call.world),
        jobAddonId: addon.id,
        name: addon.name,
        type: addon.type,
        quantity: count,
        price: addon.price,
        total: addon.price * count,
        isPaid: false,
        rejectedByConsumer: false,
        afterPayment: true,
      });
    }
    record(backend, job, 'addonsAdded');
  });

  main.post('auth-driver/jobs/:uuid/items-by-driver', (call) => {
    const job = ownJob(call, 'driver');
    // The four named fields are taken out because they need a lookup or a conversion; the rest
    // lands in `seen` and is copied onto the item, with the two flags made true or false.
    for (const { itemId, packageTypeIdFromDriver, wasteBagFromDriver, wasteMaterialsFromDriver, ...seen } of records(
      call.request.body,
    )) {
      let item = job.items.find((one) => one.id === number(itemId));
      if (!item) {
        item = readItem(call.world, { name: seen['nameFromDriver'], quantity: null });
        if (wasteBagFromDriver) item['type'] = 'bag';
        job.items.push(item);
      }
      Object.assign(item, seen, {
        isCollected: !!seen['isCollected'],
        isRejected: !!seen['isRejected'],
        packageTypeFromDriver: packageOf(packageTypeIdFromDriver),
        wasteBagFromDriver: bagOf(wasteBagFromDriver),
        wasteMaterialsFromDriver: materialsOf(wasteMaterialsFromDriver),
      });
    }
  });
}
