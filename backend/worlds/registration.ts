// People on their way to becoming drivers.
import { states } from '../data/states.ts';
import { addPerson, home } from '../seeding/people.ts';
import type { World } from '../state.ts';

export function people(world: World): void {
  addPerson(world, 'starter', 'driver half-way through registration: the driver entry opens the information hub', {
    firstName: 'Stan',
    lastName: 'Kowalski',
    gender: 'male',
    newcomer: {},
    inReadme: true,
  });
  addPerson(world, 'consenting', 'new driver in New York, validated by support: the consents come next', {
    firstName: 'Cora',
    lastName: 'Lindgren',
    addresses: [
      {
        ...home,
        lineOne: '240 W 29th St',
        city: 'New York',
        stateId: states.find(({ postalCode }) => postalCode === 'NY')!.id,
        zipcode: '10001',
        latitude: 40.7506,
        longitude: -73.9972,
        googlePlaceId: '',
      },
    ],
    newcomer: { zipcode: '10001', validationForSupportDone: true, validationForSupportSentToApp: true },
    vehicle: {},
  });
}
