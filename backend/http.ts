import type { FastifyInstance, FastifyReply, FastifyRequest, HTTPMethods } from 'fastify';
import { now } from './clock.ts';
import type { Session, User, World } from './state.ts';
import { userByUuid } from './state.ts';
import type { Stream } from './stream.ts';

/** What every area works with. `world` is replaced by a reset, so read it anew in each call. */
export interface Backend {
  world: World;
  stream: Stream;
  log: (line: string) => void;
  /** Runs later, unless a reset or the end comes first. */
  later: (milliseconds: number, work: () => void) => void;
}

export type Body = Record<string, unknown>;

export interface Call {
  world: World;
  /** The signed-in user; asking for it on an open path without a session refuses the call. */
  user: User;
  body: Body;
  params: Record<string, string>;
  query: Record<string, string>;
  request: FastifyRequest;
  reply: FastifyReply;
}

/** An answer other than 2xx. */
export class Refusal extends Error {
  readonly status: number;
  readonly body: unknown;
  constructor(status: number, body: unknown) {
    super(`refused with ${status}`);
    this.status = status;
    this.body = body;
  }
}

export function refuse(status: number, message: string): never {
  throw new Refusal(status, { message });
}

/** 422 with one list of texts for each field. */
export function refuseFields(errors: Record<string, string>): never {
  throw new Refusal(422, { errors: Object.fromEntries(Object.entries(errors).map(([key, text]) => [key, [text]])) });
}

/** An answer that is sent as it is, instead of under `data`. */
class Whole {
  readonly json: unknown;
  constructor(json: unknown) {
    this.json = json;
  }
}
export const whole = (json: unknown): Whole => new Whole(json);

type Handler = (call: Call) => unknown;

/** Registers the paths of one area under a base; all but the "open" ones ask for a valid token. */
export function routes(app: FastifyInstance, backend: Backend, base: string) {
  const add =
    (method: HTTPMethods) =>
    (path: string, handler: Handler, access: 'signed-in' | 'open' = 'signed-in') => {
      app.route({
        method,
        url: base + path,
        handler: async (request, reply) => {
          if (access === 'signed-in') sessionOf(backend.world, request);
          const { world, stream } = backend;
          stream.skipped =
            world.isStrict && access === 'signed-in' ? signedInUser(world, request).channelId : undefined;
          const call: Call = {
            world: backend.world,
            get user() {
              return signedInUser(backend.world, request);
            },
            body: isRecord(request.body) ? request.body : {},
            params: request.params as Record<string, string>,
            query: request.query as Record<string, string>,
            request,
            reply,
          };
          // Async, so that a refusal, too, gets to the next line.
          const answering = (async () => handler(call))();
          // A handler that takes its time pushes no frames after that.
          stream.skipped = undefined;
          const answer = await answering;
          if (reply.sent) return reply;
          if (answer instanceof Whole) return reply.send(answer.json);
          return reply.send(answer === undefined ? { status: 'ok' } : { data: answer });
        },
      });
    };
  return { get: add('GET'), post: add('POST'), put: add('PUT'), delete: add('DELETE') };
}

export function sessionOf(world: World, request: FastifyRequest): Session {
  const [type, token] = (request.headers.authorization ?? '').split(' ');
  const session = world.sessions.find((one) => one.accessToken === token);
  if (type?.toLowerCase() !== 'bearer' || !session || session.expiresAt <= now()) refuse(401, 'Unauthenticated.');
  return session;
}

export function signedInUser(world: World, request: FastifyRequest): User {
  const user = userByUuid(world, sessionOf(world, request).userUuid);
  return user ?? refuse(401, 'Unauthenticated.');
}

export function answerErrors(app: FastifyInstance, log: (line: string) => void): void {
  app.setErrorHandler((error: Error & { statusCode?: number }, request, reply) => {
    if (error instanceof Refusal) return reply.status(error.status).send(error.body);
    const status = error.statusCode ?? 500;
    if (status >= 500) log(`${request.method} ${request.url} failed: ${error.stack}`);
    return reply.status(status).send({ message: error.message });
  });
}

export function isRecord(value: unknown): value is Body {
  return typeof value === 'object' && value !== null && !Array.isArray(value);
}

/** The value as text, "" for anything that is neither text nor a number. */
export function text(value: unknown): string {
  return typeof value === 'string' ? value : typeof value === 'number' ? String(value) : '';
}

/** The value as a finite number, else null. Numeric text counts. */
export function number(value: unknown): number | null {
  const read = typeof value === 'number' ? value : typeof value === 'string' && value.trim() ? Number(value) : NaN;
  return Number.isFinite(read) ? read : null;
}

export function list(value: unknown): unknown[] {
  return Array.isArray(value) ? value : [];
}

export function texts(value: unknown): string[] {
  return list(value).map(text).filter(Boolean);
}

export function records(value: unknown): Body[] {
  return list(value).filter(isRecord);
}

export const digits = (value: unknown): string => text(value).replace(/\D/g, '');
