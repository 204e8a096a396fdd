import { EventEmitter, Injectable } from '@angular/core';
import { delay, firstValueFrom, from, merge, switchMap, takeUntil, throwError, timer } from 'rxjs';
import { Device } from '@platform/device';
import { HttpRequests, type HttpAnswer, LATE_MS, within } from '@platform/http';
import { Network } from '@platform/network';
import { AuthToken } from '../../models/auth-token';
import type { Json } from '../../models/json';
import { EnvironmentManagerService } from '../../environment/environment-manager.service';
import { AppService } from '../ui/app.service';
import { FeedbackNotifier } from '../ui/feedback-notifier';
import { LoadingIndicatorService } from '../ui/loading-indicator.service';
import { SessionService } from './session.service';

type Method = 'GET' | 'POST' | 'PUT' | 'DELETE';

interface Call {
  method: Method;
  url: string;
  body?: unknown;
  /** Hand on the whole JSON instead of its `data`. */
  raw?: boolean;
  /** The sign-in itself: no refresh before it, and a 401 is a wrong password. */
  noAuth?: boolean;
  /** Another host than the back end: it gets no token, and what it answers says nothing about session or app. */
  foreign?: boolean;
  /** Nobody tapped for it: it fails without a word. */
  quiet?: boolean;
  late?: Late;
}

/** A request that goes on after its time-out, as it does on phones. */
export interface LateRequest<T = unknown> {
  /** What would have been the answer. */
  answer: Promise<T>;
  /**
   * For whoever would send the same again: waits for its end, and tells whether it was a success. That takes no longer
   * than any call, and fails alike.
   */
  end(): Promise<boolean>;
}

/** What the back end's records know of this phone. */
export interface DeviceRecord {
  uuid: string;
  userUuid: string;
  hardwareUuid: string;
  oldHardwareUuid: string;
  platform: string;
  manufacturer: string;
  model: string;
  appVersion: string;
}

/** A failed answer, for the error log. */
export interface FailedAnswer {
  method: Method;
  url: string;
  requestData: unknown;
  responseData: HttpAnswer;
  additionalData: Json | null;
}

/**
 * What a failed call tells of its request. Unsent: it never got to the back end, or had to wait there; refused: nothing
 * has happened either; failed: what was asked for may have been done; lost: it may still be on its way.
 */
export function fateOf(error: unknown): 'unsent' | 'refused' | 'failed' | 'lost' {
  const { status } = (error ?? {}) as { status?: number };
  if (!error || status === 429) return 'unsent';
  if (!status || status === 502 || status === 504) return 'lost';
  return status >= 400 && status < 500 ? 'refused' : 'failed';
}

export type Late<T = unknown> = (request: LateRequest<T>) => void;

/** After that the sign-in page stands, and the pages of the ended session are gone. */
const PAGES_GO_MS = 1000;
const SESSION_DELETED = { message: 'Session was deleted!' };

/**
 * The client of the back end. It tells the user about every failure, once, and then rejects with a record that has the
 * answer's `status`, or none if no answer came; with nothing if the request was never sent. Callers only put their own
 * state right.
 */
@Injectable({ providedIn: 'root' })
export class HttpService {
  readonly timeout = 20000;
  /** The core's start has waited for the version. */
  readonly textVersion = `${this.device.versionText} ${this.device.isIos ? 'i' : 'a'}`;
  deviceInfoData?: DeviceRecord;
  isFetchRefreshAccessToken = false;
  isShowError = false;
  /** The refresh in flight has ended: true with a new token. */
  readonly envEndFetchRefreshAccessToken = new EventEmitter<boolean>();
  readonly envErrorLogsApp = new EventEmitter<FailedAnswer>();

  private readonly notifier = new FeedbackNotifier();
  private sessions = 0;
  private isQuiet = false;
  /** Only quiet calls wait for the token that is being renewed. */
  private isRefreshQuiet = false;
  /** Why the last renewal got no answer. */
  private refreshError?: Error;

  constructor(
    private readonly requests: HttpRequests,
    private readonly network: Network,
    private readonly device: Device,
    private readonly envService: EnvironmentManagerService,
    private readonly appService: AppService,
    private readonly loadingIndicatorService: LoadingIndicatorService,
    private readonly sessionService: SessionService,
  ) {
    this.sessionService.envSessionWiped.subscribe(() => this.sessions++);
    void this.readDevice();
  }

  get<T = unknown>(url: string, raw = false): Promise<T> {
    return this.call({ method: 'GET', url, raw });
  }

