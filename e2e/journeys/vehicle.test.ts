/*
 * Fills in a driver's vehicle through the hub and its forms, then compares the page with what the
 * back end has stored. The hub lists the entries that are still missing, and each form is opened
 * from there, confirmed and left again. Rules make a save, an upload or the following load of the
 * profile fail, so that the tests can tell a change that was kept from one that was lost or
 * doubled. The same forms are reached from two hubs, one for signing up and one for the account.
 */
import { expect } from '@playwright/test';
import type { Vehicle } from '../../backend/state.ts';
import { test } from '../app.ts';
import type { BackEnd } from '../back-end.ts';
import { callsOf } from '../calls.ts';
import type { Phone } from '../phone.ts';
import { chooseOnWheel } from '../steps/screening.ts';
import {
  chooseTrailer,
  confirmForm,
  fillInsurance,
  fillRegistration,
  fillVehicle,
  hub,
  openEntry,
  saveEntry,
  saveMailingAddress,
  seeMissing,
  typeInto,
  vehicleField,
  vehicleSides,
} from '../steps/vehicle.ts';

const signUpHub = 'driver_vehicle_editor_page_sign_ip';
const accountHub = 'driver_vehicle_editor_page_account_info';

/**
 * Asks the back end directly as the named user, so the result doesn't depend on what the phone has
 * loaded. The user must be a driver, because the vehicles are read from that part of the profile.
 */
async function vehiclesOf(backEnd: BackEnd, name: string): Promise<Vehicle[]> {
  const call = await callsOf(backEnd, name);
  return ((await call('GET', 'main/user')) as { driver: { vehicles: Vehicle[] } }).driver.vehicles;
}

async function openHub(phone: Phone, name: string, path: string): Promise<void> {
  await phone.startAs({ name });
  await phone.goTo(path);
  await phone.rest();
}

/**
 * The loader is an open dialog too and has to be left out, or the tap could go to the wrong one.
 */
async function closeWarning(phone: Phone): Promise<void> {
  await phone.page.locator('dialog[open]:not(.loader-layer)').getByRole('button').last().click();
  await phone.rest();
}

/**
 * In both cases the vehicle is stored but the app isn't told: either the load after the save
 * fails, or the connection closes after the save was carried out. Saving again could then create a
 * second vehicle.
 */
const mishaps = {
  'the profile does not come': { method: 'GET', path: '/api/main/user', status: 500, times: 1 },
  'the answer is lost': { method: 'POST', path: '/insurance-info/', after: true, close: true, times: 1 },
};
for (const [mishap, rule] of Object.entries(mishaps)) {
  for (const triesAgain of [true, false]) {
    test(`one vehicle when ${mishap} and the driver ${triesAgain ? 'confirms again' : 'goes on to the registration'}`, async ({
      phone,
      backEnd,
    }) => {
      await openHub(phone, 'starter', signUpHub);
      await openEntry(phone, 'Insurance');
      await fillInsurance(phone);
      await backEnd.rule(rule);
      await phone.tap('Confirm');
      await closeWarning(phone);
      await phone.seePage('driver-v-e-insurance-sign_ip');

      // Both ways on must find the vehicle that already exists, the first by sending the same form
      // again and the second by sending another form.
      if (triesAgain) {
        await confirmForm(phone);
      } else {
        await phone.tap('Close');
        await saveEntry(phone, 'Registration info', fillRegistration);
      }
      await seeMissing(phone, ['Vehicle info', ...(triesAgain ? ['Registration info'] : []), 'Mailing Address']);
      // The list has to match in length as well, so this also proves that there is one vehicle.
      // The registration is filled only on the path that went through its form.
      expect(await vehiclesOf(backEnd, 'starter')).toMatchObject([
        { insurancePolicyNumber: 'CC-1001', registrationName: triesAgain ? null : 'Rita Owner' },
      ]);
    });
  }
}

test('a changed plate stays changed when the profile does not come after it', async ({ phone, backEnd }) => {
  const plate = vehicleField(phone, 'licensePlate.number').getByRole('textbox');
  await openHub(phone, 'driver', accountHub);
  await openEntry(phone, 'Vehicle info');
  await plate.fill('NEW77');
  // The save succeeds and only the profile after it fails. On the second visit the form must show
  // the new plate and not the one from the older profile.
  await backEnd.rule({ method: 'GET', path: '/api/main/user', status: 503, times: 1 });
  await confirmForm(phone);
  await phone.tap(/^Back$/);
  await phone.goTo(accountHub);
  await openEntry(phone, 'Vehicle info');
  await expect(plate).toHaveValue('NEW77');
});

