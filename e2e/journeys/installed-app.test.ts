/*
 * Runs the app as installed on a simulated Android phone or iPhone, whose plugins the tests can
 * answer, delay or refuse. A test changes one thing about the phone, such as a permission, a
 * stored entry or the answer of a method, and checks what the app does about it, in its requests,
 * its calls to the phone or on the screen.
 */
import { expect } from '../app.ts';
import { test } from '../native/phones.ts';
import { approveItem, itemCard, openItems } from '../steps/pickup.ts';

test('no call of a signed-in start leaves without the version, however the phone tells it', async ({
  phone,
  android,
  backEnd,
}) => {
  test.slow();
  const { methods } = android.app;
  const { getInfo } = methods;
  const late = () => phone.page.waitForTimeout(500).then(getInfo as () => unknown);
  const never = () => new Promise(() => {});
  const refused = () => {
    throw new Error('There is no such package.');
  };
  await phone.signIn('driver@vendaro.test');
  await phone.seePage('driver_schedule_page');

  // A late answer still has to give the phone's own version. With no answer, or an error, the
  // calls go out with some version of three numbers instead of waiting for ever.
  for (const [answer, version] of [
    [late, /^9\.8\.7 a$/],
    [never, /^\d+\.\d+\.\d+ a$/],
    [refused, /^\d+\.\d+\.\d+ a$/],
  ] as const) {
    // The swap happens within the restart, so the calls looked at belong to the new start.
    await android.restart(async () => {
      methods['getInfo'] = answer;
      await backEnd.control('DELETE', 'calls');
    });
    await phone.seePage('driver_schedule_page');
    await phone.rest();
    const calls = (await backEnd.calls('/api/')).filter(({ path }) => !path.includes('/stream/'));
    // Without this the loop would pass on an empty list.
    expect(calls.length).toBeGreaterThan(5);
    for (const { path, headers } of calls) expect(headers['app-version'], path).toMatch(version);
  }
});

test('a driver allows the location in the settings of Android, and opens a link', async ({ phone, android }) => {
  const { app, location } = android;
  location.answer = 'refused';
  await phone.signIn('trucker@vendaro.test');
  await phone.seePage('driver_schedule_page');
  await phone.rest();
  await app.pressBack();
  await phone.tap('MY GIGS');
  await phone.tap('click here to enable');
  await expect.poll(() => android.calls('NativeSettings.open')).toMatchObject([{ optionAndroid: 'location' }]);

  // The choice is set before the app comes back, which is when it can notice the new permission.
  location.choice = 'precise';
  await app.comeBack();
  await phone.tap('Gravelo bag');
  await expect.poll(() => android.calls('Browser.open')).toEqual([{ url: expect.stringMatching(/^https:/) }]);
  expect(app.isInFront).toBe(false);
});

test('a driver goes on where the phone died at the pick-up, though it can not read all that it has stored', async ({
  phone,
  android,
}) => {
  const { keystore } = android;
  await phone.signIn('trucker@vendaro.test');
  await phone.seePage('driver_schedule_page');
  await phone.rest();
  await openItems(phone, 'road-items');
  await approveItem(phone, 'Three-seat sofa');
  // The confirmation must have reached the store before the phone dies, or there would be nothing
  // to go on from.
  await expect.poll(() => keystore.get('unsentWork')).toContain('"isCollected":true');

  // Spoils one entry and leaves unsentWork readable; losing the one may not cost the other.
  await android.restart(() => keystore.spoil('hardwareUuid'));
  await phone.seePage('driver_schedule_page');
  await phone.rest();
  await openItems(phone, 'road-items');
  await expect(itemCard(phone, 'Three-seat sofa').getByRole('button', { name: 'Confirmed' })).toBeVisible();
});

test('the scanner leads to the settings of an iPhone whose camera is refused', async ({ phone, iphone }) => {
  await phone.signIn('route@vendaro.test');
  await phone.tap(/dock 4/);
  await phone.tap('PICKUP ITEMS');
  await phone.page.evaluate(() => {
    navigator.mediaDevices.getUserMedia = () => Promise.reject(new DOMException('Refused', 'NotAllowedError'));
  });
  await phone.tap('START SCANNING');
  await expect.poll(() => iphone.calls('NativeSettings.open')).toMatchObject([{ optionIOS: 'app' }]);
});
