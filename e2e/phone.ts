import { expect, type Page, type Request } from '@playwright/test';
import type { DevHooks } from '../src/app/dev-hooks.ts';
import type { BackEnd } from './back-end.ts';

export const password = 'vendaro1';

/** A seeded account, by what stands before "@vendaro.test", and the side of the app that it was last on. */
export interface Person {
  name: string;
  role?: 'consumer' | 'driver';
}

export interface AppWindow {
  pages: DevHooks['pages'];
  dev(): Promise<DevHooks>;
}

/** Half of the longest wait after which the app goes on by itself, as from the driver check to the next page. */
const BEAT_MS = 250;
const MOST_BEATS = 40;
/** So long after a press the back key does nothing. */
const REST_MS = 1000;
/** The app takes two taps for one up to this gap. */
const DOUBLE_TAP_MS = 350;
/** Any small answer from the app's own address: from there its storage can be reached while it doesn't run. */
const BESIDE_THE_APP = '/control/sms';

/** One user's phone. */
export class Phone {
  readonly page: Page;
  readonly backEnd: BackEnd;
  readonly errors: string[] = [];
  /** The path of every request so far. */
  readonly requests: string[] = [];
  private readonly unanswered = new Set<Request>();
  private hasRealTimers = false;

  constructor(page: Page, backEnd: BackEnd) {
    this.page = page;
    this.backEnd = backEnd;
    page.on('pageerror', (error) => this.errors.push(String(error)));
    page.on('console', (message) => {
      // A refused call is named by the browser itself; what the app makes of it is what counts.
      if (message.type() === 'error' && !message.text().includes('Failed to load resource')) {
        this.errors.push(message.text());
      }
    });
    page.on('request', (request) => {
      // What the last start of the app has left open is never told to have ended.
      if (request.isNavigationRequest() && request.frame() === page.mainFrame()) this.unanswered.clear();
      this.unanswered.add(request);
      this.requests.push(new URL(request.url()).pathname);
    });
    page.on('requestfinished', (request) => this.unanswered.delete(request));
    page.on('requestfailed', (request) => this.unanswered.delete(request));
  }

  /**
   * A phone whose clock runs with the back end's. Its timers can be hurried through `page.clock`; who measures time
   * asks for real ones. Its app loads no pages ahead unless it is asked to.
   */
  static async on(page: Page, backEnd: BackEnd, { realTimers = false, loadsAhead = false } = {}): Promise<Phone> {
    const phone = new Phone(page, backEnd);
    phone.hasRealTimers = realTimers;
    if (!loadsAhead) await page.addInitScript('window.noLoadAhead = true');
    if (realTimers) await page.addInitScript(shiftDate, backEnd.now - Date.now());
    else await page.clock.install({ time: backEnd.now });
    return phone;
  }

  /** Starts the app; with a path, that page opens once the start has ended. */
  async open(path?: string): Promise<void> {
    await this.page.goto(path ? `/?page=${encodeURIComponent(path)}` : '/');
  }

  /** The quick way in: starts the app as if this person had signed in before, and waits until the start has ended. */
  async startAs(person: Person | null): Promise<void> {
    await this.become(person);
    await this.open();
    // A notice may come before any page, as that of the changed screening does.
    await this.page
      .locator('page-outlet > .page, dialog[open] h-message-modal-native')
      .first()
      .waitFor({ state: 'attached' });
    await this.rest();
  }

  /** Ends the app. Its next start is that of this person, who has signed in before. */
  async become(person: Person | null): Promise<void> {
    await this.wipe();
    if (person) await this.keepSession(person);
  }

  /** Ends the app; what it has stored stays. */
  async close(): Promise<void> {
    if (!this.page.url().endsWith(BESIDE_THE_APP)) await this.page.goto(BESIDE_THE_APP);
  }

  /** Ends the app and takes away all that it has stored. */
  async wipe(): Promise<void> {
    await this.close();
    await this.page.evaluate(() => [sessionStorage, localStorage].forEach((storage) => storage.clear()));
  }

  /** Opens a page on top, as the app itself does; unlike `open` it leaves no trace in the address. */
  async goTo(address: string, more: Record<string, string> = {}): Promise<void> {
    const [path, search] = address.split('?');
    const query = { ...Object.fromEntries(new URLSearchParams(search)), ...more };
    await this.page.waitForFunction(() => 'pages' in window);
    await this.page.evaluate(({ path, query }) => (window as unknown as AppWindow).pages.go([path], { query }), {
      path,
      query,
    });
  }

  /** Waits until the page of this path stands on screen. */
  async seePage(path: string): Promise<void> {
    await expect(this.page.locator(`.page[data-path="${path}"]`)).toBeVisible();
  }

  /** Through the form. */
  async signIn(email: string, open = true): Promise<void> {
    if (open) await this.open();
    await this.page.getByLabel('Email').fill(email);
    await this.page.getByLabel('Password', { exact: true }).fill(password);
    const terms = this.page.getByRole('checkbox').first();
    if (!(await terms.isChecked())) await terms.click();
    await this.page.getByRole('button', { name: 'Log in' }).click();
  }

