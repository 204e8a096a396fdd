/*
 * Plays a driver's pick-up from the list of items to "Complete", with refusals, lost answers,
 * notices and back keys thrown in. The tests act through the step helpers and then compare two
 * views: what the page shows, and what the back end recorded or stored. Rules that make a call
 * fail are set just before the tap that meets them. Two tests begin with the same finished but
 * unsent pick-up of 'road-items', so a change to that preparation shifts the expectations of both.
 */
import { jobUuid } from '../../backend/state.ts';
import { expect, test } from '../app.ts';
import type { BackEnd } from '../back-end.ts';
import { callsOf } from '../calls.ts';
import type { Phone } from '../phone.ts';
import { lookAtNotice, tapNotice } from '../steps/chatting.ts';
import { arriveAtPickup, openJob } from '../steps/driving.ts';
import {
  addBag,
  addItem,
  addMore,
  addServices,
  approveItem,
  completeItems,
  correctItem,
  itemCard,
  itemsPage,
  openItems,
  rejectItem,
  tapOnItem,
} from '../steps/pickup.ts';

const trucker = { name: 'trucker', role: 'driver' } as const;

interface StoredJob {
  jobContentItems: Record<string, unknown>[];
  addons: string[];
  jobEvents: { name: string }[];
}

/**
 * Reads the job over the API as the shipper, not from the driver's page, so the assertions see
 * what was really stored. The type argument is not checked at run time.
 */
async function storedJob(backEnd: BackEnd, name: string): Promise<StoredJob> {
  const call = await callsOf(backEnd, 'shipper');
  return call<StoredJob>('GET', `main/jobs/${jobUuid(name)}`);
}

/**
 * Refused calls count too: the length tells how often the app posted, the values how each attempt
 * ended, in the order of the record.
 */
async function statuses(backEnd: BackEnd, path: string): Promise<number[]> {
  return (await backEnd.calls(path)).filter(({ method }) => method === 'POST').map(({ status }) => status);
}

/**
 * Stops right before "Complete" with four items decided: the sofa, the corrected fan and the added
 * mirror are approved, the table is rejected. Callers rely on these three approvals, the one
 * rejection and the single service "Assembly".
 */
async function takeAllAndMore(phone: Phone): Promise<void> {
  await phone.startAs(trucker);
  await openItems(phone, 'road-items');
  await approveItem(phone, 'Three-seat sofa');
  await correctItem(phone, 'CEILING FAN WHITE', { Quantity: 3 });
  await approveItem(phone, 'CEILING FAN WHITE');
  await rejectItem(phone, 'Coffee table', 'A leg is missing.');
  await addItem(phone, { Description: 'Mirror' });
  // Only the added mirror is still undecided here, and that alone must keep the button disabled.
  await expect(phone.page.getByRole('button', { name: 'Complete' })).toBeDisabled();
  await approveItem(phone, 'Mirror', { hasPhoto: true });
  await addServices(phone, 'Assembly');
  await expect(phone.page.getByText('Assembly')).toBeInViewport({ ratio: 1 });
}

