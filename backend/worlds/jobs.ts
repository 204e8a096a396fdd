import type { Job, User, World } from '../state.ts';
import { newUuid, utc } from '../state.ts';
import { addressAt } from './people.ts';

export function addJob(world: World, given: { consumer: User; driver?: User }): Job {
  const now = utc();
  const job: Job = {
    uuid: newUuid(),
    type: 'delivery',
    subtype: 'retail',
    status: given.driver ? 'assigned' : 'unassigned',
    isPriceConfirmed: 1,
    consumerUuid: given.consumer.uuid,
    driverUuid: given.driver?.uuid ?? null,
    rejectedBy: [],
    pin: 12345,
    events: [],
    items: [],
    addons: [],
    cost: 80,
    coupon: null,
    isPaid: false,
    tips: 0,
    review: null,
    contactlessCloseId: 0,
    startpointAddress: addressAt(world, world.jobs.length * 11),
    endpointAddress: given.consumer.addresses[0] ?? null,
    created_at: now,
    updated_at: now,
    completed_at: null,
    cancelled_at: null,
    details: {},
  };
  world.jobs.push(job);
  return job;
}
