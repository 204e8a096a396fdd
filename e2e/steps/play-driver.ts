import { utc } from '../../backend/clock.ts';
import { driverSteps } from '../../backend/jobs/events.ts';
import { jobUuid } from '../../backend/state.ts';
import type { BackEnd } from '../back-end.ts';
import { callsOf } from '../calls.ts';

interface DriverJob {
  jobContentItems: { id: number }[];
  jobEvents: { name: string }[];
}

interface ItemChanges {
  /** places in the job's list of items */
  reject?: number[];
  /** an item by its name, or a bag by the id of its type */
  add?: (string | { bag: number })[];
}

/** The road when the customer isn't asked about the items. */
const road = driverSteps.filter((name) => name !== 'itemsConfirmationFromDriver');
const photo = '/media/get/door.png';

/** A driver without a phone: signs in and makes the calls of the driver's screens for one seeded job. */
export async function playDriver(backEnd: BackEnd, jobName: string, driverName = 'hauler') {
  const uuid = jobUuid(jobName);
  const call = await callsOf(backEnd, driverName);

  // Not the timeline's path, so that rules and counts meant for the customer's phone don't meet these calls.
  const job = () => call<DriverJob>('GET', `main/jobs/${uuid}`);
  const asDriver = (path: string, body: unknown) => call('POST', `main/auth-driver/jobs/${uuid}/${path}`, body);
  const post = (name: string, body = {}) =>
    call('POST', `main/jobs/${uuid}/event?type=${name}`, { driverLat: 33.48, driverLng: -112.07, ...body });
  const take = () => call('PUT', `main/auth-driver/jobs/${uuid}/accept-or-reject-unassigned`, { acceptStatus: true });

  async function handOver(step: string, { reject = [], add = [] }: ItemChanges): Promise<void> {
    const ids = (await job()).jobContentItems.map(({ id }) => id);
    const refused = { isRejected: true, isRejectedReason: 'It is broken', itemImageFromDriver: photo };
    await asDriver('items-by-driver', [
      ...ids.map((itemId, place) => ({ itemId, ...(reject.includes(place) ? refused : { isCollected: true }) })),
      ...add.map((one) => ({
        isCollected: true,
        quantityFromDriver: 1,
        weightFromDriver: 20,
        ...(typeof one === 'string' ? { nameFromDriver: one } : { wasteBagFromDriver: one.bag }),
      })),
    ]);
    await post(step, { payload: JSON.stringify(ids) });
  }

  /** Does the next step and tells its name. */
  async function next(): Promise<string> {
    const names = (await job()).jobEvents.map(({ name }) => name);
    const last = names.findLast((name) => road.includes(name) || name === 'driverUnassigned');
    const step = road[road.indexOf(last ?? '') + 1];
    if (!step) throw new Error(`${jobName} has no further step.`);
    if (step === 'driverAssigned') await take();
    else if (step === 'driverItemsCollected' && !names.includes('itemsConfirmationFromDriver'))
      await handOver(step, {});
    else if (step === 'driverInTransit') await post(step, { estimatedArrivalTime: utc(backEnd.now + 20 * 60_000) });
    else if (step === 'jobCompleted') await post(step, { jobCompleteJobConfirmationSign: photo });
    else await post(step);
    return step;
  }

  return {
    take,
    next,
    async goOnTo(step: string): Promise<void> {
      while ((await next()) !== step);
    },
    /** At the pick-up: collects all that isn't rejected, and asks the customer. */
    changeItems: (changes: ItemChanges = {}) => handOver('itemsConfirmationFromDriver', changes),
    addService: (addonId = 1) => asDriver('addons', [{ addonId, quantity: 1 }]),
    askContactless: () => asDriver('contactless-close-request', { completionConfirmationMediaItemPaths: [photo] }),
    write: (message: string, chatId = 1) => call('POST', `main/message/job/${uuid}`, { chatId, message }),
  };
}
