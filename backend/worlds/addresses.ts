// People with more than one address.
import { addPerson, home } from '../seeding/people.ts';
import type { World } from '../state.ts';

/** 971 E McDowell Rd */
const houseOfFlats = 'local-2-5-0-a';

export function people(world: World): void {
  // The two flats share one googlePlaceId, so only the apartment tells them apart; code that
  // matches addresses by place alone would merge them.
  addPerson(world, 'mover', 'customer with five addresses, two of them flats of 971 E McDowell Rd', {
    firstName: 'Milo',
    lastName: 'Varga',
    gender: 'male',
    addresses: [
      { ...home, gateCode: '4711' },
      {
        businessName: 'Varga Ceramics',
        suite: '12',
        floor: '1',
        managementName: 'Ida Brandt',
        managementPhone: '6025550142',
      },
      { googlePlaceId: houseOfFlats, apartment: '3' },
      { googlePlaceId: houseOfFlats, apartment: '7' },
      { netspendAddress: true },
    ],
  });
  // With defaultAddressId null no address matches in missingParts, which then reports code 10003
  // even though two addresses are stored.
  addPerson(world, 'unsettled', 'driver without a default address: the driver entry opens the address book', {
    firstName: 'Una',
    lastName: 'Settle',
    driver: {},
    addresses: [home, {}],
    defaultAddressId: null,
  });
}
