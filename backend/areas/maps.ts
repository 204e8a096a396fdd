/*
 * Answers map lookups from local data: address search, suggestions, place details, routes and a
 * time zone as JSON, and map tiles as PNG. The JSON services share one helper, which checks for a
 * key before it runs the handler. A failed lookup is told in the status field of the body, while a
 * bad tile request gets HTTP 400. Places found in the data pass through small view functions that
 * give them their outward form.
 */
import type { FastifyInstance } from 'fastify';
import { directions } from '../data/directions.ts';
import { distance, findPlaces, placeAt, placeById, pointOf, readPoint } from '../data/geography.ts';
import type { Place } from '../data/places.ts';
import { tile } from '../data/tiles.ts';
import type { Backend } from '../http.ts';

type Query = Record<string, string | undefined>;

/** The map web services, in the form in which the app reads them, and the tiles. */
export function maps(app: FastifyInstance, _backend: Backend): void {
  // A missing or empty key still gets HTTP 200, so the caller has to read the status field.
  const service = (path: string, answer: (query: Query) => object) =>
    app.get<{ Querystring: Query }>(`/api/maps/${path}/json`, async ({ query }) =>
      query['key'] ? answer(query) : { status: 'REQUEST_DENIED', error_message: 'The request has no key.' },
    );

  service('geocode', ({ address, latlng }) => {
    const point = readPoint(latlng);
    // A readable latlng wins and address is then ignored. The flatMap turns a point without a
    // place into an empty list, so both branches end in ZERO_RESULTS.
    const places = point ? [placeAt(point)].flatMap((place) => place ?? []) : findPlaces(address ?? '');
    return { status: places.length ? 'OK' : 'ZERO_RESULTS', results: places.slice(0, 5).map(placeView) };
  });
  service('place/autocomplete', ({ input }) => {
    const predictions = findPlaces(input ?? '')
      .slice(0, 5)
      .map((place) => ({
        description: fullText(place),
        place_id: place.id,
        structured_formatting: { main_text: lineOne(place) || place.zipcode, secondary_text: townText(place) },
        types: [place.street ? 'street_address' : 'postal_code'],
      }));
    return { status: predictions.length ? 'OK' : 'ZERO_RESULTS', predictions };
  });
  service('place/details', ({ place_id }) => {
    const place = placeById(place_id ?? '');
    return place ? { status: 'OK', result: placeView(place) } : { status: 'NOT_FOUND' };
  });
  service('directions', ({ origin, destination, waypoints }) => {
    // 'optimize:true|A|B' becomes A and B, which stay in the order sent between origin and
    // destination.
    const between = waypoints ? waypoints.replace(/^optimize:\w+\|/, '').split('|') : [];
    const stops = [origin, ...between, destination].map((text) => readPoint(text));
    if (stops.some((stop) => !stop)) return { status: 'INVALID_REQUEST', routes: [] };
    // Nothing is dropped here, as the line above has returned on a missing stop; this only gives
    // the list a type without gaps.
    const known = stops.flatMap((stop) => stop ?? []);
    // Each stop is measured from the origin, not from the stop before it.
    const isFar = known.some((stop) => distance(known[0]!, stop) > 500_000);
    return isFar ? { status: 'ZERO_RESULTS', routes: [] } : { status: 'OK', routes: [directions(known)] };
  });
  // The query is not used. The offset of -25,200 seconds is -7 hours, and Phoenix keeps no
  // daylight saving time, hence the 0.
  service('timezone', () => ({
    status: 'OK',
    timeZoneId: 'America/Phoenix',
    timeZoneName: 'Mountain Standard Time',
    rawOffset: -25_200,
    dstOffset: 0,
  }));

  app.get<{ Params: Record<'z' | 'x' | 'y', string> }>('/api/tiles/:z/:x/:y.png', async ({ params }, reply) => {
    const [zoom, column, row] = [params.z, params.x, params.y].map(Number) as [number, number, number];
    // Number turns text such as 'abc' into NaN, which fails the integer test.
    const isTile = [zoom, column, row].every(Number.isInteger) && zoom >= 0 && zoom <= 22;
    if (!isTile) return reply.status(400).send({ message: 'This is no tile.' });
    return reply
      .header('content-type', 'image/png')
      .header('cache-control', 'max-age=86400')
      .send(tile(zoom, column, row));
  });
}

/**
 * Empty for a place without a street, which lets callers fall back to the zip code with ||.
 */
const lineOne = (place: Place): string => (place.street ? `${place.number} ${place.street}` : '');
const townText = (place: Place): string => `${place.city}, ${place.state} ${place.zipcode}, USA`;
/**
 * The filter drops an empty first line, so a place without a street does not begin with a comma.
 */
const fullText = (place: Place): string => [lineOne(place), townText(place)].filter(Boolean).join(', ');

function placeView(place: Place) {
  const part = (type: string, long: string, short = long) => ({ long_name: long, short_name: short, types: [type] });
  const area = (type: string, long: string, short = long) => ({
    long_name: long,
    short_name: short,
    types: [type, 'political'],
  });
  // The viewport reaches 0.002 degrees to each side: latitude 33.45 gives 33.448 to 33.452.
  const location = pointOf(place);
  return {
    place_id: place.id,
    name: lineOne(place) || place.zipcode,
    formatted_address: fullText(place),
    types: [place.street ? 'street_address' : 'postal_code'],
    address_components: [
      ...(place.street ? [part('street_number', String(place.number)), part('route', place.street)] : []),
      area('locality', place.city),
      area('administrative_area_level_1', place.stateName, place.state),
      area('country', 'United States', 'US'),
      part('postal_code', place.zipcode),
    ],
    geometry: {
      location,
      location_type: 'ROOFTOP',
      viewport: {
        northeast: { lat: location.lat + 0.002, lng: location.lng + 0.002 },
        southwest: { lat: location.lat - 0.002, lng: location.lng - 0.002 },
      },
    },
  };
}
