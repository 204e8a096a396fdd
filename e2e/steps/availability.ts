// A driver's taps on the week and in the editor of one day.
import { expect, type Locator } from '@playwright/test';
import type { Phone } from '../phone.ts';

export function weekday(phone: Phone, name: string): Locator {
  return phone.page.locator('working-hours').getByRole('button', { name });
}

export function dayEditor(phone: Phone): Locator {
  return phone.page.locator('working-dey');
}

/** In the day editor; `time` as "9:00 AM". */
export async function pickTime(phone: Phone, line: 'START TIME' | 'END TIME', time: string): Promise<void> {
  await phone.tap(line);
  const picker = phone.page.locator('h-select-pick-v2');
  for (const [index, text] of time.split(/[: ]/).entries()) {
    const wheel = picker.getByRole('listbox').nth(index);
    const option = wheel.getByRole('option', { name: text, exact: true });
    await option.dispatchEvent('click');
    await expect(option).toHaveAttribute('aria-selected', 'true');
  }
  await phone.tap('DONE');
  await expect(picker).toBeHidden();
}

/** From the week, back to the week. */
export async function setWorkingDay(phone: Phone, name: string, start: string, end: string): Promise<void> {
  await weekday(phone, name).click();
  await pickTime(phone, 'START TIME', start);
  await pickTime(phone, 'END TIME', end);
  await phone.tap('Save');
  await phone.rest();
}
