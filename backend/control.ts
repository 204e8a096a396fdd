import { setTimeout as wait } from 'node:timers/promises';
import type { FastifyInstance, FastifyRequest } from 'fastify';
import { now, setClock } from './clock.ts';
import type { Backend } from './http.ts';
import { isRecord, number, refuse, text } from './http.ts';
import { demoPassword } from './worlds/people.ts';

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
 * silent, close, times} (path as sent, with or without its query, or "/pattern/"), DELETE /control/rules,
 * GET /control/calls?path=part, DELETE /control/calls, GET /control/unknown, POST /control/frame {user, data},
 * GET /control/sockets, POST /control/sockets/close, POST /control/token-life {seconds},
 * POST /control/expire-tokens {refresh}, GET /control/sms, GET /control/accounts.
 */
export function control(app: FastifyInstance, backend: Backend & { reset: (world?: string) => void }): void {
  const rules: Rule[] = [];
  const calls: RecordedCall[] = [];
  const unknown: { method: string; path: string }[] = [];
  const recorded = new WeakMap<FastifyRequest, RecordedCall>();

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
    if (rule.delay) await wait(rule.delay);
    if (rule.close) request.raw.socket.destroy();
    if (rule.close || rule.silent) return reply.hijack();
    if (rule.empty) return reply.status(rule.status ?? 200).send();
    if (rule.body !== undefined || rule.status) {
      return reply.status(rule.status ?? 200).send(rule.body ?? { message: `Refused with ${rule.status}` });
    }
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
  app.get('/control/accounts', async () => ({ password: demoPassword, accounts: backend.world.accounts }));
  app.get('/control/sms', async () => Object.fromEntries(backend.world.smsCodes));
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
    times: number(given['times']) ?? Infinity,
  };
}

const isPattern = (path: string): boolean => path.length > 2 && path.startsWith('/') && path.endsWith('/');

function matches(rule: Rule, method: string, url: string): boolean {
  if (rule.method !== '*' && rule.method !== method) return false;
  if (isPattern(rule.path)) return new RegExp(rule.path.slice(1, -1)).test(url);
  return rule.path === url || rule.path === url.split('?')[0];
}
