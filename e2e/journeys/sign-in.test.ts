/*
 * Covers the ways into the app from the sign-in page and what may go wrong there. Someone who
 * signs in has his jobs counted, and the result decides which page opens and which role is
 * remembered for the session. Rules on that count delay it, refuse it or leave it open, to catch
 * the app between the login and the first page. Other tests aim at warnings, focus and impatient
 * taps, where the number of calls or pages must not grow.
 */
import { expect, password, test } from '../app.ts';

const counts = '/api/main/auth-consumer/jobs/active-job-counts';

// One test per row. The role is what the session has to remember, with null for none. The last row
// has jobs, but its count is refused, so it lands where someone without jobs does.
for (const { who, does, lands, role, refused } of [
  { who: 'both', does: 'has jobs on both sides', lands: 'tab_home', role: 'consumer' },
  {
    who: 'driver',
    does: 'has a job to drive',
    lands: 'driver_schedule_page',
    role: 'driver',
  },
  { who: 'new', does: 'has no jobs', lands: 'start-menu', role: null },
  { who: 'customer', does: 'has jobs that cannot be counted', lands: 'start-menu', role: null, refused: true },
]) {
  test(`someone who ${does} signs in, and is still there after a restart`, async ({ phone, backEnd }) => {
    // Must come before the sign-in, which asks for the count right away.
    if (refused) await backEnd.rule({ path: counts, status: 400, times: 1 });
    await phone.signIn(`${who}@vendaro.test`);
    await phone.seePage(lands);
    // The form may still lie beneath.
    const typed = await phone.page
      .locator('login-page input')
      .evaluateAll((fields) => fields.map((field) => (field as HTMLInputElement).value));
    // The password must not remain in a field of a form that is merely covered.
    expect(typed).not.toContain(password);
    await expect.poll(() => backEnd.calls('devices/register')).toHaveLength(1);
    await expect.poll(() => backEnd.control('GET', 'sockets')).toMatchObject([{ user: `${who}@vendaro.test` }]);
    // Looks for the key by its ending and gets the pair of key and value, hence the array; without
    // such a key the result is undefined.
    expect(
      await phone.page.evaluate(() => Object.entries(sessionStorage).find(([key]) => key.endsWith('typeLogin'))),
    ).toEqual(role ? [expect.anything(), role] : undefined);

    // The refusal was good for one answer, so after a restart the jobs would be counted and the
    // page could be another.
    if (refused) return;
    await phone.page.reload();
    await phone.seePage(lands);
    await expect(phone.page.getByLabel('Email')).toHaveCount(0);
  });
}

test('a session that ends while the jobs are being counted leads back to the sign-in', async ({ phone, backEnd }) => {
  // The count stays open while the refused device registration ends the session.
  await backEnd.rule({ path: counts, silent: true });
  await backEnd.rule({ path: '/devices.register/', status: 401 });
  await phone.signIn('new@vendaro.test');
  await phone.page.getByRole('dialog').getByRole('button', { name: 'ok' }).click();
  // Nothing of the session may be left in the storage.
  await expect.poll(() => phone.page.evaluate(() => sessionStorage.length)).toBe(0);
  // Gives anything still pending two seconds to open a page, which would then show up as a second
  // one below.
  await phone.page.clock.runFor(2000);
  await expect(phone.page.locator('.page')).toHaveCount(1);
  await expect(phone.page.getByLabel('Email')).toBeVisible();
});

