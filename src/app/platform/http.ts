import { Injectable } from '@angular/core';
import { isPhone } from './device';

export interface HttpRequest {
  method: string;
  url: string;
  headers?: Record<string, string>;
  body?: string | FormData | Blob | null;
  /** Milliseconds until the whole answer must have come. */
  timeout?: number;
  /**
   * A phone can't call a request off: the back end may carry it out long after its time-out. Then this is told, with
   * the answer that may still come.
   */
  late?: (answer: Promise<HttpAnswer>) => void;
}

export interface HttpAnswer {
  status: number;
  headers: Headers;
  text: string;
}

/** After this a phone gives up a request that was allowed to be late, and it counts as ended. */
export const LATE_MS = 60000;

export class HttpTimeoutError extends Error {
  constructor() {
    super('The request has timed out.');
  }
}

/** Plain requests. Any status is an answer; only a lost connection or a late answer rejects. */
@Injectable({ providedIn: 'root' })
export class HttpRequests {
  async send(request: HttpRequest): Promise<HttpAnswer> {
    const { method, url, headers, body, timeout = 20000, late } = request;
    if (late && isPhone) {
      const answer = sendNatively(request);
      return within(timeout, () => answer).catch((error) => {
        if (error instanceof HttpTimeoutError) late(answer);
        throw error;
      });
    }
    return within(timeout, async (signal) => {
      // With its cache the browser holds a request back while an equal one still waits for its answer.
      const response = await fetch(url, { method, headers, body, signal, credentials: 'omit', cache: 'no-store' });
      return { status: response.status, headers: response.headers, text: await response.text() };
    });
  }

  getBlob(url: string, headers: Record<string, string> = {}, timeout = 20000): Promise<Blob> {
    return within(timeout, async (signal) => {
      const response = await fetch(url, { headers, signal, credentials: 'omit' });
      if (!response.ok) throw new Error(`The picture does not come (${response.status}).`);
      return response.blob();
    });
  }
}

/** `fetch` goes the same way on phones, but can give the native client no limit. */
async function sendNatively({ method, url, headers, body }: HttpRequest): Promise<HttpAnswer> {
  const { CapacitorHttp } = await import('@capacitor/core');
  const answer = await CapacitorHttp.request({
    method,
    url,
    headers,
    data: body,
    connectTimeout: LATE_MS,
    readTimeout: LATE_MS,
  });
  const { status, data } = answer;
  const text = typeof data === 'string' ? data : JSON.stringify(data ?? null);
  return { status, headers: new Headers(answer.headers), text };
}

/** Rejects with an `HttpTimeoutError` when it takes longer. */
export function within<T>(ms: number, request: (signal: AbortSignal) => Promise<T>): Promise<T> {
  const stop = new AbortController();
  return new Promise((resolve, reject) => {
    // On phones the native client may not look at the signal, so the promise ends by itself.
    // eslint-disable-next-line no-restricted-globals -- cleared as soon as the answer is there
    const timer = setTimeout(() => {
      reject(new HttpTimeoutError());
      stop.abort();
    }, ms);
    request(stop.signal)
      .then(resolve, reject)
      .finally(() => clearTimeout(timer));
  });
}