// The zones lie on either side of UTC, so a date that passes through it would slip in one of them.
// Midnight on 1 March in Berlin is still February in UTC, and midnight UTC on that day is still
// February in Los Angeles.
for (const timezoneId of ['America/Los_Angeles', 'Europe/Berlin']) {
  test.describe(timezoneId, () => {
    test.use({ timezoneId });
    test('an expired insurance is renewed to the very day that was picked', async ({ phone, backEnd }) => {
      const { page } = phone;
      const field = vehicleField(phone, 'insurance.expiryDate');
      await phone.startAs({ name: 'expired' });
      await phone.tap(/^driver/i);
      await phone.seePage('driver_vehicle_editor_page_load');
      await seeMissing(phone, ['Insurance', 'Mailing Address']);
      await openEntry(phone, 'Insurance');
      await phone.tap('Confirm');
      await expect(page.getByText('Please enter Expiration Date.')).toBeVisible();
      await field.click();
      // DONE without a move keeps the expired date. The form must go on refusing it, so no request
      // may have been sent.
      await phone.tap('DONE');
      await phone.tap('Confirm');
      await phone.rest();
      expect(await backEnd.calls('insurance-info')).toEqual([]);

      await field.click();
      // One year on, March and the first day give a date that ends in 03-01. The year is left open
      // in the check because it depends on the day of the run.
      await page.getByRole('listbox', { name: 'Year' }).press('ArrowDown');
      // The event is sent to the option directly, as a real click would first need it to be in
      // view and uncovered.
      await page.getByRole('option', { name: 'March' }).dispatchEvent('click');
      await page.getByRole('listbox', { name: 'Day' }).press('Home');
      await phone.tap('DONE');
      await confirmForm(phone);
      expect((await vehiclesOf(backEnd, 'expired'))[0]!.insuranceExpiryDate).toMatch(/^\d{4}-03-01$/);

      await saveMailingAddress(phone);
      await seeMissing(phone, []);
      await phone.tap('CONFIRM');
      await phone.seePage('driver_status');
      await phone.goTo(accountHub);
      await openEntry(phone, 'Insurance');
      await expect(field).toContainText(/0?3\/0?1\/\d{4}/);
    });
  });
}

test('a first vehicle: the model gives its measures, and photos arrive in their order', async ({ phone, backEnd }) => {
  const { page } = phone;
  const uploads: Promise<{ path: string }>[] = [];
  // The listener has to be set before the first photo is taken. It keeps the answers in the order
  // of the uploads, still as promises.
  page.on('response', (answer) => answer.url().endsWith('/media') && uploads.push(answer.json()));
  await openHub(phone, 'starter', signUpHub);
  await openEntry(phone, 'Vehicle info');
  // The sides are photographed backwards, so that storing them in the order of upload would be
  // noticed. The plate has a dash and a space, and AB123 is what must be stored.
  await fillVehicle(phone, { model: 'Hauler 150', plate: 'AB-12 3', sides: [...vehicleSides].reverse() });
  await expect(page.getByText('1500 lbs 0.75 US tons')).toBeVisible();
  await expect(page.getByText('5 * 6 * 2')).toBeVisible();
  await page.getByRole('switch', { name: 'racks' }).check();

  // Giving up the listed model has to keep its type and measures, such as the 1500 lbs, but brand
  // and name must now be entered by hand.
  await chooseOnWheel(phone, vehicleField(phone, 'modelId'), 'Not listed');
  await expect(vehicleField(phone, 'vehicleModel.vehicleTypeId')).toContainText('Pickup truck');
  await phone.tap('Confirm');
  await expect(page.getByText('Please enter Brand.')).toBeVisible();
  await chooseOnWheel(phone, vehicleField(phone, 'vehicleModel.brandId'), 'Quail');
  await typeInto(phone, 'vehicleModel.name', 'Mule');
  await confirmForm(phone);

  await seeMissing(phone, ['Registration info', 'Insurance', 'Mailing Address']);
  const paths = (await Promise.all(uploads)).map(({ path }) => path);
  expect(await vehiclesOf(backEnd, 'starter')).toMatchObject([
    {
      modelName: 'Mule',
      maxWeight: 1500,
      capacityLength: 6,
      hasRacks: true,
      licensePlateNumber: 'AB123',
      vehicleImages: paths.slice(0, 5).reverse(),
      licensePlateNumberImage: paths[5],
    },
  ]);
});

