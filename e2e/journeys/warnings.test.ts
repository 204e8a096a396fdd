/*
 * Checks that two warnings raised together are shown in turn. A 401 after the reload raises the
 * first, and a lost connection adds the second behind it. Going back must neither close the open
 * one nor hold up the next, and in the end the session is gone.
 */
import { expect, test } from '../app.ts';

test('warnings come one after another, and the back key leaves nobody waiting', async ({ phone, backEnd }) => {
  const { page } = phone;
  await phone.signIn('new@vendaro.test');
  await expect(page.getByRole('button', { name: 'NEWS' })).toBeVisible();
  await backEnd.rule({ method: 'GET', path: '/api/main/auth-consumer/jobs/active-job-counts', status: 401 });
  await page.reload();

  const loggedOff = page.getByText('You have been logged off, please re-login.');
  const offline = page.getByText('No Internet connection, check your connection.');
  await expect(loggedOff).toBeVisible();
  // The code of the warnings is fetched a second after the start.
  await page.waitForTimeout(1500);
  await page.context().setOffline(true);
  await page.goBack();
  await expect(loggedOff).toBeVisible();
  await expect(offline).toBeHidden();

  await page.getByRole('button', { name: 'ok' }).click();
  await expect(offline).toBeVisible();
  await page.goBack();
  await page.getByRole('button', { name: 'OK' }).click();
  // The phone is still offline here, so the warning stays after OK; it goes once the connection
  // returns.
  await expect(offline).toBeVisible();
  await page.context().setOffline(false);
  await expect(page.locator('dialog')).toHaveCount(0);
  await expect(page.getByLabel('Email')).toBeVisible();
  expect(await page.evaluate(() => sessionStorage.length)).toBe(0);
});
