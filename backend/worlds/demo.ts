/*
 * Fills a world with one person for each way into the app, and then with the jobs they share. The
 * people come first, because jobs, messages and loads refer to their user objects. A pass over the
 * drivers then sets the terms flag and the shipping address, before the loads and jobs are added.
 * The order of the jobs matters, since their position decides their uuid and several default
 * values.
 */
import { addMessage } from '../areas/chat.ts';
import { addEvent } from '../jobs/events.ts';
import type { User, World } from '../state.ts';
import { newDriver } from '../defaults.ts';
import { addJob, bagOfDebris, itemOf } from './jobs.ts';
import { addLoads } from './loads.ts';
import { addPerson, approvedDriver } from './people.ts';

/** People for every road through the app. */
export function demo(world: World): void {
  const customer = addPerson(world, 'customer', 'customer with jobs: opens the customer home', {
    firstName: 'Carla',
    lastName: 'Reyes',
  });
  const driver = addPerson(world, 'driver', 'approved driver with one job: opens the driver jobs', {
    firstName: 'Dan',
    lastName: 'Whitaker',
    gender: 'male',
    driver: approvedDriver('Dan Whitaker'),
  });
  const both = addPerson(world, 'both', 'customer with 2 jobs and driver with 3: the customer home wins', {
    firstName: 'Bea',
    lastName: 'Lindqvist',
    driver: approvedDriver('Bea Lindqvist'),
  });
  const neighbour = addPerson(world, 'neighbour', 'another customer, whose jobs the drivers have', {
    firstName: 'Noah',
    lastName: 'Okafor',
    gender: 'male',
  });
  addPerson(world, 'new', 'customer without jobs or address: opens the start menu', {
    firstName: 'Nina',
    lastName: 'Park',
    addresses: [],
    defaultAddressId: null,
  });
  const terms = addPerson(world, 'terms', 'driver without jobs: start menu, then the notice of new terms', {
    firstName: 'Theo',
    lastName: 'Brandt',
    gender: 'male',
    driver: approvedDriver('Theo Brandt'),
  });
  // The empty profileImage is what makes missingParts report code 10002.
  const profile = addPerson(world, 'profile', 'driver without a photo (code 10002): opens the profile editor', {
    firstName: 'Pia',
    lastName: 'Moreau',
    profileImage: '',
    driver: approvedDriver('Pia Moreau'),
  });
  const screening = addPerson(world, 'screening', 'driver who must accept the changed screening: its notice', {
    firstName: 'Sam',
    lastName: 'Adeyemi',
    gender: 'male',
    driver: approvedDriver('Sam Adeyemi', { turnAcceptedTerms: 0 }),
  });
  // These nulls show up in the driver's profile: hasConsentSign and hasCheckrSuccess turn false,
  // and with isVerified false the registration cannot count as complete.
  addPerson(world, 'validated', 'driver just validated by support: start menu with that notice after a restart', {
    firstName: 'Vera',
    lastName: 'Holm',
    driver: approvedDriver('Vera Holm', {
      driverConsentSign: null,
      checkrId: null,
      isVerified: false,
      turnAcceptedTerms: null,
      validationForSupportSentToApp: false,
    }),
  });
  addPerson(world, 'starter', 'driver half-way through registration: the driver entry opens the information hub', {
    firstName: 'Stan',
    lastName: 'Kowalski',
    gender: 'male',
    driver: newcomer(),
  });
  const route = addPerson(world, 'route', 'driver of the retail-route edition, with loads to deliver', {
    firstName: 'Rita',
    lastName: 'Vargas',
    driver: approvedDriver('Rita Vargas', { isPylo: true }),
  });

  // Has to run after the last person is added, or later drivers would miss both settings.
  for (const user of world.users) {
    if (!user.driver) continue;
    // Compared by identity, so the one driver who still has to see the notice is the very object
    // kept above.
    user.isAccerpNewTermsDriver = user !== terms;
    if (user.driver.vehicles.length) user.shippingAddressId = user.defaultAddressId;
  }

  addLoads(world, route);
  addJobs(world, { customer, driver, both, neighbour, profile, screening });
}

/**
 * addJob derives uuid, pin, cost and some addresses from the number of jobs so far. A job inserted
 * in the middle shifts those of the jobs behind it; append instead where tests rely on them.
 */
