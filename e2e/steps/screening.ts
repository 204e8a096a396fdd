// A driver's taps on the screening form, and on the fields that the vehicle forms share with it.
import { expect, type Locator } from '@playwright/test';
import type { Phone } from '../phone.ts';

type License = 'driverLicense' | 'commercialDriverLicense';

export function ssnBoxes(phone: Phone): Locator {
  return phone.page.getByRole('group', { name: 'Social Security number' }).getByRole('textbox');
}

export function licenseField(phone: Phone, name: string, license: License = 'driverLicense'): Locator {
  return phone.page.locator(`[data-field="${license}.${name}"]`);
}

/** Opens the wheel of a field and takes the first row that has this text. */
export async function chooseOnWheel(phone: Phone, field: Locator, text: string): Promise<void> {
  await field.click();
  const wheel = phone.page.getByRole('listbox');
  const row = wheel.getByRole('option', { name: text }).first();
  await row.waitFor();
  // Only the rows near the middle can be tapped.
  await row.dispatchEvent('click');
  await expect(row).toHaveAttribute('aria-selected', 'true');
  await phone.tap('DONE');
  await expect(field).toContainText(text);
}

/** A year after the first day that the wheel offers. */
export async function chooseExpiry(phone: Phone, field: Locator): Promise<void> {
  await field.click();
  const years = phone.page.getByRole('listbox', { name: 'Year' });
  await years.press('ArrowDown');
  await expect(years.getByRole('option').nth(1)).toHaveAttribute('aria-selected', 'true');
  await phone.tap('DONE');
  await expect(field).toContainText(/\d{4}/);
}

/** Takes a photo for a tile, and waits until its upload has ended. */
export async function addPhoto(phone: Phone, tile: Locator): Promise<void> {
  await tile.click();
  const upload = phone.page.waitForResponse((answer) => answer.url().endsWith('/media'));
  await phone.takePhoto();
  await upload;
  await expect(tile.locator('[aria-busy]')).toHaveCount(0);
}

/** Types on, as the focus moves from box to box. */
export async function typeSsn(phone: Phone, digits: string): Promise<void> {
  await ssnBoxes(phone).first().focus();
  await phone.page.keyboard.type(digits);
}

export async function fillLicense(phone: Phone, license: License = 'driverLicense'): Promise<void> {
  const field = (name: string) => licenseField(phone, name, license);
  await field('number').getByRole('textbox').fill('D01234567');
  await chooseOnWheel(phone, field('stateId'), 'Arizona');
  await chooseExpiry(phone, field('expiryDate'));
  await chooseOnWheel(phone, field('class'), 'Class D');
  await addPhoto(phone, field('imagePathFrontSide'));
  await addPhoto(phone, field('imagePathBackSide'));
}

/** All that an empty form asks for. */
export async function fillScreening(phone: Phone): Promise<void> {
  await typeSsn(phone, '900123456');
  await fillLicense(phone);
}

/** Who has not signed the consent yet is at the signature afterwards. */
export function submitScreening(phone: Phone): Promise<void> {
  return phone.tap('Confirm & Submit');
}
