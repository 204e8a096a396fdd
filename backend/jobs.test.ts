/*
 * Plays whole stories through the HTTP API and the event streams, with several signed-in users
 * sharing one backend in each test. The longest one follows a delivery from draft through payment,
 * acceptance and the driver's steps to review; the others cover chats, disposal estimates,
 * stations and a route driver's load. Steps build on the state left by earlier ones, so their
 * order within a test matters.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { type Json, openBackend } from './testing.ts';

/**
 * Makes a test for frames of one event, for use both when waiting on a stream and when searching
 * the frames already received.
 */
const name = (eventName: string) => (frame: Json) => frame.eventName === eventName;
const position = { driverLat: 33.48, driverLng: -112.07, gpsErrors: null, gpsOn: 1 };
/**
 * A card number that goes through; the declined case below swaps only the number.
 */
const card = { pay_cc_number: '4111111111111111', pay_cc_exp_month: 12, pay_cc_exp_year: 2099, pay_cvv: '123' };

// The timeout ends the test if an awaited frame never arrives.
test('a job travels from post to tip, and both phones hear of each step', { timeout: 20_000 }, async (t) => {
  const { call, signIn, listen } = await openBackend(t);
  const [consumer, driver] = [await signIn('customer'), await signIn('driver')];
  // Both streams are opened before the job is posted, so that the frames of its first steps reach
  // them.
  const [consumerStream, driverStream] = [await listen(consumer.user), await listen(driver.user)];
  const newCard = { ...card, billingAddressId: consumer.user.defaultAddressId };

  // The start is written out as an address while the end is given by id, so both ways of naming an
  // address are used.
  const posted = await consumer.post('/api/main/jobs', {
    uuid: null,
    type: 'delivery',
    subtype: 'retail',
    scheduledTime: '2099-05-01 17:00:00',
    is2HoursRange: false,
    startpointAddress: { lineOne: '1 N Central Ave', city: 'Phoenix', stateId: 4, latitude: 33.45, longitude: -112.07 },
    endpointAddressId: consumer.user.defaultAddressId,
    jobContentItems: [{ name: 'Desk', quantity: 1, weight: 80, item_image: '/media/get/table.png', id: null }],
  });
  const { uuid } = posted.json.data;
  assert.equal(posted.json.data.status.name, 'draft');
  const path = `/api/main/transactions/job/${uuid}`;
  // A payment that fails is told by the result in the answer's body, so the check reads that
  // instead of the status.
  assert.equal((await consumer.post(path, newCard)).json.data.result, 'error', 'there is no price yet');

  await consumer.post(`/api/main/auth-consumer/jobs/${uuid}/request-price-confirmation`);
  // A new job starts at -1, so 1 shows that the request was answered with a price.
  assert.equal((await consumerStream.next(name('isPriceConfirmed'))).isPriceConfirmed, 1);
  // The declined card must leave the job payable: the same path succeeds right after it with the
  // good card.
  const refused = await consumer.post(path, { ...newCard, pay_cc_number: '4000000000000002' });
  assert.equal(refused.json.data.message.error, 'Your card was declined.');
  assert.equal((await consumer.post(path, newCard)).json.data.result, 'success');
  // The driver hears of the job only once it is paid, so this wait comes before he looks at the
  // offers.
  await driverStream.next((frame) => frame.type === 6007 && frame.jobUuid === uuid);

  const take = `/api/main/auth-driver/jobs/${uuid}/accept-or-reject-unassigned`;
  const offers = (await driver.get('/api/main/jobs-unassigned?page=1')).json.data;
  // The offer must be listed without its PIN, which is the customer's proof at the handover.
  assert.ok(offers.some((job: Json) => job.uuid === uuid && !job.jobData.pin));
  assert.equal((await driver.put(take, { acceptStatus: true })).status, 200);
  assert.equal((await (await signIn('both')).put(take, { acceptStatus: true })).status, 409, 'it is taken');
  await consumerStream.next(name('driverAssigned'));

  // The body is spread after the position, so a step can add fields or replace the coordinates.
  const step = (type: string, body = {}) =>
    driver.post(`/api/main/jobs/${uuid}/event?type=${type}`, { ...position, ...body });
  // The driver has not even started, so arriving at the end is a conflict.
  assert.equal((await step('driverArrivedAtEndpoint')).status, 409, 'steps have an order');
  // Sent twice on purpose; the last check of this test expects a single event from both.
  await step('driverStartedJob');
  await step('driverStartedJob');
  await step('driverArrivedAtStartpoint');

  // The driver adds an item and a service, so the customer is asked.
  const job = async (who = consumer) => (await who.get(`/api/main/jobs/timeline/${uuid}`)).json.data;
  // The item's id was given by the backend when the job was posted, so it has to be read back.
  const [desk] = (await job()).jobContentItems;
  await driver.post(`/api/main/auth-driver/jobs/${uuid}/addons`, [{ addonId: 1, quantity: 1 }]);
  // The entry with an itemId marks the existing desk as collected; the one without it adds a new
  // item, which makes two in the job.
  await driver.post(`/api/main/auth-driver/jobs/${uuid}/items-by-driver`, [
    { itemId: desk.id, isCollected: true, isRejected: false },
    { isCollected: true, isRejected: false, nameFromDriver: 'Chair', quantityFromDriver: 2 },
  ]);
  // The payload goes out as JSON text and comes back in the event as an object with changedItems.
  await step('itemsConfirmationFromDriver', { payload: JSON.stringify([desk.id]) });
  await consumerStream.next(name('addonsAdded'));
  // Looked at only after the customer's frame has come, when the event has already been sent out.
  assert.ok(!driverStream.frames.some(name('addonsAdded')), 'that frame would send the driver to the payment');
  const asked = await job();
  assert.deepEqual(asked.jobEvents.at(-1).payload.changedItems, [desk.id]);
  assert.equal(asked.jobContentItems.length, 2);

  await consumer.post(`/api/main/jobs/${uuid}/event?type=itemsConfirmedFromConsumer`);
  // Taken from the copy read before the add-on is paid, so it is the old total to which 25 is
  // added below.
  const total = asked.paymentDetails.total;
  // The add-on's id within this job, as opposed to the addonId that the driver chose.
  const { jobAddonId } = asked.paymentDetails.jobAddons[0];
  await consumer.post(`${path}/addons`, { ...newCard, jobAddonIds: [jobAddonId] });
  assert.equal((await job()).paymentDetails.total, total + 25);

  await step('driverItemsCollected');
  await step('driverInTransit', { estimatedArrivalTime: '2099-05-01 18:00' });
  await step('driverArrivedAtEndpoint');
  // Read as the customer, who is the one to show the PIN to the driver.
  const { pin } = (await job()).jobData;
  // One more than the PIN is sure to be wrong. The refusal must leave the job open, because the
  // right PIN completes it next.
  assert.equal((await step('jobCompleted', { pin: pin + 1 })).status, 422, 'a wrong PIN');
  assert.equal((await step('jobCompleted', { pin })).status, 200);
  await consumerStream.next(name('jobCompleted'));

  await consumer.post(`${path}/driver-tips`, { ...newCard, tipsAmount: 9 });
  await consumer.post(`/api/main/jobs/${uuid}/event?type=reviewSubmitted`, { rating: 4, body: 'Thanks' });
  // Read as the driver this time, to see that the tip and the review reach his side.
  const done = await job(driver);
  assert.deepEqual([done.status.name, done.paymentDetails.tips, done.review.rating], ['completed', 9, 4]);
  const charges = (await call('GET', '/control/charges')).json.map((one: Json) => one.amount);
  // Charges appear in the order of payment: price, add-on, tip. The try without a price and the
  // declined card left none.
  assert.deepEqual(charges, [total, 25, 9]);
  const names = done.jobEvents.map((event: Json) => event.name);
  assert.equal(names.filter((one: string) => one === 'driverStartedJob').length, 1, 'a repeated step counts once');
});

