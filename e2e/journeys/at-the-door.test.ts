/*
 * These tests close a job at the customer's door: a proof photo comes first, then a PIN, a
 * signature or a contactless request that the customer answers. Disposal jobs close with a staff
 * name instead. The other party is either a second phone or is played straight through the back
 * end. Most tests end by reading the posted events, because the page alone can't show that a step
 * was sent twice or with leftovers of an earlier try.
 */
import { jobUuid } from '../../backend/state.ts';
import { expect, test } from '../app.ts';
import { lookAtNotice } from '../steps/chatting.ts';
import {
  chooseProof,
  drawSignature,
  enterPin,
  openJob,
  postedSteps,
  seeJobDone,
  takeProofPhoto,
  timelineOf,
  top,
} from '../steps/driving.ts';
import { playCustomer } from '../steps/play-customer.ts';
import { playDriver } from '../steps/play-driver.ts';

test('no half proof leaves its page, and after a wrong PIN the same card closes by signature', async ({
  phone,
  backEnd,
}) => {
  const { page } = phone;
  await openJob(phone, 'road-door');
  await expect(page.getByRole('button', { name: /^Photo: / })).toHaveCount(2);
  await phone.tap('Confirm');
  await expect(page.getByText('Upload the proof delivery photo')).toBeVisible();
  await takeProofPhoto(phone);
  // With a photo, Confirm opens the choice of proofs. Going back closes it and must leave no
  // dialog behind.
  await phone.tap('Confirm');
  await phone.back();
  await expect(page.getByRole('dialog')).toHaveCount(0);

  await chooseProof(phone, 'WITH PIN');
  // An entry with a dash is stopped on the phone. Only two closings are recorded at the end, the
  // wrong PIN and the signature, so this one was never sent.
  await enterPin(phone, '12-34');
  await expect(page.getByText('Please enter pin')).toBeVisible();
  await enterPin(phone, '09876');
  await expect(page.getByText('The PIN is wrong.')).toBeVisible();
  await phone.rest();
  const log = JSON.stringify((await backEnd.calls('error-logs')).map(({ body }) => body));
  expect(log).toContain('jobCompleted');
  // The failed step is logged, but not the PIN. The optional zero covers both forms, 09876 as
  // typed and 9876 as sent.
  expect(log).not.toMatch(/\b0?9876\b/);

  await chooseProof(phone, 'WITH SIGN');
  await expect(page.getByLabel('Customer name:')).toHaveValue('Sara Molina');
  await phone.tap('Confirm');
  await expect(page.getByText('Please make customer signature')).toBeVisible();
  await drawSignature(phone);
  // The upload answers without a path to the stored file, so there is nothing to attach to the
  // closing. The next Confirm uploads the same drawing again, with no need to sign twice.
  await backEnd.rule({ path: '/media$/', method: 'POST', body: {}, times: 1 });
  await phone.tap('Confirm');
  await expect(page.getByText('The signature could not be uploaded.')).toBeVisible();
  await phone.tap('Confirm');
  await seeJobDone(phone);

  const [byPin, signed, ...more] = (await backEnd.calls('type=jobCompleted')).map(({ body }) => body);
  const photo = { completionConfirmationMediaItemPaths: [expect.stringContaining('/media/')] };
  // The PIN travels as a number, so the typed 09876 arrives as 9876.
  expect(byPin).toMatchObject({ pin: 9876, ...photo });
  expect(signed).toMatchObject({
    jobCompleteJobConfirmationSign: expect.stringContaining('/media/'),
    jobCompleteJobConfirmationName: 'Sara Molina',
    ...photo,
  });
  // `toMatchObject` overlooks extra properties, so a PIN left over from the failed try needs a
  // check of its own.
  expect(signed).not.toHaveProperty('pin');
  expect(more).toEqual([]);
});

test('a contactless request is rejected at once, and the second one closes the job', async ({
  phone,
  secondPhone,
  backEnd,
}) => {
  const { page } = phone;
  const waiting = page.getByText('Customer has been contacted with your request.');
  const customer = await secondPhone();
  // The customer is signed in before the driver asks, so that the request reaches an open app.
  await customer.startAs({ name: 'shipper', role: 'consumer' });
  await openJob(phone, 'road-door');
  await takeProofPhoto(phone);

  await chooseProof(phone, 'CONTACTLESS');
  await customer.tap('View request');
  await customer.tap('reject');
  await customer.tap('yes');
  await page.getByRole('button', { name: 'ok', exact: true }).click();
  await phone.seePage('h-chat');
  await phone.rest();
  // The rejection leads the driver to the chat, and that page may be stacked only once. Otherwise
  // a single step back would land on its double.
  await expect(page.locator('.page[data-path="h-chat"]')).toHaveCount(1);
  await phone.back();
  await phone.rest();
  await expect(page.getByRole('dialog')).toHaveCount(0);

  // Only the driver's time was hurried, and to the customer's phone the same news within a second is a repeat.
  await customer.page.clock.runFor(1000);
  await chooseProof(phone, 'CONTACTLESS');
  await expect(waiting).toBeVisible();
  await customer.tap('View request');
  await customer.tap('JOB COMPLETED');
  await seeJobDone(phone);
  await phone.rest();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  expect(await backEnd.calls('contactless-close-request')).toHaveLength(2);
  // Two requests were made, but only the accepted one led to a posted step.
  expect(await postedSteps(backEnd)).toEqual(['jobCompleted']);
});

