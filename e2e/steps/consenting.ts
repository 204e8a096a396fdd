// A driver's taps through the consent chain, in either of its modes.
import { expect, type Locator } from '@playwright/test';
import type { Phone } from '../phone.ts';

/** The box with these words on the page on top. */
export function box(phone: Phone, words: string | RegExp): Locator {
  return phone.page.getByRole('checkbox', { name: words });
}

/** From the notice of the changed screening, which `screening` meets at the start, to the welcome page. */
export async function openChainAsOldDriver(phone: Phone): Promise<void> {
  await phone.tap(/^continue$/i);
  await phone.seePage('driver-welcome-to-vendaro-page-old-drv');
}

/** From the welcome page to the welcome disclosure. */
export async function acceptWelcome(phone: Phone): Promise<void> {
  await box(phone, 'I have read completely').check();
  await phone.tap('NEXT');
  await expect(phone.page.locator('terms-welcome-v2-page')).toBeVisible();
}

/** From the welcome disclosure to the list of consents; without a name, by ticking that there is none. */
export async function passWelcomeDisclosure(phone: Phone, middleName?: string): Promise<void> {
  if (middleName) await phone.page.getByPlaceholder('Your middle name').fill(middleName);
  else await box(phone, 'I do not have a middle name').check();
  await box(phone, 'My name is written').check();
  await phone.tap('NEXT STEP');
  await expect(phone.page.locator('terms-v2-page')).toBeVisible();
}

/** Ticks the list's mandatory boxes. */
export async function tickConsents(phone: Phone): Promise<void> {
  for (const words of ['summary of my rights', 'the disclosure', 'my state rights', 'I authorize']) {
    await box(phone, words).check();
  }
}

/** From the welcome page to what follows the chain: the screening form, or an old driver's signature. */
export async function passConsents(phone: Phone, { middleName }: { middleName?: string } = {}): Promise<void> {
  await acceptWelcome(phone);
  await passWelcomeDisclosure(phone, middleName);
  await tickConsents(phone);
  await phone.tap('NEXT STEP');
  await expect(phone.page.locator('terms-v2-page')).toBeHidden();
}
