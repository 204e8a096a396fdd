/*
 * Covers a user's own data: editing the profile and its photo, the notification settings, signing
 * out and deleting the account. The tests work on the page and then confirm the outcome where it
 * counts, in the profile the back end returns, in the app's session or after a new sign-in.
 * Picture requests are counted or made to fail, since the face must stay right without needless
 * downloads.
 */
import { expect, test } from '../app.ts';
import { callsOf } from '../calls.ts';
import type { Phone } from '../phone.ts';

const customer = { name: 'customer', role: 'consumer' } as const;

const face = ({ page }: Phone) => page.getByRole('img', { name: 'Your photo' });
/**
 * Counts all thumbnail requests of this phone so far. A test has to take the number beforehand and
 * subtract it.
 */
const downloads = (phone: Phone) => phone.requests.filter((path) => path.includes('/thumbnail300/')).length;

/**
 * Lower-case 'delete' must not unlock the button. The helper ends with the tap, so the caller
 * decides whether a refusal or a deletion should follow.
 */
async function deleteAccount(phone: Phone): Promise<void> {
  const word = phone.page.getByPlaceholder('Please enter DELETE here');
  await phone.tap('Delete account');
  await word.fill('delete');
  await expect(phone.page.getByRole('button', { name: 'Yes delete' })).toBeDisabled();
  await word.fill('DELETE');
  await phone.tap('Yes delete');
}

test('without any picture server a new phone number is saved, and all else as stored', async ({ phone, backEnd }) => {
  const call = await callsOf(backEnd, 'customer');
  const stored = await call<Record<string, unknown>>('GET', 'main/user');
  // Stored through the API and never typed on the page. If the form sent only what the test
  // enters, or dropped an accented letter, the final comparison would show it.
  const more = { middleName: 'Inés', landline: '6025550111' };
  await call('POST', 'main/auth-consumer/update', { ...stored, ...more });
  await backEnd.rule({ path: '/thumbnail300/', status: 503 });
  await phone.startAs(customer);
  await phone.tap('Account');
  await phone.tap('Edit profile');
  await expect(phone.page.getByRole('button', { name: 'Change image' })).toBeVisible();
  await phone.page.getByLabel('Phone number').fill('4805550199');
  // Opens the picker twice, leaving it once by the back key and once by DONE without choosing
  // anything. Neither may alter the stored profile.
  await phone.tap('Gender');
  await phone.page.getByRole('button', { name: 'DONE' }).waitFor();
  await phone.back();
  await phone.tap('Gender');
  await phone.tap('DONE');
  await phone.tap('Save');
  await phone.seePage('tab_to_account');
  // Compares the whole profile: besides the phone number only the time of the update may differ.
  expect(await call('GET', 'main/user')).toEqual({
    ...stored,
    ...more,
    phone: '4805550199',
    updated_at: expect.any(String),
  });
  // The failed download must not leave an entry behind that would pass for a loaded picture.
  expect(await phone.inApp((app) => app.get('MediaService').imageSourse.has('profileImage_thumbnail300'))).toBe(false);
});

for (const role of ['consumer', 'driver'] as const) {
  test(`a ${role}'s refused photo gives way to the old one, and the next needs no download`, async ({
    phone,
    backEnd,
  }) => {
    await phone.startAs({ name: 'both', role });
    // Taken before the account page opens, so the one download expected at the end is that of the
    // old photo. The new one is shown from what the phone already has.
    const before = downloads(phone);
    await phone.goTo(role === 'driver' ? 'driver_account_page' : 'tab_to_account');
    const old = (await face(phone).getAttribute('src'))!;
    await phone.tap('Edit profile');
    // Refuses one upload only, so the second photo goes through.
    await backEnd.rule({ path: '/api/main/media', status: 422, body: { message: 'No.' }, times: 1 });
    await phone.tap('Change image');
    await phone.takePhoto();
    await expect(phone.page.getByText('The photo could not be uploaded.')).toBeVisible();
    await expect(face(phone)).toHaveAttribute('src', old);

    await phone.tap('Change image');
    await phone.takePhoto();
    await expect(face(phone)).not.toHaveAttribute('src', old);
    const taken = (await face(phone).getAttribute('src'))!;
    await phone.tap('Save');
    await expect(phone.page.locator('edit-profile-page')).toHaveCount(0);
    // The same source as before saving shows that the account page uses the photo just taken
    // instead of fetching it.
    await expect(face(phone)).toHaveAttribute('src', taken);
    expect(downloads(phone) - before).toBe(1);
  });
}