  /** Taps a push notification with this data. */
  async tapPush(data: Record<string, unknown>): Promise<void> {
    await this.page.evaluate((detail) => dispatchEvent(new CustomEvent('vendaro-push', { detail })), data);
  }

  /** Taps the button or tab of this name. Covered pages don't count. */
  async tap(name: string | RegExp): Promise<void> {
    await this.page.getByRole('button', { name }).or(this.page.getByRole('tab', { name })).click();
  }

  /** As an impatient finger does it: on one point of the screen, whatever comes up there meanwhile. */
  async tapAgainAndAgain(name: string | RegExp, times = 2, gapMs = 0): Promise<void> {
    const { page } = this;
    const { x, y, width, height } = (await page.getByRole('button', { name }).boundingBox())!;
    // On a busy machine a slow finger could else rest long enough for its next tap to count.
    const isSlow = gapMs > DOUBLE_TAP_MS;
    if (isSlow) await page.clock.pauseAt((await page.evaluate(() => Date.now())) + REST_MS);
    for (let taps = 0; taps < times; taps++) {
      if (taps) await page.waitForTimeout(gapMs);
      if (taps && isSlow) await page.clock.runFor(gapMs);
      await page.touchscreen.tap(x + width / 2, y + height / 2);
    }
    if (isSlow) await page.clock.resume();
  }

  /** The phone's back key, once neither a loader nor the press before is in its way. */
  async back(): Promise<void> {
    await this.loaded();
    await (this.hasRealTimers ? this.page.waitForTimeout(REST_MS) : this.page.clock.runFor(REST_MS));
    await this.pressBack();
  }

  /** The back key as fast as a finger can. The browser's own Back, pressed so fast, could leave the app. */
  async pressBack(): Promise<void> {
    await this.page.evaluate(
      () =>
        new Promise<void>((resolve) => {
          addEventListener('popstate', () => resolve(), { once: true });
          history.back();
        }),
    );
  }

  /** Presses the shutter of the camera that a tap has opened, and waits until the camera has gone. */
  async takePhoto(): Promise<void> {
    const camera = this.page.locator('h-camera-modal-v2, h-camera');
    const width = () => camera.locator('video').evaluate((video: HTMLVideoElement) => video.videoWidth);
    await expect.poll(width, 'the camera shows a picture').toBeGreaterThan(0);
    await camera.getByRole('button', { name: 'Take photo' }).click();
    await expect(camera).toBeHidden();
    await this.loaded();
  }

  /** Runs in the app, with its services at hand. The work sees nothing of the test but `given`, which is plain data. */
  async inApp<Result, Given = undefined>(
    work: (app: DevHooks, given: Given) => Result,
    given?: Given,
  ): Promise<Awaited<Result>> {
    const call = `(${work})(app, ${JSON.stringify(given)})`;
    return this.page.evaluate<Awaited<Result>>(`dev().then((app) => app.run(() => ${call}))`) as never;
  }

  /** Waits until every request has its answer. */
  async answered(): Promise<void> {
    const open = () => [...this.unanswered].map((request) => request.url());
    if (!this.unanswered.size) return;
    await expect.poll(open, { intervals: [10], timeout: 20_000, message: 'requests without an answer' }).toEqual([]);
  }

  /** Waits until the app does nothing more by itself. Its short waits are skipped, not sat out. */
  async rest(): Promise<void> {
    for (let beats = 0, calm = 0; calm < 2; beats++) {
      if (beats > MOST_BEATS) throw new Error(`The app doesn't come to rest: ${this.requests.slice(-5).join(', ')}`);
      await this.answered();
      const asked = this.requests.length;
      await (this.hasRealTimers ? this.page.waitForTimeout(BEAT_MS) : this.page.clock.runFor(BEAT_MS));
      await this.loaded();
      calm = this.requests.length === asked ? calm + 1 : 0;
    }
  }

  private async loaded(): Promise<void> {
    await expect(this.page.locator('.loader-layer'), 'the loader goes').toHaveCount(0);
  }

  /** Puts the session where the app keeps it. */
  private async keepSession({ name, role }: Person): Promise<void> {
    const answer = await fetch(`${this.backEnd.address}/api/auth/login`, {
      method: 'POST',
      headers: { 'Content-Type': 'application/json' },
      body: JSON.stringify({ username: `${name}@vendaro.test`, password, client_id: 5 }),
    });
    if (!answer.ok) throw new Error(`${name} can't sign in: ${await answer.text()}`);
    const { token, ...user } = ((await answer.json()) as { data: Record<string, unknown> }).data;
    const session = {
      token: JSON.stringify(token),
      currentUser: JSON.stringify(user),
      ...(role && { typeLogin: role }),
    };
    await this.page.evaluate((session) => {
      for (const [key, value] of Object.entries(session)) sessionStorage.setItem(`vendaro.${key}`, value);
    }, session);
  }
}

/** Runs in the page. */
function shiftDate(ahead: number): void {
  const realNow = Date.now;
  const now = (Date.now = () => realNow() + ahead);
  globalThis.Date = new Proxy(Date, {
    construct: (target, given, kind) => Reflect.construct(target, given.length ? given : [now()], kind),
  });
}
