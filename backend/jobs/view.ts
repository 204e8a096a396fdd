/*
 * Builds the answer that describes a job to one viewer. People are looked up in the world by the
 * uuids on the job, amounts come from the price functions, and the rest is copied from the job.
 * The viewer matters in two places: the PIN goes to the consumer alone, and messages go to those
 * who take part in their conversation.
 */
import type { Job, JobEvent, User, World } from '../state.ts';
import { jobStatuses, userByUuid } from '../state.ts';
import { addressView, publicDriver, publicView } from '../views.ts';
import { chatsOf } from './parts.ts';
import { jobEarnings, jobTotal } from './price.ts';

const typeNames = { delivery: 'Delivery', disposal: 'Disposal' };

/** A job as one of its parties sees it. */
export function jobView(world: World, job: Job, viewer: User) {
  const consumer = userByUuid(world, job.consumerUuid);
  const driver = userByUuid(world, job.driverUuid);
  const helper = userByUuid(world, job.helperUuid);
  // Depends on the viewer's present part in the job: a driver who is taken off it loses the job's
  // messages with the next view.
  const chats = chatsOf(job, viewer);
  const isConsumer = job.consumerUuid === viewer.uuid;
  // Serves as the contact at both ends of the job; the name is empty when the consumer is not
  // found.
  const contact = { name: consumer ? `${consumer.firstName} ${consumer.lastName}` : '' };
  // Order matters here: a detail may replace the two defaults before it, but not the fields that
  // follow, such as uuid or status.
  return {
    contactless: false,
    mediaItemPaths: [],
    ...job.details,
    uuid: job.uuid,
    type: { value: job.type, name: typeNames[job.type] },
    subtype: { name: job.subtype },
    status: { id: jobStatuses[job.status], name: job.status },
    isPriceConfirmed: job.isPriceConfirmed,
    is2HoursRange: job.is2HoursRange,
    scheduledTime: job.scheduledTime,
    contactlessCloseId: job.contactlessCloseId,
    completionConfirmationMediaItemPaths: job.proofs,
    created_at: job.created_at,
    updated_at: job.updated_at,
    completed_at: job.completed_at,
    cancelled_at: job.cancelled_at,
    consumerUuid: job.consumerUuid,
    consumer: consumer && partyView(consumer),
    driverUuid: job.driverUuid,
    driver: driver ? publicDriver(driver) : null,
    helpers: helper ? [publicView(helper)] : null,
    startpointAddressId: job.startpointAddress.id,
    startpointAddress: addressView(job.startpointAddress),
    endpointAddressId: job.endpointAddress?.id ?? null,
    endpointAddress: addressView(job.endpointAddress),
    waystation: job.waystation && {
      ...job.waystation,
      requirements: [{ name: 'Closed shoes' }, { name: 'Safety vest' }],
    },
    jobData: {
      subtype: job.subtype,
      contact: { startpoint: contact, endpoint: contact },
      contactlessReasons: [],
      // The PIN proves that the driver met the consumer, so drivers have to ask for it.
      ...(isConsumer ? { pin: job.pin } : {}),
    },
    jobContentItems: job.items,
    addons: job.addons.map((line) => line.name),
    paymentDetails: {
      total: jobTotal(job),
      jobCost: job.cost,
      coupon: job.coupon,
      tips: job.tips || null,
      jobPaidStatusId: job.isPaid ? 2 : 0,
      // Nothing is owed for a cancelled job.
      jobPaidStatus: job.status === 'canceled' ? 'Paid' : job.paidStatus,
      jobAddons: job.addons,
    },
    earnings: jobEarnings(job),
    review: job.review,
    jobEvents: job.events.filter((event) => isFor(event, chats)),
  };
}

/**
 * The phone key is left out altogether unless the consumer's settings disclose it, whoever the
 * viewer is.
 */
function partyView(consumer: User) {
  const phone = consumer.settings['disclosePhoneNumber'] ? { phone: consumer.phone } : {};
  return { ...publicView(consumer), ...phone };
}

/**
 * Steps pass for all viewers. A helper has chats 4 and 5, so a message of chat 1 is dropped from
 * that view.
 */
const isFor = (event: JobEvent, chats: number[]): boolean =>
  event.name !== 'message' || chats.includes(event.payload['chatId'] as number);
