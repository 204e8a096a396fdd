/*
 * Checks what each party of a job may see, write, do and pay for, through the HTTP interface and
 * the event streams. Each test opens a backend of its own and signs in the users it needs, so the
 * changes one test makes do not reach the next. Jobs are named by their seed names, which jobPath
 * turns into paths. Messages from support or a stop's customer come in through the control calls,
 * as no signed-in user sends them.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { jobUuid } from './state.ts';
import { type Json, openBackend } from './testing.ts';

const jobPath = (name: string) => `/api/main/jobs/${jobUuid(name)}`;
/**
 * Makes the condition by which a stream's next picks the awaited frame out of the others.
 */
const ofType = (type: number) => (frame: Json) => frame.type === type;

test('a helper finds and reads the job, and does none of its steps', async (t) => {
  const helper = await (await openBackend(t)).signIn('helper');
  const [job, ...others] = (await helper.get('/api/main/jobs-scheduled')).json.data;
  // The empty list at the end proves that the helper is shown no job but this one.
  assert.deepEqual([job.uuid, job.helpers[0].name, others], [jobUuid('road-assigned'), 'Helen Osei', []]);
  // The view leaves the PIN out for anybody but the consumer.
  assert.equal((await helper.get(jobPath('road-assigned'))).json.data.jobData.pin, undefined);
  for (const action of ['event?type=driverStartedJob', 'event?type=jobCompleted', 'event?type=jobCanceled', 'makenow'])
    assert.equal((await helper.post(`${jobPath('road-assigned')}/${action}`)).status, 403, action);
});

test('each party has its own conversations, and a driver with an offer has none', async (t) => {
  const { call, signIn, listen } = await openBackend(t);
  const [shipper, trucker, helper] = [await signIn('shipper'), await signIn('trucker'), await signIn('helper')];
  const chats = async (who: typeof helper) =>
    Object.keys((await who.get(`${jobPath('road-assigned')}/messages`)).json.data).join();
  // The numbers follow from the table of conversations: the consumer is in 1 and 2, the driver in
  // 1, 3 and 5, the helper in 4 and 5.
  assert.deepEqual([await chats(shipper), await chats(trucker), await chats(helper)], ['1,2', '1,3,5', '4,5']);

  const path = (job: string) => `/api/main/message/job/${jobUuid(job)}`;
  const send = (who: typeof helper, job: string, chatId: number) => who.post(path(job), { message: 'Hi', chatId });
  // Both streams are open before the first message is sent, so its frame cannot be missed.
  const [helperStream, truckerStream] = [await listen(helper.user), await listen(trucker.user)];
  await send(helper, 'road-assigned', 5);
  assert.equal((await truckerStream.next(ofType(6100))).jobEvent.payload.sender.name, 'Helen Osei');
  await trucker.post(`${path('road-assigned')}/mark-is-read`, { chatId: 5 });
  // Reading is reported to the other side: the trucker marks chat 5, and the helper who wrote
  // there gets the frame.
  assert.equal((await helperStream.next(ofType(6101))).chatId, 5);
  // Two refusals differ here: 403 for a sender who is on neither side of the chat, 409 for one who
  // belongs there while the other side is vacant.
  assert.equal((await send(helper, 'road-assigned', 1)).status, 403);
  assert.equal((await send(trucker, 'road-started', 5)).status, 409, 'that job has no helper');

  const fromSupport = (job: string, chatId: number) =>
    call('POST', '/control/message', { job, chatId, message: 'Hello' });
  await fromSupport('road-assigned', 4);
  assert.equal((await helperStream.next(ofType(6100))).jobEvent.payload.body, 'Hello');
  // Chat 1 is between consumer and driver, so support has no place in it.
  assert.equal((await fromSupport('road-assigned', 1)).status, 400);

  // Puts a message into the job's history, which the last check of this test needs: the trucker,
  // who merely has an offer, must still see jobPosted as the newest event.
  await fromSupport('offer-today', 2);
  assert.equal((await send(trucker, 'offer-today', 1)).status, 403);
  assert.equal((await trucker.get(`${jobPath('offer-today')}/messages`)).status, 403);
  assert.equal((await trucker.get(jobPath('offer-today'))).json.data.jobEvents.at(-1).name, 'jobPosted');
});