test('a driver without a photo is held in the editor until she has one', async ({ phone }) => {
  await phone.signIn('profile@vendaro.test');
  await phone.seePage('consumer_edit_profile_load');
  // Going back must lead out to the start menu, not past the editor into the driver's pages.
  await phone.back();
  await phone.seePage('start-menu');

  await phone.wipe();
  await phone.signIn('profile@vendaro.test');
  // Another field is filled in first, to show that an otherwise edited profile is still held back
  // for want of a photo.
  await phone.page.getByLabel('Landline').fill('6025550111');
  await phone.tap('Save');
  await expect(phone.page.getByText('You must include a profile image.')).toBeVisible();
  await expect(phone.page.locator('own-face')).toBeInViewport({ ratio: 0.9 });
  await phone.tap('Add photo');
  await phone.takePhoto();
  await phone.tap('Save');
  await phone.seePage('driver_schedule_page');
});

test('the account tab works before the profile has come, and its arrow leaves the role', async ({ phone, backEnd }) => {
  await phone.startAs(customer);
  // Leaves one profile request without an answer, so the name in the menu has to come from what
  // the app already knows.
  await backEnd.rule({ path: '/api/main/user', silent: true, times: 1 });
  await phone.tap('Account');
  await expect(phone.page.locator('account-menu')).toContainText('Carla Reyes');
  await phone.tap('Terms of Use');
  await phone.seePage('terms');
  await phone.back();
  await phone.seePage('tab_to_account');
  // This is the arrow on the page, unlike the back key used above. It must also clear the chosen
  // role, which the session confirms.
  await phone.tap('Back');
  await phone.seePage('start-menu');
  expect(await phone.inApp((app) => app.get('SessionService').getTypeLogin())).toBeNull();
});

test('saved settings are there after signing in anew, dropped ones are not', async ({ phone }) => {
  const box = (name: string) => phone.page.getByRole('checkbox', { name });
  await phone.startAs(customer);
  await phone.tap('Account');
  await phone.tap('Notification settings');
  await phone.page.getByText('Receive SMS alerts').click();
  await box('Email alerts').click();
  await phone.tap('SAVE');
  await phone.tap('Notification settings');
  // Changed but not saved: going back drops it, so 'Newsletter' must be ticked again after the new
  // sign-in, while the two saved changes hold.
  await box('Newsletter').click();
  await phone.back();
  await phone.tap('Log out');

  await phone.signIn('customer@vendaro.test', false);
  await phone.tap('Account');
  await phone.tap('Notification settings');
  await expect(box('SMS alerts')).toBeChecked();
  await expect(box('Email alerts')).not.toBeChecked();
  await expect(box('Newsletter')).toBeChecked();
});

test('an account is deleted only without jobs under way, and its driver keeps his history', async ({
  phone,
  backEnd,
}) => {
  await phone.startAs(customer);
  await phone.goTo('consumer_edit_profile');
  await deleteAccount(phone);
  await expect(phone.page.getByText('You have jobs under way.')).toBeVisible();
  await phone.back();
  await phone.seePage('tab_home');

  const earner = await callsOf(backEnd, 'earner');
  // The job is picked from the driver's history before the customer is deleted, so that its page
  // can be opened afterwards.
  const [job] = await earner<{ uuid: string }[]>('GET', 'main/auth-driver/jobs/history');
  await phone.startAs({ name: 'regular', role: 'consumer' });
  await phone.goTo('consumer_edit_profile');
  await deleteAccount(phone);
  await expect(phone.page.getByText('Your account has been deleted')).toBeVisible();
  await phone.back();
  await expect(phone.page.getByRole('button', { name: 'Log in' })).toBeVisible();
  // Nothing of the deleted user's session may stay in the browser, and signing in again must fail
  // like any wrong password.
  expect(await phone.page.evaluate(() => Object.keys(sessionStorage))).toEqual([]);
  await phone.signIn('regular@vendaro.test', false);
  await expect(phone.page.getByText('The email address or the password is wrong.')).toBeVisible();

  await phone.startAs({ name: 'earner', role: 'driver' });
  await phone.goTo(`history_detail/driver/${job!.uuid}`);
  // The job's addresses must still be shown to the driver after the customer's account is gone.
  await expect(phone.page.locator('history-detail-page job-address').first()).toBeVisible();
});
