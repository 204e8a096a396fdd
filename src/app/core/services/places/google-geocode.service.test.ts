/*
 * Checks the requests that the geocoding service builds and what it makes of the answers, without
 * any network. A helper constructs the service by hand from small fakes, with one canned answer
 * for the map request and a chosen position of the phone. The measuring methods are tested on
 * points near the equator, where the expected numbers are easy to work out.
 */
import { vi } from 'vitest';
import { type GeocodeResult, GoogleGeocodeService } from './google-geocode.service';

function create(answer: unknown, position: object | null = { latitude: 33, longitude: -112 }) {
  const send = vi.fn().mockResolvedValue({ status: 200, text: JSON.stringify(answer) });
  // These stand in the order of the constructor's parameters. The cast below hides a wrong order
  // from the type checker.
  const parts = [
    { env: { googleMapsUrl: 'https://maps/', googleMapsApiKey: 'KEY' } },
    { getLocateMe: async () => position },
    { getStates: async () => [{ postalCode: 'NV' }, { postalCode: 'AZ', name: 'Arizona' }] },
    { send },
  ];
  const service = new GoogleGeocodeService(...(parts as unknown as ConstructorParameters<typeof GoogleGeocodeService>));
  return { service, send };
}

const component = (long_name: string, short_name: string, ...types: string[]) => ({ long_name, short_name, types });
const phoenix: GeocodeResult = {
  address_components: [
    component('Maricopa', 'Maricopa', 'political', 'administrative_area_level_3'),
    component('Arizona', 'AZ', 'political', 'region', 'administrative_area_level_1'),
  ],
};

describe('GoogleGeocodeService', () => {
  it('sends what the user typed as one parameter, and neither headers nor token', async () => {
    const { service, send } = create({ results: [phoenix] });
    expect(await service.searchForAddress('1 Main St & key=x')).toEqual([phoenix]);
    const url = 'https://maps/geocode/json?address=1+Main+St+%26+key%3Dx&key=KEY&language=en';
    expect(send).toHaveBeenCalledWith({ method: 'GET', url });
  });

  it('asks for the way through all stops', async () => {
    const { service, send } = create({ routes: [] });
    const stops = [1, 2].map((lat) => ({ lat, lng: -3 }));
    const way = await service.hitDirectionsAPIV2(stops[0], stops[1], stops);
    // Six nulls are the whole summary: `durationInTraffic` is absent here, since only
    // `hitDirectionsAPI` adds it.
    expect(Object.values(way)).toEqual(Array(6).fill(null));
    expect(send.mock.calls[0][0].url).toContain('waypoints=1%2C-3%7C2%2C-3&key=KEY');
    expect(await service.hitDirectionsAPI(stops[0], stops[1])).toBeNull();
  });

  it('finds the parts of an address', () => {
    const { service } = create(null);
    // There is no locality in this result, so the city falls back to the third type in its list,
    // administrative_area_level_3.
    expect(service.getAddressComponents(phoenix).city?.long_name).toBe('Maricopa');
    expect(service.getAddressComponents(phoenix).state?.short_name).toBe('AZ');
    // `getState` looks at the first two types of a component only, and here
    // administrative_area_level_1 is the third. `getAddressComponents` searches all types and does
    // find Arizona.
    expect(service.getState([phoenix])).toBe('');
    expect(service.getState([])).toBe('');
  });

  // An undefined position makes `create` use its default place, while null is passed on as an
  // unknown one. With no results at all, reading the first one throws, and the service answers
  // undefined.
  it.each([
    ['is in a served state', { results: [phoenix] }, undefined, { postalCode: 'AZ', name: 'Arizona' }],
    ['is nowhere', { results: [phoenix] }, null, null],
    ['is at sea', { results: [] }, undefined, undefined],
  ])('tells the state when the phone %s', async (_, answer, position, expected) => {
    expect(await create(answer, position).service.getMeState()).toEqual(expected);
  });

  it('measures metres and degrees', () => {
    const { service } = create(null);
    const start = { lat: 0, lng: 0 };
    // One degree of latitude is about 111,195 metres on the service's sphere, so the two counts
    // fall on either side of the 30 metre limit.
    const metres = (count: number) => ({ lat: count / 111_195, lng: 0 });
    expect(service.isLimitDistanse([start, metres(29.9)])).toBe(false);
    expect(service.isLimitDistanse([start, metres(31)])).toBe(true);
    expect(service.getBearingV2([start, { lat: 1, lng: 1 }])).toBeCloseTo(45);
    expect(service.getBearingV2([start, { lat: 0, lng: -1 }])).toBeCloseTo(-90);
  });
});

it('tells a failed server from an answer without a route', async () => {
  const { service, send } = create({ routes: [] });
  const askTheWay = () => service.hitDirectionsAPI({ lat: 1, lng: 2 }, { lat: 3, lng: 4 });
  expect(await askTheWay()).toBeNull();
  // The body is valid JSON without routes, so only the check of the status keeps it from being
  // read as "no route".
  send.mockResolvedValue({ status: 503, text: '{"message":"Unavailable"}' });
  await expect(askTheWay()).rejects.toThrow('503');
});