test('with two timelines in the history, a PIN closes only the job that asked for it', async ({ phone, backEnd }) => {
  await openJob(phone, 'road-door');
  await takeProofPhoto(phone);
  await chooseProof(phone, 'WITH PIN');
  // The first timeline stays in the history with its PIN entry open. From here on the locators go
  // through `top`, because both pages can hold the same buttons and fields.
  await phone.goTo(timelineOf('road-contactless'));
  await takeProofPhoto(phone);
  await top(phone).getByRole('button', { name: 'Confirm' }).click();
  await expect(top(phone).getByLabel('confirmation PIN')).toBeVisible();
  await enterPin(phone, await (await playCustomer(backEnd, 'road-contactless')).pin());
  await seeJobDone(phone);
  await phone.rest();
  // Exactly one event is posted, and it carries the second job. The page underneath, which was
  // also waiting for a PIN, must not react.
  expect((await backEnd.calls('/event')).map(({ body }) => body)).toMatchObject([
    { jobUuid: jobUuid('road-contactless') },
  ]);
});

test('a disposal that is refused keeps its staff name for the next try', async ({ phone, backEnd }) => {
  await openJob(phone, 'road-station');
  await backEnd.rule({ path: '/type=jobCompleted/', status: 422, body: { message: 'Not now' }, times: 1 });
  await phone.page.getByPlaceholder('Staff name...').fill('Joe');
  await phone.tap('Confirm');
  await phone.rest();
  await phone.tap('Confirm');
  await seeJobDone(phone);
  const closing = { pin: null, signedOffByEndpointStaffName: 'Joe' };
  // Both tries carry the same name although it was typed only once, and `pin` is null as this kind
  // of closing has none.
  expect((await backEnd.calls('/event')).map(({ body }) => body)).toMatchObject([closing, closing]);
  await expect(phone.page.getByText('after the debris collection is confirmed')).toBeVisible();
});

test('a stored proof photo counts at once, and never replaces one that is taken after it', async ({
  phone,
  backEnd,
}) => {
  const customer = await playCustomer(backEnd, 'road-door');
  // Another session of the same driver has already asked for a contactless closing. The phone
  // therefore opens the job with a proof and a request that it didn't make itself.
  await (await playDriver(backEnd, 'road-door', 'trucker')).askContactless();
  // The picture itself can't be loaded. Confirm must still go on to the choice of proofs, so the
  // stored photo counts without being seen.
  await backEnd.rule({ path: '/door.png/', status: 404 });
  await openJob(phone, 'road-door');
  await phone.page.getByRole('dialog').getByRole('button', { name: 'BACK' }).click();
  await phone.tap('Confirm');
  // A request is already open, so a second one can't be started.
  await expect(phone.page.getByRole('button', { name: 'CONTACTLESS' })).toBeDisabled();
  await phone.tap('Close');

  await takeProofPhoto(phone);
  // Refreshing fetches the job again and brings its dialog back. The photo just taken must outlast
  // that, which the closing proves by a path without door.png.
  await phone.tap('Refresh');
  await phone.page.getByRole('dialog').getByRole('button', { name: 'BACK' }).click();
  await chooseProof(phone, 'WITH PIN');
  await enterPin(phone, await customer.pin());
  await seeJobDone(phone);
  expect((await backEnd.calls('type=jobCompleted')).map(({ body }) => body)).toMatchObject([
    { completionConfirmationMediaItemPaths: [expect.not.stringContaining('door.png')] },
  ]);
});

test('neither a notice nor a failed closing costs the photo or the signature', async ({ phone, backEnd }) => {
  await openJob(phone, 'road-door');
  await takeProofPhoto(phone);
  await chooseProof(phone, 'WITH SIGN');
  await drawSignature(phone);
  await backEnd.rule({ path: '/type=jobCompleted/', status: 503, times: 1 });
  await phone.tap('Confirm');
  await phone.tap(/^ok$/);
  // Opening the notice leads away from the proof and back to the same job. Photo and signature
  // must still be there, since the next Confirm follows without a new drawing.
  await lookAtNotice(phone, 'road-door');
  await expect(top(phone).getByAltText('Proof photo')).toBeVisible();
  await phone.tap('Confirm');
  await seeJobDone(phone);
  const [failed, closing, ...more] = await backEnd.calls('type=jobCompleted');
  // The second try must send exactly what the first one sent, and there may be no third.
  expect([closing.body, more]).toEqual([{ ...(failed.body as object) }, []]);
});

test('the customer rejects the contactless request and gives her PIN', async ({ phone, backEnd }) => {
  const customer = await playCustomer(backEnd, 'road-door');
  await openJob(phone, 'road-door');
  await takeProofPhoto(phone);
  await chooseProof(phone, 'CONTACTLESS');
  await phone.page.getByRole('dialog').getByRole('button', { name: 'BACK' }).click();
  // The driver turns to the PIN while his request is still open, so the rejection arrives when he
  // is already on another way to close the job.
  await chooseProof(phone, 'WITH PIN');
  await customer.rejectContactless();
  // Slows the closing down, so that the news of the rejection is on the screen while the PIN is
  // still being sent. When the job is done, that dialog must be gone.
  await backEnd.rule({ path: '/type=jobCompleted/', delay: 1500 });
  await enterPin(phone, await customer.pin());
  await expect(phone.page.getByRole('dialog')).toContainText('REJECTED');
  await seeJobDone(phone);
  await expect(phone.page.getByRole('dialog')).toHaveCount(0);
});
