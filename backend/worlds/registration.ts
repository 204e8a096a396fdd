// People on their way to becoming drivers.
import { dateIn } from '../clock.ts';
import { stateId } from '../data/states.ts';
import { addPerson, home } from '../seeding/people.ts';
import type { World } from '../state.ts';

/**
 * Three of these people have newcomer in place of driver; what else they are given tells how far
 * they have come.
 */
export function people(world: World): void {
  addPerson(world, 'starter', 'driver half-way through registration: the driver entry opens the information hub', {
    firstName: 'Stan',
    lastName: 'Kowalski',
    gender: 'male',
    newcomer: {},
    inReadme: true,
  });
  // The empty vehicle is what sets this person apart from starter, who has none.
  addPerson(world, 'waiting', 'new driver with vehicle and mailing address, whom support has not validated yet', {
    firstName: 'Walt',
    lastName: 'Okafor',
    gender: 'male',
    newcomer: {},
    vehicle: {},
  });
  // The assertion holds because a driver is passed in. The list taken out is that driver's own, so
  // the changes below reach the person.
  const { licenses } = addPerson(
    world,
    'commercial',
    'approved driver: masked SSN, EIN, commercial license, clearance',
    {
      firstName: 'Connie',
      lastName: 'Marsh',
      driver: {
        ssn: '***-**-3456',
        ein: '01-2345678',
        hasMilitaryId: true,
        hasMilitaryIdImages: ['/media/get/license-back.png', '/media/get/license-front.png'],
      },
    },
  ).driver!;
  // Must be read before the unshift, after which index 0 holds the expired license.
  const current = licenses[0]!;
  // Copies the current license and then changes the copy. With one license to begin with, the list
  // ends up as expired, current, commercial.
  licenses.unshift({
    ...current,
    isCurrent: false,
    number: 'B00045512',
    expiryDate: dateIn(-190),
    updated_at: `${dateIn(-1500)} 12:00:00`,
  });
  licenses.push({ ...current, type: 'commercial', number: 'C-7654321', class: 'A', expiryDate: dateIn(500) });
  // Both support flags are set here, while waiting sets neither. The ZIP code of the newcomer
  // repeats that of the address.
  addPerson(world, 'consenting', 'new driver in New York, validated by support: the consents come next', {
    firstName: 'Cora',
    lastName: 'Lindgren',
    addresses: [
      {
        ...home,
        lineOne: '240 W 29th St',
        city: 'New York',
        stateId: stateId('NY'),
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
