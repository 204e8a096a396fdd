import assert from 'node:assert/strict';
import { mkdtemp, mkdir, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { test } from 'node:test';
import { createBackend } from './server.ts';
import { openBackend } from './testing.ts';

test('rules bend the named calls as often as told, and a reset forgets them', async (t) => {
  const { call, signIn } = await openBackend(t);
  const user = await signIn('customer');
  const rule = (given: object) => call('POST', '/control/rule', given);

  await rule({ path: '/api/main/user', status: 400, empty: true, times: 1 });
  const bent = await user.get('/api/main/user');
  assert.deepEqual([bent.status, bent.answer.body], [400, '']);
  assert.equal((await user.get('/api/main/user')).status, 200);

  await rule({ method: 'DELETE', path: '/user\\/cards/', status: 422, body: { message: 'No' } });
  assert.deepEqual((await user.delete('/api/main/user/cards/1')).json, { message: 'No' });
  assert.equal((await user.get('/api/main/user/cards')).status, 200, 'another method is left alone');

  await call('POST', '/control/reset', { world: 'demo' });
  assert.equal((await user.get('/api/main/user')).status, 401, 'sessions end with their world');
  assert.equal((await signIn('customer')).user.uuid, user.user.uuid, 'people keep their uuids');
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
  await writeFile(join(folder, 'secret.txt'), 'secret');
  await writeFile(join(folder, 'app', 'index.html'), '<p>the app</p>');
  await writeFile(join(folder, 'app', 'main-ABCD1234.js'), 'start()');
  const app = await createBackend({ staticDir: join(folder, 'app'), log: () => {} });
  t.after(() => app.close());
  const get = (url: string) => app.inject({ method: 'GET', url });

  assert.match((await get('/start-menu')).body, /the app/);
  assert.match(String((await get('/main-ABCD1234.js')).headers['cache-control']), /immutable/);
  assert.equal((await get('/api/main/nope')).statusCode, 404);
  for (const url of ['/../secret.txt', '/..%2fsecret.txt', '/%2e%2e/secret.txt', '/%']) {
    assert.doesNotMatch((await get(url)).body, /secret"?$/, url);
  }
});
