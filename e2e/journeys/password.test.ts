/*
 * Checks two ways to a new password: changing it while signed in, and asking for a reset from the
 * first page. Both tests work through the form by its labels and then compare what reached the
 * back end, by status in one and by body in the other.
 */
import { expect, test } from '../app.ts';

test('changing the password', async ({ phone, backEnd }) => {
  const { page } = phone;
  await phone.signIn('new@vendaro.test');
  await phone.seePage('start-menu');
  await phone.open('consumer_change_your_password');
  const current = page.getByLabel('Current password');
  const fresh = page.getByLabel('New password');
  const again = page.getByLabel('Confirm Password');
  const reset = page.getByRole('button', { name: 'Reset password' });
  const rule = page.getByText('Please use 8 or more characters');

  await current.fill('wrong');
  // Five characters are too few for a new password, but the rule is not applied to the current
  // one.
  await expect(rule).toHaveCount(0);
  await fresh.fill('abcdefg1');
  await again.fill('abcdefg1');
  await expect(reset).toBeEnabled();
  // The confirmation still has eight characters, so the two differ: the rule shows and the button
  // stays off until they match again.
  await fresh.fill('abcdefg12');
  await expect(rule).toHaveCount(1);
  await expect(reset).toBeDisabled();
  await fresh.fill('abcdefg1');
  await expect(rule).toHaveCount(0);
  await reset.click();
  await expect(page.getByText('The current password is wrong.')).toBeVisible();

  await current.fill('vendaro1');
  await reset.click();
  await phone.seePage('start-menu');
  expect((await backEnd.calls('change-password')).map(({ status }) => status)).toEqual([422, 200]);
});

test('asking for a reset by phone number or e-mail address', async ({ phone, backEnd }) => {
  const { page } = phone;
  await phone.open();
  // Brackets, spaces and dashes are dropped from a phone number, and the space after an e-mail
  // address is cut. The ten digits inside the address must not make it pass for a phone number.
  for (const { typed, sent, kind } of [
    { typed: '(415) 555-0100', sent: { email: '', phone: '4155550100' }, kind: 'phone number' },
    { typed: 'a1234567890@vendaro.test ', sent: { email: 'a1234567890@vendaro.test', phone: '' }, kind: 'email' },
  ]) {
    await page.getByRole('button', { name: 'Forgot password' }).click();
    // Nine digits, one short of the number typed later, must be refused with a message.
    await page.getByLabel('Email or Phone').fill('415 555-010');
    await page.getByRole('button', { name: 'Reset password' }).click();
    await expect(page.getByText('Enter your phone number or email').last()).toBeVisible();
    await page.getByLabel('Email or Phone').fill(typed);
    await page.getByRole('button', { name: 'Reset password' }).click();
    await expect(page.getByRole('dialog')).toContainText(`If entered ${kind} was found in system`);
    await page.getByRole('button', { name: 'OK' }).click();
    await phone.seePage('');
    expect((await backEnd.calls('request-reset-password')).at(-1)?.body).toEqual(sent);
  }
});
