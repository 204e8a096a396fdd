import { expect, test } from '../app.ts';

test('the app starts', async ({ phone }) => {
  await phone.open();
  await expect(phone.page.locator('login-page')).toBeVisible();
});
