/*
 * Drives sign-up, sign-in, tokens, phone codes, addresses and the driver's profile over requests
 * and checks status and JSON. Each test opens a back end with `openBackend(t)` and gets from it
 * `call`, which sends a request without a session unless headers are given, and `signIn`, whose
 * result sends requests as that user. Routes under `/control/` let a test read a sent code or make
 * tokens expire. Within a test the steps build on each other: later requests use the tokens, ids
 * and uuids that earlier answers returned.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { type Json, openBackend } from './testing.ts';

/**
 * A sign-up body that meets the consumer rules: names and email present, a password of 11
 * characters and a phone of ten digits. The refused cases spread it and spoil one field, so that
 * the refusal can only come from that field.
 */
const person = {
  firstName: 'Ann',
  lastName: 'Lee',
  email: 'ann@example.com',
  password: 'longenough1',
  phone: '6025550177',
};

test('each demo account has the counts and the profile that lead to its screen', async (t) => {
  const { signIn } = await openBackend(t);
  // A row holds the sign-in name, the expected customer and driver counts, and a check on the
  // profile's `driver` part, which is undefined for an account that does not drive.
  const expected: [string, number, number, (driver: Json) => boolean][] = [
    ['customer', 2, 0, (driver) => driver === undefined],
    ['driver', 0, 1, (driver) => driver.isNotCompleatedProfileCodes.length === 0 && driver.hasConsentSign],
    ['both', 2, 3, (driver) => driver.isVerified],
    ['new', 0, 0, (driver) => driver === undefined],
    ['terms', 0, 0, (driver) => driver.isVerified],
    ['profile', 0, 1, (driver) => driver.isNotCompleatedProfileCodes.map((one: Json) => one.id).join() === '10002'],
    ['screening', 0, 1, (driver) => driver.turnAcceptedTerms === 0 && driver.validationForSupportDone],
    ['validated', 0, 0, (driver) => driver.validationForSupportDone && !driver.validationForSupportSentToApp],
  ];
  for (const [name, customerActiveJobs, driverActiveJobs, fits] of expected) {
    const user = await signIn(name);
    const counts = await user.get('/api/main/auth-consumer/jobs/active-job-counts');
    assert.deepEqual(counts.json, { customerActiveJobs, driverActiveJobs }, name);
    // `driver` is taken out for the row's own check, so the password test below looks at the
    // user's top-level fields alone.
    const { driver, ...rest } = (await user.get('/api/main/user')).json.data;
    assert.ok(fits(driver), name);
    assert.ok(!('password' in rest), 'no password leaves the back end');
  }
});

test('refused sign-ins and sign-ups tell why, with the status that the app expects', async (t) => {
  const { call, signIn } = await openBackend(t);
  const user = await signIn('customer');
  const change = { currentPassword: 'wrong', newPassword: 'longenough1' };
  const refused: [number, Promise<{ status: number; json: Json }>][] = [
    [401, call('POST', '/api/auth/login', { username: 'customer@vendaro.test', password: 'wrong' })],
    [401, call('GET', '/api/main/user')],
    [422, call('POST', '/api/main/auth/register/consumer', { ...person, email: 'Customer@vendaro.test' })],
    [422, call('POST', '/api/main/auth/register/consumer', { ...person, password: 'short' })],
    [422, call('POST', '/api/main/auth/register/driver', person)],
    [422, user.put('/api/auth/change-password', change)],
    [409, user.delete('/api/main/auth-consumer/user')],
  ];
  for (const [status, answer] of refused) {
    const { status: given, json } = await answer;
    assert.equal(given, status);
    // A refusal explains itself in one of two shapes: a single `message`, or `errors` with a list
    // of texts for each field. One non-empty text is enough.
    assert.ok(json.message ?? Object.values(json.errors).flat()[0]);
  }
});

test('a phone code is refused inside an ordinary answer, the sent one and 12345 pass', async (t) => {
  const { call } = await openBackend(t);
  const phone = person.phone;
  await call('POST', '/api/main/phone-confirmation-request', { phone });
  const sent = (await call('GET', '/control/sms')).json[phone];
  const check = async (code: string) =>
    (await call('POST', '/api/main/phone-confirmation-check', { phone, code })).json;
  // Sent codes run from 100000 to 999999, so five zeros can't match one by chance.
  assert.deepEqual(await check('00000'), { status: 'error' });
  assert.deepEqual(await check(sent), { status: 'ok' });
  assert.deepEqual(await check('12345'), { status: 'ok' });
});

