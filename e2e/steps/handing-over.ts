/*
 * Drives the hand-over at a stop, either as a delivery with ID check, statements and signature or
 * as a missed one with a reason. The steps carry no state of their own: each relies on the screen
 * that the step before left open, so their order in `deliver` matters.
 */
import { expect } from '@playwright/test';
import { drawSignature } from './driving.ts';
import type { Phone } from '../phone.ts';
import { chooseOnWheel } from './screening.ts';

const statements = ['I am 21 years or older', 'I have been age verified', 'I am accepting the following delivery'];

/** "MM/DD/YYYY" */
export async function typeExpiry({ page }: Phone, date: string): Promise<void> {
  // "06/30/2060" gives Month "06", Day "30" and Year "2060"; the variable names double as the
  // accessible names of the fields.
  const [Month, Day, Year] = date.split('/');
  for (const [name, text] of Object.entries({ Month, Day, Year })) await page.getByRole('textbox', { name }).fill(text);
}

/** From the ID check to the signature page. */
export async function checkId(phone: Phone, { expiry = '06/30/2060', type = 'Passport' } = {}): Promise<void> {
  const { page } = phone;
  await typeExpiry(phone, expiry);
  await chooseOnWheel(phone, page.locator('[data-field="type"]').getByRole('button'), type);
  await page.getByRole('checkbox', { name: 'IDENTIFICATION CHECKED' }).click();
  await phone.tap('Confirm');
  await expect(page.getByText('Recipient signature:')).toBeVisible();
}

export async function tickStatements({ page }: Phone): Promise<void> {
  // Unlike `check()`, a click doesn't look at the state first, so the boxes must start unticked.
  for (const name of statements) await page.getByRole('checkbox', { name }).click();
}

/** The page's CONFIRM, then that of its question. */
export async function confirmTwice(phone: Phone): Promise<void> {
  await phone.tap('CONFIRM');
  // Names match regardless of case, so without the dialog as scope the page's own CONFIRM could
  // match too.
  await phone.page.getByRole('dialog').getByRole('button', { name: 'Confirm' }).click();
}

/** From a stop's page to whatever follows the delivery. */
export async function deliver(phone: Phone): Promise<void> {
  await phone.tap('MAKE DELIVERY');
  await checkId(phone);
  await tickStatements(phone);
  await drawSignature(phone);
  await confirmTwice(phone);
  await expect(phone.page.getByText('Recipient signature:')).toBeHidden();
}

/** From a stop's page back to the list of stops. */
export async function reportMissed(phone: Phone, reason: string): Promise<void> {
  await phone.tap('CANNOT DELIVER');
  await phone.page.getByRole('checkbox', { name: reason }).click();
  await confirmTwice(phone);
  await expect(phone.page.getByText('Please specify reason')).toBeHidden();
}
