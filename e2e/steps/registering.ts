// A new driver's taps from "Sign up" to the account, and the signature under the background check.
import { expect } from '@playwright/test';
import { box } from './consenting.ts';
import { password, type Phone } from '../phone.ts';

export const hubPath = 'driver_vehicle_editor_page_sign_ip';
export const signaturePad = ({ page }: Phone) => page.getByRole('img', { name: 'Signature', exact: true });

export interface Newcomer {
  email?: string;
  firstName?: string;
  lastName?: string;
}

/** Loops across the pad, with about as much ink as a written name. */
export async function writeSignature(phone: Phone): Promise<void> {
  const { mouse } = phone.page;
  await signaturePad(phone).hover({ position: { x: 50, y: 140 } });
  const { x, y } = (await signaturePad(phone).boundingBox())!;
  await mouse.down();
  for (let step = 1; step <= 42; step++) {
    await mouse.move(x + 30 + step * 4.5 + 20 * Math.cos(step), y + 140 - (step < 7 ? 60 : 30) * Math.sin(step));
  }
  await mouse.up();
}

/** Name, signature and tick, on any of the pages with a driver's signature. A stored signature stays. */
export async function fillSignature(phone: Phone, name = 'Nina Ortiz'): Promise<void> {
  await phone.page.getByRole('textbox', { name: 'Name', exact: true }).fill(name);
  await phone.rest();
  if (await signaturePad(phone).isVisible()) await writeSignature(phone);
  await box(phone, 'I have read completely').check();
}

/** From the sign-in page to the privacy consent. */
export async function confirmNumber(phone: Phone, number = '602 555 0188'): Promise<void> {
  await phone.tap('Sign up');
  await phone.tap('Become a VENDAROER');
  await phone.tap('NEXT STEP');
  await phone.page.getByLabel('Phone number').pressSequentially(number);
  await phone.tap('Proceed');
  await phone.page.getByLabel('Code', { exact: true }).fill('12345');
  await phone.tap('verify');
  await phone.seePage('driver-register-terms');
}

export async function signPrivacyConsent(phone: Phone, name?: string): Promise<void> {
  await fillSignature(phone, name);
  await phone.tap('NEXT STEP');
}

/** All but the tap on PROCEED. The driver turns 18 today, and lives where the phone is. */
export async function fillAccountForm(
  phone: Phone,
  { email = 'nina@vendaro.test', firstName = 'Nina', lastName = 'Ortiz' }: Newcomer = {},
): Promise<void> {
  const form = phone.page.locator('driver-register-page');
  await phone.tap('Add image');
  await phone.takePhoto();
  await form.getByLabel('Email').fill(email);
  await form.getByLabel('New Password').fill(password);
  await form.getByLabel('Confirm Password').fill(password);
  await form.getByLabel('First name').fill(firstName);
  await form.getByLabel('Last name').fill(lastName);
  await phone.tap('Date Of Birth');
  await phone.tap('DONE');
  await expect(form.locator('job-address')).toBeVisible();
}

/** From the sign-in page to the driver information hub. */
export async function signUpAsDriver(phone: Phone, newcomer?: Newcomer): Promise<void> {
  await confirmNumber(phone);
  await signPrivacyConsent(phone);
  await fillAccountForm(phone, newcomer);
  await phone.tap('PROCEED');
  await phone.seePage(hubPath);
}

/** Signs for the background check, in either mode of that page. */
export async function signAuthorization(phone: Phone, name?: string): Promise<void> {
  await expect(phone.page.locator('driver-accept-sign-page')).toBeVisible();
  await fillSignature(phone, name);
  await phone.tap(/^submit$/i);
}
