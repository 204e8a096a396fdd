/*
 * Turns one raw event of a job into an object ready for display. The constructor sorts the event
 * into a kind by its name, reads its time as UTC and passes the payload through `readPayload`,
 * which builds users and addresses and adds formatted texts beside the raw times. Two flags start
 * at defaults and are left for the job to set, since they depend on the other events.
 */
import { format } from 'date-fns';
import { Address } from './address';
import { formatTimeWindow, formatUtc, readUtc } from './dates';
import type { Json } from './json';
import { User } from './user';

export type JobEventKind = 'normal' | 'edit' | 'message' | 'error';

/** The events that a job keeps when it is built. */
export const timelineEventNames: readonly string[] = [
  'driverAssigned',
  'driverStartedJob',
  'driverArrivedAtStartpoint',
  'driverItemsCollected',
  'driverInTransit',
  'driverArrivedAtEndpoint',
  'jobCompleted',
  'reviewSubmitted',
  'jobPosted',
  'jobRescheduled',
  'addonsRejected',
  'driverUnassigned',
  'message',
  'itemsConfirmedFromConsumer',
  'itemsRejectedFromConsumer',
  'itemsConfirmationFromDriver',
  'driverTips',
  'jobEdited',
  'addonsPaid',
  'addonsAdded',
  'jobExpired',
];

const kinds: Partial<Record<string, JobEventKind>> = {
  error: 'error',
  message: 'message',
  jobEdited: 'edit',
  jobRescheduled: 'edit',
  driverUpdatedEta: 'edit',
};

export class JobEvent {
  id: number;
  name: string;
  type: JobEventKind;
  created_at: string;
  createdAtMoment: Date | null;
  payload: Json;
  /** Set by the job: false for the newest normal event and all that is newer. */
  resolved = false;
  /** Set by the job: false for a reschedule that something newer replaced. */
  valid = true;

  constructor(json: Json) {
    this.id = Number(json['id']);
    this.name = json['name'];
    // The own-key check keeps a name such as "toString" from finding what the table inherits from
    // `Object.prototype`; names not in the table are normal events.
    this.type = (Object.hasOwn(kinds, this.name) && kinds[this.name]) || 'normal';
    this.created_at = json['created_at'];
    this.createdAtMoment = readUtc(this.created_at);
    this.payload = readPayload(json['payload']);
  }

  get timestamp(): string {
    return this.createdAtMoment ? format(this.createdAtMoment, 'h:mm a') : '--:--';
  }
}

function readPayload(json: Json | null | undefined): Json {
  // A shallow copy, so replacing keys below leaves the caller's JSON as it was; spreading null or
  // undefined gives an empty payload.
  const payload: Json = { ...json };
  for (const key of ['driver', 'unassignedDriver'].filter((key) => payload[key])) {
    payload[key] = new User(payload[key]);
  }
  for (const key of ['startpointAddress', 'endpointAddress'].filter((key) => payload[key])) {
    payload[key] = new Address(payload[key]);
  }
  // The text goes under a new key ending in "Formatted" and the raw time stays. No length is
  // passed, so the window is four hours: 16:00 UTC reads 9:00 am - 1:00 pm at UTC-7.
  for (const key of ['consumerStartpointTimePreference', 'consumerEndpointTimePreference']) {
    if (payload[key]) {
      payload[`${key}Formatted`] = formatTimeWindow(payload[key]);
    }
  }
  if (payload['scheduledTime']) {
    payload['scheduledTimeFormatted'] = formatUtc(payload['scheduledTime'], 'MMMM d, yyyy, h:mm a');
  }
  if (payload['estimatedArrivalTime']) {
    payload['estimatedArrivalTimeFormatted'] = formatUtc(payload['estimatedArrivalTime'], 'h:mm a, d MMMM yyyy');
  }
  return payload;
}
