/*
 * Walks strangers, customers and waiting or old drivers through forms, consents and signatures
 * while the back end is told when to refuse. A typical test sets a rule for one 422, taps, sees
 * the message, taps again, and then reads the recorded calls to prove that the retry repeated
 * nothing already done. A rule has to be set before the tap it is meant for. Messages are awaited
 * with see, double taps come from tapTwice, and the tests of an old driver share a start at the
 * stored signature.
 */
import { expect, test, type Phone } from '../app.ts';
import { chooseAddress } from '../steps/addresses.ts';
import { box, openChainAsOldDriver, passConsents } from '../steps/consenting.ts';
import {
  confirmNumber,
  fillAccountForm,
  fillSignature,
  hubPath,
  signaturePad,
  signAuthorization,
  signPrivacyConsent,
  writeSignature,
} from '../steps/registering.ts';

const noUpload = 'The signature could not be uploaded. Please try again.';
const noSignature = 'Please make driver signature';
const media = expect.stringMatching(/^\/media\/get\//);

/**
 * A message may be on the page more than once, and a strict locator would fail on two matches, so
 * the last one is taken.
 */
const see = ({ page }: Phone, text: string) => expect(page.getByText(text).last()).toBeVisible();

/** Both taps come before the page can answer the first. */
async function tapTwice({ page }: Phone, name: string): Promise<void> {
  // Both clicks run in one synchronous script. Two clicks by Playwright would be separate trips,
  // and the second would first wait for the button to be usable again.
  await page.getByRole('button', { name }).evaluate((button: HTMLElement) => [1, 2].forEach(() => button.click()));
}

test('a stranger gets from "Sign up" to an account, and no refusal costs an entry', async ({ phone, backEnd }) => {
  const { page } = phone;
  await phone.open();
  await confirmNumber(phone);
  // Refuses the first upload and lets the next through. The double tap on NEXT STEP may add one
  // call, not two, which makes the two counted below.
  await backEnd.rule({ path: '/media-register/', status: 422, times: 1 });
  await signPrivacyConsent(phone, ' Nina Ortiz');
  await see(phone, noUpload);
  await tapTwice(phone, 'NEXT STEP');
  await phone.seePage('driverregister');
  expect(await backEnd.calls('media-register')).toHaveLength(2);

  await phone.tap('PROCEED');
  await see(phone, 'You must include a profile image.');
  await fillAccountForm(phone, { email: 'driver@vendaro.test' });
  await phone.tap('Update address');
  await chooseAddress(phone, '94103'); // a driver may live where the service isn't active
  await page.locator('.page:not([inert]) .foot').getByRole('button').click();
  await phone.seePage('driverregister');
  await phone.tap('PROCEED');
  await see(phone, 'The email has already been taken.');
  expect(await page.evaluate(() => Object.keys(sessionStorage).join())).not.toMatch(/token|currentUser|typeLogin/);

  // Nothing but the email is typed again; the body checked below proves that the address, image
  // and signature outlasted the refusal.
  await page.getByLabel('Email').fill('nina@vendaro.test');
  await tapTwice(phone, 'PROCEED');
  await phone.seePage(hubPath);
  // One page left means that the sign-up pages are gone and that the second tap has not opened the
  // hub again.
  await expect(page.locator('.page')).toHaveCount(1);
  const calls = await backEnd.calls('auth/register/driver');
  expect(calls.map(({ status }) => status)).toEqual([422, 200]);
  expect(calls[1].body).toMatchObject({
    firstName: 'Nina',
    phone: '6025550188',
    gender: 'male',
    address: { city: 'San Francisco' },
    stateId: expect.any(Number),
    profileImagePath: media,
    registrationSign: media,
    registrationSignName: ' Nina Ortiz',
    registrationSignIsAccepted: true,
  });
});

// Opening the form directly skips the confirmation of the number. One step down the year wheel
// makes the driver too young and one step up undoes it, so the unconfirmed number is what remains
// to stop the form.
test('who is not yet 18 is refused, and a form without a confirmed number leads back to it', async ({ phone }) => {
  await phone.open('driverregister');
  await fillAccountForm(phone);
  const turn = async (key: string) => {
    await phone.tap('Date Of Birth');
    await phone.page.getByRole('listbox', { name: 'Year' }).press(key);
    await phone.tap('DONE');
    await phone.tap('PROCEED');
  };
  await turn('ArrowDown');
  await see(phone, 'You must be 18 years or older');
  await turn('ArrowUp');
  await phone.seePage('phone-confirmation-send');
});

for (const deviceScaleFactor of [1, 3]) {
  test.describe(`at density ${deviceScaleFactor}`, () => {
    test.use({ deviceScaleFactor });

    test('only a written name is a signature, and it outlasts reading the policy', async ({ phone }) => {
      const { page } = phone;
      const isRefused = async () => {
        await phone.tap('NEXT STEP');
        await see(phone, noSignature);
        // Lets the message run out by the page's clock; otherwise the next call would take the old
        // message for a new refusal.
        await page.clock.runFor(5000);
        await expect(page.getByText(noSignature)).toHaveCount(0);
      };
      await phone.open('driver-register-terms');
      await page.getByPlaceholder('Name').fill('Nina\tOrtiz ');
      await phone.tap('NEXT STEP');
      await see(phone, 'Please enter name');
      await page.getByPlaceholder('Name').fill('Nina Ortiz');
      await isRefused();
      await signaturePad(phone).click();
      await isRefused();
      await fillSignature(phone);
      await phone.tap('Clear');
      await isRefused();

      // Nothing is drawn after this, so reaching the next page proves that signature and name were
      // kept while the policy was open.
      await writeSignature(phone);
      await phone.tap('See full document');
      await phone.seePage('privacy-policy');
      await phone.tap('Back');
      await phone.tap('NEXT STEP');
      await phone.seePage('driverregister');
    });
  });
}

test('a customer becomes a driver once, also when the profile fails to come', async ({ phone, backEnd }) => {
  await phone.startAs({ name: 'new' });
  await phone.tap(/^driver/i);
  await fillSignature(phone);
  // By the time the profile is refused, the signature is uploaded and the role is added. The
  // second tap has just the profile left to fetch, hence one call of both below.
  await backEnd.rule({ method: 'GET', path: '/api/main/user', status: 422, times: 1 });
  await phone.tap('NEXT STEP');
  await see(phone, 'Refused with 422');
  await phone.tap('NEXT STEP');
  await phone.seePage(hubPath);
  expect(await backEnd.calls('add-driver-role')).toHaveLength(1);
  expect(await backEnd.calls('media-register')).toHaveLength(1);
});

test('a validation that came while the phone slept moves the driver on, once', async ({ phone, backEnd }) => {
  const { page } = phone;
  const user = 'waiting@vendaro.test';
  const told = async () => (await backEnd.calls('validation-for-support-sent-to-app')).length;
  await phone.startAs({ name: 'waiting' });
  await phone.goTo('moderate-information');
  await phone.rest();
  // No frame is asked for, so the resume event that follows has to make the app find out by
  // itself.
  await backEnd.control('POST', 'review/validate', { user, frame: false });
  await phone.inApp((app) => app.get('AppService').envApplicationResumeEvent.emit());
  await phone.seePage('driver-welcome-to-vendaro-page');
  await expect.poll(told).toBe(1);

  await passConsents(phone);
  // The app answers this frame as well, which makes two, yet the driver has to be at the signing
  // page with no dialog.
  await backEnd.control('POST', 'frame', { user, data: { type: 6010 } });
  await expect.poll(told).toBe(2);
  await phone.rest();
  await phone.seePage('driver_background_check_page-sign_ip');
  await expect(page.getByRole('dialog')).toHaveCount(0);
});

test.describe('an old driver', () => {
  const consents = async ({ backEnd }: Phone) => (await backEnd.calls('consent-sign')).map(({ body }) => body);

  test.beforeEach(async ({ phone }) => {
    await phone.startAs({ name: 'screening' });
    await openChainAsOldDriver(phone);
    await passConsents(phone);
    await expect(phone.page.getByAltText('Your stored signature')).toBeVisible();
  });

  test('gives the stored signature again, and ends at the jobs', async ({ phone, backEnd }) => {
    await box(phone, 'California law').check();
    await fillSignature(phone, 'Sam Adeyemi');
    await tapTwice(phone, 'Submit');
    await phone.seePage('driver_schedule_page');
    await phone.rest();
    await expect(phone.page.getByRole('dialog')).toHaveCount(0);
    expect(await backEnd.calls('main/media')).toEqual([]);
    const time = expect.stringMatching(/^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/);
    // Compares whole bodies and their number, so a second consent from the double tap would fail.
    // The copy id is 1 because the California box is ticked; the next test leaves the box alone
    // and gets null.
    expect(await consents(phone)).toEqual([
      {
        driverConsentSign: '/media/get/signature.png',
        sendDriverApplicationCopyId: 1,
        driverConsentSignName: 'Sam Adeyemi',
        turnData: {
          no_middle_name: true,
          timestamps: {
            welcome: time,
            summary_of_rights: time,
            disclosure: time,
            summary_of_state_rights: time,
            authorization_of_background_investigation: time,
          },
        },
      },
    ]);
  });

  test('signs anew, and each retry does only what is left', async ({ phone, backEnd }) => {
    await fillSignature(phone);
    await phone.tap('Clear');
    await phone.tap('Submit');
    await see(phone, noSignature);
    await backEnd.rule({ path: '/api/main/media', status: 422, times: 1 });
    await signAuthorization(phone);
    await see(phone, noUpload);
    expect(await consents(phone)).toEqual([]);

    // This time the upload and the consent pass and the profile fails. The last tap may not sign
    // again: the list below has to match in length too.
    await backEnd.rule({ method: 'GET', path: '/api/main/user', status: 422, times: 1 });
    await phone.tap('Submit');
    await see(phone, 'Refused with 422');
    await phone.tap('Submit');
    await phone.seePage('driver_schedule_page');
    expect(await consents(phone)).toMatchObject([
      { driverConsentSign: expect.stringMatching(/\.jpeg$/), sendDriverApplicationCopyId: null },
    ]);
  });
});
