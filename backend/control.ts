import { setTimeout as wait } from 'node:timers/promises';
import type { FastifyInstance, FastifyReply, FastifyRequest } from 'fastify';
import { isOpen } from '../src/app/core/models/route-status.ts';
import { writeAsSupport } from './areas/chat.ts';
import { writeToDriver } from './areas/routes.ts';
import { now, setClock } from './clock.ts';
import type { Backend } from './http.ts';
import { isRecord, number, refuse, text } from './http.ts';
import { fates } from './jobs/fates.ts';
import { labelsPage } from './labels.ts';
import { approve, validate } from './review.ts';
import { seedsPage } from './seeding/listing.ts';
import { demoPassword } from './seeding/people.ts';
import { type Seed, userByUuid } from './state.ts';

/** A call that tests and developers want answered otherwise than usual. */
interface Rule {
  method: string;
  path: string;
  status?: number;
  body?: unknown;
  delay: number;
  silent: boolean;
  empty: boolean;
  close: boolean;
  /** the call is carried out and its frames are sent first: done, but the answer is late, wrong or lost */
  after: boolean;
  times: number;
}

interface RecordedCall {
  method: string;
  path: string;
  headers: FastifyRequest['headers'];
  body: unknown;
  /** 0 while there is no answer */
  status: number;
  at: string;
}

const mostCalls = 1000;

/**
 * For tests, all JSON: POST /control/reset {world, now, timeZone}, POST /control/rule {method, path, status, body, empty, delay,
 * silent, close, after, times} (path as sent, with or without its query, or "/pattern/"), DELETE /control/rules,
 * GET /control/calls?path=part, DELETE /control/calls, GET /control/unknown, POST /control/frame {user, data},
 * GET /control/sockets, POST /control/sockets/close, POST /control/token-life {seconds},
 * POST /control/expire-tokens {refresh}, GET /control/sms, GET /control/accounts, GET /control/names,
 * POST /control/strict {}, from then on no kinder than any back end must be: see `isStrict`,
 * POST /control/job {job: name or uuid, do: "unassign", "expire" or "cancel"}, GET /control/charges,
 * POST /control/message {message, job, chatId} from support, or {message, driver: name, stop} to a route driver, from
 * the customer at that place in the open load's stops, without one from support.
 * POST /control/review {seconds, or null for only by hand}, POST /control/review/validate {user, frame: false loses it},
 * POST /control/review/approve {user}; a user is an email address.
 * For people: the pages GET /control/seeds and GET /control/labels.
 */
