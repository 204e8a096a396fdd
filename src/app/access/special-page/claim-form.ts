/*
 * Defines the form of a rebate claim, the tables that describe its fields and the translation of
 * its values into the request body. The tables are tied to the form by ClaimFieldName, so they
 * can't name a control that doesn't exist. firstWrongField walks the tables to find the next field
 * to warn about, and the claim page calls claimBody only when it finds none.
 */
import { FormControl, FormGroup, Validators } from '@angular/forms';
import type { Json, State } from '@core/models';
import type { GeocodeResult } from '@core/services/places/google-geocode.service';
import { checkStrongPasswordRule, repeatsPassword } from '@shared/password-rules/password-rules';

/**
 * Derived from newClaimForm, so a control added there also reaches the permitted field names and
 * the raw value without a second declaration.
 */
export type ClaimForm = ReturnType<typeof newClaimForm>;
export type ClaimFieldName = keyof ClaimForm['controls'];

export interface ClaimField {
  name: ClaimFieldName;
  label: string;
  keyboard: string;
  autocomplete?: string;
  secure?: boolean;
  /**
   * Has to be kept in step with the validators by hand: Address2 alone carries the flag, and it
   * alone has no required validator in newClaimForm.
   */
  optional?: boolean;
  /** What the warning calls the field, where that isn't its label. */
  warning?: string;
}

/**
 * The order is also the order of the warnings, except for Email. A control that is in neither this
 * table nor bankFields would never be reported by firstWrongField, even when invalid.
 */
export const claimFields: readonly ClaimField[] = [
  { name: 'FirstName', label: 'First Name', keyboard: 'done', autocomplete: 'given-name' },
  { name: 'LastName', label: 'Last Name', keyboard: 'done', autocomplete: 'family-name' },
  { name: 'Email', label: 'Email', keyboard: 'email', autocomplete: 'email' },
  {
    name: 'Password',
    label: 'New Password',
    keyboard: 'done',
    autocomplete: 'new-password',
    secure: true,
    warning: 'Password',
  },
  { name: 'PasswordScore', label: 'Confirm Password', keyboard: 'done', autocomplete: 'new-password', secure: true },
  { name: 'Phone', label: 'Phone', keyboard: 'phone', autocomplete: 'tel-national' },
  { name: 'Address1', label: 'Address 1', keyboard: 'done', autocomplete: 'address-line1' },
  { name: 'Address2', label: 'Address 2', keyboard: 'done', autocomplete: 'address-line2', optional: true },
  { name: 'ZipCode', label: 'Zip Code', keyboard: 'number', autocomplete: 'postal-code' },
  { name: 'City', label: 'City', keyboard: 'done', autocomplete: 'address-level2' },
  { name: 'State', label: 'State', keyboard: 'done', autocomplete: 'address-level1' },
  { name: 'CompanyName', label: 'Company Name', keyboard: 'done', autocomplete: 'organization' },
  { name: 'CompanyWebsite', label: 'Company website', keyboard: 'url', autocomplete: 'url' },
  { name: 'YourTitle', label: 'Your title', keyboard: 'done', autocomplete: 'organization-title' },
  { name: 'ofBoxesPurchased', label: '# of Boxes Purchased', keyboard: 'done', warning: 'of Boxes Purchased' },
];

export const bankFields: readonly ClaimField[] = [
  { name: 'NameOfBank', label: 'Name of Bank', keyboard: 'done' },
  { name: 'RoutingNumber', label: 'Routing Number', keyboard: 'number' },
  { name: 'AccountNumber', label: 'Account Number', keyboard: 'number' },
  { name: 'NameOnAccount', label: 'Name on Account', keyboard: 'done' },
];

export function newClaimForm() {
  const text = (...validators: (typeof Validators.required)[]) =>
    new FormControl('', { nonNullable: true, validators });
  const { required, email } = Validators;
  // Created ahead of the group so that the validator of PasswordScore can read its current value.
  // Changing this control doesn't rerun that validator; SpecialPageComponent sees to it.
  const password = text(checkStrongPasswordRule, required);
  return new FormGroup({
    FirstName: text(required),
    LastName: text(required),
    Email: text(required, email),
    Password: password,
    PasswordScore: text(
      checkStrongPasswordRule,
      repeatsPassword(() => password.value),
      required,
    ),
    Phone: text(required),
    Address1: text(required),
    Address2: text(),
    ZipCode: text(required),
    City: text(required),
    State: text(required),
    CompanyName: text(required),
    CompanyWebsite: text(required),
    YourTitle: text(required),
    ofBoxesPurchased: text(required),
    NameOfBank: text(required),
    RoutingNumber: text(required),
    AccountNumber: text(required),
    NameOnAccount: text(required),
  });
}

/** The first field that isn't right; the e-mail address has its turn after the passwords. */
export function firstWrongField({ controls }: ClaimForm): ClaimField | undefined {
  const email = claimFields.find(({ name }) => name === 'Email')!;
  const others = claimFields.filter((field) => field !== email);
  // Counted in the list without Email: FirstName is 0, LastName 1, Password 2 and PasswordScore 3,
  // so the email goes in at 4, just before Phone. If PasswordScore were gone, findIndex would give
  // -1 and the email would come first.
  const afterPasswords = others.findIndex(({ name }) => name === 'PasswordScore') + 1;
  // toSpliced works on a copy. The bank fields are looked at last, and undefined means that none
  // of the listed controls is invalid.
  return [...others.toSpliced(afterPasswords, 0, email), ...bankFields].find(({ name }) => controls[name].invalid);
}

/**
 * Expects a form that has passed firstWrongField, as nothing is checked here. The state's text
 * from the form isn't sent: the ids come from the state argument. Values go out as typed, so the
 * number of boxes is a string. A place without geometry leaves both coordinates undefined.
 */
export function claimBody(
  form: ClaimForm,
  photos: { receipt: string | null; barcode: string | null },
  place: GeocodeResult,
  state: State,
): Json {
  const value = form.getRawValue();
  return {
    firstName: value.FirstName,
    middleName: '',
    lastName: value.LastName,
    email: value.Email,
    phone: value.Phone,
    password: value.Password,
    redeem: {
      companyName: value.CompanyName,
      companyWebsite: value.CompanyWebsite,
      companyTitle: value.YourTitle,
      boxesPurchasedNumber: value.ofBoxesPurchased,
      redeemReceipt: photos.receipt,
      redeemUpcBarcode: photos.barcode,
    },
    address: {
      name: '',
      lineOne: value.Address1,
      lineTwo: value.Address2,
      city: value.City,
      stateId: state.id,
      countryId: state.countryId,
      zipcode: value.ZipCode,
      poBox: '',
      longitude: place.geometry?.location.lng,
      latitude: place.geometry?.location.lat,
      googlePlaceId: place.place_id,
    },
    bankAccount: {
      accountNumber: value.AccountNumber,
      bankName: value.NameOfBank,
      nameOnAccount: value.NameOnAccount,
      routingNumber: value.RoutingNumber,
    },
  };
}
