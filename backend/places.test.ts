import assert from 'node:assert/strict';
import { test } from 'node:test';
import { encodeLine } from './data/directions.ts';
import { type Json, openBackend } from './testing.ts';

const encoded = encodeURIComponent;

test('typed addresses lead from suggestion to details and back from the position', async (t) => {
  const { call } = await openBackend(t);
  const ask = async (path: string) => (await call('GET', `/api/maps/${path}&key=k&language=en`)).json;
  // Gives undefined when no component has the type, so a missing part fails the comparison instead
  // of throwing.
  const part = (result: Json, type: string) =>
    result.address_components.find((one: Json) => one.types.includes(type))?.short_name;

  // A house that is in no list still stands on its street.
  const { predictions } = await ask(`place/autocomplete/json?input=${encoded('2222 E Thomas Road')}`);
  const { result } = await ask(`place/details/json?place_id=${encoded(predictions[0].place_id)}`);
  assert.equal(part(result, 'street_number'), '2222');
  assert.equal(part(result, 'administrative_area_level_1'), 'AZ');
  const { lat, lng } = result.geometry.location;
  // The way back is compared by postal code, not by house number.
  const back = await ask(`geocode/json?latlng=${lat},${lng}`);
  assert.equal(part(back.results[0], 'postal_code'), part(result, 'postal_code'));

  // A full postal code is found by itself. Four digits or unknown words give an empty list, which
  // the check below reads as undefined.
  for (const [typed, state] of [
    ['90210', 'CA'],
    ['85012', 'AZ'],
    ['9021', undefined],
    ['nowhere at all', undefined],
  ] as const) {
    const { results } = await ask(`geocode/json?address=${encoded(typed)}`);
    assert.equal(results[0] && part(results[0], 'administrative_area_level_1'), state, typed);
  }
});

test('directions give a line, steps and sums, with way points or without, and no route to the sea', async (t) => {
  // Needs no server: the exact text pins down the encoder's precision, its signs and the order of
  // latitude and longitude.
  assert.equal(
    encodeLine([
      { lat: 38.5, lng: -120.2 },
      { lat: 40.7, lng: -120.95 },
    ]),
    '_p~iF~ps|U_ulLnnqC',
  );
  const { call } = await openBackend(t);
  const ask = async (query: string) => (await call('GET', `/api/maps/directions/json?${query}&key=k`)).json;
  const { routes } = await ask(
    'origin=33.48,-112.07&destination=33.5,-112.03&waypoints=33.48%2C-112.07%7C33.5%2C-112.03',
  );
  // Two way points make three legs. They equal the origin and the destination here, so the first
  // and last legs lead nowhere and must still be listed.
  assert.equal(routes[0].legs.length, 3);
  const [leg] = (await ask('origin=33.48,-112.07&destination=33.5,-112.03')).routes[0].legs;
  // The goal lies to the north-east. The route runs east first and then turns left to the north;
  // the first step has no maneuver because nothing comes before it.
  assert.deepEqual(
    leg.steps.map((step: Json) => step.maneuver),
    [undefined, 'turn-left'],
  );
  assert.ok(leg.duration_in_traffic.value > leg.duration.value && leg.distance.text.endsWith(' mi'));
  // A goal that cannot be reached gives an empty list of routes, not a missing one.
  assert.deepEqual((await ask('origin=33.48,-112.07&destination=0,0')).routes, []);
});

test('an uploaded picture comes back from both media servers, to people who are signed in', async (t) => {
  const { app, call, signIn } = await openBackend(t);
  const user = await signIn('customer');
  const upload = async (path: string, type: string, headers = {}) => {
    const form = new FormData();
    form.append('binary', new Blob(['picture'], { type }), 'IMG1.jpeg');
    // Request is used to encode the form. Its content type names the boundary between the parts,
    // so header and payload must be sent on together.
    const request = new Request('http://localhost', { method: 'POST', body: form });
    const payload = Buffer.from(await request.arrayBuffer());
    const contentType = request.headers.get('content-type')!;
    return app.inject({ method: 'POST', url: path, payload, headers: { ...headers, 'content-type': contentType } });
  };
  const { path, OCRResults } = (await upload('/api/main/media-ocr', 'image/jpeg', user.headers)).json();
  assert.match(OCRResults, /<br\/>/);
  // Both servers are asked for the same upload, the second by its thumbnail path; the bytes come
  // back unchanged from either.
  for (const url of [`/api/media1${path}`, `/api/media2${path.replace('/get/', '/thumbnail300/')}`]) {
    assert.equal((await user.get(url)).answer.body, 'picture');
    assert.equal((await call('GET', url)).status, 401);
  }
  assert.equal((await upload('/api/main/media', 'image/jpeg')).statusCode, 401);
  // Registration takes a picture from somebody who is not signed in yet, but refuses a file that
  // is no image.
  assert.ok((await upload('/api/main/media-register', 'image/jpeg')).json().path);
  assert.equal((await upload('/api/main/media-register', 'text/html')).statusCode, 422);
});
