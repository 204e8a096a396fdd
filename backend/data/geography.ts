/*
 * Turns text, ids and coordinates into places, working in memory on the lists from places.ts.
 * Searches return places whose ids carry all that placeById needs to build the same place again,
 * even for a zip code or a house number that isn't listed. Typed text and listed addresses pass
 * through the same normalisation before they are compared. Coordinates lead back to a place or a
 * road name by taking the nearest one.
 */
import { eastWest, farZipcodes, northSouth, type Place, places } from './places.ts';

export interface Point {
  lat: number;
  lng: number;
}

/** Metres along the globe. */
export function distance(from: Point, to: Point): number {
  // The haversine formula works in radians, while points hold degrees; one degree of latitude
  // comes to about 111,195 m.
  const rad = Math.PI / 180;
  const [dLat, dLng] = [(to.lat - from.lat) * rad, (to.lng - from.lng) * rad];
  const a = Math.sin(dLat / 2) ** 2 + Math.cos(from.lat * rad) * Math.cos(to.lat * rad) * Math.sin(dLng / 2) ** 2;
  return 2 * 6_371_000 * Math.asin(Math.sqrt(a));
}

export const pointOf = (place: Place): Point => ({ lat: place.latitude, lng: place.longitude });

export function readPoint(text: string | undefined): Point | null {
  // Number('') is 0, so a blank part is made NaN by hand; otherwise '33.4,' would read as a point
  // on the meridian.
  const [lat, lng, ...rest] = (text ?? '').split(',').map((part) => (part.trim() ? Number(part) : NaN));
  return rest.length || !Number.isFinite(lat) || !Number.isFinite(lng) ? null : { lat: lat!, lng: lng! };
}

/** A whole zip code counts as a place without street. */
function zipcodePlace(zipcode: string): Place | undefined {
  const near = places.find((place) => place.zipcode === zipcode);
  if (near) return { ...near, id: `zip-${zipcode}`, number: 0, street: '' };
  const far = farZipcodes.find(([code]) => code === zipcode);
  if (!far) return undefined;
  const [, city, state, stateName, latitude, longitude] = far;
  return { id: `zip-${zipcode}`, number: 0, street: '', city, state, stateName, zipcode, latitude, longitude };
}

/**
 * Takes three forms of id: 'zip-' with a code, the id of a listed place, and that id with '~' and
 * a house number. Listed ids must therefore not contain '~' or begin with 'zip-'.
 */
export function placeById(id: string): Place | undefined {
  if (id.startsWith('zip-')) return zipcodePlace(id.slice(4));
  const [base, number] = id.split('~');
  const place = places.find((one) => one.id === base);
  return place && number ? houseNear(place, Number(number)) : place;
}

/** Any house number of a known street, placed by the numbers around it. */
function houseNear(place: Place, number: number): Place {
  // Numbers rise eastward on E streets, westward on W streets and northward on all others. A
  // number 20 higher on an E street lies 20 * 2.17e-5 = 0.000434 degrees further east.
  const steps = number - place.number;
  const isEastWest = /^[EW] /.test(place.street);
  const side = place.street.startsWith('W') ? -1 : 1;
  return {
    ...place,
    id: `${place.id}~${number}`,
    number,
    latitude: place.latitude + (isEastWest ? 0 : steps * 1.3e-5),
    longitude: place.longitude + (isEastWest ? side * steps * 2.17e-5 : 0),
  };
}

const short: Record<string, string> = {
  north: 'n',
  east: 'e',
  west: 'w',
  south: 's',
  street: 'st',
  avenue: 'ave',
  road: 'rd',
  arizona: 'az',
};
/**
 * '12 North Oak Road, USA' becomes 12, n, oak, rd, so long and short spellings meet.
 */
const words = (text: string): string[] =>
  text
    .toLowerCase()
    .split(/[^a-z0-9]+/)
    .filter((word) => word && !['usa', 'united', 'states'].includes(word))
    .map((word) => short[word] ?? word);
const searchable = places.map((place) => ({
  place,
  words: words(`${place.number} ${place.street} ${place.city} ${place.state} ${place.zipcode}`),
}));

/** Places whose words begin with those typed, the best ones first. */
export function findPlaces(text: string): Place[] {
  const typed = words(text);
  if (!typed.length) return [];
  if (typed.length === 1 && /^\d{5}$/.test(typed[0]!)) {
    const place = zipcodePlace(typed[0]!);
    if (place) return [place];
  }
  const matching = (wanted: string[]) =>
    searchable
      .filter((one) => wanted.every((word) => one.words.some((own) => own.startsWith(word))))
      .map((one) => one.place);
  const found = matching(typed);
  const number = Number(typed[0]);
  // Words match by their beginning, so 12 also finds house 1204. Unless a house has exactly the
  // typed number, the search goes on to the streets.
  if (found.some((place) => place.number === number) || !number || typed.length < 2) return found;

  // No house of that number in the list: the street has one all the same.
  const streets = new Map<string, Place>();
  // Keeps one house for each street name, the one closest in number, so that houseNear has the
  // shortest way to reckon.
  for (const place of matching(typed.slice(1))) {
    const best = streets.get(place.street);
    if (!best || Math.abs(place.number - number) < Math.abs(best.number - number)) streets.set(place.street, place);
  }
  return [...streets.values()].map((place) => houseNear(place, number));
}

/** The nearest known place, or nothing when all are more than 60 km away. */
export function placeAt(point: Point): Place | undefined {
  let best: Place | undefined;
  // Starting at the limit makes it the first distance to beat. On a tie the earlier place stays,
  // so listed places win over far zip codes.
  let least = 60_000;
  const far = farZipcodes.flatMap(([zipcode]) => zipcodePlace(zipcode) ?? []);
  for (const place of [...places, ...far]) {
    const metres = distance(point, pointOf(place));
    if (metres < least) [best, least] = [place, metres];
  }
  return best;
}

/**
 * Compares the third element of each line. Without a start value reduce throws on an empty list,
 * so there must be at least one road.
 */
const nearest = (lines: [string, number, number][], value: number) =>
  lines.reduce((best, line) => (Math.abs(line[2] - value) < Math.abs(best[2] - value) ? line : best));

/** Name of the big road that runs closest to a line along a latitude, or along a longitude. */
export function roadAlong(direction: 'eastWest' | 'northSouth', point: Point): string {
  if (direction === 'northSouth') return `N ${nearest(northSouth, point.lng)[0]}`;
  return `${point.lng < -112.074 ? 'W' : 'E'} ${nearest(eastWest, point.lat)[0]}`;
}
