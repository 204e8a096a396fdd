import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { AbstractControl, FormControl, ValidatorFn, Validators } from '@angular/forms';
import { subYears } from 'date-fns';
import { checkPasswordRule, repeatsPassword } from '../password-rules/password-rules';

const ADULT_YEARS = 18;

/** In the order in which the fields are checked. */
export const accountWarnings = {
  email: 'Please enter valid email address',
  password: 'Your password must be 8 or more characters with at least one number and letter',
  confirmPassword: 'Passwords does not match',
  firstName: 'Please enter complete first name',
  lastName: 'Please enter complete last name',
  dateOfBirthMoment: 'You must be 18 years or older',
};

export const genderTexts = ['Male', 'Female', 'Other'];

/** The back end wants one of the three, so a gender that wasn't chosen is sent as the first. */
export function getValueGender(text: string): string {
  return (text || genderTexts[0]).toLowerCase();
}

/** Whoever was born before this moment is of age. */
export function latestBirth(): Date {
  return subYears(new Date(), ADULT_YEARS);
}

export function textControl(...validators: ValidatorFn[]): FormControl<string> {
  return new FormControl('', { nonNullable: true, validators });
}

/** What a sign-up asks about the person, and the profile editor lets them change. */
export function personControls(maxDateOfBirth: Date) {
  const isAdult = ({ value }: AbstractControl<Date | null>) =>
    value && value < maxDateOfBirth ? null : { adult: true };
  return {
    email: textControl(Validators.required, Validators.email),
    firstName: textControl(Validators.required),
    lastName: textControl(Validators.required),
    middleName: textControl(),
    dateOfBirthMoment: new FormControl<Date | null>(null, isAdult),
    gender: textControl(),
  };
}

/** What customers and drivers alike give for a new account. Call it in a field of the page. */
export function accountControls(maxDateOfBirth: Date) {
  const password = textControl(checkPasswordRule);
  const confirmPassword = textControl(repeatsPassword(() => password.value));
  password.valueChanges.pipe(takeUntilDestroyed()).subscribe(() => confirmPassword.updateValueAndValidity());
  return { ...personControls(maxDateOfBirth), password, confirmPassword };
}
