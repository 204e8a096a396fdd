import type { Phone } from '../phone.ts';

export const searchField = ({ page }: Phone) => page.getByRole('textbox', { name: 'Address', exact: true });
export const suggestions = ({ page }: Phone) => page.getByRole('group', { name: 'Suggestions' }).getByRole('button');

/** Types into the address search and takes its first suggestion. */
export async function chooseAddress(phone: Phone, text: string): Promise<void> {
  await phone.rest(); // an empty editor first finds out where the phone is
  await searchField(phone).fill(text);
  await suggestions(phone).first().click();
  await phone.rest();
}