test('a refused sign-in says why and can be tried again', async ({ phone, backEnd }) => {
  const { page } = phone;
  await phone.open();
  const logIn = page.getByRole('button', { name: 'Log in' });
  const warning = page.getByRole('alert');
  await logIn.click();
  await expect(warning).toHaveText('Please enter valid email address');
  await page.getByLabel('Email').fill('new@vendaro.test');
  await page.getByLabel('Password').fill('wrong');
  await logIn.click();
  // The newest warning is the last one, as the earlier may still be there.
  await expect(warning.last()).toHaveText('Please click checkbox.');
  // Both attempts were stopped on the phone, so the back end saw none.
  expect(await backEnd.calls('login')).toHaveLength(0);

  // The words beside the box leave it alone, the links in them lead away from it.
  const box = page.getByRole('checkbox');
  // A point near the start of the text, so that the click meets plain words and none of the links.
  await page.getByText('I have read and agreed to the').click({ position: { x: 40, y: 8 } });
  await expect(box).not.toBeChecked();
  await box.click();
  await expect(box).toBeChecked();
  // The short limit makes the warning go because of the tick and not merely because its time has
  // run out.
  await expect(warning).toHaveCount(0, { timeout: 500 });

  await logIn.click();
  await expect(page.getByText('The email address or the password is wrong.')).toBeVisible();
  // After the refusal the focus is back on the button, for those who work with keys or a screen
  // reader.
  await expect(logIn).toBeFocused();
  await expect(page.locator('dialog')).toHaveCount(0);
  await expect(page.getByLabel('Email')).toHaveValue('new@vendaro.test');
  await page.getByLabel('Password').fill('vendaro1');
  await page.getByLabel('Password').press('Enter');
  await phone.seePage('start-menu');
});

test('a page that opens under the loader of a slow line gets the focus after it, and tells its name', async ({
  phone,
  backEnd,
}) => {
  await backEnd.rule({ path: '/api/', delay: 800 });
  await phone.signIn('new@vendaro.test');
  const menu = phone.page.locator('.page[data-path="start-menu"]');
  // The page opens while the loader still covers it, so the focus has to be handed over once the
  // loader goes.
  await expect(menu).toBeFocused();
  await expect(menu).toHaveAccessibleName('Start menu');
});

test('a password manager fills in the form and submits it', async ({ phone }) => {
  const { page } = phone;
  await phone.open();
  await page.getByRole('checkbox').click();
  await page.getByLabel('Email').fill('new@vendaro.test');
  await page.getByLabel('Password').fill(password);
  // Unlike submit(), requestSubmit() fires the submit event and checks the form, as a click on the
  // button would.
  await page.locator('form').evaluate((form: HTMLFormElement) => form.requestSubmit());
  await phone.seePage('start-menu');
});

test('a second tap on LOG IN, while the first one is still finding its way, does nothing', async ({
  phone,
  backEnd,
}) => {
  await backEnd.rule({ path: counts, delay: 1000, times: 1 });
  await phone.signIn('new@vendaro.test');
  // The login has been answered and the count is under way, which is the moment the second tap has
  // to hit.
  await expect.poll(() => backEnd.calls('active-job-counts')).toHaveLength(1);
  // Sends the event straight to the button, as an ordinary click would wait for whatever covers
  // it.
  await phone.page.locator('login-page h-button button').first().dispatchEvent('click');
  await phone.seePage('start-menu');
  expect(await backEnd.calls('auth/login')).toHaveLength(1);
});

test('a second tap on SIGN UP chooses no account', async ({ phone }) => {
  await phone.open();
  await phone.rest();
  // The later taps fall where the dialog has opened by then. It must still be open afterwards,
  // with nothing chosen, for the next tap to find its button.
  await phone.tapAgainAndAgain('Sign up', 3, 600);
  await phone.tap('Have items DELIVERED');
  await phone.seePage('phone-confirmation-send');
});

test('an impatient double tap opens one page and one dialog', async ({ phone }) => {
  const { page } = phone;
  // On a slow phone the code of a screen takes its time.
  await page.route(/chunk-/, async (route) => {
    // Holds each chunk for 200 ms, which leaves time for a second tap before the page is there.
    await new Promise((resolve) => setTimeout(resolve, 200));
    await route.continue();
  });
  await phone.open();
  await phone.tapAgainAndAgain('Sign up');
  await page.getByRole('button', { name: 'Close' }).click();
  // One click on Close has to be enough; a second dialog beneath would still be counted.
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await phone.tapAgainAndAgain('Forgot password');
  await phone.seePage('consumer_forgot_password');
  // The sign-in page and one page above it, not two.
  await expect(page.locator('.page')).toHaveCount(2);
});
