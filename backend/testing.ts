import { once } from 'node:events';
import type { AddressInfo } from 'node:net';
import type { TestContext } from 'node:test';
import type { HTTPMethods } from 'fastify';
import { createBackend } from './server.ts';
import { demoPassword } from './seeding/people.ts';

/** An answer as it comes: tests read whatever member they look for. */
export type Json = ReturnType<typeof JSON.parse>;

/** A back end of its own for one test, called without a network. */
export async function openBackend(t: TestContext, world?: string) {
  const app = await createBackend({ world, log: () => {} });
  t.after(() => app.close());

  const call = async (method: HTTPMethods, url: string, body?: unknown, headers: Record<string, string> = {}) => {
    // The app names JSON on every call, with and without a body.
    const answer = await app.inject({
      method: method as 'GET',
      url,
      headers: { 'content-type': 'application/json', ...headers },
      payload: body === undefined ? undefined : JSON.stringify(body),
    });
    const isJson = String(answer.headers['content-type']).includes('json');
    return { status: answer.statusCode, json: isJson ? answer.json() : null, answer };
  };

  /** Signs a demo account in; its calls carry the token. */
  const signIn = async (name: string) => {
    const { json } = await call('POST', '/api/auth/login', {
      username: `${name}@vendaro.test`,
      password: demoPassword,
      client_id: 5,
    });
    const { token, ...user } = json.data;
    const headers = { authorization: `${token.token_type} ${token.access_token}` };
    return {
      token,
      user,
      headers,
      get: (url: string) => call('GET', url, undefined, headers),
      post: (url: string, body: unknown = {}) => call('POST', url, body, headers),
      put: (url: string, body: unknown = {}) => call('PUT', url, body, headers),
      delete: (url: string) => call('DELETE', url, undefined, headers),
    };
  };
  /** Opens a user's push stream over a real socket and collects what it brings. */
  const listen = async (user: Json) => {
    if (!app.server.listening) await app.listen({ host: '127.0.0.1', port: 0 });
    const { port } = app.server.address() as AddressInfo;
    const socket = new WebSocket(`ws://127.0.0.1:${port}/api/stream/${user.channelId}`);
    const frames: Json[] = [];
    socket.onmessage = ({ data }) => frames.push(JSON.parse(data).data);
    await once(socket, 'open');
    t.after(() => socket.close());
    /** Resolves with the first frame that fits; the test's own time-out ends a wait in vain. */
    const next = async (fits: (frame: Json) => boolean): Promise<Json> => {
      for (;;) {
        const found = frames.find(fits);
        if (found) return found;
        await once(socket, 'message');
      }
    };
    return { frames, next };
  };
  return { app, call, signIn, listen };
}
