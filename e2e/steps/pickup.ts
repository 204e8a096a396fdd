import { expect, type Locator } from '@playwright/test';
import { jobUuid } from '../../backend/state.ts';
import type { Phone } from '../phone.ts';

export const itemsPage = 'driver_driver_arrived_at_startpoint_tl';

/** What is typed into the item editor. */
export interface ItemValues {
  Description?: string;
  Quantity?: number;
  Weight?: number;
  material?: string;
}

/** Opens a seeded job that stands at the pick-up, as the driver's list does. */
export async function openItems(phone: Phone, job: string): Promise<void> {
  await phone.inApp((app, uuid) => app.get('JobService').goRouteJobTimelineDriverPage({ uuid }), jobUuid(job));
  await phone.seePage(itemsPage);
}

export function itemCard(phone: Phone, name: string): Locator {
  return phone.page.getByRole('article', { name, exact: true });
}

/** On the customer's phone: the rows of one group of the items that she is asked to confirm. */
export function itemsUnder(phone: Phone, heading: string): Locator {
  return phone.page.locator('.page:not([inert]) section', { hasText: heading }).locator('[item-row]');
}

export function tapOnItem(phone: Phone, name: string, button: string): Promise<void> {
  return itemCard(phone, name).getByRole('button', { name: button, exact: true }).click();
}

/** With a photo; an item that the driver has added with one needs none. */
export async function approveItem(phone: Phone, name: string, { hasPhoto = false } = {}): Promise<void> {
  await tapOnItem(phone, name, 'Approve');
  if (!hasPhoto) {
    await photograph(phone);
    await expect(phone.page.getByRole('status', { name: 'Uploading the photo' })).toHaveCount(0);
    await phone.tap(/^OK$/);
  }
  await expect(itemCard(phone, name).getByRole('button', { name: 'Confirmed' })).toBeVisible();
}

export async function rejectItem(phone: Phone, name: string, reason: string): Promise<void> {
  await tapOnItem(phone, name, 'reject');
  await giveReason(phone, reason);
  await phone.tap('yes reject');
  await expect(itemCard(phone, name).getByRole('button', { name: 'rejected' })).toBeVisible();
}

/** Fills the open rejection dialog. */
export async function giveReason(phone: Phone, reason: string): Promise<void> {
  await photograph(phone);
  await phone.page.getByRole('textbox', { name: 'Reason' }).fill(reason);
}

/** The item is undecided afterwards. */
export async function correctItem(phone: Phone, name: string, values: ItemValues): Promise<void> {
  await tapOnItem(phone, name, 'View');
  await saveItem(phone, values);
}

/** With a photo and sizes. On a waste job it is one of the "Other Items", and needs a material. */
export async function addItem(phone: Phone, values: ItemValues): Promise<void> {
  await addMore(phone, 'ADD EXTRA ITEM');
  if (values.material) await phone.tap('Other Items');
  await phone.tap('Add photo');
  await phone.takePhoto();
  await expect(phone.page.getByAltText('Take another photo')).toBeVisible();
  for (const size of await editor(phone).locator('h-input-feet-inch').all())
    await size.locator('input').first().fill('2');
  await saveItem(phone, { Weight: 20, ...values });
}

export async function addBag(phone: Phone, type: string, values: ItemValues): Promise<void> {
  await addMore(phone, 'ADD EXTRA ITEM');
  await phone.tap(type);
  await saveItem(phone, { Weight: 40, ...values });
}

export async function addServices(phone: Phone, ...names: string[]): Promise<void> {
  await addMore(phone, 'ADD SERVICE');
  for (const name of names) await phone.page.getByRole('checkbox', { name }).check();
  await phone.tap('Confirm services');
}

export async function addMore(phone: Phone, choice: 'ADD EXTRA ITEM' | 'ADD SERVICE'): Promise<void> {
  await phone.tap('Add more');
  await phone.tap(choice);
}

/** Taps "Complete" and waits until the timeline has taken over. */
export async function completeItems(phone: Phone): Promise<void> {
  await phone.tap('Complete');
  await expect(phone.page.locator('.page[data-path^="driver_driver_job_timeline_page"]').last()).toBeVisible();
}

const editor = (phone: Phone) => phone.page.locator('item-detail-job-page');

async function photograph(phone: Phone): Promise<void> {
  await phone.tap('Upload a photo of item');
  await phone.takePhoto();
  await expect(phone.page.locator('[photo-area] .photo')).toBeVisible();
}

async function saveItem(phone: Phone, { material, ...fields }: ItemValues): Promise<void> {
  for (const [label, value] of Object.entries(fields)) await editor(phone).getByLabel(label).fill(String(value));
  if (material) await editor(phone).getByRole('checkbox', { name: material }).check();
  await phone.tap('SAVE');
  await expect(editor(phone)).toHaveCount(0);
}
