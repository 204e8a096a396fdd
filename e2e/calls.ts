import type { BackEnd } from './back-end.ts';
import { password } from './phone.ts';

/** Signs a seeded person in, without a phone. The calls answer with their `data`, and throw when they are refused. */
export async function callsOf(backEnd: BackEnd, name: string) {
  const headers: Record<string, string> = { 'Content-Type': 'application/json' };

  async function call<T>(method: string, path: string, body?: unknown): Promise<T> {
    const answer = await fetch(`${backEnd.address}/api/${path}`, { method, headers, body: JSON.stringify(body) });
    const text = await answer.text();
    if (!answer.ok) throw new Error(`${method} ${path}: ${answer.status} ${text}`);
    return JSON.parse(text || '{}').data;
  }

  const { token } = await call<{ token: Record<string, string> }>('POST', 'auth/login', {
    username: `${name}@vendaro.test`,
    password,
    client_id: 5,
  });
  headers['Authorization'] = `${token['token_type']} ${token['access_token']}`;
  return call;
}