  post<T = unknown>(url: string, body: unknown, noAuth = false, raw = false): Promise<T> {
    return this.call({ method: 'POST', url, body, noAuth, raw });
  }

  /** For what must not be done twice. `late` is called at the time-out if the request goes on. */
  postOnce<T = unknown>(url: string, body: unknown, late?: Late<T>): Promise<T> {
    return this.call({ method: 'POST', url, body, late: late as Call['late'] });
  }

  put<T = unknown>(url: string, body: unknown, raw = false): Promise<T> {
    return this.call({ method: 'PUT', url, body, raw });
  }

  /** Resolves with null: what the answer says beyond its success is not read. */
  delete(url: string): Promise<null> {
    return this.call({ method: 'DELETE', url });
  }

  /** For other hosts than the back end, which must not see the token. */
  getForeign<T = unknown>(url: string): Promise<T> {
    return this.call({ method: 'GET', url, foreign: true });
  }

  /**
   * For polls, counts and whatever nobody tapped for: the calls that `ask` makes reject without dialog or toast, leave
   * the loader alone and don't wait for a connection. The end of the session and an outdated app are told as ever.
   * It holds until the first `await` in `ask`: a later call needs a `quietly` of its own.
   */
  quietly<T>(ask: () => T): T {
    const wasQuiet = this.isQuiet;
    this.isQuiet = true;
    try {
      return ask();
    } finally {
      this.isQuiet = wasQuiet;
    }
  }

  /** For what may have to ask again after an `await`: makes a later call as quiet as one that is made now. */
  inThisTone(): <T>(ask: () => T) => T {
    return this.isQuiet ? (ask) => this.quietly(ask) : (ask) => ask();
  }

  /** Also for the requests that go around this client. `noJson` leaves the content type to the platform. */
  getHeaders(noJson = false): Record<string, string> {
    const { token } = this.sessionService;
    return {
      'App-Version': this.textVersion,
      'X-Requested-With': 'XMLHttpRequest',
      ...(!noJson && { 'Content-Type': 'application/json', Accept: 'application/json' }),
      ...(token && { Authorization: `${token.token_type} ${token.access_token}` }),
    };
  }

  /**
   * For the requests that go around this client: if their token is refused, `send` runs once more with a new one.
   * Rejects when there is none to be had.
   */
  async sendRenewed(send: () => Promise<HttpAnswer>): Promise<HttpAnswer> {
    const { sessions } = this;
    const { token } = this.sessionService;
    const answer = await send();
    if (answer.status !== 401 || !token || sessions !== this.sessions) return answer;
    return (await this.quietly(() => this.refreshTocken(token))) ? send() : Promise.reject();
  }

  /**
   * Renews an expired token, and a `refused` one that nobody has renewed since; one request serves all who ask
   * meanwhile. True when the token may be used. Rejects when the renewal itself failed, which leaves the session as it
   * is: with an `Error` that nobody has told if it got no answer.
   */
  async refreshTocken(refused?: AuthToken): Promise<boolean> {
    const { token } = this.sessionService;
    if (this.envService.typeLogin === 1 || !token) return true;
    const isRefused = !!refused && this.isHeld(refused);
    if (!isRefused && Date.now() <= token.expires_in_data.getTime()) return true;
    // The user knows, or has asked for it.
    if (this.appService.isLoggingOut) return false;
    if (this.isFetchRefreshAccessToken) {
      this.isRefreshQuiet &&= this.isQuiet;
      const hasToken = await firstValueFrom(this.envEndFetchRefreshAccessToken, { defaultValue: false });
      if (this.refreshError) throw this.refreshError;
      return hasToken;
    }
    this.isFetchRefreshAccessToken = true;
    this.isRefreshQuiet = this.isQuiet;
    this.refreshError = undefined;
    let isRefreshed = false;
    try {
      isRefreshed = await this.fetchToken(token, isRefused);
      return isRefreshed;
    } catch (error) {
      if (error instanceof Error) this.refreshError = error;
      throw error;
    } finally {
      this.isFetchRefreshAccessToken = false;
      this.envEndFetchRefreshAccessToken.emit(isRefreshed);
    }
  }

