import { utc } from '../clock.ts';
import type { Backend } from '../http.ts';
import type { Job, JobEvent, JobStatus, User, World } from '../state.ts';
import { nextId, userByUuid } from '../state.ts';
import { addressView, publicDriver } from '../views.ts';
import { jobEarnings } from './price.ts';

/** Adds a step to the job's history. */
export function addEvent(
  world: World,
  job: Job,
  name: string,
  payload: Record<string, unknown> = {},
  at = utc(),
): JobEvent {
  const driver = userByUuid(world, job.driverUuid);
  const event = {
    id: nextId(world),
    name,
    created_at: at,
    payload: {
      driver: driver && publicDriver(driver),
      driverName: driver && `${driver.firstName} ${driver.lastName}`,
      startpointAddress: addressView(job.startpointAddress),
      endpointAddress: addressView(job.endpointAddress),
      scheduledTime: job.scheduledTime,
      scheduledTimeNotes: job.details['scheduledTimeNotes'] ?? '',
      consumerStartpointTimePreference: job.scheduledTime,
      consumerEndpointTimePreference: job.scheduledTime,
      earnings: jobEarnings(job),
      ...payload,
    },
  };
  job.events.push(event);
  job.updated_at = at;
  return event;
}

/** Frames that mean something to one side only; the other side's app would act on them as well. */
const oneSided: Record<string, 'consumerUuid' | 'driverUuid'> = {
  isPriceConfirmed: 'consumerUuid',
  addonsAdded: 'consumerUuid',
  contactlessCloseJobRequest: 'consumerUuid',
  contactlessCloseResponse: 'driverUuid',
};

/** Tells the parties of a job about a step. */
export function announce(backend: Backend, job: Job, eventName: string, more: Record<string, unknown> = {}): void {
  const data = { type: 6200, eventName, jobUuid: job.uuid, isPriceConfirmed: job.isPriceConfirmed, ...more };
  const only = oneSided[eventName];
  for (const uuid of only ? [job[only]] : [job.consumerUuid, job.driverUuid]) {
    const user = userByUuid(backend.world, uuid);
    if (user) backend.stream.push(user.channelId, data);
  }
}

export function record(backend: Backend, job: Job, name: string, payload: Record<string, unknown> = {}): JobEvent {
  const event = addEvent(backend.world, job, name, payload);
  announce(backend, job, name);
  return event;
}

const isInReach = (job: Job, user: User): boolean =>
  !!user.driver?.isVerified && (job.offeredTo?.includes(user.uuid) ?? true);

export const isOfferedTo = (job: Job, user: User): boolean =>
  job.status === 'unassigned' &&
  job.isPriceConfirmed === 1 &&
  job.consumerUuid !== user.uuid &&
  isInReach(job, user) &&
  !job.rejectedBy.includes(user.uuid);

/** Lets drivers know that the list of open jobs has grown (6007) or shrunk (6008). */
export function tellDrivers(backend: Backend, job: Job, type: 6007 | 6008): void {
  for (const user of backend.world.users) {
    const isConcerned = type === 6007 ? isOfferedTo(job, user) : isInReach(job, user) && user.uuid !== job.driverUuid;
    if (isConcerned) backend.stream.push(user.channelId, { type, jobUuid: job.uuid });
  }
}

/** A driver's steps in their order. */
export const driverSteps = [
  'driverAssigned',
  'driverStartedJob',
  'driverArrivedAtStartpoint',
  'itemsConfirmationFromDriver',
  'driverItemsCollected',
  'driverInTransit',
  'driverArrivedAtEndpoint',
  'jobCompleted',
];

/** Index of the last step that was done; a driver who gave the job back leaves none. */
export function lastStep(job: Job): number {
  const since = job.events.findLastIndex((event) => event.name === 'driverAssigned');
  return since < 0 ? -1 : Math.max(...job.events.slice(since).map((event) => driverSteps.indexOf(event.name)));
}

export const isOpen = (status: JobStatus): boolean => ['draft', 'unassigned', 'assigned', 'live'].includes(status);
