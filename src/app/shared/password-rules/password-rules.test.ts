/*
 * Runs the password validators on real form controls, with the plain and the strong rule side by
 * side for each password, and then the check that a confirmation matches.
 */
import { FormControl } from '@angular/forms';
import { checkPasswordRule, checkStrongPasswordRule, repeatsPassword } from './password-rules';

// The edges of the length are 7 against 8 characters, and 100 (3 + 97) against 101 (3 + 98). The
// trailing newline must fail as well, like a space.
it.each([
  ['', false, false],
  ['abcdef1', false, false],
  ['abcdefg1', true, false],
  ['Abcdefg1', true, true],
  ['ABCDEFG1', false, false],
  ['Abcdefgh', false, false],
  [' Abcdefg1', false, false],
  ['Abcd efg1', false, false],
  ['Abcdefg1\n', false, false],
  ['Ab1!@#$%', true, true],
  [`Ab1${'x'.repeat(97)}`, true, true],
  [`Ab1${'x'.repeat(98)}`, false, false],
])('"%s": plain rule %s, strong rule %s', (password, isGood, isStrong) => {
  const control = new FormControl(password);
  expect(checkPasswordRule(control)).toEqual(isGood ? null : { PasswordError: true });
  expect(checkStrongPasswordRule(control)).toEqual(isStrong ? null : { PasswordError: true });
});

it('a confirmation repeats the password exactly', () => {
  const password = new FormControl('Abcdefg1');
  const confirmation = new FormControl(
    'Abcdefg1',
    repeatsPassword(() => password.value),
  );
  expect(confirmation.valid).toBe(true);
  confirmation.setValue('abcdefg1');
  expect(confirmation.errors).toEqual({ PasswordError: true });
  // Two empty fields are equal, yet the confirmation must stay invalid.
  password.setValue('');
  confirmation.setValue('');
  expect(confirmation.valid).toBe(false);
});