function addJobs(
  world: World,
  people: Record<'customer' | 'driver' | 'both' | 'neighbour' | 'profile' | 'screening', User>,
) {
  const { customer, driver, both, neighbour, profile, screening } = people;
  // Functions rather than constants, because each job needs items with ids of their own, and
  // addSteps marks items as collected in place. A shared sofa would be collected in every job that
  // has it.
  const sofa = () => itemOf(world, 'Three-seat sofa', { weight: 140, length: 84, itemImage: '/media/get/sofa.png' });
  const fridge = () => itemOf(world, 'Fridge', { weight: 210, height: 70, itemImage: '/media/get/fridge.png' });
  const boxes = () => itemOf(world, 'Moving boxes', { quantity: 6, weight: 30, itemImage: '/media/get/boxes.png' });
  const lamp = () => itemOf(world, 'Floor lamp', { weight: 12, isFragile: true, itemImage: '/media/get/lamp.png' });

  // Oldest first: the lists show the last one on top.
  const rated = addJob(world, {
    consumer: customer,
    driver,
    step: 'jobCompleted',
    inDays: -20,
    items: [fridge()],
    tips: 12,
  });
  rated.review = { rating: 5, body: 'Careful and on time.' };
  // Dated at the completion instead of now, so that the history stays in the past; a null time is
  // passed as undefined.
  addEvent(world, rated, 'reviewSubmitted', { review: rated.review }, rated.completed_at ?? undefined);
  rated.proofs = ['/media/get/door.png'];
  const canceled = addJob(world, { consumer: customer, inDays: -9, subtype: 'as_is', items: [boxes()] });
  // Set after addJob, which has no option for cancelling; the time is that of posting, so the job
  // was withdrawn at once.
  Object.assign(canceled, { status: 'canceled', cancelled_at: canceled.created_at });
  addJob(world, { consumer: neighbour, driver, step: 'jobCompleted', inDays: -2, items: [lamp(), boxes()] });

  const open = addJob(world, { consumer: customer, driver, inDays: 0, items: [sofa(), lamp()] });
  // Holds the driver's side as the default; the customer's reply swaps the two uuids after the
  // spread.
  const chat = { chatId: 1, senderUuid: driver.uuid, receiverUuid: customer.uuid };
  addMessage(world, open, { ...chat, body: 'Hello Carla, is there a parking place near the door?', isRead: true });
  addMessage(world, open, {
    ...chat,
    senderUuid: customer.uuid,
    receiverUuid: driver.uuid,
    body: 'Yes, right behind the gate. The code is 4711.',
    isRead: true,
  });
  addMessage(world, open, { ...chat, body: 'Perfect, see you later.' });
  // The type makes addJob use the waste subtype, start at the customer's own address and end at a
  // way station.
  addJob(world, { consumer: customer, type: 'disposal', inDays: 2, items: [bagOfDebris(world, 4)] });

  addJob(world, { consumer: both, subtype: 'as_is', inDays: 1, items: [boxes()] });
  // Because isPaid is false, addJob records no events at all, not even the posting; the given
  // status replaces 'unassigned'.
  addJob(world, { consumer: both, status: 'draft', isPaid: false, inDays: 3, items: [sofa()] });
  // A step beyond driverAssigned turns the status to live, while the next two jobs stay assigned.
  addJob(world, { consumer: neighbour, driver: both, step: 'driverInTransit', inDays: 0, items: [fridge()] });
  addJob(world, { consumer: neighbour, driver: both, inDays: 1, items: [lamp()] });
  addJob(world, { consumer: neighbour, driver: both, type: 'disposal', inDays: 2, items: [bagOfDebris(world, 2)] });
  addJob(world, { consumer: neighbour, driver: profile, inDays: 1, items: [boxes()] });
  addJob(world, { consumer: neighbour, driver: screening, inDays: 1, items: [sofa()] });
  addJob(world, { consumer: neighbour, subtype: 'retail_small', inDays: 1, is2HoursRange: true, items: [lamp()] });
}

/**
 * Defined below its use, which works because demo is called after the module has been evaluated. A
 * new object for each call keeps drivers from sharing state.
 */
const newcomer = () =>
  newDriver({ zipcode: '85012', hasAcceptedTerms: true, registrationSign: '/media/get/signature.png' });
