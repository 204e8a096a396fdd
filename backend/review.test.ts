/*
 * Checks how a driver's background check takes in data and moves on to its result. The constants
 * hold a complete set of screening data and a complete consent; the first test spoils one thing at
 * a time and expects a refusal. The second follows one driver through validation and signature,
 * and steers the review's pace with control calls.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { setTimeout as wait } from 'node:timers/promises';
import { openBackend } from './testing.ts';

const license = { type: 'normal', stateId: 4, expiryDate: '2099-01-01', imagePaths: ['back', 'front'] };
const screening = { ssn: '900-12-3456', licenses: [license] };
const consent = {
  driverConsentSign: 'sign',
  driverConsentSignName: 'Al Bo',
  turnData: { timestamps: { welcome: '' } },
};
const consentPath = '/api/main/auth-driver/background-check/consent-sign';
const updatePath = (uuid: string) => `/api/main/auth-driver/${uuid}/background-check/update`;

test('incomplete screening data and consents are refused, and a checked SSN stays', async (t) => {
  const driver = await (await openBackend(t)).signIn('commercial');
  const path = updatePath(driver.user.uuid);
  // Each entry replaces one field of the valid license. 2099-02-30 has the right form but is no
  // day of the calendar, and 2020-01-01 has passed.
  const licenses = [
    { type: 'commercial' },
    { stateId: 999 },
    { expiryDate: '2099-02-30' },
    { expiryDate: 'soon' },
    { expiryDate: '2020-01-01' },
    { imagePaths: ['back', ''] },
  ];
  for (const change of [
    ...licenses.map((one) => ({ licenses: [{ ...license, ...one }] })),
    { hasMilitaryId: true, mediaMilitaryIdPaths: ['back'] },
  ]) {
    assert.equal((await driver.put(path, { ...screening, ...change })).status, 422, JSON.stringify(change));
  }
  for (const change of [{ driverConsentSignName: ' ' }, { turnData: {} }]) {
    assert.equal((await driver.put(consentPath, { ...consent, ...change })).status, 422, JSON.stringify(change));
  }
  // The update is accepted, yet the number sent with it is not taken over: the masked one still
  // shows its old last digits.
  assert.equal((await driver.put(path, { ...screening, ssn: 'x' })).json.data.driver.ssn, '***-**-3456');
});

test('the check waits for validation and signature, and a review by hand waits for the hand', async (t) => {
  const { call, signIn } = await openBackend(t);
  const driver = await signIn('waiting');
  const state = async () => {
    // Gives a review of zero seconds the time to run before the state is read.
    await wait(5);
    const { validationForSupportDone, isVerified } = (await driver.get('/api/main/user')).json.data.driver;
    return [validationForSupportDone, isVerified];
  };
  // With null, the validation waits for a call by hand. It is asked for under this setting, and
  // the later change to 0 does not release it.
  await call('POST', '/control/review', { seconds: null });
  await driver.post(`/api/main/auth-driver/${driver.user.uuid}/email-prior-background-check`);
  await call('POST', '/control/review', { seconds: 0 });
  await driver.put(updatePath(driver.user.uuid), screening);
  assert.deepEqual(await state(), [false, false]);
  await call('POST', '/control/review/validate', { user: 'waiting@vendaro.test' });
  // Validated but not yet verified, as the signature is still to come.
  assert.deepEqual(await state(), [true, false]);
  await driver.put(consentPath, consent);
  assert.deepEqual(await state(), [true, true]);
});
