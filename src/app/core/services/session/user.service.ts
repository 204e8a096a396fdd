import { EventEmitter, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { HttpRequests } from '@platform/http';
import type { Picture } from '@platform/images';
import { SecureStorage } from '@platform/storage';
import { wait } from '@platform/time';
import { EnvironmentManagerService } from '../../environment/environment-manager.service';
import { Json } from '../../models/json';
import { State } from '../../models/state';
import { User } from '../../models/user';
import { AppService } from '../ui/app.service';
import { SentPayments } from '../money/sent-payments';
import { fateOf, HttpService, type Late } from './http.service';
import { LoadingIndicatorService } from '../ui/loading-indicator.service';
import { LoginType, SessionService } from './session.service';

export interface ActiveJobCounts {
  customerActiveJobs: number;
  driverActiveJobs: number;
}

/** The answer to a sign-in or sign-up: the user's record, with the token beside its fields. */
export type SignedIn = Json & { token: Json };

/** The answer to a new address: all that the user has, the new one last. */
export interface AddressList {
  addresses: Json[];
}

/** How the back end knows this app. */
export const CLIENT_ID = 5;
const ACCEPTED_KEY = 'isAccerpNewTermsDriver';

/** The calls about the signed-in person, the log-out and the notice of new terms for drivers. */
@Injectable({ providedIn: 'root' })
export class UserService {
  /** The profile editor has saved: carries "edit". */
  readonly envEditProfile = new EventEmitter<string>();
  /** Held between the phone confirmation and the sign-up form. */
  phoneConfirmationReg: string | number | null = null;
  isOpenAccerpNewTermsDriver = false;
  /** `currentUser` lacks a change that the back end has, or may have. */
  isProfileBehind = false;

  /** Held between the consent screens, the signature and the screening form. */
  isCaliforniaDriver = false;
  isMinnesotaOklahomaDriver = false;
  isWashingtonDriver = false;
  isNewYorkAndMaineDriver = false;
  signImg: Picture | null = null;
  signName: string | null = null;
  /** A drawing that didn't reach the back end: the signature screen offers it again. */
  unsentSignImg: Picture | null = null;

  private readonly main: string;
  private readonly auth: string;
  /** The e-mail addresses of sign-ups that got no answer. */
  private readonly lostSignUps = new Set<string>();
  private profilesAsked = 0;
  private newestProfile?: { turn: number; profile: Json };

  constructor(
    private readonly http: HttpService,
    private readonly requests: HttpRequests,
    envService: EnvironmentManagerService,
    private readonly appService: AppService,
    private readonly sessionService: SessionService,
    private readonly loadingIndicatorService: LoadingIndicatorService,
    private readonly storage: SecureStorage,
    private readonly sentPayments: SentPayments,
  ) {
    this.main = envService.env.apiUrl;
    this.auth = envService.env.apiAuthUrl;
    this.initReqestStates().catch(() => {});
    this.sessionService.envClearSession.subscribe(() => this.logOut());
    this.sessionService.envSessionWiped.subscribe(() => this.forgetUser());
  }

  phoneConfirmationRequest(phone: string | number): Promise<unknown> {
    return this.http.post(`${this.main}phone-confirmation-request`, { phone: String(phone) });
  }

  /** A wrong code is a successful answer too: its `status` is "error". */
  phoneConfirmationCheck(phone: string | number, code: string | number): Promise<{ status?: string } | null> {
    return this.http.post(`${this.main}phone-confirmation-check`, { phone: String(phone), code: String(code) });
  }

  sendLoginRequest(body: { username: string; password: string; client_id: number }): Promise<SignedIn> {
    return withToken(this.http.post(`${this.auth}login`, body, true));
  }

  /** An answer that was overtaken gives way to the newer one, or it would undo what has been saved since. */
  async getProfileUser(): Promise<Json> {
    const turn = ++this.profilesAsked;
    const profile = await this.http.get<Json>(`${this.main}user`);
    if (this.newestProfile && this.newestProfile.turn > turn) return this.newestProfile.profile;
    if (profile) this.newestProfile = { turn, profile };
    return profile;
  }

  /** With `emitChange` the session raises `envSaveCurrentUser`. */
  async reloadProfile(emitChange = false): Promise<void> {
    // A change that is made meanwhile is not in the answer.
    const { isProfileBehind } = this;
    const profile = await this.getProfileUser();
    if (!profile) throw new Error('The profile came back empty.');
    if (isProfileBehind) this.isProfileBehind = false;
    await this.sessionService.saveCurrentUser(new User(profile), emitChange);
  }

  /** After a change that the back end has accepted, which a failed reload must not make look failed. */
  async reloadProfileQuietly(): Promise<void> {
    this.isProfileBehind = true;
    await this.http.quietly(() => this.reloadProfile()).catch(() => {});
  }

  getUserHasActiveJobs(): Promise<ActiveJobCounts> {
    return this.http.get(`${this.main}auth-consumer/jobs/active-job-counts`, true);
  }

  /** The driver knows that support has validated the profile. */
  goValidationForSupportSentToApp(): Promise<unknown> {
    return this.http.quietly(() => this.http.post(`${this.main}auth-driver/validation-for-support-sent-to-app`, {}));
  }

  async initReqestStates(): Promise<void> {
    const states = await this.http.get<State[]>(`${this.main}states?count=10000`);
    if (Array.isArray(states) && states.length) this.appService.states = states;
  }

  /** An empty list when there is none to be had. */
  getStates(): Promise<State[]> {
    return this.requireStates().catch(() => this.appService.states ?? []);
  }

  /** Rejects when the request fails, which the client has told. */
  async requireStates(): Promise<State[]> {
    if (!this.appService.states) await this.initReqestStates();
    return this.appService.states ?? [];
  }

  getRegisterConsumer(body: Json): Promise<SignedIn> {
    return this.register('consumer', body);
  }

  goRegisterDriver(body: Json): Promise<SignedIn> {
    return this.register('driver', body);
  }

  registerRedeem(body: Json): Promise<SignedIn> {
    return this.register('redeem', body);
  }

  registerRetailers(body: Json): Promise<unknown> {
    return this.http.post(`${this.main}auth/register/retailer`, body);
  }

  registerDriverEmailPrior(driverUuid: string): Promise<unknown> {
    return this.http.post(`${this.main}auth-driver/${segment(driverUuid)}/email-prior-background-check`, {});
  }

  runEmailVerifiedSimple(email: string): Promise<unknown> {
    return this.http.post(`${this.main}auth-driver/user/email-visual-verification`, { email });
  }

  updateProfile(body: Json): Promise<unknown> {
    return this.http.post(`${this.main}auth-consumer/update`, body);
  }

  saveSettings(settings: Json): Promise<unknown> {
    return this.http.post(`${this.main}auth-consumer/settings`, settings);
  }

  changepPassword(body: { currentPassword: string; newPassword: string }): Promise<unknown> {
    return this.http.put(`${this.auth}change-password`, body);
  }

  /** One of the two is empty text. */
  requestResetPassword(email: string, phone: string): Promise<unknown> {
    return this.http.post(`${this.auth}request-reset-password`, { email, phone });
  }

  updateDriverBackgroundCheck(body: Json, driverUuid: string): Promise<unknown> {
    return this.http.put(`${this.main}auth-driver/${segment(driverUuid)}/background-check/update`, body);
  }

  /** @param amount the balance that is asked for */
  requestPayoutDriver(body: unknown = null, amount?: number): Promise<unknown> {
    return this.sentPayments.send({ purpose: 'payout', amount }, `${this.main}auth-driver/request-payout-now`, body);
  }

  deleteAccountRequest(role: LoginType): Promise<null> {
    return this.http.delete(`${this.main}auth-${role}/user`);
  }

  getPaymentCards<T = Json>(): Promise<T[]> {
    return this.http.get(`${this.main}user/cards`);
  }

  deletePaymentCards(id: string | number): Promise<null> {
    return this.http.delete(`${this.main}user/cards/${segment(id)}`);
  }

  /** Takes the address's request data. */
  addAddress(address: Json, late?: Late<AddressList>): Promise<AddressList> {
    return this.change(this.http.postOnce(`${this.main}auth-consumer/address`, { address }, late));
  }

  editAddress(address: Json): Promise<unknown> {
    return this.change(this.http.post(`${this.main}auth-consumer/address/${segment(address['id'])}`, { address }));
  }

  editAddressDefault(address: { id?: number | null }): Promise<unknown> {
    return this.change(this.http.post(`${this.main}auth-consumer/address/${segment(address.id)}/set-default`, address));
  }

  editDriverAddressDefault(address: { id?: number | null }): Promise<unknown> {
    return this.change(this.http.post(`${this.main}auth-driver/address/${segment(address.id)}/set-default`, address));
  }

  editDriverAddressShipping(address: { id?: number | null }): Promise<unknown> {
    return this.change(
      this.http.post(`${this.main}auth-driver/address/${segment(address.id)}/set-shipping-address`, address),
    );
  }

  deleteAddress(addressId: number): Promise<null> {
    return this.change(this.http.delete(`${this.main}auth-consumer/address/${segment(addressId)}`));
  }

  /** Never in the way of the log-out: only an outdated app rejects. */
  async sendLogoutRequest(): Promise<void> {
    const hardwareUuid = this.http.deviceInfoData?.hardwareUuid;
    const status = await this.postDirectly(`${this.auth}logout`, hardwareUuid ? { hardwareUuid } : null);
    if (status !== 406) return;
    this.appService.envPublishNewVersionApp.emit();
    return Promise.reject();
  }

  get isAccerpNewTermsDriver(): boolean {
    return !!this.storage.get(ACCEPTED_KEY) || !!this.sessionService.currentUser?.isAccerpNewTermsDriver;
  }

  /** Only true is ever written: the driver has accepted. */
  set isAccerpNewTermsDriver(isAccepted: boolean) {
    if (isAccepted) void this.acceptNewTerms();
  }

  /** Shows a driver the notice of new terms, unless they are accepted or the notice is there already. */
  async goAccerpNewTermsDriver(): Promise<void> {
    if (this.isOpenAccerpNewTermsDriver || !this.isAskedForNewTerms) return;
    // Marked from here on: two checks within the second would else open two notices, and lose the answer.
    this.isOpenAccerpNewTermsDriver = true;
    await wait(1000);
    if (!this.isAskedForNewTerms) {
      this.isOpenAccerpNewTermsDriver = false;
      return;
    }
    const closed = firstValueFrom(this.appService.envCloseAccerpNewTermsDriver, { defaultValue: undefined });
    this.appService.envOpenAccerpNewTermsDriver.emit();
    const result = await closed;
    this.isOpenAccerpNewTermsDriver = false;
    if (result === 'AcceptedTerms') {
      this.isAccerpNewTermsDriver = true;
    } else if (result === 'goTerms') {
      await wait(500);
      await this.appService.goRoute(['terms-driver-modal']);
    }
  }

  private get isAskedForNewTerms(): boolean {
    return !!this.sessionService.currentUser?.driver && !this.isAccerpNewTermsDriver;
  }

  /** After a lost answer the account may be there, and would be refused a second time: then the next try signs in. */
  private async register(kind: 'consumer' | 'driver' | 'redeem', body: Json): Promise<SignedIn> {
    const { email, password } = body;
    if (this.lostSignUps.has(email)) {
      const login = { username: email, password, client_id: CLIENT_ID };
      const answer = await this.http.quietly(() => this.sendLoginRequest(login)).catch(() => null);
      if (answer && (kind !== 'driver' || answer['driver'])) return answer;
    }
    try {
      return await withToken(this.http.post(`${this.main}auth/register/${kind}`, body));
    } catch (error) {
      if (['failed', 'lost'].includes(fateOf(error))) this.lostSignUps.add(email);
      throw error;
    }
  }

  /** Whatever comes of the request, it may have been carried out. */
  private change<T>(request: Promise<T>): Promise<T> {
    this.isProfileBehind = true;
    return request;
  }

  private async acceptNewTerms(): Promise<void> {
    void this.storage.set(ACCEPTED_KEY, 'true');
    const driverUuid = this.sessionService.currentUser?.uuid ?? null;
    const status = await this.postDirectly(`${this.main}auth-driver/accerp-new-terms-driver`, { driverUuid });
    if (status !== null && status <= 250) {
      await this.reloadProfile().catch(() => {});
    } else {
      // The back end doesn't know of it, so the next driver check has to ask again.
      void this.storage.remove(ACCEPTED_KEY);
    }
  }

  /** Around the client, so that nothing is shown. Null when no answer came. */
  private async postDirectly(url: string, body: unknown): Promise<number | null> {
    const { http, requests } = this;
    const request = { method: 'POST', url, body: JSON.stringify(body), timeout: http.timeout };
    return http
      .sendRenewed(() => requests.send({ ...request, headers: http.getHeaders() }))
      .then(
        ({ status }) => status,
        () => null,
      );
  }

  /** However many calls found the session gone, it ends once. */
  private async logOut(): Promise<void> {
    if (this.appService.isLoggingOut || !this.sessionService.token) return;
    this.appService.isLoggingOut = true;
    await this.loadingIndicatorService.during(() => this.sendLogoutRequest()).catch(() => {});
    this.appService.isLoggingOut = false;
    this.loadingIndicatorService.hideLoader();
    this.sessionService.removeSession();
  }

  private forgetUser(): void {
    this.newestProfile = undefined;
    this.isProfileBehind = false;
    this.phoneConfirmationReg = null;
    this.isOpenAccerpNewTermsDriver = false;
    this.isCaliforniaDriver = false;
    this.isMinnesotaOklahomaDriver = false;
    this.isWashingtonDriver = false;
    this.isNewYorkAndMaineDriver = false;
    this.signImg = null;
    this.signName = null;
    this.unsentSignImg = null;
  }
}

/** Without a token an answer has signed nobody in, whatever its status says. */
async function withToken(request: Promise<SignedIn>): Promise<SignedIn> {
  const answer = await request;
  if (!answer?.token?.['access_token']) throw new Error('The answer brings no token.');
  return answer;
}

function segment(value: unknown): string {
  return encodeURIComponent(String(value));
}
