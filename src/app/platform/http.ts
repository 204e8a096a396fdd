import { Injectable } from '@angular/core';

export interface HttpRequest {
  method: string;
  url: string;
  headers?: Record<string, string>;
  body?: string | FormData | Blob | null;
  /** Milliseconds until the whole answer must have come. */
  timeout?: number;
}

export interface HttpAnswer {
  status: number;
  headers: Headers;
  text: string;
}

export class HttpTimeoutError extends Error {
  constructor() {
    super('The request has timed out.');
  }
}

/** Plain requests. Any status is an answer; only a lost connection or a late answer rejects. */
@Injectable({ providedIn: 'root' })
export class HttpRequests {
  send({ method, url, headers, body, timeout = 20000 }: HttpRequest): Promise<HttpAnswer> {
    return within(timeout, async (signal) => {
      const response = await fetch(url, { method, headers, body, signal, credentials: 'omit' });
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

function within<T>(ms: number, request: (signal: AbortSignal) => Promise<T>): Promise<T> {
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