test('"Complete" fails half-way, twice: one set of services, one added item, one event', async ({ phone, backEnd }) => {
  // Both rules share this refusal, and each applies once. The first "Complete" therefore stops at
  // the items, the second gets them through and stops at the event, and the third finishes.
  const refusal = { method: 'POST', status: 422, body: { message: 'Not now' }, times: 1 };
  const button = (name: string) => phone.page.getByRole('button', { name });
  await takeAllAndMore(phone);

  await backEnd.rule({ path: '/items-by-driver/', ...refusal });
  await backEnd.rule({ path: '/type=itemsConfirmationFromDriver/', ...refusal });
  await phone.tap('Complete');
  await phone.rest();
  // Goes through the services again between two attempts. They were already posted by the first
  // one, so the count must stay at one and no second call to '/addons' may follow.
  await addMore(phone, 'ADD SERVICE');
  await phone.page.getByRole('checkbox', { name: 'Assembly' }).click();
  await phone.tap('Confirm services');
  await expect(phone.page.getByRole('heading', { name: 'Extra services (1)' })).toBeVisible();

  await phone.tap('Complete');
  await phone.rest();
  // By now the server has accepted the items, so the driver may no longer add to them or change a
  // decision.
  for (const name of ['Add more', 'rejected']) await expect(button(name)).toBeDisabled();
  await completeItems(phone);

  expect(await statuses(backEnd, '/addons')).toHaveLength(1);
  expect(await statuses(backEnd, '/items-by-driver')).toEqual([422, 200]);
  const job = await storedJob(backEnd, 'road-items');
  expect(job.addons).toEqual(['Assembly']);
  expect(job.jobEvents.filter(({ name }) => name === 'itemsConfirmationFromDriver')).toHaveLength(1);
  // Matching an array also checks its length, so a mirror stored twice would fail here. The order
  // is that of the stored job, not that of the driver's taps.
  expect(job.jobContentItems).toMatchObject([
    { isCollected: true },
    { isRejected: true, isRejectedReason: 'A leg is missing.' },
    { isCollected: true, quantityFromDriver: 3 },
    { isCollected: true, nameFromDriver: 'Mirror', weightFromDriver: 20, lengthFromDriver: 24 },
  ]);
});

test('debris: back closes one layer, wood becomes concrete, and the customer sees the added bag', async ({
  phone,
  secondPhone,
  backEnd,
}) => {
  const { page } = phone;
  await phone.startAs(trucker);
  await openItems(phone, 'road-debris');
  await approveItem(phone, 'Small bag');

  // Each of these opens one layer over the items. A single back must close that layer and nothing
  // more, hence the check of the page after the check for dialogs.
  for (const open of [
    () => tapOnItem(phone, 'Broken table', 'reject'),
    () => tapOnItem(phone, 'Broken table', 'Approve'),
    () => addMore(phone, 'ADD SERVICE'),
    () => addMore(phone, 'ADD EXTRA ITEM'),
  ]) {
    await open();
    await expect(page.locator('dialog-card, .bags')).toBeVisible();
    await phone.back();
    await expect(page.getByRole('dialog')).toHaveCount(0);
    await phone.seePage(itemsPage);
  }
  // The approval given before the four layers were opened and dismissed must still stand.
  await expect(itemCard(phone, 'Small bag')).toContainText('Confirmed');

  await correctItem(phone, 'Large bag', { material: 'Concrete' });
  // Opens the bag again to see that the correction was kept, and leaves by CANCEL so that looking
  // changes nothing.
  await tapOnItem(phone, 'Large bag', 'View');
  await expect(page.getByRole('checkbox', { name: 'Concrete' })).toBeChecked();
  await phone.tap('CANCEL');
  await addBag(phone, 'Big yellow bag', { material: 'Wood' });
  await addItem(phone, { Description: 'Old door', material: 'Wood' });
  await expect(itemCard(phone, 'Old door')).toBeInViewport({ ratio: 0.99 });
  // 'Small bag' is missing from the list because it was approved at the start. The added door
  // follows separately, as its approval includes a photo.
  for (const name of ['Large bag', 'Broken table', 'Big yellow bag']) await approveItem(phone, name);
  await approveItem(phone, 'Old door', { hasPhoto: true });
  await completeItems(phone);

  expect((await storedJob(backEnd, 'road-debris')).jobContentItems[0]).toMatchObject({
    wasteMaterialsFromDriver: [{ name: 'Concrete' }],
  });
  // The second phone starts only after completion, and nobody navigates on it: the customer must
  // be brought to the confirmation page by the app itself.
  const customer = await secondPhone();
  await customer.startAs({ name: 'shipper', role: 'consumer' });
  await customer.seePage('items-confirmation-from-driver');
  await expect(customer.page.locator('section', { hasText: 'NEW ITEMS' }).locator('[item-row]')).toHaveText([
    /Big yellow bag/,
    /Old door/,
  ]);
});