export function control(app: FastifyInstance, backend: Backend & { reset: (world?: string) => void }): void {
  const rules: Rule[] = [];
  const calls: RecordedCall[] = [];
  const unknown: { method: string; path: string }[] = [];
  const recorded = new WeakMap<FastifyRequest, RecordedCall>();
  const dueAfter = new WeakMap<FastifyRequest, Rule>();

  app.addHook('preHandler', async (request, reply) => {
    const { method, url } = request;
    if (!url.startsWith('/api/')) return;
    const call = {
      method,
      path: url,
      headers: request.headers,
      body: request.body,
      status: 0,
      at: new Date(now()).toISOString(),
    };
    recorded.set(request, call);
    if (calls.push(call) > mostCalls) calls.shift();

    const rule = rules.find((one) => one.times > 0 && matches(one, method, url));
    if (!rule) return;
    rule.times--;
    if (rule.after) return void dueAfter.set(request, rule);
    if (await holdsBack(rule, request)) return reply.hijack();
    if (answersItself(rule)) return reply.send(answerOf(rule, reply));
  });

  // With a callback, so that all other answers go out in the same turn, and a lost one can stay where it is.
  app.addHook('onSend', (request, reply, payload, done) => {
    const rule = dueAfter.get(request);
    if (!rule) return done(null, payload);
    void holdsBack(rule, request).then((isLost) => {
      if (!isLost) done(null, answersItself(rule) ? answerOf(rule, reply) : payload);
    });
  });

  app.addHook('onResponse', async (request, reply) => {
    const call = recorded.get(request);
    if (call) call.status = reply.statusCode;
  });

  app.setNotFoundHandler({ preHandler: [] }, (request, reply) => {
    const { method, url } = request;
    unknown.push({ method, path: url });
    backend.log(`unknown call: ${method} ${url}`);
    return reply.status(404).send({ message: `Nothing here answers ${method} ${url}` });
  });

  app.post('/control/reset', async (request) => {
    const given = isRecord(request.body) ? request.body : {};
    setClock({ now: number(given['now']) ?? undefined, timeZone: text(given['timeZone']) || undefined });
    backend.reset(text(given['world']) || undefined);
    for (const kept of [rules, calls, unknown]) kept.length = 0;
    return { world: backend.world.name };
  });

  for (const path of ['/control/rule', '/control/rules']) {
    app.post(path, async (request) => {
      const given = Array.isArray(request.body) ? request.body : [request.body];
      rules.unshift(...given.map(readRule));
      return { rules: rules.length };
    });
  }
  app.delete('/control/rules', async () => {
    rules.length = 0;
    return { rules: 0 };
  });

  app.get<{ Querystring: { path?: string } }>('/control/calls', async (request) =>
    calls.filter((call) => call.path.includes(request.query.path ?? '')),
  );
  app.delete('/control/calls', async () => {
    calls.length = 0;
    return {};
  });
  app.get('/control/unknown', async () => unknown);

  app.post('/control/frame', async (request) => {
    const given = isRecord(request.body) ? request.body : {};
    const user = backend.world.users.find((one) => one.email === given['user']);
    const channel = user?.channelId ?? text(given['channel']);
    if (!channel) refuse(400, 'Name a channel, or the email address of a user.');
    return { sockets: backend.stream.push(channel, given['data']) };
  });
  app.get('/control/sockets', async () =>
    backend.stream.open().map((one) => ({
      ...one,
      user: backend.world.users.find((user) => user.channelId === one.channel)?.email ?? null,
    })),
  );
  app.post('/control/sockets/close', async () => {
    backend.stream.closeAll();
    return {};
  });

  // The app renews a token by the lifetime it was told, 10 s early: with 10 seconds it renews before every call.
  app.post('/control/token-life', async (request) => {
    const seconds = isRecord(request.body) ? number(request.body['seconds']) : null;
    if (!seconds || seconds < 0) refuse(400, 'Name the seconds that new tokens shall live.');
    backend.world.tokenSeconds = seconds;
    return { seconds };
  });
  app.post('/control/expire-tokens', async (request) => {
    const { sessions } = backend.world;
    for (const session of sessions) session.expiresAt = 0;
    if (isRecord(request.body) && request.body['refresh']) backend.world.sessions = [];
    return { expired: sessions.length };
  });

  app.post('/control/review', async (request) => {
    const given = isRecord(request.body) ? request.body['seconds'] : undefined;
    const seconds = number(given);
    if (given !== null && (seconds === null || seconds < 0)) refuse(400, 'Name the seconds, or null for only by hand.');
    backend.world.review.seconds = seconds;
    return { seconds };
  });
  for (const [step, take] of Object.entries({ validate, approve })) {
    app.post(`/control/review/${step}`, async (request) => {
      const given = isRecord(request.body) ? request.body : {};
      const user = backend.world.users.find(({ email, driver }) => driver && email === given['user']);
      take(backend, user ?? refuse(404, 'Name the email address of a driver.'), given['frame'] !== false);
      return {};
    });
  }

  const seeds = (kind: Seed['kind']) => backend.world.seeds.filter((seed) => seed.kind === kind);
  const keysOf = (kind: Seed['kind']) => Object.fromEntries(seeds(kind).map(({ name, key }) => [name, key]));
  app.get('/control/accounts', async () => ({
    password: demoPassword,
    accounts: seeds('person').map(({ name, shows, inReadme }) => ({ email: `${name}@vendaro.test`, shows, inReadme })),
  }));
  app.get('/control/names', async () => ({ jobs: keysOf('job'), people: keysOf('person') }));
  const jobNamed = (name: string) =>
    backend.world.jobs.find(({ uuid }) => uuid === (keysOf('job')[name] ?? name)) ??
    refuse(404, 'There is no such job.');
  app.post('/control/job', async (request) => {
    const given = isRecord(request.body) ? request.body : {};
    const job = jobNamed(text(given['job']));
    const fate = fates.get(text(given['do'])) ?? refuse(400, `Say what to do: ${[...fates.keys()].join(', ')}.`);
    fate(backend, job);
    return { status: job.status };
  });
  app.post('/control/message', async (request) => {
    const given = isRecord(request.body) ? request.body : {};
    const message = text(given['message']) || refuse(400, 'The message is missing.');
    if (given['job']) {
      writeAsSupport(backend, jobNamed(text(given['job'])), number(given['chatId']) ?? 0, message);
      return {};
    }
    const { world } = backend;
    const driver =
      userByUuid(world, keysOf('person')[text(given['driver'])] ?? null) ??
      refuse(400, 'Name a job, or a route driver.');
    const stops = world.loads.find((load) => load.driverUuid === driver.uuid && isOpen(load))?.way_points;
    const stop = number(given['stop']);
    const order = stop === null ? null : (stops?.[stop]?.quillet_order ?? refuse(404, 'That stop has no customer.'));
    writeToDriver(backend, driver, order, message);
    return {};
  });
  app.post('/control/strict', async () => {
    backend.world.isStrict = true;
    return {};
  });
  app.get('/control/charges', async () => backend.world.charges);
  app.get('/control/seeds', (_request, reply) => reply.type('text/html; charset=utf-8').send(seedsPage(backend.world)));
  app.get('/control/labels', async (_request, reply) =>
    reply.type('text/html; charset=utf-8').send(await labelsPage(backend.world)),
  );
  app.get('/control/sms', async () => Object.fromEntries(backend.world.smsCodes));
}

