// The customer and the driver to begin with, and the people around them.
import { trailers } from '../data/catalogue.ts';
import { bagOfDebris, boxes, fridge, lamp, sofa } from '../seeding/items.ts';
import { addJob } from '../seeding/jobs.ts';
import { addPayout } from '../seeding/payouts.ts';
import { addPerson } from '../seeding/people.ts';
import type { World } from '../state.ts';

export function people(world: World): void {
  addPerson(world, 'customer', 'customer with jobs: opens the customer home', {
    firstName: 'Carla',
    lastName: 'Reyes',
    inReadme: true,
  });
  // The label's one job is 'sofa': 'rated' and 'delivered' are completed and so no longer active.
  // Another open job for this driver would make the label wrong.
  addPerson(world, 'driver', 'approved driver with one job: opens the driver jobs', {
    firstName: 'Dan',
    lastName: 'Whitaker',
    gender: 'male',
    driver: {},
    vehicle: { hasTrailer: true, trailers: [trailers[0]!] },
    inReadme: true,
  });
  // The counts must fit the jobs below: 'both-posted' and 'both-draft' as a customer, and
  // 'both-in-transit', 'both-tomorrow' and 'both-debris' as a driver.
  addPerson(world, 'both', 'customer with 2 jobs and driver with 3: the customer home wins', {
    firstName: 'Bea',
    lastName: 'Lindqvist',
    driver: {},
    inReadme: true,
  });
  addPerson(world, 'neighbour', 'another customer, whose jobs the drivers have', {
    firstName: 'Noah',
    lastName: 'Okafor',
    gender: 'male',
  });
  // The empty list has to be written out, since the people above leave addresses out and are not
  // described as lacking one.
  addPerson(world, 'new', 'customer without jobs or address: opens the start menu', {
    firstName: 'Nina',
    lastName: 'Park',
    addresses: [],
    inReadme: true,
  });
}

// Oldest first: the lists show the last one on top.
export function jobs(world: World): void {
  // The job is kept because the payout below takes the job itself, not its name.
  const rated = addJob(world, 'rated', 'finished, tipped and rated, with a photo of the delivery', {
    consumer: 'customer',
    driver: 'driver',
    step: 'jobCompleted',
    inDays: -20,
    items: [fridge],
    tips: 12,
    review: { rating: 5, body: 'Careful and on time.' },
    proofs: ['/media/get/door.png'],
  });
  // Paid out on day -13, a week after the job was done on day -20; a payout dated before its job
  // would make no sense in the driver's history.
  addPayout(world, 'Paid', -13, [rated]);
  // Has no driver and no step, in contrast to 'past-canceled' in history.ts, which a driver had
  // already taken.
  addJob(world, 'canceled', 'cancelled before a driver took it', {
    consumer: 'customer',
    subtype: 'as_is',
    inDays: -9,
    ends: 'canceled',
  });
  addJob(world, 'delivered', 'finished, not yet rated', {
    consumer: 'neighbour',
    driver: 'driver',
    step: 'jobCompleted',
    inDays: -2,
    items: [lamp, boxes],
  });
  // Messages stand in the order they were sent. The last one alone carries isRead false, and it
  // goes from driver to customer, so the unread mark belongs to the customer.
  addJob(world, 'sofa', 'assigned for today, with an unread message for the customer', {
    consumer: 'customer',
    driver: 'driver',
    inDays: 0,
    items: [sofa, lamp],
    messages: [
      { from: 'driver', to: 'customer', body: 'Hello Carla, is there a parking place near the door?' },
      { from: 'customer', to: 'driver', body: 'Yes, right behind the gate. The code is 4711.' },
      { from: 'driver', to: 'customer', body: 'Perfect, see you later.', isRead: false },
    ],
  });
  addJob(world, 'debris', 'four bags on offer', {
    consumer: 'customer',
    subtype: 'waste',
    inDays: 2,
    items: [bagOfDebris(4)],
  });

  addJob(world, 'both-posted', 'used goods on offer', { consumer: 'both', subtype: 'as_is' });
  // The step 'priced' comes before payment, so no driver can be named here.
  addJob(world, 'both-draft', 'priced, not yet paid', { consumer: 'both', step: 'priced', inDays: 3, items: [sofa] });
  addJob(world, 'both-in-transit', 'on its way to the customer', {
    consumer: 'neighbour',
    driver: 'both',
    step: 'driverInTransit',
    inDays: 0,
    items: [fridge],
  });
  // Without inDays a job falls on tomorrow, which the label depends on.
  addJob(world, 'both-tomorrow', 'assigned for tomorrow', { consumer: 'neighbour', driver: 'both', items: [lamp] });
  addJob(world, 'both-debris', 'an assigned disposal', {
    consumer: 'neighbour',
    driver: 'both',
    subtype: 'waste',
    inDays: 2,
  });
  // Leaving the driver out is what keeps the job on offer to the drivers.
  addJob(world, 'small-offer', 'a small delivery on offer, within two hours', {
    consumer: 'neighbour',
    subtype: 'retail_small',
    is2HoursRange: true,
    items: [lamp],
  });
}
