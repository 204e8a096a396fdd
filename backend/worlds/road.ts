// A driver with a job at every step of the road, his helper, and the customers of his jobs and offers.
import { jobCreation } from '../data/catalogue.ts';
import type { SeededMessage } from '../seeding/history.ts';
import { bagOfDebris, boxes, fridge, itemOf, lamp, rejected, sofa } from '../seeding/items.ts';
import { addJob, type SeededJob } from '../seeding/jobs.ts';
import { addPerson } from '../seeding/people.ts';
import type { World } from '../state.ts';

/**
 * The jobs below find these four by name. Two have a driver record; shipper and landlord are plain
 * customers.
 */
export function people(world: World): void {
  addPerson(world, 'trucker', 'driver with a job at every step, and with offers', {
    firstName: 'Tom',
    lastName: 'Becker',
    gender: 'male',
    driver: {},
  });
  addPerson(world, 'helper', 'driver who helps trucker on one job', {
    firstName: 'Helen',
    lastName: 'Osei',
    driver: {},
  });
  addPerson(world, 'shipper', 'the customer of the jobs of trucker', {
    firstName: 'Sara',
    lastName: 'Molina',
  });
  addPerson(world, 'landlord', 'customer whose jobs fill the offers of trucker', {
    firstName: 'Leo',
    lastName: 'Brandt',
    gender: 'male',
  });
}

/**
 * Carries no photo, and road-items counts on that for its item without one.
 */
const table = itemOf('Coffee table', { weight: 35 });
const fromReceipt = itemOf('CEILING FAN WHITE', { sku: '104233', quantity: 2, weight: 18 });
/**
 * One list shared by two entries of debris, so replace it there and don't change it in place.
 */
const wood = jobCreation.materialTypes.slice(0, 1);
/**
 * Each spread comes first, so that the materials written after it win over those of the bag.
 */
const debris = [
  { ...bagOfDebris(2), wasteMaterials: wood },
  { ...bagOfDebris(1, jobCreation.jobWasteBag[0]), wasteMaterials: jobCreation.materialTypes.slice(1, 2) },
  itemOf('Broken table', { weight: 55, itemImage: '/media/get/table.png', wasteMaterials: wood }),
];
const proofs = ['/media/get/door.png'];

// Oldest first: the lists show the last one on top.
export function jobs(world: World): void {
  // Today is the default day, and the fields of a job override it: done moves its jobs to
  // yesterday, road-tomorrow to the next day. The type leaves out the consumer, so all jobs added
  // this way belong to shipper.
  const add = (name: string, shows: string, job: Omit<SeededJob, 'consumer'>) =>
    addJob(world, name, shows, { consumer: 'shipper', driver: 'trucker', inDays: 0, ...job });
  // This and the next three are presets to spread at the start of a job, so that the job's own
  // fields can still replace theirs.
  const atPickup = { step: 'driverArrivedAtStartpoint' };
  const asking = { step: 'itemsConfirmationFromDriver', items: [sofa, rejected(lamp, 'The shade is broken')] };
  const atEnd = { step: 'driverArrivedAtEndpoint' };
  // Its inDays of -1 replaces the 0 that add() sets.
  const done = { step: 'jobCompleted', inDays: -1, proofs };

  // Added first, so it counts as the oldest and lies at the bottom of the lists.
  add('long-chat', '200 messages', { inDays: 2, messages: longChat() });
  // Brings its own fixed uuid, which no other job here does; keep it as it is.
  add('road-demo', 'the job of the demo timeline', { uuid: 'a96f3d32-1071-11ea-b226-06eb9a000287', items: [fridge] });
  // Five rounds of four items, flattened, make the 20 of the label. The list repeats the same four
  // objects and holds no copies of them.
  add('road-many', 'at the pick-up, with 20 items', {
    ...atPickup,
    subtype: 'as_is',
    items: Array.from({ length: 5 }, () => [sofa, table, boxes, lamp]).flat(),
  });
  // These two lie beyond the customer's first page, or her home would ask about them at every sign-in.
  add('road-refused', 'services rejected, with items still to approve', {
    ...asking,
    services: [{ name: 'Assembly', state: 'rejected' }],
  });
  // Fourteen more jobs of shipper follow, counting offer-today. They are what pushes this job and
  // road-refused off the first page, so take care when removing any or moving these two later.
  add('road-waiting', 'one item rejected and not yet approved', asking);
  add('road-rated', 'completed and rated', {
    ...done,
    subtype: 'as_is',
    review: { rating: 5, body: 'Quick and kind.' },
  });
  // Messages without a chatId belong to the talk between customer and driver. Support uses 2
  // towards the customer and 3 towards the driver, as in allConversations.
  add('road-done', 'completed, with a few messages', {
    ...done,
    items: [fridge],
    messages: [
      { from: 'trucker', to: 'shipper', body: 'I am at the door.' },
      { from: 'shipper', to: 'trucker', body: 'Coming down!' },
      { from: 'support', to: 'shipper', chatId: 2, body: 'We hope that all went well.' },
      { from: 'support', to: 'trucker', chatId: 3, body: 'Your earnings are on their way.' },
    ],
  });
  add('road-donation', 'at the pick-up of a donation', { ...atPickup, subtype: 'donation', items: [sofa, fridge] });
  add('road-station', 'at the way station', { ...atEnd, subtype: 'waste' });
  add('road-contactless', 'at the door; created as contactless', {
    ...atEnd,
    items: [boxes],
    details: { contactless: true },
  });
  // The rejected lamp stays in the list beside the accepted items, so the list is longer than the
  // load on board.
  add('road-door', 'at the door; one item was left behind', {
    ...atEnd,
    items: [sofa, table, rejected(lamp, 'The shade is broken')],
  });
  add('road-transit', 'on the way to a way station', { step: 'driverInTransit', subtype: 'waste' });
  // The time given is the start of the window; the end in the label, four hours later, is not
  // passed.
  add('road-collected', 'used goods on board, due from 14:00 to 18:00; one item was left behind', {
    step: 'driverItemsCollected',
    subtype: 'as_is',
    at: '14:00',
    items: [sofa, table, boxes, rejected(lamp, 'The shade is broken')],
  });
  add('road-debris', 'at the pick-up: two bags and another item', { ...atPickup, subtype: 'waste', items: debris });
  add('road-items', 'at the pick-up: an item with a photo, one without, one from a receipt', {
    ...atPickup,
    items: [sofa, table, fromReceipt],
  });
  add('road-started', 'on the way to new goods', { step: 'driverStartedJob', items: [fridge] });
  // Stands before road-assigned although its day is later: the order of the calls, not the date,
  // decides which job is on top.
  add('road-tomorrow', 'assigned for tomorrow', { inDays: 1, subtype: 'as_is', items: [sofa] });
  // Uses allConversations, a constant declared further down. That works because jobs() is called
  // after the module has loaded; a call during loading would throw.
  add('road-assigned', 'assigned for today, with a helper, services, a full address and all five conversations', {
    helper: 'helper',
    items: [sofa, lamp],
    // A rejected line is the one kind that is unpaid without the customer being asked for it.
    services: [
      { name: 'Carry upstairs', state: 'booked' },
      { name: 'Assembly', state: 'rejected' },
    ],
    from: {
      businessName: 'Copper State Furniture',
      suite: '210',
      floor: '2',
      gateCode: '4711',
      elevator: 0,
      flightOfStairs: 2,
      managementName: 'Palm Court Management',
      managementPhone: '6025550177',
      additionalInfoByVendaro: 'Loading dock at the back',
    },
    details: { scheduledTimeNotes: 'Please call ten minutes before you come.' },
    messages: allConversations,
  });

  // Comes last, which makes the offers newer than all the jobs above.
  offers(world);
}

