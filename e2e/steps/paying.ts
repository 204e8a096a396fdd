// The customer's taps on the payment screens.
import { expect } from '@playwright/test';
import type { Charge } from '../../backend/state.ts';
import type { BackEnd } from '../back-end.ts';
import type { Phone } from '../phone.ts';

export interface TypedCard {
  number?: string;
  code?: string;
}

/** What has really been charged, in its order. */
export function charges(backEnd: BackEnd): Promise<Charge[]> {
  return backEnd.control('GET', 'charges');
}

/** Lets the payment reach the back end, and keeps its answer until the returned function is called. */
export async function holdAnswer({ page }: Phone): Promise<() => void> {
  let release!: () => void;
  const released = new Promise<void>((resolve) => (release = resolve));
  await page.route('**/transactions/**', async (route) => {
    const response = await route.fetch();
    await released;
    await route.fulfill({ response });
  });
  return release;
}

/** Fills in the new-card form that is on screen, for a card that runs out next year; its button is left to the caller. */
export async function typeCard(phone: Phone, { number = '4242424242424242', code = '123' }: TypedCard = {}) {
  const { page } = phone;
  const field = page.getByRole('textbox', { name: 'Card number' });
  await field.clear();
  await field.pressSequentially(number);
  await phone.tap('Expire date');
  const nextYear = page.getByRole('listbox', { name: 'Year' }).getByRole('option').nth(1);
  await nextYear.click();
  await expect(nextYear).toHaveAttribute('aria-selected', 'true');
  await phone.tap('DONE');
  await page.getByLabel('Secure code').fill(code);
}

/** From review and pay to the card page and back, with a typed card. */
export async function chooseNewCard(phone: Phone, card: TypedCard = {}): Promise<void> {
  await openCardForm(phone);
  await typeCard(phone, card);
  await phone.tap('confirm');
  await phone.page
    .getByRole('button', { name: 'Exp:' })
    .filter({ hasText: card.number?.slice(0, 6) ?? '424242' })
    .waitFor();
}

export async function openCardForm(phone: Phone): Promise<void> {
  await phone.rest();
  await phone.tap(/Select payment method|Exp:/i);
  await phone.page.locator('card-chooser').waitFor({ state: 'attached' });
  if (await phone.page.getByRole('tab').count()) await phone.tap('Enter new card');
}

export async function acceptTerms(phone: Phone): Promise<void> {
  await phone.page.getByRole('checkbox', { name: 'I agree' }).check();
}

/** On review and pay: with the card that is shown, or a typed one. Ends on the job's timeline, and tells the sum shown. */
export async function payJob(phone: Phone, card?: TypedCard): Promise<number> {
  await (card ? chooseNewCard(phone, card) : phone.rest());
  const total = await phone.page.getByRole('row', { name: 'Total to pay:' }).innerText();
  await acceptTerms(phone);
  await phone.tap(/^(Pay \$|Proceed)/i);
  await phone.seePage('job_timeline_consumer_page_v2_job_posted');
  return Number(total.replace(/[^\d.]/g, ''));
}

/** On a busy machine the price can come before the home tab does, and then only the job's card tells of it. */
export async function reviewPrice(customer: Phone): Promise<void> {
  await expect(customer.page.locator('h-card-job', { hasText: 'REVIEW & PAY' })).toBeVisible();
  await customer.rest();
  const isAnnounced = await customer.page.getByRole('dialog').isVisible();
  await customer.tap(isAnnounced ? 'Click here to review' : 'REVIEW & PAY');
}
