/**
 * Translates keyboard types and form control names into values for the HTML attributes
 * `inputmode`, `enterkeyhint` and `autocomplete`. Names without an entry give null.
 */
export interface Keyboard {
  inputmode: string | null;
  enterkeyhint: string | null;
}

const KEYBOARDS: Record<string, string> = {
  datetime: 'numeric',
  phone: 'tel',
  number: 'decimal',
  url: 'url',
  email: 'email',
};
const RETURN_KEYS = ['done', 'next', 'go', 'search', 'send'];

/**
 * One name serves both lookups, and no name is in both lists: 'email' sets the input mode, 'next'
 * sets the return key, and the other part is null.
 */
export function keyboardOf(type: string | undefined): Keyboard {
  return {
    inputmode: KEYBOARDS[type ?? ''] ?? null,
    enterkeyhint: RETURN_KEYS.includes(type ?? '') ? type! : null,
  };
}

/** What the phone may offer to fill in, by the usual names of the form controls. */
const AUTOFILL: Record<string, string> = {
  email: 'email',
  phone: 'tel-national',
  firstName: 'given-name',
  middleName: 'additional-name',
  lastName: 'family-name',
  password: 'current-password',
  currentPassword: 'current-password',
  newPassword: 'new-password',
  confirmPassword: 'new-password',
  companyName: 'organization',
  companyTitle: 'organization-title',
  companyWebsite: 'url',
  lineOne: 'address-line1',
  lineTwo: 'address-line2',
  address1: 'address-line1',
  address2: 'address-line2',
  city: 'address-level2',
  state: 'address-level1',
  zipcode: 'postal-code',
  zipCode: 'postal-code',
};

/**
 * Names must match exactly, including case, which is why the postal code has two spellings.
 * Numeric names find no entry.
 */
export function autofillOf(control: string | number | null | undefined): string | null {
  return AUTOFILL[control ?? ''] ?? null;
}