test('tokens expire, a refresh replaces both and works once, a logout ends the session', async (t) => {
  const { call, signIn } = await openBackend(t);
  const user = await signIn('driver');
  await call('POST', '/control/expire-tokens', {});
  assert.equal((await user.get('/api/main/user')).status, 401);

  // The refresh finds the session by both tokens together. The access token has expired by now and
  // still serves for that.
  const old = { accessToken: user.token.access_token, refreshToken: user.token.refresh_token };
  const renewed = await call('POST', '/api/auth/refresh-access-token', old);
  const headers = { authorization: `Bearer ${renewed.json.data.token.access_token}` };
  assert.equal((await call('GET', '/api/main/user', undefined, headers)).status, 200);
  // The refresh wrote new tokens over the old ones in the same session, so the old pair finds
  // nothing any more.
  assert.equal((await call('POST', '/api/auth/refresh-access-token', old)).status, 401);

  // The app sends the JSON null when it knows no device.
  assert.equal((await call('POST', '/api/auth/logout', null, headers)).status, 200);
  // The same header got a 200 before the logout, so this 401 comes from the ended session and not
  // from an expiry.
  assert.equal((await call('GET', '/api/main/user', undefined, headers)).status, 401);
});

test('a new address comes last in the answer, and nobody edits that of another', async (t) => {
  const { signIn } = await openBackend(t);
  const [owner, other] = [await signIn('customer'), await signIn('driver')];
  const address = { lineOne: '1 N Central Ave', city: 'Phoenix', stateId: 4, elevator: 0, gateCode: '77', zip4: '' };
  const { addresses } = (await owner.post('/api/main/auth-consumer/address', { address })).json.data;
  // The customer may have addresses already, so the new one is found by its place at the end and
  // not by a fixed index.
  const added = addresses.at(-1);
  assert.equal(added.lineOne, address.lineOne);
  assert.equal(added.elevator, 0);
  assert.equal(added.state.postalCode, 'AZ');
  const path = `/api/main/auth-consumer/address/${added.id}`;
  assert.equal((await other.post(path, { address: { lineOne: 'Elsewhere' } })).status, 422);
  // The whole address goes back with its id, and only the gate code differs: null has to replace
  // '77' and come back as null, not as an empty text.
  const edited = await owner.post(path, { address: { ...address, id: added.id, gateCode: null } });
  assert.equal(edited.json.data.addresses.at(-1).gateCode, null);
});

test('a new driver fills the profile part by part, and each part takes its code away', async (t) => {
  const { signIn } = await openBackend(t);
  const driver = await signIn('starter');
  const codes = async () =>
    (await driver.get('/api/main/user')).json.data.driver.isNotCompleatedProfileCodes.map((one: Json) => one.id);
  // These three codes go one after another below: 10001 with the vehicle, 10004 once registration,
  // insurance and trailer are in, and 10000 with the screening.
  assert.deepEqual(await codes(), [10000, 10001, 10004]);

  const vehicles = '/api/main/auth-driver/vehicles';
  const vehicleImages = ['1', '2', '3', '4', '5'];
  const info = { vehicleModelId: 3, licensePlateNumber: 'ABC', licensePlateNumberImage: '6', vehicleImages };
  // The vehicle has to come first, because the three requests after the next check carry its uuid
  // in their path.
  const { uuid } = (await driver.post(`${vehicles}/vehicle-info`, info)).json.data;
  assert.deepEqual(await codes(), [10000, 10004]);
  await driver.put(`${vehicles}/${uuid}/registration-info`, { registrationVin: '1VNDR', registrationImage: '7' });
  await driver.put(`${vehicles}/${uuid}/insurance-info`, { insurancePolicyNumber: 'P1', insuranceCardImagePath: '8' });
  await driver.put(`${vehicles}/${uuid}/trailer-info`, { trailerId: 2 });
  assert.deepEqual(await codes(), [10000]);

  const screening = (of: string) => `/api/main/auth-driver/${of}/background-check/update`;
  // Two photos and a day far ahead satisfy the license checks; a past date would be refused.
  const license = { type: 'normal', stateId: 4, expiryDate: '2099-01-01', imagePaths: ['back', 'front'] };
  const body = { ssn: '900-12-3456', licenses: [license] };
  // The body is valid, so the 403 can only come from the uuid in the path, which is not that of
  // the signed-in driver.
  assert.equal((await driver.put(screening('another'), body)).status, 403);
  const { data } = (await driver.put(screening(driver.user.uuid), body)).json;
  assert.deepEqual(data.driver.isNotCompleatedProfileCodes, []);
  assert.deepEqual(data.driver.licenses[0].licenseImages, ['back', 'front']);
  assert.equal(data.driver.vehicles[0].trailers[0].id, 2);
});
