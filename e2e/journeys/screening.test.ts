/*
 * Takes drivers through the background check form: a first check with signature and consents, a
 * change to stored licences, and the ways out by the back key. Submitting is the motor of the
 * first test, since each attempt stops at the first thing that is missing. The second test holds
 * requests back with promises to fix the order in which pictures, photos and answers arrive. The
 * bodies recorded by the back end then show what was really sent.
 */
import { expect } from '@playwright/test';
import { test } from '../app.ts';
import { passConsents } from '../steps/consenting.ts';
import type { Phone } from '../phone.ts';
import { signAuthorization } from '../steps/registering.ts';
import {
  addPhoto,
  chooseExpiry,
  chooseOnWheel,
  licenseField,
  ssnBoxes,
  submitScreening,
  typeSsn,
} from '../steps/screening.ts';

const plain = 'driver_background_check_page';
const signUp = `${plain}-sign_ip`;
const update = '/background-check/update';
const consent = '/consent-sign';

/**
 * Describes just the part of the request body that the photo test reads.
 */
interface Update {
  licenses: { imagePaths: string[] }[];
}

/**
 * Submits the form itself, so each call is a new attempt and the warning has to come from that
 * one.
 */
async function expectWarning(phone: Phone, text: string): Promise<void> {
  await submitScreening(phone);
  await expect(phone.page.getByText(text)).toBeVisible();
}

test('a validated driver is led through the form, signs once and waits for the check', async ({ phone, backEnd }) => {
  const field = (name: string) => licenseField(phone, name);
  await phone.startAs({ name: 'consenting' });
  await phone.goTo('driver-welcome-to-vendaro-page');
  await passConsents(phone);
  await phone.seePage(signUp);

  await expectWarning(phone, 'Please enter Social Number.');
  // Eight digits, one short, so the same warning has to come again.
  await typeSsn(phone, '01234567');
  await expectWarning(phone, 'Please enter Social Number.');
  // The letter is dropped and the nine digits left over spread across the boxes; they are sent as
  // 012-34-5678.
  await typeSsn(phone, '012-34a5678');
  await ssnBoxes(phone).first().focus();
  // Walks the focus through the boxes and out of them. The next warning is about the licence, so
  // passing through must not have changed the number.
  for (let box = 0; box < 4; box++) await phone.page.keyboard.press('Tab');
  await expectWarning(phone, 'Please enter Driver License.');
  // Blank and hyphen are removed on the way: the request has D12345.
  await field('number').getByRole('textbox').fill('D 123-45');
  await expect(field('stateId'), 'found by the position').toContainText('Arizona');
  // From here on every attempt gets one step further: expiry date, class, front photo, back photo.
  await expectWarning(phone, 'Please enter expiry Date.');
  await chooseExpiry(phone, field('expiryDate'));
  await expectWarning(phone, 'Please select license class.');
  await chooseOnWheel(phone, field('class'), 'Class D');
  await expectWarning(phone, 'Please add photo Front Side.');
  await addPhoto(phone, field('imagePathFrontSide'));
  await expectWarning(phone, 'Please add photo Back Side.');
  await addPhoto(phone, field('imagePathBackSide'));

  await submitScreening(phone);
  await phone.seePage('driver-accept-sign');
  // Closing the page for the signature leads back to the form, and nothing may have been sent by
  // then.
  await phone.tap('Close');
  await phone.seePage(signUp);
  await phone.rest();
  expect(await backEnd.calls('/background-check/')).toEqual([]);

  // Refuses the picture of the signature. Without it the update must not go out, which the empty
  // list of calls confirms.
  await backEnd.rule({ path: '/api/main/media', status: 422, times: 1 });
  await submitScreening(phone);
  await signAuthorization(phone);
  await expect(phone.page.getByText('The signature could not be uploaded.')).toBeVisible();
  expect(await backEnd.calls('/background-check/')).toEqual([]);

  // Name, drawing and tick are all there again.
  await backEnd.rule({ path: `/${update}/`, status: 422, body: { message: 'Not now.' }, times: 1 });
  await submitScreening(phone);
  await expect(phone.page.getByAltText('Your stored signature')).toBeVisible();
  // The stored signature can be submitted without being drawn again. It is the update that is
  // refused this time.
  await phone.tap(/^submit$/i);
  await expect(phone.page.getByText('Not now.')).toBeVisible();
  // The signature is settled by now, so this attempt goes straight on without asking for it.
  await submitScreening(phone);
  await phone.seePage('validate-turn-page');

  const consents = await backEnd.calls(consent);
  // Several attempts and two updates, but the consent was stored once.
  expect(consents).toHaveLength(1);
  const { timestamps } = (consents[0].body as { turnData: { timestamps: object } }).turnData;
  // Counts just the timestamps that are set; empty ones are filtered out.
  expect(Object.values(timestamps).filter(Boolean)).toHaveLength(5);
  const updates = await backEnd.calls(update);
  expect(updates.map(({ status }) => status)).toEqual([422, 200]);
  expect(updates[1].body).toMatchObject({
    ssn: '012-34-5678',
    ein: null,
    licenses: [{ number: 'D12345', class: 'D' }],
  });
});

