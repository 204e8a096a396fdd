/*
 * Covers two states that keep a user out of the app: without a session the sign-in page appears,
 * and a 406 for the profile leads to a notice.
 */
import { expect, test } from '../app.ts';

test('without a session every address opens the sign-in page', async ({ phone }) => {
  await phone.page.goto('/start-menu');
  await expect(phone.page.getByRole('button', { name: 'Log in' })).toBeVisible();
});

test('an outdated app stays at the notice that says so', async ({ phone, backEnd }) => {
  const { page } = phone;
  await phone.signIn('new@vendaro.test');
  await phone.seePage('start-menu');
  await backEnd.rule({ path: '/api/main/user', status: 406 });
  await page.reload();
  await phone.seePage('new-app-version');
  await expect(page.getByText('CURRENT VERSION IS OUTDATED')).toBeVisible();
  await expect(page.getByText('Processing')).toHaveCount(0);

  // Emptying the call log here lets the empty list at the end prove that neither the pushed frame
  // nor going back caused a request.
  await backEnd.control('DELETE', 'calls');
  await backEnd.control('POST', 'frame', { user: 'new@vendaro.test', data: { type: 1 } });
  await page.goBack();
  await page.waitForTimeout(1000);
  await phone.seePage('new-app-version');
  await expect(page.locator('.page')).toHaveCount(1);
  await expect(page.locator('dialog')).toHaveCount(0);
  expect(await backEnd.calls()).toEqual([]);
});
