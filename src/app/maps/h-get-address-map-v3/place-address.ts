/*
 * Turns a place found by the map services into the app's address record, and an address record
 * into one line of search text. Neither function keeps state or changes what it is given.
 */
import { Address } from '@core/models/address';
import type { State } from '@core/models/state';
import type { GeocodeResult, GoogleGeocodeService } from '@core/services/places/google-geocode.service';

type PlaceParts = ReturnType<GoogleGeocodeService['getAddressComponents']>;

/** A place of the map services as a new address, without building details. A state that isn't listed gives no id. */
export function addressOfPlace(place: GeocodeResult, parts: PlaceParts, states: readonly State[]): Address {
  const street = [parts.streetNumber?.short_name, parts.route?.short_name].filter(Boolean).join(' ');
  // Absent parts drop out: 12 and Main St give "12 Main St", with premise Oak House before it "Oak
  // House, 12 Main St". With no part at all the place's name stands in.
  const lineOne =
    [parts.subpremise?.long_name, parts.premise?.long_name, street].filter(Boolean).join(', ') || place.name;
  // A name that lineOne already holds is left empty, so that it isn't said twice.
  return new Address({
    lineOne,
    name: place.name === lineOne ? '' : place.name,
    lineTwo: (parts.neighborhood ?? parts.sublocality)?.long_name,
    city: (parts.city ?? parts.town)?.long_name,
    zipcode: parts.postalCode?.long_name,
    zip4: parts.poBox?.long_name,
    stateId: parts.state && states.find(({ postalCode }) => postalCode === parts.state?.short_name)?.id,
    countryId: 1,
    googlePlaceId: place.place_id,
    latitude: place.geometry?.location.lat,
    longitude: place.geometry?.location.lng,
  });
}

export function searchTextOf(address: Address): string {
  return [address.getAsForDriverLine2, address.getAsForDriverLine3, address.getAsForDriverLine4]
    .filter(Boolean)
    .join(', ')
    .trim();
}
