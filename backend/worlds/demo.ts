import type { World } from '../state.ts';
import { newDriver } from '../state.ts';
import { addJob } from './jobs.ts';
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
  addPerson(world, 'route', 'driver of the retail-route edition, with loads to deliver', {
    firstName: 'Rita',
    lastName: 'Vargas',
    driver: approvedDriver('Rita Vargas', { isPylo: true }),
  });

  for (const user of world.users) {
    if (!user.driver) continue;
    user.isAccerpNewTermsDriver = user !== terms;
    if (user.driver.vehicles.length) user.shippingAddressId = user.defaultAddressId;
  }

  addJob(world, { consumer: customer, driver });
  addJob(world, { consumer: customer });
  addJob(world, { consumer: both });
  addJob(world, { consumer: both });
  for (const busy of [both, both, both, profile, screening]) addJob(world, { consumer: neighbour, driver: busy });
}

const newcomer = () =>
  newDriver({ zipcode: '85012', hasAcceptedTerms: true, registrationSign: '/media/get/signature.png' });
