import { test as base, expect, type Browser, type Page } from '@playwright/test';
import { startBackEnd } from '../tools/shared.ts';

export { expect };

export const password = 'vendaro1';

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

  reset(world = 'demo'): Promise<unknown> {
    return this.control('POST', 'reset', { world });
  }

  /** {path, method, status, body, empty, delay, silent, close, times}; the newest rule that fits wins. */
  rule(rule: Record<string, unknown>): Promise<unknown> {
    return this.control('POST', 'rule', rule);
  }

  calls(path = ''): Promise<Call[]> {
    return this.control('GET', `calls?path=${encodeURIComponent(path)}`);
  }
}

/** One user's phone. */
export class Phone {
  readonly page: Page;
  readonly errors: string[] = [];

  constructor(page: Page) {
    this.page = page;
    page.on('pageerror', (error) => this.errors.push(String(error)));
    page.on('console', (message) => {
      // A refused call is named by the browser itself; what the app makes of it is what counts.
      if (message.type() === 'error' && !message.text().includes('Failed to load resource')) {
        this.errors.push(message.text());
      }
    });
  }

  /** Starts the app; with a path, that page opens once the start has ended. */
  async open(path?: string): Promise<void> {
    await this.page.goto(path ? `/?page=${encodeURIComponent(path)}` : '/');
  }

  /** Opens a page on top, as the app itself does; unlike `open` it leaves no trace in the address. */
  async goTo(path: string, query: Record<string, string> = {}): Promise<void> {
    await this.page.waitForFunction(() => 'pages' in window);
    await this.page.evaluate(
      ([path, query]) =>
        (window as unknown as { pages: { go(path: string[], options: object): Promise<boolean> } }).pages.go([path], {
          query,
        }),
      [path, query] as const,
    );
  }

  /** Waits until the page of this path stands on screen. */
  async seePage(path: string): Promise<void> {
    await expect(this.page.locator(`.page[data-path="${path}"]`)).toBeVisible();
  }

  async signIn(email: string, open = true): Promise<void> {
    if (open) await this.open();
    await this.page.getByLabel('Email').fill(email);
    await this.page.getByLabel('Password', { exact: true }).fill(password);
    const terms = this.page.getByRole('checkbox').first();
    if (!(await terms.isChecked())) await terms.click();
    await this.page.getByRole('button', { name: 'Log in' }).click();
  }
}

interface WorkerFixtures {
  server: BackEnd;
}

interface Fixtures {
  backEnd: BackEnd;
  phone: Phone;
  secondPhone: () => Promise<Phone>;
}

/** Each worker has its own back end, which also serves the built app; each test starts from the seeded world. */
export const test = base.extend<Fixtures, WorkerFixtures>({
  server: [
    async ({}, use) => {
      const { address, stop } = await startBackEnd([
        '--port',
        '0',
        '--static',
        process.env['VENDARO_APP'] ?? 'dist/app',
      ]);
      await use(new BackEnd(address));
      stop();
    },
    { scope: 'worker' },
  ],
  baseURL: async ({ server }, use) => use(server.address),
  backEnd: async ({ server }, use) => {
    await server.reset();
    await use(server);
  },
  phone: async ({ page, backEnd: _ }, use) => {
    const phone = new Phone(page);
    await use(phone);
    expect(phone.errors, 'errors in the console').toEqual([]);
  },
  secondPhone: async ({ browser, contextOptions, baseURL }, use) => {
    const contexts: Awaited<ReturnType<Browser['newContext']>>[] = [];
    await use(async () => {
      const context = await browser.newContext({ ...contextOptions, baseURL, reducedMotion: 'reduce' });
      contexts.push(context);
      return new Phone(await context.newPage());
    });
    for (const context of contexts) await context.close();
  },
});
