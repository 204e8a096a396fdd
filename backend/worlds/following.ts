// Customers who have paid and now follow their jobs, and the driver who does them.
import { dateIn } from '../clock.ts';
import { added, bagOfDebris, boxes, fridge, itemOf, lamp, rejected, sofa } from '../seeding/items.ts';
import { addJob, type SeededJob } from '../seeding/jobs.ts';
import { addPerson } from '../seeding/people.ts';
import type { World } from '../state.ts';

/**
 * The driver's name is repeated as plain text in followerJobs, and the jobs in checkout.ts use
 * this driver as well.
 */
export function people(world: World): void {
  addPerson(world, 'hauler', 'driver of the jobs of follower, pickup and doorstep', {
    firstName: 'Hank',
    lastName: 'Moreno',
    gender: 'male',
    driver: {},
  });
  addPerson(world, 'follower', 'customer with a job in every state, on two pages', {
    firstName: 'Fiona',
    lastName: 'Adler',
  });
  addPerson(world, 'pickup', 'customer for whom the driver waits at two pick-ups', {
    firstName: 'Pat',
    lastName: 'Ito',
  });
  addPerson(world, 'doorstep', 'customer who is asked to let the driver close a job without contact', {
    firstName: 'Dora',
    lastName: 'Quinn',
  });
}

// Oldest first: the lists show the last one on top.
export function jobs(world: World): void {
  // Comes before the other jobs so that the follower's are the oldest of this module.
  followerJobs(world);

  // At this step the driver has changed something at the pick-up and the customer has yet to
  // agree.
  const atPickup = { consumer: 'pickup', driver: 'hauler', inDays: 0, step: 'itemsConfirmationFromDriver' };
  // The added bag is an entry of its own beside the two booked ones, so that the customer can see
  // what is new: 2 + 1 instead of 3.
  addJob(world, 'pickup-bags', 'the driver has added a bag and a service', {
    ...atPickup,
    subtype: 'waste',
    items: [bagOfDebris(2), added(bagOfDebris(1))],
    services: [{ name: 'Sweep up', state: 'open' }],
  });
  // Puts the three outcomes for an item side by side; the rejected one carries the reason that is
  // shown for it.
  addJob(world, 'pickup-items', 'one item collected, one rejected, one added', {
    ...atPickup,
    subtype: 'as_is',
    items: [sofa, rejected(lamp, 'The shade is broken'), added(boxes)],
  });

  addJob(world, 'doorstep-later', 'assigned for tomorrow; nothing waits', { consumer: 'doorstep', driver: 'hauler' });
  // The request hangs on contactlessCloseId together with the arrival at the endpoint;
  // 'doorstep-later' has neither and serves as the contrast.
  addJob(world, 'doorstep-asked', 'a contactless request waits', {
    consumer: 'doorstep',
    driver: 'hauler',
    inDays: 0,
    step: 'driverArrivedAtEndpoint',
    items: [fridge],
    contactlessCloseId: 1,
    proofs: ['/media/get/door.png'],
  });
}

/**
 * Runs from the furthest advanced job to the one without a price request, so the least advanced
 * ends on top of the list. Eighteen jobs are added; the label of 'follower' promises two pages, so
 * keep that in mind when removing some.
 */
function followerJobs(world: World): void {
  // Prefixes the name, so 'free' becomes 'follower-free'. The type leaves consumer out, because a
  // value in the job would win over the one set before the spread.
  const add = (name: string, shows: string, job: Omit<SeededJob, 'consumer'>) =>
    addJob(world, `follower-${name}`, shows, { consumer: 'follower', ...job });
  const done = { driver: 'hauler', step: 'jobCompleted', inDays: -1 };
  const today = { driver: 'hauler', inDays: 0 };
  // Must match the first and last name of 'hauler' above, since the events store the text and not
  // a reference.
  const driverName = 'Hank Moreno';

  add('reviewed', 'rated, and so off the list', { ...done, review: { rating: 4, body: 'Friendly and careful.' } });
  // A cost of 0 is a real price and must not be taken for a missing one.
  add('free', 'completed, with a total of 0', { ...done, subtype: 'donation', cost: 0 });
  add('tipped', 'completed and tipped', { ...done, subtype: 'as_is', cost: 60, tips: 7.5 });
  // The total of 80 is the cost of 55 plus 25 for the paid service; the refused one is left out.
  add('completed', 'completed for $80, one service paid and one refused', {
    ...done,
    cost: 55,
    items: [sofa, lamp],
    services: [
      { name: 'Carry upstairs', state: 'paid' },
      { name: 'Assembly', state: 'rejected' },
    ],
  });
  add('at-dropoff', 'the driver is at the door', { ...today, step: 'driverArrivedAtEndpoint', items: [fridge] });
  add('in-transit', 'on its way to a way station', { ...today, step: 'driverInTransit', subtype: 'waste' });
  // The coffee table is built with itemOf and no image, which makes it the item without a photo.
  add('collected', 'three items collected, one without a photo', {
    ...today,
    step: 'driverItemsCollected',
    subtype: 'as_is',
    items: [sofa, itemOf('Coffee table', { weight: 35 }), lamp],
  });
  add('at-pickup', 'the driver has come for the bags', {
    ...today,
    step: 'driverArrivedAtStartpoint',
    subtype: 'waste',
    items: [bagOfDebris(3)],
  });
  add('started', 'the driver is on his way', { ...today, step: 'driverStartedJob', items: [fridge] });
  add('assigned', 'assigned for tomorrow', { driver: 'hauler', subtype: 'as_is', items: [sofa, lamp] });
  // No driver is set, so the job is free again; the pair of events is the sole trace of the one
  // who had it.
  add('given-back', 'its driver was taken off', {
    events: [
      ['driverAssigned', { driverName }],
      ['driverUnassigned', { driverName }],
    ],
  });
  add('rescheduled', 'moved to another day', { subtype: 'waste', inDays: 3, events: ['jobRescheduled'] });
  // The zero timestamp is not a valid date, so code that formats or sorts by the time has to cope
  // with it.
  add('untimed', 'expired, without a time', { scheduledTime: '0000-00-00 00:00:00', ends: 'expired' });
  add('expired', 'expired yesterday evening', { subtype: 'as_is', inDays: -1, at: '18:00', ends: 'expired' });
  // 01:00 in UTC is still the evening before in American time zones: at UTC-7 it is 18:00 on the
  // previous day. Code that takes the date straight from the text would show the wrong day.
  add('posted', 'on offer, for an evening that is the next day in UTC', {
    subtype: 'as_is',
    scheduledTime: `${dateIn(3)} 01:00:00`,
    items: [sofa, lamp],
  });
  // From here on nothing has been paid, so the last three jobs have no driver.
  add('priced', 'priced, not yet paid', { step: 'priced', inDays: 2, items: [fridge] });
  add('quoting', 'waits for its price', { step: 'quoting', subtype: 'waste', inDays: 2 });
  add('unquoted', 'no price was asked for yet', { step: 'unquoted', subtype: 'used_small', items: [lamp] });
}
