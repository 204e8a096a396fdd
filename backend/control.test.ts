/*
 * Tries the control calls and their effect on the rest of the back end. Each test opens a back end
 * of its own, so rules, worlds and recorded calls don't leak from one to the next. The tests
 * compare answers, stored state and the frames on people's streams. Where frames matter, the
 * stream is opened before the call that causes them, so that none is missed.
 */
import assert from 'node:assert/strict';
import { mkdtemp, mkdir, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { test } from 'node:test';
import { createBackend } from './server.ts';
import { jobUuid } from './state.ts';
import { openBackend } from './testing.ts';

test('rules bend the named calls as often as told, and a reset forgets them', async (t) => {
  const { call, signIn } = await openBackend(t);
  const user = await signIn('customer');
  const rule = (given: object) => call('POST', '/control/rule', given);

  // Good for one call: the first is answered with 400 and an empty body, and the next one gets 200
  // again.
  await rule({ path: '/api/main/user', status: 400, empty: true, times: 1 });
  const bent = await user.get('/api/main/user');
  assert.deepEqual([bent.status, bent.answer.body], [400, '']);
  assert.equal((await user.get('/api/main/user')).status, 200);

  // Slashes at both ends make the path a pattern, tested against the whole address. Without
  // `times` the rule lasts until it is cleared.
  await rule({ method: 'DELETE', path: '/user\\/cards/', status: 422, body: { message: 'No' } });
  assert.deepEqual((await user.delete('/api/main/user/cards/1')).json, { message: 'No' });
  assert.equal((await user.get('/api/main/user/cards')).status, 200, 'another method is left alone');

  await call('POST', '/control/reset', { world: 'demo' });
  assert.equal((await user.get('/api/main/user')).status, 401, 'sessions end with their world');
  assert.equal((await signIn('customer')).user.uuid, user.user.uuid, 'people keep their uuids');
});

test('a strict back end still tells what comes after a refused call', async (t) => {
  const { call, signIn, listen } = await openBackend(t);
  const { user, post } = await signIn('customer');
  await listen(user);
  await call('POST', '/control/strict');
  assert.equal((await post(`/api/main/message/job/${jobUuid('sofa')}`, { message: '' })).status, 422);
  // The count is the number of sockets the frame reached: 1 means that the refused call has left
  // the stream open.
  const { json } = await call('POST', '/control/frame', { user: 'customer@vendaro.test', data: {} });
  assert.deepEqual(json, { sockets: 1 });
});

test('with `after` the call is done and its frame is out before the answer is bent', { timeout: 20_000 }, async (t) => {
  const { app, call, signIn, listen } = await openBackend(t);
  const [consumer, driver] = [await signIn('customer'), await signIn('driver')];
  const stream = await listen(consumer.user);
  const path = `/api/main/message/job/${jobUuid('sofa')}`;
  // Each rule stands next to what `outcome` must look like: status and body in one text, or the
  // name of the error that `fetch` or reading the body ended with.
  const cases: [object, RegExp][] = [
    [{ status: 500 }, /^500 .*Refused with 500/],
    [{ empty: true }, /^200 $/],
    [{ body: { status: 'error' } }, /^200 {"status":"error"}$/],
    [{ delay: 500 }, /^200 {"data":{"body"/],
    [{ close: true }, /^TypeError$/],
    [{ silent: true }, /^TimeoutError$/],
  ];
  for (const [rule, expected] of cases) {
    await call('POST', '/control/rule', { path, after: true, times: 1, ...rule });
    // The rule's own JSON serves as the message, so the frame of each round can be told from the
    // others.
    const message = JSON.stringify(rule);
    // Goes over a real connection, since some rules cut it or leave it without an answer. The
    // silent case gives up after 1000 ms, as it would otherwise wait on.
    const outcome = fetch(app.listeningOrigin + path, {
      method: 'POST',
      headers: { ...driver.headers, 'content-type': 'application/json' },
      body: JSON.stringify({ chatId: 1, message }),
      signal: 'silent' in rule ? AbortSignal.timeout(1000) : null,
    })
      .then(async (answer) => `${answer.status} ${await answer.text()}`)
      .catch((error: Error) => error.name);
    const frame = stream.next((one) => one.jobEvent?.payload.body === message).then(() => 'frame');
    // The answer is held for 500 ms, so the frame has to win the race.
    if ('delay' in rule) assert.equal(await Promise.race([frame, outcome]), 'frame');
    await frame;
    assert.match(await outcome, expected, message);
  }
  const { messages } = (await consumer.get(`/api/main/jobs/${jobUuid('sofa')}/messages`)).json.data[1];
  // 3 messages were there before and 6 cases add one each, so 9; a call carried out twice would
  // make it 10.
  assert.equal(messages.length, 3 + cases.length, 'each is stored once');
});

test('calls are kept with what they carried, and unknown ones are named', async (t) => {
  const { call, signIn } = await openBackend(t);
  const user = await signIn('customer');
  await user.post('/api/main/devices/register', { uuid: 'push', hardwareUuid: 'phone' });
  assert.equal((await user.post('/api/main/no/such/call')).status, 404);
  const [register] = (await call('GET', '/control/calls?path=devices')).json;
  assert.deepEqual([register.body.uuid, register.status], ['push', 200]);
  assert.equal(register.headers.authorization, user.headers.authorization);
  assert.deepEqual((await call('GET', '/control/unknown')).json, [{ method: 'POST', path: '/api/main/no/such/call' }]);
});

test('a served build answers inner addresses with the app, and gives out nothing beside it', async (t) => {
  const folder = await mkdtemp(join(tmpdir(), 'build-'));
  t.after(() => rm(folder, { recursive: true }));
  await mkdir(join(folder, 'app'));
  // Lies beside the served folder, where no address may reach it.
  await writeFile(join(folder, 'secret.txt'), 'secret');
  await writeFile(join(folder, 'app', 'index.html'), '<p>the app</p>');
  await writeFile(join(folder, 'app', 'main-ABCD1234.js'), 'start()');
  const app = await createBackend({ staticDir: join(folder, 'app'), log: () => {} });
  t.after(() => app.close());
  const get = (url: string) => app.inject({ method: 'GET', url });

  // No such file exists, so the app's page comes back; an unknown address under /api/ must stay a
  // 404.
  assert.match((await get('/start-menu')).body, /the app/);
  assert.match(String((await get('/main-ABCD1234.js')).headers['cache-control']), /immutable/);
  assert.equal((await get('/api/main/nope')).statusCode, 404);
  // Three ways up and out of the folder, plain, with an encoded slash and with encoded dots, and
  // then a broken escape. The pattern looks for the file's content at the end of the answer, so a
  // message that repeats the address doesn't count.
  for (const url of ['/../secret.txt', '/..%2fsecret.txt', '/%2e%2e/secret.txt', '/%']) {
    assert.doesNotMatch((await get(url)).body, /secret"?$/, url);
  }
});

test('a driver is taken off a job, which is offered again; a closed job takes no more steps', async (t) => {
  const { call, signIn, listen } = await openBackend(t);
  const [consumer, driver] = [await signIn('follower'), await signIn('hauler')];
  const stream = await listen(driver.user);
  const fate = (job: string, what: string) => call('POST', '/control/job', { job, do: what });
  const seen = async (name: string) => {
    const { status, jobEvents, driverUuid } = (await consumer.get(`/api/main/jobs/${jobUuid(name)}`)).json.data;
    return [status.name, jobEvents.at(-1).name, jobEvents.at(-1).payload.driverName, !!driverUuid];
  };

  await fate('follower-assigned', 'unassign');
  // The event still names the driver, while the job itself has none any more.
  assert.deepEqual(await seen('follower-assigned'), ['unassigned', 'driverUnassigned', 'Hank Moreno', false]);
  await stream.next((frame) => frame.eventName === 'driverUnassigned');
  await stream.next((frame) => frame.type === 6007 && frame.jobUuid === jobUuid('follower-assigned'));

  // A uuid works here as well as a name.
  await fate(jobUuid('follower-posted'), 'expire');
  assert.deepEqual((await seen('follower-posted')).slice(0, 2), ['expired', 'jobExpired']);

  await fate('follower-started', 'cancel');
  const uuid = jobUuid('follower-started');
  // Sent one after another once the job is canceled. The last check of the test shows that none of
  // them added an event or changed the status.
  const refused = [
    await driver.post(`/api/main/jobs/${uuid}/event?type=driverArrivedAtStartpoint`),
    await driver.post(`/api/main/auth-driver/jobs/${uuid}/contactless-close-request`),
    await consumer.post(`/api/main/auth-consumer/jobs/${uuid}/contactless-close-response`, { contactlessCloseId: 2 }),
    await fate('follower-started', 'expire'),
  ];
  for (const { status } of refused) assert.equal(status, 409);
  assert.deepEqual((await seen('follower-started')).slice(0, 2), ['canceled', 'jobCanceled']);
});
