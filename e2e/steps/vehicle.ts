// A driver's taps on the information hub and in the four forms of the vehicle.
import { expect, type Locator } from '@playwright/test';
import { chooseAddress } from './addresses.ts';
import type { Phone } from '../phone.ts';
import { addPhoto, chooseExpiry, chooseOnWheel } from './screening.ts';

export const vehicleSides = ['front', 'back', 'side', 'interior', 'licensePlate'];

export const hub = ({ page }: Phone): Locator => page.locator('driver-vehicle-editor-page:visible');

/** A field or photo of the form on top, by the path of its control. */
export function vehicleField({ page }: Phone, path: string): Locator {
  return page
    .locator('vehicle-form-frame')
    .locator(`[data-field="${path}"], [formcontrolname="${path}"]:not([data-field])`);
}

export function typeInto(phone: Phone, path: string, text: string): Promise<void> {
  return vehicleField(phone, path).getByRole('textbox').fill(text);
}

/** Waits until just these entries of the hub are marked red. */
export async function seeMissing(phone: Phone, entries: string[]): Promise<void> {
  await expect(hub(phone)).toBeVisible();
  const red = hub(phone).getByRole('button', { name: /, incomplete$/ });
  await expect(red).toHaveText(entries.map((entry) => new RegExp(entry, 'i')));
}

export async function openEntry(phone: Phone, entry: string): Promise<void> {
  await hub(phone).getByRole('button', { name: entry }).click();
  await expect(hub(phone)).toBeHidden();
}

/** Saves the form on top, and waits for the hub. */
export async function confirmForm(phone: Phone): Promise<void> {
  await phone.tap('Confirm');
  await expect(hub(phone)).toBeVisible();
}

export async function fillInsurance(phone: Phone): Promise<void> {
  await typeInto(phone, 'insurance.provider', 'Cactus Casualty');
  await typeInto(phone, 'insurance.number', 'CC-1001');
  await chooseExpiry(phone, vehicleField(phone, 'insurance.expiryDate'));
  await addPhoto(phone, vehicleField(phone, 'insurance.cardImagePath'));
}

export async function fillRegistration(phone: Phone): Promise<void> {
  await typeInto(phone, 'registrationName', 'Rita Owner');
  await typeInto(phone, 'registrationVin', '1VNDR0CARRY654321');
  await chooseOnWheel(phone, vehicleField(phone, 'registrationStateId'), 'Arizona');
  await chooseExpiry(phone, vehicleField(phone, 'registrationExpiryDate'));
  await addPhoto(phone, vehicleField(phone, 'registrationImage'));
}

/** The photos are taken in the order of `sides`. */
export async function fillVehicle(
  phone: Phone,
  { model = 'Quail Boxer 16', plate = 'NEW123', sides = vehicleSides } = {},
): Promise<void> {
  await chooseOnWheel(phone, vehicleField(phone, 'modelId'), model);
  for (const side of sides) await addPhoto(phone, vehicleField(phone, `vehicleImagesArray.${side}`));
  await typeInto(phone, 'licensePlate.number', plate);
  await chooseExpiry(phone, vehicleField(phone, 'licensePlate.expiryDate'));
  await addPhoto(phone, vehicleField(phone, 'licensePlate.imagePath'));
}

export function chooseTrailer(phone: Phone, name = 'Enclosed trailer'): Promise<void> {
  return chooseOnWheel(phone, vehicleField(phone, 'trailerId'), name);
}

/** From the hub through one form and back, as in `saveEntry(phone, 'Insurance', fillInsurance)`. */
export async function saveEntry(phone: Phone, entry: string, fill: (phone: Phone) => Promise<void>): Promise<void> {
  await openEntry(phone, entry);
  await fill(phone);
  await confirmForm(phone);
}

/** From the hub and back. */
export async function saveMailingAddress(phone: Phone, search = '1200 E Cam'): Promise<void> {
  await openEntry(phone, 'Mailing Address');
  await chooseAddress(phone, search);
  await phone.tap(/^save/i);
  await expect(hub(phone)).toBeVisible();
}
