/*
 * Drives the rebate form and the retailer form from first mistake to accepted answer. The tests
 * fill in fields by their labels, submit too early or with wrong values, and look for the matching
 * warning. Then they correct the form and read the calls the back end has recorded, to see what
 * was really sent and how often. Rules with times: 1 refuse a single request, so they must be set
 * before the click that sends it, and the next attempt goes through.
 */
import { type Locator } from '@playwright/test';
import { expect, password, test } from '../app.ts';

/**
 * Fills the fields one after another, in the order of the object's keys. getByLabel matches part
 * of a label too, and fill() fails on more than one match, so a key must fit exactly one field of
 * the form.
 */
const fill = async (form: Locator, values: Record<string, string>) => {
  for (const [label, value] of Object.entries(values)) await form.getByLabel(label).fill(value);
};

test('a buyer of marked bags signs up and claims the rebate', async ({ phone, backEnd }) => {
  // Triples the time limit, since this journey includes three photos and two refusals on the way.
  test.slow();
  const { page } = phone;
  await phone.open('special');
  const form = page.locator('special-page');
  await form.getByRole('button', { name: 'SIGN UP' }).click();
  await form.getByText('Click Checkbox').click();
  const submit = form.getByRole('button', { name: 'SUBMIT' });
  // Submitted empty but for the checkbox, the form names the first field that is missing.
  await submit.click();
  await expect(page.getByText('Not a right field is a "First Name"')).toBeVisible();

  // Two things are left wrong or open on purpose: the passwords differ in their last digit, and
  // City and State are not given because the zip code has to bring them.
  await fill(form, {
    'First Name': 'Bo',
    'Last Name': 'Bagwell',
    Email: 'bo@vendaro.test',
    'New Password': 'Vendaro12',
    'Confirm Password': 'Vendaro13',
    Phone: '6025550177',
    'Address 1': '214 N Central Ave',
    'Zip Code': '85003',
    'Company Name': 'Bagwell Homes',
    'Company website': 'bagwell.test',
    'Your title': 'Owner',
    '# of Boxes Purchased': '2',
    'Name of Bank': 'First Bank',
    'Routing Number': '021000021',
    'Account Number': '000123456',
    'Name on Account': 'Bo Bagwell',
  });
  await expect(form.getByLabel('City')).toHaveValue('Phoenix');
  await expect(form.getByLabel('State')).toHaveValue('Arizona');
  await submit.click();
  await expect(page.getByText('Not a right field is a "Confirm Password"')).toBeVisible();
  await form.getByLabel('Confirm Password').fill('Vendaro12');

  // The first upload is refused: its photo must not stay as if it had been sent.
  await backEnd.rule({ method: 'POST', path: '/api/main/media-register', status: 422, times: 1 });
  // The receipt comes twice because its first upload meets the 422. The barcode in between is
  // accepted, and the last receipt replaces the refused one.
  for (const photo of ['Photo of your receipt', 'Photo of the UPC barcode', 'Photo of your receipt']) {
    await page.getByRole('button', { name: photo }).click();
    await phone.takePhoto();
    // At this point the barcode is stored but the receipt is not, so submitting must still
    // complain about a photo. If the refused receipt counted, the form would go out here.
    if (photo.endsWith('barcode')) {
      await submit.click();
      await expect(page.getByText('Not a right field is a "No photo uploaded."')).toBeVisible();
    }
  }
  await submit.click();
  await expect(page.getByText('Thank you!')).toBeVisible();

  const [{ body }] = await backEnd.calls('auth/register/redeem');
  const uploads = await backEnd.calls('media-register');
  // The order follows the loop: receipt refused, barcode stored, receipt stored.
  expect(uploads.map(({ status }) => status)).toEqual([422, 200, 200]);
  // The body may hold more than is listed here. City comes from the zip code lookup, and the bank
  // numbers must stay strings or their leading zeros would be lost.
  expect(body).toMatchObject({
    password: 'Vendaro12',
    redeem: {
      boxesPurchasedNumber: '2',
      redeemReceipt: expect.stringMatching('/media/'),
      redeemUpcBarcode: expect.stringMatching('/media/'),
    },
    address: { lineOne: '214 N Central Ave', lineTwo: '', city: 'Phoenix', stateId: 4, countryId: 1, zipcode: '85003' },
    bankAccount: { routingNumber: '021000021', accountNumber: '000123456' },
  });

  await page.getByRole('button', { name: 'CONTINUE' }).click();
  await expect(page.getByText('Thank you!')).toBeHidden();
  // The one open socket belongs to the new account, so the claim has also signed the buyer in.
  expect(await backEnd.control<unknown[]>('GET', 'sockets')).toMatchObject([{ user: 'bo@vendaro.test' }]);
});

test('a buyer who has an account claims with it', async ({ phone, backEnd }) => {
  const { page } = phone;
  await phone.open('special');
  const form = page.locator('special-page');
  await form.getByRole('button', { name: 'LOG IN' }).click();
  await form.getByText('Click Checkbox').click();
  const submit = form.getByRole('button', { name: 'SUBMIT' });
  await submit.click();
  await expect(page.getByText('Please provide a valid username or email address.')).toBeVisible();
  // The account exists but the password does not fit, which brings the first of the two recorded
  // logins, the 401.
  await fill(form, { Email: 'new@vendaro.test', Password: 'wrong' });
  await submit.click();
  await expect(page.getByText('The email address or the password is wrong.')).toBeVisible();
  // Only the password is typed again; the email has to be still there from the refused attempt.
  await form.getByLabel('Password').fill(password);
  await submit.click();
  await expect(page.getByText('Thank you!')).toBeVisible();
  // Two entries for three submissions: the empty form was stopped before it reached the back end.
  expect((await backEnd.calls('/login')).map(({ status }) => status)).toEqual([401, 200]);
});

test('a retailer leaves an address, and a refused form can be sent again', async ({ phone, backEnd }) => {
  const { page } = phone;
  await phone.open('retailer');
  const form = page.locator('retailer-page');
  await fill(form, {
    'First Name': 'Rae',
    'Last Name': 'Shop',
    Email: 'rae',
    Phone: '6025550188',
    'Zip Code': '85003',
  });
  await expect(form.getByLabel('City')).toHaveValue('Phoenix');
  const submit = form.getByRole('button', { name: 'SUBMIT' });
  // All fields are filled, yet the button waits for the consent that is ticked next.
  await expect(submit).toBeDisabled();
  await form.getByText('By Signing in').click();
  // The email is still "rae", which is no address. The click must send nothing, as the empty list
  // of calls below confirms.
  await submit.click();
  await form.getByLabel('Email').fill('rae@vendaro.test');
  expect(await backEnd.calls('retailer')).toEqual([]);

  await backEnd.rule({ method: 'POST', path: '/api/main/auth/register/retailer', status: 422, times: 1 });
  await submit.click();
  await expect(page.getByText('Refused with 422')).toBeVisible();
  await submit.click();
  await page.getByRole('button', { name: 'SIGN IN / SIGN UP' }).click();
  await expect(page.getByLabel('Email')).toBeVisible();
  const bodies = (await backEnd.calls('retailer')).map(({ body }) => body);
  // The refusal must not have changed the form: the second body equals the first, field by field.
  expect(bodies[1]).toEqual(bodies[0]);
  // Counts the keys, so a field that is added to or dropped from the request shows up here.
  expect(Object.keys(bodies[0] as object)).toHaveLength(12);
});
