// The customer's taps for a tip and for extra services.
import type { Phone } from '../phone.ts';

export const servicesPage = 'consumer-addons-paid';

export const billingDialog = ({ page }: Phone) => page.getByRole('dialog', { name: 'billing address' });
/** The sum on the payment screen of a tip or of extra services. */
export const shownTotal = ({ page }: Phone) => page.locator('job-payment-consumer-page .total b');

/** On the completed job: picks the choice that begins so. A percentage leads to the payment screen. */
export async function chooseTip(phone: Phone, option: string): Promise<void> {
  const { page } = phone;
  await phone.tap('PLEASE SELECT A TIP');
  await page.getByRole('listbox', { name: 'Choices' }).pressSequentially(option);
  await page.getByRole('option', { selected: true }).filter({ hasText: option }).waitFor();
  await page.locator('picker-panel').getByRole('button', { name: 'DONE' }).click();
}

/** Takes the first address, which sends the payment. */
export async function chooseBillingAddress(phone: Phone): Promise<void> {
  await billingDialog(phone).getByRole('button', { name: 'ZIP Code' }).first().click();
}

/** On the payment screen. Doesn't wait for the outcome. */
export async function payWithSavedCard(phone: Phone, lastDigits = '1111'): Promise<void> {
  await phone.tap(`*${lastDigits}`);
  await chooseBillingAddress(phone);
}

/** From the extra-services screen until the payment screen has gone. */
export async function payServices(phone: Phone, lastDigits?: string): Promise<void> {
  await phone.tap('CONFIRM & PAY');
  await payWithSavedCard(phone, lastDigits);
  await shownTotal(phone).waitFor({ state: 'detached' });
}

export async function rejectServices(phone: Phone): Promise<void> {
  await phone.tap(/^REJECT$/);
  await phone.tap('YES REJECT');
}