  /** `refused`: the token of the first sending, when this is the second. */
  private async call<T>(request: Call, refused?: AuthToken): Promise<T> {
    const call = { ...request, quiet: this.isQuiet };
    const inTone = this.inThisTone();
    if (this.appService.isNewAppVersion) return Promise.reject();
    if (this.network.type === 'none') {
      if (call.quiet) return Promise.reject();
      await this.inSession(this.appService.goWarningNetworkMonitoring());
    }

    const needsToken = !call.noAuth && !call.foreign;
    try {
      if (needsToken && !(await this.inSession(this.refreshTocken(refused)))) return Promise.reject();
    } catch (error) {
      // This call was never sent.
      if (error instanceof Error) await this.showNoAnswer(call, error).catch(() => {});
      return Promise.reject(error === SESSION_DELETED ? error : undefined);
    }
    // Whose token goes out, and to whom the answer belongs; null for none.
    const { token } = this.sessionService;
    const session = needsToken && token ? this.sessions : null;
    const sentAt = Date.now();
    const late = (request: Promise<HttpAnswer>) => {
      // Sent again now, it could meet the one that its sender has sent again since the time-out.
      const refuse = () => Promise.reject({ status: 401 });
      const answer = request.then((late) => this.read({ ...call, quiet: true }, late, session, refuse), asRecord);
      call.late?.({ answer, end: () => this.awaitLate(call, answer, sentAt) });
    };
    let answer: HttpAnswer;
    try {
      const request = this.send(call, late);
      answer = await (call.noAuth ? request : this.inSession(request));
    } catch (error) {
      return this.showNoAnswer(call, error);
    }
    return this.read(call, answer, session, refused ? undefined : () => inTone(() => this.call<T>(request, token)));
  }

  /**
   * Who has asked is gone with the session: the next user must not see how it ends. It rejects only after the pages have
   * gone, since one that is still in view may answer a failure by leading elsewhere.
   */
  private inSession<T>(work: Promise<T>): Promise<T> {
    const { envSessionWiped } = this.sessionService;
    const end = envSessionWiped.pipe(
      delay(PAGES_GO_MS),
      switchMap(() => throwError(() => SESSION_DELETED)),
    );
    return firstValueFrom(merge(from(work).pipe(takeUntil(envSessionWiped)), end));
  }

  private async awaitLate(call: Call, answer: Promise<unknown>, sentAt: number): Promise<boolean> {
    const left = sentAt + LATE_MS - Date.now();
    const end = answer.then(
      () => true,
      () => false,
    );
    try {
      return await this.inSession(within(Math.max(0, Math.min(left, this.timeout)), () => end));
    } catch (error) {
      return left <= this.timeout && error !== SESSION_DELETED ? false : this.showNoAnswer(call, error);
    }
  }

  /** `again`: what a 401 leads to, if not yet to the end of the session. */
  private read<T>(call: Call, answer: HttpAnswer, session: number | null, again?: () => Promise<T>): Promise<T> {
    // Whoever asked is signed out; the next one on this phone must neither see nor feel it.
    if (session !== null && session !== this.sessions) return Promise.reject(SESSION_DELETED);
    if (answer.status > 250) {
      const { method, url, body = '' } = call;
      this.envErrorLogsApp.emit({ method, url, requestData: body, responseData: answer, additionalData: null });
    }
    if (answer.status === 401 && session !== null && again) return again();
    return this.classify(call, answer, session !== null);
  }

  private async readDevice(): Promise<void> {
    const { id, manufacturer, model, system } = await this.device.info();
    this.deviceInfoData = {
      uuid: 'null',
      userUuid: 'null',
      hardwareUuid: id,
      oldHardwareUuid: 'null',
      platform: system,
      manufacturer,
      model,
      appVersion: this.textVersion,
    };
  }

  private async send(
    { method, url, body, foreign, late }: Call,
    onLate: (answer: Promise<HttpAnswer>) => void,
  ): Promise<HttpAnswer> {
    const started = performance.now();
    try {
      return await this.requests.send({
        method,
        url,
        headers: foreign ? { Accept: 'application/json' } : this.getHeaders(),
        body: method === 'POST' || method === 'PUT' ? JSON.stringify(body ?? null) : undefined,
        timeout: this.timeout,
        late: late && onLate,
      });
    } finally {
      console.debug(`${method} ${url}: ${Math.round(performance.now() - started)} ms`);
    }
  }