test('two messages over a half-filled rejection lead back to it', async ({ phone }) => {
  const { page } = phone;
  await openJob(phone, 'road-started');
  await arriveAtPickup(phone);
  await addServices(phone, 'Assembly');
  await page.getByRole('button', { name: 'reject' }).click();
  const reason = page.getByRole('textbox', { name: 'Reason' });
  await reason.fill('It leaks.');

  // The second notice arrives while the chat from the first is open. One chat page must remain,
  // otherwise the single "Close" below would uncover another chat instead of the rejection.
  for (let notices = 0; notices < 2; notices++) {
    await tapNotice(phone, 'road-started');
    await page.clock.runFor(3000);
    await phone.rest();
    await expect(page.locator('.page[data-path="h-chat"]')).toHaveCount(1);
  }
  await phone.tap(/^Close$/);
  await phone.seePage(itemsPage);
  await expect(reason).toHaveValue('It leaks.');
  await expect(page.getByRole('heading', { name: 'Extra services (1)' })).toBeVisible();
});

test('notices of another job at its pick-up lead there each time, over a half-filled rejection', async ({ phone }) => {
  await phone.startAs(trucker);
  await openItems(phone, 'road-items');
  await tapOnItem(phone, 'Coffee table', 'reject');
  // The first round leaves a rejection open on another job, the second arrives when the target job
  // is already showing. 'Broken table' belongs to 'road-debris', so seeing it proves which job is
  // on the page.
  for (let notices = 0; notices < 2; notices++) {
    await phone.tapPush({ type: 'job.driver.jobUpdated', jobUuid: jobUuid('road-debris') });
    await phone.page.clock.runFor(3000);
    await phone.rest();
    await expect(itemCard(phone, 'Broken table')).toBeVisible();
  }
});

test.describe('with the slides of pages', () => {
  // Switches the page transitions on for this group, so that notices and keys can land while a
  // page is still moving.
  test.use({ contextOptions: { reducedMotion: 'no-preference' } });

  test('a notice in the middle of the pick-up costs the driver no work, a quick second back key neither', async ({
    phone,
    backEnd,
  }) => {
    const { page } = phone;
    await takeAllAndMore(phone);
    await lookAtNotice(phone, 'road-items');
    await phone.seePage(itemsPage);
    // Three, not four: the sofa, the fan and the mirror are confirmed, while the table was
    // rejected.
    await expect(page.getByRole('button', { name: 'Confirmed' })).toHaveCount(3);
    await expect(itemCard(phone, 'Three-seat sofa').locator('.thumb img')).toHaveAttribute('src', /^data:/);

    await addMore(phone, 'ADD SERVICE');
    await expect(page.getByRole('button', { name: 'Confirm services' })).toBeVisible();
    // The presses follow each other without a wait. The first closes the services, and the second
    // must not carry the driver off the items page.
    for (let presses = 0; presses < 2; presses++) await phone.pressBack();
    await expect(page.getByRole('dialog')).toHaveCount(0);
    await phone.seePage(itemsPage);

    // The back end handles this call once but closes the connection instead of answering. The app
    // cannot know that the items arrived, yet after a retry, a detour to the schedule and a new
    // "Complete" only one such POST may be on record.
    await backEnd.rule({ path: '/items-by-driver/', after: true, close: true, times: 1 });
    await phone.tap('Complete');
    await phone.tap('try again');
    await phone.inApp((app) => app.get('AppService').goRoute(['driver_schedule_page'], null, true));
    await openItems(phone, 'road-items');
    await completeItems(phone);
    expect(await statuses(backEnd, '/addons')).toHaveLength(1);
    expect(await statuses(backEnd, '/items-by-driver')).toHaveLength(1);
    expect((await storedJob(backEnd, 'road-items')).jobContentItems).toMatchObject([
      { isCollected: true },
      { isRejected: true, isRejectedReason: 'A leg is missing.' },
      { isCollected: true, quantityFromDriver: 3 },
      { isCollected: true, nameFromDriver: 'Mirror' },
    ]);
  });
});