test('a trailer that is no longer offered stays, and a refused choice does not look saved', async ({
  phone,
  backEnd,
}) => {
  await openHub(phone, 'unlisted', accountHub);
  await seeMissing(phone, []);
  // The callback changes nothing and only looks at the field, so the form is saved as it came. The
  // trailer must survive that.
  await saveEntry(phone, 'Trailers', () => expect(vehicleField(phone, 'trailerId')).toContainText('Horse trailer'));
  expect(await vehiclesOf(backEnd, 'unlisted')).toMatchObject([{ trailers: [{ name: 'Horse trailer' }] }]);

  await openEntry(phone, 'Trailers');
  await chooseTrailer(phone);
  // After the refusal the form still shows the chosen trailer. Confirming once more has to send it
  // again and not treat it as already stored.
  await backEnd.rule({ path: '/trailer-info/', status: 422, body: { message: 'Not today.' }, times: 1 });
  await phone.tap('Confirm');
  await expect(phone.page.getByText('Not today.')).toBeVisible();
  await expect(phone.page.getByText('4000 lbs (2 US tons)')).toBeVisible();
  await confirmForm(phone);
  expect(await vehiclesOf(backEnd, 'unlisted')).toMatchObject([{ trailers: [{ name: 'Enclosed trailer' }] }]);
});

test('stored photos are no change, and go back as they came while the media servers are down', async ({
  phone,
  backEnd,
}) => {
  // Taken before the phone does anything, this is the state that the last check expects back, with
  // a new plate number and no other difference.
  const [before] = await vehiclesOf(backEnd, 'driver');
  await openHub(phone, 'driver', accountHub);
  await openEntry(phone, 'Insurance');
  await expect(phone.page.getByText('Your insurance photo', { exact: true })).toBeVisible();
  await phone.tap('Close');

  await backEnd.rule({ path: '/media/', status: 503 });
  await openEntry(phone, 'Vehicle info');
  await phone.tap('Vehicle Model');
  await expect(phone.page.getByRole('listbox')).toBeVisible();
  await phone.back();
  await expect(phone.page.getByRole('listbox')).toBeHidden();
  await phone.answered();
  await expect(phone.page.locator('photo-slot .photo')).toHaveCount(0);
  // With the photos unavailable, this is the only edit. It makes the cross ask before it closes,
  // while the untouched form above closed at once.
  await typeInto(phone, 'licensePlate.number', 'X');
  await phone.tap('Close');
  await expect(phone.page.getByText('Cancel submission')).toBeVisible();
  await phone.tap(/^back$/i);
  await confirmForm(phone);
  expect(await vehiclesOf(backEnd, 'driver')).toEqual([{ ...before, licensePlateNumber: 'X' }]);
});

test('a failed upload brings the stored photo back, and is no change', async ({ phone, backEnd }) => {
  const card = vehicleField(phone, 'insurance.cardImagePath');
  await openHub(phone, 'driver', accountHub);
  await openEntry(phone, 'Insurance');
  const stored = await card.locator('.photo').getAttribute('src');
  // No limit is set, so a repeated upload would fail as well and the stored photo is all that the
  // form can return to.
  await backEnd.rule({ method: 'POST', path: '/api/main/media', status: 500 });
  await card.click();
  await phone.takePhoto();
  await expect(phone.page.getByText('The photo could not be uploaded.')).toBeVisible();
  await expect(card.locator('.photo')).toHaveAttribute('src', stored!);
  // The step back reaches the hub without a question, which shows that the failed photo doesn't
  // count as an edit.
  await phone.back();
  await expect(hub(phone)).toBeVisible();
});

test('NEXT asks for the review once, and goes nowhere when that is refused', async ({ phone, backEnd }) => {
  const review = 'email-prior-background-check';
  await backEnd.control('POST', 'review', { seconds: null });
  await openHub(phone, 'waiting', signUpHub);
  await seeMissing(phone, []);
  // Both clicks run in one go inside the page, leaving no time for an answer between them. Only
  // one request for the review may follow.
  await hub(phone)
    .getByRole('button', { name: 'NEXT' })
    .evaluate((next: HTMLElement) => [next.click(), next.click()]);
  await phone.seePage('moderate-information');
  await phone.rest();
  expect(await backEnd.calls(review)).toHaveLength(1);

  await phone.back();
  // This refusal stays in force. The message must appear and the hub must remain, although the
  // same button led onwards before.
  await backEnd.rule({ path: `/${review}/`, status: 422, body: { message: 'Not today.' } });
  await hub(phone).getByRole('button', { name: 'NEXT' }).click();
  await expect(phone.page.getByText('Not today.')).toBeVisible();
  await phone.rest();
  await phone.seePage(signUpHub);

  await phone.page.clock.runFor(1000);
  // Leaving the hub during sign-up asks for confirmation first, and agreeing leads to the start
  // menu.
  await phone.back();
  await phone.tap('YES CANCEL');
  await phone.seePage('start-menu');
});