  private async fetchToken(token: AuthToken, isRefused: boolean): Promise<boolean> {
    const call: Call = { method: 'POST', url: `${this.envService.env.apiAuthUrl}refresh-access-token` };
    const { Authorization: _, ...headers } = this.getHeaders();
    const session = this.sessions;
    const answer = await this.requests.send({
      method: 'POST',
      url: call.url,
      headers,
      body: JSON.stringify({ accessToken: token.access_token, refreshToken: token.refresh_token }),
      timeout: this.timeout,
      // With it the old pair has lost its worth, and the next renewal would end the session.
      late: (late) =>
        void late
          .then((answer) => this.isHeld(token) && this.takeToken({ ...call, quiet: true }, answer))
          .catch(() => {}),
    });
    // The user signed out, or in anew, while this was on its way; or the renewal before it has succeeded after all.
    if (!this.isHeld(token)) return session === this.sessions;
    // Not every back end refuses it by a 401.
    if (isRefused && [400, 401, 403, 422].includes(answer.status)) return this.endSession();
    if (answer.status === 401) {
      await this.showError(SESSION_DELETED).catch(() => {});
      this.sessionService.envClearSession.emit();
      return false;
    }
    return this.takeToken({ ...call, quiet: this.isRefreshQuiet }, answer);
  }

  private isHeld({ access_token }: AuthToken): boolean {
    return this.sessionService.token?.access_token === access_token;
  }

  private async takeToken(call: Call, answer: HttpAnswer): Promise<boolean> {
    const fresh = await this.classify<{ token?: Json } | null>(call, answer);
    if (!fresh?.token?.['access_token']) return this.fail(call);
    this.sessionService.saveToken(new AuthToken(fresh.token));
    return true;
  }

  private async classify<T>(call: Call, { status, text }: HttpAnswer, hadToken = false): Promise<T> {
    // What it asked for may have been done.
    if (this.appService.isNewAppVersion) return Promise.reject({});
    if (status <= 250) return this.readSuccess(call, status, text);
    if (status === 429 || status >= 500 || status === 404) {
      if (!call.quiet) {
        this.hideLoaderSoon();
        if (status !== 429) this.appService.goWarning5xEerror().catch(() => {});
      }
      return Promise.reject({ status });
    }
    if (status === 406 && !call.foreign) {
      this.hideLoaderSoon();
      this.appService.envPublishNewVersionApp.emit();
      return Promise.reject();
    }
    // A call that left before the token was there says nothing about the session.
    const isSession = hadToken || !this.sessionService.token;
    if (status === 401 && isSession && !call.noAuth && !call.foreign) return this.endSession();
    return this.fail(call, { ...parseRecord(text), status });
  }

  private readSuccess<T>(call: Call, status: number, text: string): Promise<T> {
    if (call.method === 'DELETE' || !text) return Promise.resolve(null as T);
    let json: Json | null = null;
    try {
      json = JSON.parse(text);
    } catch {
      // Told below, like the JSON null.
    }
    if (json === null) return this.fail(call, { status });
    return Promise.resolve((call.raw ? json : json['data'] || json) as T);
  }

  private async endSession(): Promise<never> {
    const session = this.sessions;
    await this.appService.goWarningSessionDeleted();
    if (session === this.sessions) {
      this.sessionService.envClearSession.emit();
      this.envEndFetchRefreshAccessToken.emit(false);
    }
    return Promise.reject(SESSION_DELETED);
  }

  private async showNoAnswer({ method, quiet }: Call, error: unknown): Promise<never> {
    if (error === SESSION_DELETED) return Promise.reject(error);
    if (!quiet && this.network.type !== 'none') {
      await this.appService.goWarningTimeout();
    } else if (!quiet && method !== 'POST') {
      return this.showError({ message: 'No internet connection!!!' });
    }
    return asRecord(error);
  }

  private fail({ quiet }: Call, error?: unknown): Promise<never> {
    return quiet ? Promise.reject(error) : this.showError(error);
  }

  /** At most one toast a second: what fails together is told once. */
  private showError(error?: unknown): Promise<never> {
    this.hideLoaderSoon();
    if (!this.appService.isNewAppVersion && !this.isShowError) {
      this.isShowError = true;
      timer(1000).subscribe(() => (this.isShowError = false));
      this.notifier.error(error);
    }
    return Promise.reject(error);
  }

  private hideLoaderSoon(): void {
    timer(300).subscribe(() => this.loadingIndicatorService.hideIdleLoader());
  }
}

/** Rejects with a record like the back end's: an `Error` stands for a fault of the app. */
function asRecord(error: unknown): Promise<never> {
  return Promise.reject(error instanceof Error ? { message: error.message } : error);
}

/** The error record of the back end, when the text is one. */
function parseRecord(text: string): Json | undefined {
  try {
    const json = JSON.parse(text);
    return json && typeof json === 'object' && !Array.isArray(json) ? json : undefined;
  } catch {
    return undefined;
  }
}