test("a stop's customer writes first, under the name on the order", async (t) => {
  const { call, signIn, listen } = await openBackend(t);
  const driver = await signIn('route-chat');
  const stream = await listen(driver.user);
  await call('POST', '/control/message', { driver: 'route-chat', stop: 2, message: 'Ring twice' });
  const { payload } = await stream.next(ofType(16100));
  const chats = (await driver.get('/api/route/auth-driver/chats')).json.data;
  assert.deepEqual(
    chats.map((chat: Json) => chat.messages[0].sender.firstName),
    ['Vendaro', 'Mia', 'Omar'],
  );
  // The id in the pushed frame has to match the listed chat, or the app could not tell where the
  // message belongs.
  assert.deepEqual([payload.chatId, payload.sender.firstName], [chats[2].id, 'Omar']);
});

test('only open services are charged, and a card only with a billing address', async (t) => {
  const { call, signIn } = await openBackend(t);
  const [extras, stranger] = [await signIn('extras'), await signIn('payer')];
  const job = (await extras.get(jobPath('extras-open'))).json.data;
  // The first add-on of this job is the rejected one; those after it are open.
  const [rejected, ...open] = job.paymentDetails.jobAddons.map((line: Json) => line.jobAddonId);
  const [card] = (await extras.get('/api/main/user/cards')).json.data;
  // The order counts. The fifth try pays the open services, so the same request fails right after
  // it. The last one pays for no service and still succeeds, with the user's own address, while a
  // stranger's address is refused.
  const tries: [number[], number | undefined, string][] = [
    [[rejected, ...open], job.startpointAddressId, 'error'],
    [[7, ...open], job.startpointAddressId, 'error'],
    [open, undefined, 'error'],
    [open, stranger.user.defaultAddressId, 'error'],
    [open, job.startpointAddressId, 'success'],
    [open, job.startpointAddressId, 'error'],
    [[], extras.user.defaultAddressId, 'success'],
  ];
  for (const [index, [jobAddonIds, billingAddressId, result]] of tries.entries()) {
    const body = { jobAddonIds, billingAddressId, pay_payment_token_id: card.id };
    assert.equal(
      (await extras.post(`/api/main/transactions/job/${job.uuid}/addons`, body)).json.data.result,
      result,
      `try ${index}`,
    );
  }
  // The failed tries leave no charge; the empty payment leaves one of 0.
  assert.deepEqual(
    (await call('GET', '/control/charges')).json.map((one: Json) => one.amount),
    [49.5, 0],
  );
});

test('five seconds after refused services the driver goes on, unless items wait or the job is off', async (t) => {
  const { signIn } = await openBackend(t);
  const [extras, shipper] = [await signIn('extras'), await signIn('shipper')];
  const post = (who: typeof extras, job: string, name: string) => who.post(`${jobPath(job)}/event?type=${name}`);
  const newest = async (who: typeof extras, job: string) =>
    (await who.get(jobPath(job))).json.data.jobEvents.at(-1).name;
  // From here on, timeouts run by tick alone, so the five seconds take no real time.
  t.mock.timers.enable({ apis: ['setTimeout'] });

  await post(extras, 'extras-open', 'itemsConfirmedFromConsumer');
  // These two seconds show that the refusal starts the count anew: the driver goes on at 7000, not
  // at 5000. At 6900 the refusal is still the newest event.
  t.mock.timers.tick(2000);
  await post(extras, 'extras-open', 'addonsRejected');
  await post(extras, 'extras-free', 'addonsRejected');
  await post(extras, 'extras-free', 'jobCanceled');
  await post(shipper, 'road-refused', 'addonsRejected');
  t.mock.timers.tick(4900);
  assert.equal(await newest(extras, 'extras-open'), 'addonsRejected');
  t.mock.timers.tick(100);
  assert.equal(await newest(extras, 'extras-open'), 'driverItemsCollected');
  // The cancellation came while the five seconds were running, and they add no step to a closed
  // job.
  assert.equal(await newest(extras, 'extras-free'), 'jobCanceled');
  assert.equal(await newest(shipper, 'road-refused'), 'addonsRejected');

  // The refusal alone did not move this job, as its items were still unconfirmed. The confirmation
  // starts five seconds of its own.
  await post(shipper, 'road-refused', 'itemsConfirmedFromConsumer');
  t.mock.timers.tick(5000);
  assert.equal(await newest(shipper, 'road-refused'), 'driverItemsCollected');
});
