// Job creation by taps. Each function begins on its step and, unless it only adds an item, ends on the next one.
import { expect } from '@playwright/test';
import { chooseAddress } from './addresses.ts';
import type { Phone } from '../phone.ts';

export type NewJobType = 'new_big' | 'new_small' | 'used_big' | 'used_small' | 'debris';

export interface Item {
  name?: string;
  quantity?: number;
  /** In a small job: the package type's name. */
  parcel?: string;
  /** In a debris job: a bag's name, or "Other Items". */
  debris?: string;
}

/** Words on a saved address's card, or what to search for. Without one, what the step offers is taken. */
export type Place = { saved: string } | { search: string; apartment?: string; save?: boolean };

export interface JobPlan {
  type?: NewJobType;
  inDays?: number;
  items?: Item[];
  from?: Place;
  to?: Place;
}

const usualItems: Record<NewJobType, Item> = {
  new_big: { name: 'Fridge' },
  new_small: { name: 'Kettle', parcel: 'SMALL BOX' },
  used_big: { name: 'Sofa' },
  used_small: { name: 'Coats', parcel: 'TOTE BAG' },
  debris: { debris: 'Large bag' },
};

const field = ({ page }: Phone, name: string) => page.getByRole('textbox', { name });

/** Taps a button that leads away, and waits until this page is no longer the one on top. */
async function leaveBy(phone: Phone, button: string): Promise<void> {
  const top = () => phone.page.locator('page-outlet > .page').last().getAttribute('data-path');
  const left = await top();
  await phone.tap(button);
  await expect.poll(top, { intervals: [20], message: `${button} leads on` }).not.toBe(left);
}

export const next = (phone: Phone) => leaveBy(phone, 'NEXT');
export const skipDiscounts = (phone: Phone) => leaveBy(phone, 'skip this step');

export async function chooseType(phone: Phone, type: NewJobType): Promise<void> {
  if (type === 'debris') return phone.tap('JUNK & DEBRIS');
  await phone.tap(/^ITEMS$/);
  await phone.tap(type.startsWith('new') ? 'New and Retail' : 'Used and General');
  const size = type.endsWith('big') ? 'Midsized' : 'Small';
  await phone.page.getByRole('dialog').getByRole('button', { name: size }).click();
}

/** Takes the start that the step offers for that day. 0 is today, which is offered in the morning only. */
export async function chooseDay(phone: Phone, inDays: number): Promise<void> {
  const day = await phone.page.evaluate((inDays) => {
    const date = new Date();
    return new Date(date.setDate(date.getDate() + inDays)).getDate();
  }, inDays);
  await phone.page.locator('[data-field="day"]').getByRole('button').click();
  await phone.page
    .getByRole('option', { name: new RegExp(` ${day}(st|nd|rd|th),`) })
    .first()
    .click();
  await phone.tap('DONE');
}

export async function confirmNoHazard(phone: Phone): Promise<void> {
  await phone.page.getByRole('checkbox', { name: 'I DO NOT have hazardous' }).check();
  await next(phone);
}

/** Weighs 40 lbs and measures 3 feet each way, where the editor asks. */
export async function addItem(phone: Phone, { name, quantity = 1, parcel, debris }: Item): Promise<void> {
  const isBag = debris && debris !== 'Other Items';
  await phone.tap(/ADD (EXTRA )?ITEM/);
  const choice = parcel ?? debris;
  if (choice) await phone.page.getByRole('dialog').getByRole('button', { name: choice }).click();
  await field(phone, 'Quantity').fill(String(quantity));
  if (name) await field(phone, 'Description').fill(name);
  if (!parcel) await field(phone, 'Weight').fill('40');
  if (!parcel && !isBag) {
    for (const side of ['Length', 'Width', 'Height']) await field(phone, `${side}, Feet`).fill('3');
    await phone.tap('Add photo');
    await phone.takePhoto();
    await phone.answered();
  }
  if (debris) await phone.page.getByRole('checkbox', { name: 'Wood' }).click();
  await leaveBy(phone, 'SAVE');
}

/** The local back end reads every receipt as one of a known store; its lines are not taken over. */
export async function addReceipt(phone: Phone): Promise<void> {
  await phone.page.locator('[data-field="receipt"]').click();
  await phone.takePhoto();
  await phone.tap('No, I will enter the items myself');
}

export async function choosePlace(phone: Phone, place?: Place): Promise<void> {
  if (place && 'saved' in place) await phone.tap(place.saved);
  else if (place) {
    await phone.tap('NEW ADDRESS');
    // At the customer's own end the step first looks where the phone is.
    await phone.rest();
    await chooseAddress(phone, place.search);
    if (place.apartment) {
      await phone.page.getByRole('checkbox', { name: 'Apartment' }).click();
      await field(phone, 'Please enter Apartment').fill(place.apartment);
    }
    if (place.save === false) await phone.page.getByRole('checkbox', { name: 'Save address' }).click();
  }
  await next(phone);
}

/** From the type step to the summary. */
export async function describeJob(phone: Phone, plan: JobPlan = {}): Promise<void> {
  const { type = 'used_big', inDays = 1, items = [usualItems[type]], from, to = { search: '1200 E Cam' } } = plan;
  await chooseType(phone, type);
  await chooseDay(phone, inDays);
  await confirmNoHazard(phone);
  if (type === 'debris') await choosePlace(phone, from);
  if (type.startsWith('new')) await addReceipt(phone);
  for (const item of items) await addItem(phone, item);
  await next(phone);
  if (type === 'debris') return;
  await choosePlace(phone, from);
  await choosePlace(phone, to);
}

/** From the summary to the home tab. */
export async function postForQuote(phone: Phone, note?: string): Promise<void> {
  if (note) await field(phone, 'Additional notes').fill(note);
  await phone.tap('Post Job for Quote');
  await expect(phone.page.getByRole('dialog')).toContainText('Proccesing your quote');
  await phone.tap(/^OK$/);
  await phone.seePage('tab_home');
}

/** From the discounts step to the home tab. Gives the new job's uuid. */
export async function postJob(phone: Phone, plan: JobPlan = {}): Promise<string> {
  await skipDiscounts(phone);
  await describeJob(phone, plan);
  await postForQuote(phone);
  return phone.requests
    .findLast((path) => path.endsWith('/request-price-confirmation'))!
    .split('/')
    .at(-2)!;
}
