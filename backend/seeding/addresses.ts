import { places } from '../data/places.ts';
import { states } from '../data/states.ts';
import { newAddress } from '../defaults.ts';
import type { Address, World } from '../state.ts';
import { nextId, seededNumber } from '../state.ts';
import { known } from './names.ts';

/** A house of the service area: the one with the given `googlePlaceId`, else always the same one for the same word. */
export function addressFor(world: World, word: string, given: Partial<Address> = {}): Address {
  const { googlePlaceId } = given;
  const place = known(
    googlePlaceId ? places.find(({ id }) => id === googlePlaceId) : places[seededNumber(word, places.length)],
    `place "${googlePlaceId}"`,
  );
  return newAddress(nextId(world), {
    lineOne: `${place.number} ${place.street}`,
    city: place.city,
    stateId: states.find((state) => state.postalCode === place.state)?.id ?? null,
    zipcode: place.zipcode,
    latitude: place.latitude,
    longitude: place.longitude,
    googlePlaceId: place.id,
    ...given,
  });
}
