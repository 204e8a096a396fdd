import type { ItemView, Job, JobEvent, JobItem } from '../../models';
import { openLines } from '../money/job-money';

const hiddenFromBoth = [
  'itemsConfirmedFromConsumer',
  'itemsRejectedFromConsumer',
  'driverTips',
  'jobEdited',
  'message',
  'addonsPaid',
  'addonsAdded',
  'contactlessCloseJobRequest',
  'contactlessCloseJobResponse',
  'jobExpired',
];
const hiddenFromConsumer = new Set([...hiddenFromBoth, 'itemsConfirmationFromDriver', 'addonsRejected']);
const hiddenFromDriver = new Set([...hiddenFromBoth, 'jobPosted']);

function newestFirst(events: readonly JobEvent[], hidden: ReadonlySet<string>): JobEvent[] {
  return events.filter((event) => !hidden.has(event.name)).sort((one, other) => other.id - one.id);
}

export function consumerEvents(events: readonly JobEvent[]): JobEvent[] {
  return newestFirst(events, hiddenFromConsumer);
}

export function driverEvents(events: readonly JobEvent[]): JobEvent[] {
  return newestFirst(events, hiddenFromDriver);
}

/**
 * The steps of the driver's timeline, newest first. Services can be rejected before the items are reported, or after
 * the driver has gone on: that is a step only while the driver waits for the customer.
 */
export function driverSteps(events: readonly JobEvent[]): JobEvent[] {
  const steps = driverEvents(events).filter(({ name }) => name !== 'jobRescheduled');
  const stepBefore = (index: number) => steps.slice(index).find(({ name }) => name !== 'addonsRejected')?.name;
  return steps.filter(
    ({ name }, index) => name !== 'addonsRejected' || stepBefore(index) === 'itemsConfirmationFromDriver',
  );
}

const aboutExtraServices = new Set(['addonsAdded', 'addonsPaid', 'addonsRejected']);

/** The event that tells how the items stand: chat, edits and extra services in between hide nothing. */
export function newestItemsEvent(job: Job): JobEvent | undefined {
  return job.jobEvents.find(({ type, name }) => type === 'normal' && !aboutExtraServices.has(name));
}

/** The ids of the items that the job held before the driver changed them; nothing unless that is how it stands. */
export function changedItemIds(job: Job): Set<number> | undefined {
  const changedItems = newestItemsEvent(job)?.payload['changedItems'];
  return changedItems ? new Set([changedItems].flat().map(Number)) : undefined;
}

/** A job that was called off, or has lost its driver, asks its consumer for nothing. */
export function asksConsumer(job: Job): boolean {
  return !isCalledOff(job) && job.status?.name !== 'unassigned';
}

/** What the consumer still has to settle before the driver goes on: changed items, added extra services, or nothing. */
export function awaitedFromConsumer(job: Job): 'witeItems' | 'addons' | false {
  if (!asksConsumer(job)) return false;
  const changed = changedItemIds(job);
  if (changed && job.jobContentItems.some((item) => !item.isCollected || !changed.has(item.id))) return 'witeItems';
  return openLines(job).lines.some((line) => line.afterPayment) && 'addons';
}

export function isCalledOff(job: Job): boolean {
  return job.status?.name === 'canceled' || job.status?.name === 'expired';
}

/** Neither completed nor cancelled nor expired. */
export function isOpenJob(job: Job): boolean {
  return (job.status?.id ?? 0) < 5;
}

/** The driver has asked to close the job by a photo, and the job is still open. */
export function waitsForContactless(job: Job): boolean {
  return Number(job.contactlessCloseId) === 1 && isOpenJob(job);
}

export function itemView(item: JobItem): ItemView {
  return {
    itemImage: item.itemImageFromDriver || item.itemImage,
    imgBase64: null,
    name: item.nameFromDriver || item.name,
    type: item.type,
    isFragile: item.isFragile,
    isRejectedReason: item.isRejectedReason,
    quantity: item.quantityFromDriver || item.quantity,
    weight: item.weightFromDriver || item.weight,
    length: item.lengthFromDriver || item.length,
    height: item.heightFromDriver || item.height,
    width: item.widthFromDriver || item.width,
    wasteBag: item.wasteBagFromDriver || item.wasteBag,
    wasteMaterials: item.wasteMaterialsFromDriver?.length ? item.wasteMaterialsFromDriver : item.wasteMaterials,
  };
}
