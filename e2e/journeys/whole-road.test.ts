/*
 * Drives a driver's phone and a customer's side by side through two jobs that the back end already
 * holds. The first job follows items that are corrected, added or rejected, from the pickup to the
 * customer's question and on to the drop-off list. The second goes from an offer to a way station,
 * where the customer only watches. Her screen is opened first through follow, whose returned check
 * waits for the driver's steps to show there.
 */
import { jobUuid } from '../../backend/state.ts';
import { expect, type Phone, test } from '../app.ts';
import { smallPhone } from '../device.ts';
import {
  acceptOffer,
  arriveAtEnd,
  arriveAtPickup,
  closeAtWayStation,
  leavePickup,
  openJob,
  openTimeline,
  postedSteps,
  setOut,
  top,
  trucker,
} from '../steps/driving.ts';
import { addItem, approveItem, completeItems, correctItem, itemsUnder, rejectItem } from '../steps/pickup.ts';

const completedPage = 'job_timeline_consumer_page_v2_job_completed';

/** The customer opens her job; what comes back waits until her screen tells a step. */
async function follow(customer: Phone, name: string, uuid: string) {
  await customer.startAs({ name, role: 'consumer' });
  await customer.inApp((app, uuid) => app.get('JobService').goRouteJobTimelineConsumerPage({ uuid }), uuid);
  await customer.rest();
  return (words: string) => expect(top(customer).locator('event-band')).toContainText(words);
}

test('corrected and added items reach the customer’s question and the list at the door', async ({
  phone,
  secondPhone,
}) => {
  test.slow();
  const customer = await secondPhone();
  await Promise.all([follow(customer, 'shipper', jobUuid('road-items')), openJob(phone, 'road-items')]);

  await approveItem(phone, 'Three-seat sofa');
  // The quantity is corrected before the approval, and the 9 is looked for again in the customer's
  // list and at the door.
  await correctItem(phone, 'CEILING FAN WHITE', { Quantity: 9 });
  await approveItem(phone, 'CEILING FAN WHITE');
  await rejectItem(phone, 'Coffee table', 'A leg is missing.');
  await addItem(phone, { Description: 'Mirror' });
  await approveItem(phone, 'Mirror', { hasPhoto: true });
  await completeItems(phone);

  // The corrected fan counts as collected, not as new; only the mirror, added on the spot, stands
  // under NEW ITEM.
  await expect(itemsUnder(customer, 'COLLECTED ITEM')).toHaveText([/Three-seat sofa/, /CEILING FAN WHITE.*9/]);
  await expect(itemsUnder(customer, 'REJECTED ITEM')).toHaveText([/Coffee table/]);
  await expect(itemsUnder(customer, 'NEW ITEM')).toHaveText([/Mirror/]);
  await customer.tap('Confirm');

  await leavePickup(phone);
  await arriveAtEnd(phone);
  await expect(top(phone).locator('tbody tr')).toHaveText([/Three-seat sofa/, /CEILING FAN WHITE\s*9/, /Mirror/]);
});

test('debris travels from the offer to the way station, and the customer isn’t asked', async ({
  phone,
  secondPhone,
  backEnd,
}) => {
  test.slow();
  const uuid = jobUuid('offer-9');
  const customer = await secondPhone();
  // Only the first result is kept: the check that follow returns for the customer's screen.
  const [isTold] = await Promise.all([follow(customer, 'landlord', uuid), phone.startAs(trucker)]);

  await acceptOffer(phone, uuid);
  await openTimeline(phone, uuid);
  await phone.tap(/Upgrade Date/);
  await setOut(phone);
  await arriveAtPickup(phone);
  await approveItem(phone, 'Large bag');
  await completeItems(phone);
  // This message arrives without a tap by the customer, unlike in the test above, where she has to
  // confirm.
  await isTold('Done and dusted!');
  await leavePickup(phone);
  // The screen shrinks before the arrival, so the staff name field must fit wholly into a small
  // view; ratio 1 allows no part of it to be cut off.
  await phone.page.setViewportSize(smallPhone);
  await arriveAtEnd(phone);
  await expect(phone.page.getByPlaceholder('Staff name...')).toBeInViewport({ ratio: 1 });
  await isTold('has arrived at a Way Station.');
  await closeAtWayStation(phone, 'Joe');
  await customer.seePage(completedPage);
  // The exact list also rules out a step posted twice.
  expect(await postedSteps(backEnd)).toEqual([
    'driverStartedJob',
    'driverArrivedAtStartpoint',
    'driverItemsCollected',
    'driverInTransit',
    'driverArrivedAtEndpoint',
    'jobCompleted',
  ]);
});
