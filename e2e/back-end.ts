import { device, todayAt, usualTime } from './device.ts';

export interface Call {
  method: string;
  path: string;
  headers: Record<string, string>;
  body: unknown;
  status: number;
}

/** The local back end as a test sees it: what it was asked, and how it shall answer. */
export class BackEnd {
  readonly address: string;
  private timeZone: string = device.timezoneId;
  private ahead = todayAt(usualTime) - Date.now();

  constructor(address: string) {
    this.address = address;
  }

  async control<T = unknown>(method: string, path: string, body?: unknown): Promise<T> {
    const answer = await fetch(`${this.address}/control/${path}`, {
      method,
      headers: { 'Content-Type': 'application/json' },
      body: body === undefined ? undefined : JSON.stringify(body),
    });
    if (!answer.ok) throw new Error(`${method} ${path}: ${await answer.text()}`);
    return answer.json() as Promise<T>;
  }

  /** What its clock shows. Phones take their time from it, and the seeds their today. */
  get now(): number {
    return Date.now() + this.ahead;
  }

  /** Seeds the world anew. The clock runs on, unless it is set. */
  reset(world = 'demo', { now = this.now, timeZone = this.timeZone } = {}): Promise<unknown> {
    this.ahead = now - Date.now();
    this.timeZone = timeZone;
    return this.control('POST', 'reset', { world, now, timeZone });
  }

  /** {path, method, status, body, empty, delay, silent, close, times}; the newest rule that fits wins. */
  rule(rule: Record<string, unknown>): Promise<unknown> {
    return this.control('POST', 'rule', rule);
  }

  calls(path = ''): Promise<Call[]> {
    return this.control('GET', `calls?path=${encodeURIComponent(path)}`);
  }
}
