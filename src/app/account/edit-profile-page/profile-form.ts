/*
 * Translates between the stored user and the profile form: one function fills the controls, and
 * another turns checked values into the body of the update. Optional texts are blank in the form
 * and null in the body.
 */
import { AbstractControl, FormControl, FormGroup } from '@angular/forms';
import { dayText, readDay } from '@core/models/dates';
import type { User } from '@core/models/user';
import {
  accountWarnings,
  genderTexts,
  getValueGender,
  latestBirth,
  personControls,
  textControl,
} from '@shared/account-fields/account-form';

const PHONE_LENGTH = 10;

/** In the order in which the fields are checked. */
export const profileWarnings = {
  firstName: 'Please enter first name.',
  lastName: 'Please enter last name.',
  dateOfBirthMoment: accountWarnings.dateOfBirthMoment,
  email: 'Please enter email.',
  phone: 'Please enter phone.',
};

/**
 * A lower bound on the length of the text: 9 characters fail, 10 or more pass. Null counts as
 * empty, and a typed number is measured by its digits.
 */
const isWholePhone = ({ value }: AbstractControl) =>
  String(value ?? '').length < PHONE_LENGTH ? { phone: true } : null;

export function profileForm() {
  return new FormGroup({
    ...personControls(latestBirth()),
    /** The stored text, and a number once the user has typed. */
    phone: new FormControl<string | number | null>('', isWholePhone),
    landline: textControl(),
  });
}

/**
 * Derived from the form, so a new control also demands an entry in profileValues.
 */
type ProfileValues = ReturnType<ReturnType<typeof profileForm>['getRawValue']>;

export function profileValues(user: User): ProfileValues {
  // For example 16025550100 has 11 characters and becomes 6025550100, while a phone of 10 stays
  // whole.
  const phone = String(user.phone ?? '');
  return {
    firstName: user.firstName ?? '',
    middleName: user.middleName ?? '',
    lastName: user.lastName ?? '',
    dateOfBirthMoment: readDay(user.dob),
    gender: genderTexts.find((text) => getValueGender(text) === user.gender) ?? genderTexts[0],
    email: user.email ?? '',
    // A longer one begins with the country's 1.
    phone: phone.length > PHONE_LENGTH ? phone.slice(1) : phone,
    landline: user.landline ?? '',
  };
}

/** For values that have passed the checks. */
export function profileBody(values: ProfileValues, profileImagePath: string | null) {
  // The date is asserted to be present, which holds only after the form's check.
  return {
    dob: dayText(values.dateOfBirthMoment!),
    firstName: values.firstName,
    gender: getValueGender(values.gender),
    landline: values.landline || null,
    lastName: values.lastName,
    email: values.email,
    middleName: values.middleName || null,
    phone: String(values.phone).slice(0, PHONE_LENGTH),
    profileImagePath,
  };
}
