import { jobUuid } from '../../backend/state.ts';
import { expect, type Phone, test } from '../app.ts';
import {
  acceptOffer,
  arriveAtEnd,
  arriveAtPickup,
  closeAtWayStation,
  closeWithPin,
  jobCard,
  leavePickup,
  openTimeline,
  postedSteps,
  setOut,
  top,
  trucker,
} from '../driving.ts';
import { addItem, approveItem, completeItems, correctItem, rejectItem } from '../pickup.ts';

const completedPage = 'job_timeline_consumer_page_v2_job_completed';

/** The customer opens her job; what comes back waits until her screen tells a step. */
async function follow(customer: Phone, name: string, uuid: string) {
  await customer.startAs({ name, role: 'consumer' });
  await customer.inApp((app, uuid) => app.get('JobService').goRouteJobTimelineConsumerPage({ uuid }), uuid);
  await customer.rest();
  return (words: string) => expect(top(customer).locator('event-band')).toContainText(words);
}

test('a delivery travels between two phones from the offer to the next job, each step sent once', async ({
  phone,
  secondPhone,
  backEnd,
}) => {
  test.slow();
  const uuid = jobUuid('offer-today');
  const customer = await secondPhone();
  const [isTold] = await Promise.all([follow(customer, 'shipper', uuid), phone.startAs(trucker)]);

  await acceptOffer(phone, uuid);
  await isTold('has been assigned');
  await openTimeline(phone, uuid);
  await setOut(phone);
  await isTold('coming your way');
  await arriveAtPickup(phone);
  await isTold('Your driver Tom Becker has arrived');

  await approveItem(phone, 'Three-seat sofa');
  await correctItem(phone, 'Moving boxes', { Quantity: 9 });
  await approveItem(phone, 'Moving boxes');
  await rejectItem(phone, 'Floor lamp', 'The shade is broken.');
  await addItem(phone, { Description: 'Mirror' });
  await approveItem(phone, 'Mirror', { hasPhoto: true });
  await completeItems(phone);
  await expect(phone.page.getByText('Please wait until Customer has Reviewed')).toBeVisible();

  const group = (name: string) => top(customer).locator('section', { hasText: name }).locator('[item-row]');
  await expect(group('COLLECTED ITEM')).toHaveText([/Three-seat sofa/, /Moving boxes.*9/]);
  await expect(group('REJECTED ITEM')).toHaveText([/Floor lamp/]);
  await expect(group('NEW ITEM')).toHaveText([/Mirror/]);
  await customer.tap('Confirm');
  await isTold('has confirmed picking up your items');

  await leavePickup(phone);
  await arriveAtEnd(phone);
  await expect(top(phone).locator('tbody tr')).toHaveText([/Three-seat sofa/, /Moving boxes\s*9/, /Mirror/]);
  await isTold('has arrived at the drop-off location.');
  await closeWithPin(phone, (await top(customer).locator('.pin-code').innerText()).trim());
  await customer.seePage(completedPage);

  await phone.tap('GO NEXT JOB');
  await expect(jobCard(phone, jobUuid('road-assigned'))).toBeVisible();
  await expect(jobCard(phone, uuid)).toHaveCount(0);
  expect(await postedSteps(backEnd)).toEqual([
    'driverStartedJob',
    'driverArrivedAtStartpoint',
    'itemsConfirmationFromDriver',
    'itemsConfirmedFromConsumer',
    'driverItemsCollected',
    'driverInTransit',
    'driverArrivedAtEndpoint',
    'jobCompleted',
  ]);
});

test('debris travels from the offer to the way station, and the customer isn’t asked', async ({
  phone,
  secondPhone,
  backEnd,
}) => {
  test.slow();
  const uuid = jobUuid('offer-9');
  const customer = await secondPhone();
  const [isTold] = await Promise.all([follow(customer, 'landlord', uuid), phone.startAs(trucker)]);

  await acceptOffer(phone, uuid);
  await openTimeline(phone, uuid);
  await phone.tap(/Upgrade Date/);
  await setOut(phone);
  await arriveAtPickup(phone);
  await approveItem(phone, 'Large bag');
  await completeItems(phone);
  await isTold('Done and dusted!');
  await leavePickup(phone);
  await arriveAtEnd(phone);
  await isTold('has arrived at a Way Station.');
  await closeAtWayStation(phone, 'Joe');
  await customer.seePage(completedPage);
  expect(await postedSteps(backEnd)).toEqual([
    'driverStartedJob',
    'driverArrivedAtStartpoint',
    'driverItemsCollected',
    'driverInTransit',
    'driverArrivedAtEndpoint',
    'jobCompleted',
  ]);
});
