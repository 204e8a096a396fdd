import { AbstractControl, ValidationErrors, ValidatorFn } from '@angular/forms';

const FAILED: ValidationErrors = { PasswordError: true };

/** 8 to 100 characters with a small letter and a digit, and no white space anywhere. */
export function checkPasswordRule({ value }: AbstractControl): ValidationErrors | null {
  return /^(?=.*[a-z])(?=.*\d)\S{8,100}$/u.test(value ?? '') ? null : { ...FAILED };
}

/** The same with a capital letter. */
export function checkStrongPasswordRule(control: AbstractControl): ValidationErrors | null {
  return /[A-Z]/.test(control.value ?? '') ? checkPasswordRule(control) : { ...FAILED };
}

/**
 * A field that has to repeat the password of its form. It is tested when its own value is set, so the form lets it be
 * tested again whenever the password changes: `password.valueChanges` → `confirmation.updateValueAndValidity()`.
 */
export function repeatsPassword(password: () => unknown): ValidatorFn {
  return ({ value }) => (value && value === password() ? null : { ...FAILED });
}
