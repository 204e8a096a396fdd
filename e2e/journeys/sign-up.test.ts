/*
 * Follows new customers and drivers from their phone number over the code to the page where they
 * register. Two helpers do the common part: one gives the number and waits for the page with the
 * code, the other enters a code. Reloads and steps back in between show what the app keeps, above
 * all the number and the kind of account. Rules at the back end cut or refuse single answers,
 * after which the same button has to work again.
 */
import { expect, test, type Phone } from '../app.ts';

const refusal = 'Phone validation code you entered is invalid or expired.';

/** Gives the number and comes to the page that asks for the code. */
async function giveNumber({ page }: Phone): Promise<void> {
  // Key by key, and with the country's 1.
  await page.getByLabel('Phone number').clear();
  // The leading 1 is dropped: the page shows (415)555-0188 and the request later holds 4155550188.
  await page.getByLabel('Phone number').pressSequentially('1 415 555 0188');
  await page.getByRole('button', { name: 'Proceed' }).click();
  await expect(page.getByText('(415)555-0188')).toBeVisible();
}

async function verify({ page }: Phone, code: string): Promise<void> {
  // The label must match as a whole, because other names on the page may contain the word too.
  await page.getByLabel('Code', { exact: true }).fill(code);
  await page.getByRole('button', { name: 'verify' }).click();
}

test('a customer signs up, with a restart before the code', async ({ phone, backEnd }) => {
  const { page } = phone;
  await phone.open();
  await page.getByRole('button', { name: 'Sign up' }).click();
  await page.getByRole('button', { name: 'Have items DELIVERED' }).click();
  await giveNumber(phone);

  // The number has to survive the restart, or the code could not be checked against it.
  await page.reload();
  await expect(page.getByText('(415)555-0188')).toBeVisible();
  await verify(phone, '99999');
  await expect(page.getByText(refusal)).toBeVisible();
  await verify(phone, '12345');
  await phone.seePage('consumer_sigh_up');
  // The pages for number and code are gone from the stack, so a step back cannot return to a code
  // already used.
  await expect(page.locator('.page')).toHaveCount(1);
  await expect(page.getByText(refusal)).toHaveCount(0);

  const signUp = page.getByRole('button', { name: 'Sign up' });
  // The blank at the end is typed on purpose; the request has the address without it.
  await page.getByLabel('Email').fill('fay@vendaro.test ');
  await page.getByLabel('New Password').fill('abcdefg1');
  await page.getByLabel('Confirm Password').fill('abcdefg1');
  await page.getByLabel('First name').fill('Fay');
  await page.getByLabel('Last name').fill('Ito');
  // Changes the first password after both had matched, so the comparison has to take notice of a
  // later change to either field.
  await page.getByLabel('New Password').fill('abcdefg12');
  await signUp.click();
  await expect(page.getByText('Passwords does not match')).toBeVisible();
  await page.getByLabel('New Password').fill('abcdefg1');

  const year = new Date().getFullYear();
  await page.getByLabel('Month').fill('12');
  await page.getByLabel('Day').fill('31');
  // Born on the last day of the year 17 years ago, the customer is under 18 on whatever day the
  // test runs.
  await page.getByLabel('Year').fill(String(year - 17));
  await signUp.click();
  await expect(page.getByText('You must be 18 years or older')).toBeVisible();
  await page.getByLabel('Year').fill(String(year - 30));
  // The back key closes the wheel, not the form.
  await page.getByRole('button', { name: 'Gender' }).click();
  await page.getByRole('button', { name: 'DONE' }).waitFor();
  // Only possible once the wheel is open, hence the wait for DONE before it.
  await page.goBack();
  await expect(page.getByRole('button', { name: 'DONE' })).toHaveCount(0);
  await page.getByRole('button', { name: 'Gender' }).click();
  await page.getByText('Female').click();
  await page.getByRole('button', { name: 'DONE' }).click();
  // Opened again, the wheel stands where it was left.
  await phone.tap('Gender');
  await phone.tap('DONE');

  // The terms leave the form as it was.
  await page.getByRole('button', { name: 'Acceptance of Terms' }).click();
  await phone.seePage('terms');
  await page.getByRole('button', { name: 'Back' }).click();
  await page.getByText('I accept').click();
  await expect(page.getByRole('checkbox')).toBeChecked();
  // The account is made, but the answer is cut.
  await backEnd.rule({ path: '/register.consumer/', after: true, close: true, times: 1 });
  await signUp.click();
  // Closes the message about the lost answer by its last button.
  await page.getByRole('dialog').getByRole('button').last().click();
  await phone.rest();
  // The account exists by now, and the same details must lead into it and not end in a refusal.
  await signUp.click();
  await phone.seePage('start-menu');
  const [{ body }] = await backEnd.calls('auth/register/consumer');
  // Compares the whole body, so fields left empty must be sent as empty strings and no others may
  // be added. The date is put together from the three boxes as year, month and day.
  expect(body).toEqual({
    dob: `${year - 30}-12-31`,
    email: 'fay@vendaro.test',
    firstName: 'Fay',
    gender: 'female',
    landline: '',
    lastName: 'Ito',
    middleName: '',
    password: 'abcdefg1',
    phone: '4155550188',
  });

  await page.reload();
  await phone.seePage('start-menu');
});

test('a driver stays a driver across a restart and a step back', async ({ phone }) => {
  const { page } = phone;
  await phone.open();
  // The type is given here alone. After the reload and the step back it must still be known, or
  // the code would lead to the customer's form.
  await phone.goTo('phone-confirmation-send', { type: 'driver' });
  await giveNumber(phone);
  await page.reload();
  await expect(page.getByText('(415)555-0188')).toBeVisible();
  await page.goBack();
  // The number comes back in the field's own format and can be sent as it stands.
  await expect(page.getByLabel('Phone number')).toHaveValue('(415) 555-0188');
  await page.getByRole('button', { name: 'Proceed' }).click();
  await verify(phone, '12345');
  await phone.seePage('driver-register-terms');
});

test('the code can be sent again after 30 seconds', async ({ phone, backEnd }) => {
  const { page } = phone;
  await phone.open('phone-confirmation-send');
  await giveNumber(phone);

  // A refusal without a word is one too.
  await backEnd.rule({ path: '/api/main/phone-confirmation-check', status: 400, empty: true, times: 1 });
  await verify(phone, '12345');
  await expect(page.getByText('Http Error Response')).toBeVisible();
  await phone.seePage('phone-confirmation-code-send');

  const resend = page.getByRole('button', { name: 'Resend code by SMS' });
  const countdown = page.getByText(/Resend code in \d+ seconds/);
  await expect(countdown).toBeVisible();
  // While the seconds are counted there is no button at all, not just a disabled one.
  await expect(resend).toHaveCount(0);
  // Moves the page's clock on by the full 30 seconds, without waiting for them.
  await page.clock.runFor(30_000);
  await expect(countdown).toHaveCount(0);

  await backEnd.rule({ path: '/api/main/phone-confirmation-request', status: 422, times: 1 });
  await resend.click();
  await expect(page.getByText('Refused with 422')).toBeVisible();
  // A refused request must not start the countdown, or the user would wait for a message that
  // never comes.
  await expect(resend).toBeVisible();
  await resend.click();
  // The countdown starts afresh at 30; the pattern allows for two seconds that may have passed
  // before the look.
  await expect(countdown).toHaveText(/(30|29|28) seconds/);
});