test('chats reach the other side only, and reading them is told', async (t) => {
  const { signIn, listen } = await openBackend(t);
  const [consumer, driver, stranger] = [await signIn('customer'), await signIn('driver'), await signIn('both')];
  // The first scheduled job of this driver belongs to the customer signed in above, as the
  // receiver check below confirms.
  const [{ uuid }] = (await driver.get('/api/main/jobs-scheduled')).json.data;
  const [consumerStream, driverStream] = [await listen(consumer.user), await listen(driver.user)];
  // Each message names support as receiver, yet in chat 1 the driver's message goes to the
  // customer: the chat decides, not the sent receiverUuid.
  const send = (who: typeof consumer, chatId: number) =>
    who.post(`/api/main/message/job/${uuid}`, { message: 'Hi', chatId, receiverUuid: 'support' });
  // The stranger has no part in this job. The driver does, but chat 2 is between the customer and
  // support, so he is refused there too.
  assert.equal((await send(stranger, 1)).status, 403);
  assert.equal((await send(driver, 2)).status, 403);
  assert.equal((await send(driver, 1)).json.data.receiver.uuid, consumer.user.uuid);
  const frame = await consumerStream.next((one) => one.type === 6100);
  assert.equal(frame.jobEvent.payload.sender.name, 'Dan Whitaker');

  // Gives chat 2 a message, without which the next checks would have nothing to hide.
  await send(consumer, 2);
  const chats = (await driver.get(`/api/main/jobs/${uuid}/messages`)).json.data;
  // Chats are keyed by their id, and object keys are text, hence '1'.
  assert.deepEqual(Object.keys(chats), ['1'], "the customer's talk with support stays private");
  // Messages are also events of the job, so the same rule has to hold on this second way to them.
  const events = (await driver.get(`/api/main/jobs/${uuid}`)).json.data.jobEvents;
  assert.ok(events.every((event: Json) => event.name !== 'message' || event.payload.chatId === 1));

  // A time far ahead covers every message so far; the driver is then told with a frame of type
  // 6101.
  await consumer.post(`/api/main/message/job/${uuid}/mark-is-read`, { chatId: 1, readUntil: '2099-01-01 00:00:00' });
  assert.equal((await driverStream.next((one) => one.type === 6101)).chatId, 1);
});