function offers(world: World): void {
  const subtypes = ['as_is', 'waste', 'retail', 'donation'] as const;
  // Type and day run in cycles of four and three, so the eleven offers are eleven different pairs.
  // Offer 1 is waste in two days, offer 2 retail in three, offer 3 a donation tomorrow, offer 4
  // as_is in two days. None falls on today, and none names a driver.
  for (let count = 1; count <= 11; count++) {
    const subtype = subtypes[count % subtypes.length];
    addJob(world, `offer-${count}`, 'on offer', { consumer: 'landlord', subtype, inDays: 1 + (count % 3) });
  }
  // The one offer for today; its customer is shipper, not landlord.
  addJob(world, 'offer-today', 'on offer for today: three items and a receipt', {
    consumer: 'shipper',
    inDays: 0,
    at: '14:00',
    items: [sofa, boxes, lamp],
  });
}

/**
 * Five conversations: the first four lines, without a chatId, are customer and driver, and 2 to 5
 * are the others. All but number 2 end with an unread message. The first message is 26 hours old,
 * so the talk begins on an earlier day. One body is a single long word, the one text here that
 * cannot wrap at a space.
 */
const allConversations: SeededMessage[] = [
  { from: 'shipper', to: 'trucker', body: 'Hello Tom, will the sofa fit into your truck?', minutesAgo: 26 * 60 },
  { from: 'trucker', to: 'shipper', body: 'Easily. Where can I park?' },
  { from: 'shipper', to: 'trucker', body: 'Behindthefurniturestorenexttotheloadingdocknumberfourunderthepalmtrees' },
  { from: 'trucker', to: 'shipper', body: 'Thank you. Which gate?', isRead: false },
  { from: 'shipper', to: 'support', chatId: 2, body: 'Can I still add a chair?' },
  { from: 'support', to: 'shipper', chatId: 2, body: 'Yes, your driver can add it at the pick-up.' },
  { from: 'trucker', to: 'support', chatId: 3, body: 'Is the dock open before ten?' },
  { from: 'support', to: 'trucker', chatId: 3, body: 'It opens at eight.', isRead: false },
  { from: 'helper', to: 'support', chatId: 4, body: 'Do I need a safety vest?' },
  { from: 'support', to: 'helper', chatId: 4, body: 'Not for this job.', isRead: false },
  { from: 'trucker', to: 'helper', chatId: 5, body: 'I will pick you up at half past nine.' },
  { from: 'helper', to: 'trucker', chatId: 5, body: 'Good, I will bring the straps.', isRead: false },
];

/**
 * A function, so each call builds a new list. Even indexes come from shipper and the numbers start
 * at 1: message 1 is the customer's, message 200 the driver's.
 */
const longChat = (): SeededMessage[] =>
  Array.from({ length: 200 }, (_, index) =>
    index % 2
      ? { from: 'trucker', to: 'shipper', body: `Message ${index + 1}: yes, that works for me.` }
      : { from: 'shipper', to: 'trucker', body: `Message ${index + 1}: could you bring a blanket for the boxes, too?` },
  );