test('a photo taken before the stored ones have come is the one that is sent', async ({ phone, backEnd }) => {
  await phone.startAs({ name: 'commercial', role: 'driver' });
  let letPicturesCome!: () => void;
  // The function given to Promise runs at once, so letPicturesCome is set before anything can call
  // it. Until then the stored pictures wait in the route below.
  const held = new Promise<void>((resolve) => (letPicturesCome = resolve));
  await phone.page.route('**/media/get/**', (route) => held.then(() => route.continue()));
  await phone.goTo(plain);
  const front = licenseField(phone, 'imagePathFrontSide');
  // Makes sure the slot is still waiting for its stored picture when the new photo is added.
  await expect(front.getByRole('status', { name: 'Loading' })).toBeVisible();
  await addPhoto(phone, front);
  const picture = await front.locator('img').getAttribute('src');
  letPicturesCome();
  // Six pictures mean that the held ones have arrived too. Only now does the comparison below
  // prove that a late picture did not push out the new photo.
  await expect(phone.page.locator('photo-slot img.photo')).toHaveCount(6);
  expect(await front.locator('img').getAttribute('src')).toBe(picture);

  let letUpdateGo!: () => void;
  // Holds the update in the same way, so that the back key can be pressed while it is on its way.
  const sending = new Promise<void>((resolve) => (letUpdateGo = resolve));
  await phone.page.route(`**${update}`, (route) => sending.then(() => route.continue()));
  await submitScreening(phone);
  await expect(phone.page.locator('.loader-layer')).toBeVisible();
  // Not `phone.back()`, which waits for the loader to go.
  await phone.page.evaluate(
    () =>
      new Promise((done) => {
        // The listener is added before history.back(), whose event comes later, and the promise
        // ends when the step back has happened.
        addEventListener('popstate', () => done(null), { once: true });
        history.back();
      }),
  );
  // While the form is being sent, the back key must not raise the question about cancelling.
  await expect(phone.page.locator('h-message-modal')).toHaveCount(0);
  letUpdateGo();
  await expect(phone.page.locator('driver-background-check-page')).toHaveCount(0);
  const [{ body, status }] = await backEnd.calls(update);
  expect(status).toBe(200);
  // The stored number was not touched and goes back in its masked form, not as digits.
  expect(body).toMatchObject({ ssn: '***-**-3456', ein: '01-2345678', hasMilitaryId: true });
  const [normal, commercial] = (body as Update).licenses.map(({ imagePaths }) => imagePaths);
  // Both licences share the front picture, so the one new photo stands in both; their back
  // pictures remain different.
  expect(normal[0]).toBe(commercial[0]);
  expect(normal[1]).not.toBe(commercial[1]);
});

test('the back key closes a wheel alone, and asks each time once something is edited', async ({ phone }) => {
  const question = phone.page.getByText('Are you sure you want to cancel?');
  const form = phone.page.locator('driver-background-check-page');
  await phone.startAs({ name: 'commercial', role: 'driver' });
  await phone.goTo(plain);
  await phone.rest();
  await licenseField(phone, 'class').click();
  // The selected option shows that the wheel is open; a step back before that would leave the form
  // instead.
  await expect(phone.page.getByRole('option', { selected: true })).toBeVisible();
  await phone.back();
  await expect(phone.page.getByRole('listbox')).toHaveCount(0);
  await expect(form).toBeVisible();
  // Nothing was edited, so the second step back leaves the form without a question.
  await phone.back();
  await expect(form).toHaveCount(0);

  await phone.goTo(plain);
  const dui = phone.page.getByRole('checkbox', { name: 'DUI or felony' });
  await dui.check();
  await phone.back();
  // The dialog's own button keeps the driver on the form, with the tick still set.
  await phone.page
    .getByRole('dialog')
    .getByRole('button', { name: /^back$/i })
    .click();
  await expect(question).toBeHidden();
  await expect(dui).toBeChecked();
  // Having been turned down once, the question must come again at the next step back.
  await phone.back();
  await phone.tap('YES CANCEL');
  await expect(form).toHaveCount(0);

  // On the way in from signing up, the form asks even though nothing was edited, and leaving it
  // leads to the start menu.
  await phone.goTo(signUp);
  await phone.back();
  await phone.tap('YES CANCEL');
  await phone.seePage('start-menu');
});