test('an estimate names the disposal site, takes a coupon off and refuses a state that is not served', async (t) => {
  const { signIn } = await openBackend(t);
  const user = await signIn('customer');
  // The start is text in the form latitude,longitude, and stateId 4 is the one used for Phoenix
  // above.
  const body = { startpoint: '33.48,-112.07', stateId: 4, type: 'disposal', subtype: 'waste', jobContentItems: [] };
  const estimate = async (more = {}) => user.post('/api/main/jobs/disposal/estimate', { ...body, ...more });
  const { cost, waystation } = (await estimate()).json.data;
  assert.ok(cost > 0 && waystation.uuid);
  // The coupon takes 5 off; rounding to cents keeps the subtraction's tiny remainders from failing
  // the comparison.
  assert.equal((await estimate({ coupon: 'FIVEOFF' })).json.data.cost, Math.round((cost - 5) * 100) / 100);
  assert.match((await estimate({ stateId: 5 })).json.message, /California/);
  // The encoded code stands for A/B%, whose slash and percent sign must survive the path and end
  // in a plain 422.
  assert.equal((await user.get('/api/main/auth-consumer/exist-coupon/A%2FB%25')).status, 422);
});

test('a route driver scans, delivers and closes the load', async (t) => {
  const { signIn } = await openBackend(t);
  const driver = await signIn('route');
  const path = '/api/route/auth-driver/pro-client/loads';
  // Status 10 is what closing sets below, so a lower one means that the load is still open.
  const open = (await driver.get(path)).json.data.find((load: Json) => load.statusId < 10);
  const { data, wayPointStatuses } = (await driver.get(`${path}/${open.id}`)).json;
  // The list gives only a count of the stops, which must agree with the stops in the detailed
  // answer.
  assert.equal(data.way_points.length, open.way_points_count);
  assert.ok(wayPointStatuses.length);
  // A scan tells its outcome in the body's status field, ok or error, so that is what gets
  // compared.
  const scan = async (barcode: string) => (await driver.post(`${path}/${open.id}/check-bag`, { barcode })).json.status;
  assert.deepEqual([await scan('BAG0000104512'), await scan('990000104512')], ['ok', 'error']);
  // Reports the second stop as not delivered. It is a function because it runs twice, before and
  // after the load is closed.
  const miss = () =>
    driver.put(`${path}/${open.id}/way-point/${data.way_points[1].id}`, { statusId: 9, skipped: false });
  assert.equal((await miss()).json.data.way_points[1].quillet_order.notDeliveredAttempts, 1);
  const close = (stopReason: string | null) => driver.put(`${path}/${open.id}`, { statusId: 10, stopReason });
  // Without a reason the load stays open, so the second call can still close it.
  assert.deepEqual([(await close(null)).status, (await close('Flat tire')).status], [422, 200]);
  // The report that was accepted before is refused now, since a closed load takes no more changes
  // to its stops.
  assert.equal((await miss()).status, 422);
});

test('a disposal goes to the station that it names, and finds none from far away', async (t) => {
  const planner = await (await openBackend(t)).signIn('planner');
  // Asks for an estimate and keeps only the station in it, which is null when none is near enough.
  const stationFor = async (startpoint: string) =>
    (await planner.post('/api/main/jobs/disposal/estimate', { startpoint, subtype: 'waste' })).json.data.waystation;
  // Every job starts at the same default address, so a different station can only come from the
  // endpointUuid.
  const post = (endpointUuid: string) =>
    planner.post('/api/main/jobs', {
      type: 'disposal',
      subtype: 'waste',
      scheduledTime: '2099-05-01 17:00:00',
      startpointAddressId: planner.user.defaultAddressId,
      endpointUuid,
    });

  // This start is in Honolulu, far from any station.
  assert.equal(await stationFor('21.3136,-157.8455'), null);
  // The two starts differ only in latitude, by 0.12 degrees or about 13 km, which is enough to get
  // different stations.
  const both = [await stationFor('33.56,-112.1'), await stationFor('33.44,-112.1')];
  assert.notEqual(both[0].uuid, both[1].uuid);
  // Both stations are posted from one address, which shows that the named station is kept rather
  // than picked again by distance.
  for (const { uuid } of both) assert.equal((await post(uuid)).json.data.waystation.uuid, uuid);
  assert.equal((await post('unknown')).status, 422);
});
