/*
 * Visits to the detail page of a past job, seen by the customer or the driver. Steps, where given,
 * open the tip picker, a photo or the full map.
 */
import { jobUuid } from '../../../backend/state.ts';
import { chooseTip } from '../../steps/charging.ts';
import type { Step, Visit } from '../visit.ts';

const people = { consumer: 'regular', driver: 'earner' };

/**
 * The role picks the person and a part of the address: "driver" gives earner and
 * history_detail/driver/ followed by the job's uuid.
 */
const detail = (role: 'consumer' | 'driver', job: string, name: string, steps?: Step): Visit => ({
  who: { name: people[role], role },
  address: `history_detail/${role}/${jobUuid(job)}`,
  name,
  steps,
});

export const visits: Visit[] = [
  detail('consumer', 'past-long', 'customer'),
  detail('driver', 'past-tipped', 'driver'),
  detail('consumer', 'past-canceled', 'canceled'),
  detail('consumer', 'past-faceless', 'tip picker', (phone) => phone.tap('PLEASE SELECT A TIP')),
  detail('consumer', 'past-faceless', 'typed tip', (phone) => chooseTip(phone, 'ENTER')),
  detail('consumer', 'past-long', 'photo', (phone) => phone.tap('View the photo')),
  detail('driver', 'past-tipped', 'full map', (phone) => phone.tap('Full screen')),
];