/** Waits as long as the rule says, and tells whether the answer is lost. */
async function holdsBack(rule: Rule, { raw: { socket } }: FastifyRequest): Promise<boolean> {
  if (rule.delay) await wait(rule.delay);
  // A browser that has got no byte at all sends the call again by itself, and it would be carried out twice.
  if (rule.close && rule.after) socket.end('HTTP/1.1 200 OK\r\nContent-Length: 2\r\n\r\n{');
  else if (rule.close) socket.destroy();
  return rule.close || rule.silent;
}

const answersItself = (rule: Rule): boolean => rule.empty || rule.body !== undefined || !!rule.status;

/** Sets the rule's status and type, and gives its body. */
function answerOf({ status = 200, empty, body }: Rule, reply: FastifyReply): string {
  reply
    .status(status)
    .type(empty || typeof body === 'string' ? 'text/plain; charset=utf-8' : 'application/json; charset=utf-8');
  if (empty) return '';
  return typeof body === 'string' ? body : JSON.stringify(body ?? { message: `Refused with ${status}` });
}

function readRule(given: unknown): Rule {
  if (!isRecord(given) || !text(given['path'])) refuse(400, 'A rule needs a path.');
  const path = text(given['path']);
  if (isPattern(path)) new RegExp(path.slice(1, -1));
  return {
    method: (text(given['method']) || '*').toUpperCase(),
    path,
    status: number(given['status']) ?? undefined,
    body: given['body'],
    delay: number(given['delay']) ?? 0,
    silent: !!given['silent'],
    empty: !!given['empty'],
    close: !!given['close'],
    after: !!given['after'],
    times: number(given['times']) ?? Infinity,
  };
}

const isPattern = (path: string): boolean => path.length > 2 && path.startsWith('/') && path.endsWith('/');

function matches(rule: Rule, method: string, url: string): boolean {
  if (rule.method !== '*' && rule.method !== method) return false;
  if (isPattern(rule.path)) return new RegExp(rule.path.slice(1, -1)).test(url);
  return rule.path === url || rule.path === url.split('?')[0];
}
