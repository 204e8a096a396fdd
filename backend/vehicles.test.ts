/*
 * Exercises the PUT endpoints of the vehicle forms and the profile a driver reads back. Each test
 * opens its own backend and signs in as a seeded driver. The first sends bodies that must be
 * refused and then one that must be stored; the second reads the codes for an expired paper.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { type Json, openBackend } from './testing.ts';

test('the vehicle forms refuse what could not be stored as it was sent', async (t) => {
  const { signIn } = await openBackend(t);
  const driver = await signIn('unlisted');
  const [stored] = driver.user.driver.vehicles;
  const put = (form: string, body: Json) => driver.put(`/api/main/auth-driver/vehicles/${stored.uuid}/${form}`, body);
  const vehicleModel = {
    id: null,
    name: 'Mule',
    maxWeight: '1500',
    capacityLength: 8,
    capacityWidth: 5,
    capacityHeight: '1.5',
  };
  const info = { vehicleModel, vehicleImages: ['1', '2', '3', '4', '5'], licensePlateNumberImage: '6' };

  // Each body breaks a single field, such as '1,500', which is not a plain number, or one blank
  // photo out of five.
  for (const [form, body] of [
    ['vehicle-info', { ...info, vehicleModel: { ...vehicleModel, maxWeight: '1,500' } }],
    ['vehicle-info', { ...info, vehicleImages: ['1', '2', '', '4', '5'] }],
    ['vehicle-info', { ...info, licensePlateNumberImage: '' }],
    ['registration-info', { registrationImage: '' }],
    ['insurance-info', { insuranceCardImagePath: '' }],
    ['trailer-info', { trailerId: 77 }],
  ] as const) {
    assert.equal((await put(form, body)).status, 422, JSON.stringify(body));
  }
  // A refused form must not be stored in part.
  assert.deepEqual((await driver.get('/api/main/user')).json.data.driver.vehicles, [stored]);

  // Number strings are accepted and stored as numbers: '1.5' comes back as 1.5.
  const saved = (await put('vehicle-info', info)).json.data.vehicleModel;
  assert.ok(saved.id > 5, 'an id that no listed model has');
  assert.equal(saved.capacityHeight, 1.5);
});

test('a paper that has run out counts as missing', async (t) => {
  const { signIn } = await openBackend(t);
  const { user } = await signIn('expired');
  assert.deepEqual(user.driver.isNotCompleatedProfileCodes, [{ id: 10004, name: 'The insurance has expired.' }]);
});
