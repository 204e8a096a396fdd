import type { Page } from '@playwright/test';
import { Plugin } from './plugin.ts';

interface FormPart {
  key: string;
  value: string;
  type: 'string' | 'base64File';
  contentType?: string;
  fileName?: string;
}

interface NativeRequest {
  url: string;
  method: string;
  headers: Record<string, string>;
  data?: unknown;
  dataType?: string;
}

/** The phone's connection. Without it the app's own files still load, as they lie on the phone. */
export class Network extends Plugin {
  readonly name = 'Network';
  readonly methods = { getStatus: () => this.status };
  isOnline = true;

  async setOnline(isOnline: boolean): Promise<void> {
    this.isOnline = isOnline;
    await this.emit('networkStatusChange', this.status);
  }

  /** Requests that only read don't come over the bridge: the web view makes them, those to other hosts by a proxy. */
  async serveWebView(page: Page): Promise<void> {
    await page.route('**/api/**', (route) => (this.isOnline ? route.fallback() : route.abort('internetdisconnected')));
    await page.route(/_capacitor_http_interceptor_/, async (route) => {
      const url = new URL(route.request().url()).searchParams.get('u')!;
      const response = this.isOnline && (await route.fetch({ url }).catch(() => null));
      // The test may have ended meanwhile.
      await (response ? route.fulfill({ response }) : route.abort()).catch(() => {});
    });
  }

  private get status() {
    return { connected: this.isOnline, connectionType: this.isOnline ? 'wifi' : 'none' };
  }
}

/** The native client, through which the bridge sends every request that writes. */
export class Http extends Plugin {
  readonly name = 'CapacitorHttp';
  readonly methods = { request: (request: NativeRequest) => this.send(request) };
  private readonly network: Network;
  private waits = async (_request: NativeRequest): Promise<void> => {};

  constructor(network: Network) {
    super();
    this.network = network;
  }

  /** The line is so slow that requests to such addresses go out only after `release`. */
  holdBack(url: RegExp): { urls: string[]; release: () => void } {
    const urls: string[] = [];
    let release!: () => void;
    const released = new Promise<void>((resolve) => (release = resolve));
    this.waits = async (request) => {
      if (!url.test(request.url) || request.method === 'GET') return;
      urls.push(request.url);
      await released;
    };
    return { urls, release };
  }

  private async send(request: NativeRequest) {
    await this.waits(request);
    if (!this.network.isOnline) throw new Error('The Internet connection appears to be offline.');
    const headers = new Headers(request.headers);
    // It names the web view's boundary between the parts.
    if (request.dataType === 'formData') headers.delete('content-type');
    const answer = await fetch(request.url, { method: request.method, headers, body: bodyOf(request) });
    const text = await answer.text();
    const isJson = text && answer.headers.get('content-type')?.includes('application/json');
    const { status, url } = answer;
    return { status, url, headers: Object.fromEntries(answer.headers), data: isJson ? JSON.parse(text) : text };
  }
}

function bodyOf({ data, dataType }: NativeRequest): string | FormData | undefined {
  if (data === undefined || typeof data === 'string') return data;
  if (dataType !== 'formData') return JSON.stringify(data);
  const form = new FormData();
  for (const { key, value, type, contentType, fileName } of data as FormPart[]) {
    if (type === 'string') form.append(key, value);
    else form.append(key, new Blob([Buffer.from(value, 'base64')], { type: contentType }), fileName);
  }
  return form;
}
