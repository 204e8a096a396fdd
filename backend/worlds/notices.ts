// Drivers whom the app has something to tell or to ask when it starts.
import { stateId } from '../data/states.ts';
import { sofa } from '../seeding/items.ts';
import { addJob } from '../seeding/jobs.ts';
import { addPerson, home } from '../seeding/people.ts';
import type { World } from '../state.ts';

/**
 * The names given here are the keys by which jobs() refers to these drivers, so a renamed driver
 * must be renamed there too.
 */
export function people(world: World): void {
  // The flag for the terms lies on the person, beside driver and not inside it.
  addPerson(world, 'terms', 'driver without jobs: start menu, then the notice of new terms', {
    firstName: 'Theo',
    lastName: 'Brandt',
    gender: 'male',
    driver: {},
    isAccerpNewTermsDriver: false,
  });
  addPerson(world, 'profile', 'driver without a photo (code 10002): opens the profile editor', {
    firstName: 'Pia',
    lastName: 'Moreau',
    profileImage: '',
    driver: {},
  });
  // The spread of home comes first, so the San Diego fields replace those of home and the
  // remaining ones stay. The ZIP code stands twice, in the address and in the driver record;
  // change both together.
  addPerson(world, 'screening', 'driver who must accept the changed screening: its notice', {
    firstName: 'Sam',
    lastName: 'Adeyemi',
    gender: 'male',
    addresses: [
      {
        ...home,
        lineOne: '410 W Ash St',
        city: 'San Diego',
        stateId: stateId('CA'),
        zipcode: '92101',
        latitude: 32.7199,
        longitude: -117.1671,
        googlePlaceId: '',
      },
    ],
    driver: { zipcode: '92101', turnAcceptedTerms: 0 },
  });
  // Here turnAcceptedTerms is null, while screening has 0: two different states, so don't merge
  // them into one falsy value.
  addPerson(world, 'validated', 'driver just validated by support: start menu with that notice after a restart', {
    firstName: 'Vera',
    lastName: 'Holm',
    driver: {
      driverConsentSign: null,
      checkrId: null,
      isVerified: false,
      turnAcceptedTerms: null,
      validationForSupportSentToApp: false,
    },
  });
}

export function jobs(world: World): void {
  const shows = "leads its driver to the driver's side at the start";
  // The consumer neighbour is not among the people above and has to be seeded elsewhere.
  addJob(world, 'profile-assigned', shows, { consumer: 'neighbour', driver: 'profile' });
  addJob(world, 'screening-assigned', shows, { consumer: 'neighbour', driver: 'screening', items: [sofa] });
}
