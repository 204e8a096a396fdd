import { EventEmitter, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { Device } from '@platform/device';
import type { GeoPosition } from '@platform/location';
import { SecureStorage } from '@platform/storage';
import { Address, User, stateSource } from '../../models';
import { AuthToken } from '../../models/auth-token';
import { AppService } from '../ui/app.service';
import { isReadyForBackgroundCheck } from '../drivers/background-check';
import { FeedbackNotifier } from '../ui/feedback-notifier';

export type LoginType = 'driver' | 'consumer';

/** What the push stream tells about a job. */
export interface JobNotice {
  jobUuid: string;
  [key: string]: unknown;
}

/** Only the phone's keystore may hold these; elsewhere they come back with the next profile reload. */
const KEYSTORE_ONLY = new Set(['ssn', 'ein', 'bankAccounts', 'licenses', 'hasMilitaryIdImages']);

@Injectable({ providedIn: 'root' })
export class SessionService {
  token?: AuthToken;
  currentUser?: User;
  isLoadStorage = false;
  isEnabledGeolocation = false;
  addressRegister?: Address;
  readonly feedbackNotifier = new FeedbackNotifier();

  readonly onLoadStorage = new EventEmitter<void>();
  /** Asks for the end of the session; `UserService` logs out and then wipes it. */
  readonly envClearSession = new EventEmitter<void>();
  /** Nothing of the session is left: whoever holds anything of its user lets it go. */
  readonly envSessionWiped = new EventEmitter<void>();
  readonly envSaveCurrentUser = new EventEmitter<void>();
  readonly envDriverAssigned = new EventEmitter<JobNotice>();
  readonly envJobUnassigned = new EventEmitter<JobNotice>();
  readonly envJobAssigned = new EventEmitter<JobNotice>();
  readonly envWatchLocation = new EventEmitter<GeoPosition>();
  readonly envEdirAddressRegister = new EventEmitter<Address | null>();

  private driverLocation: GeoPosition | null = null;

  constructor(
    private readonly appService: AppService,
    private readonly storage: SecureStorage,
    private readonly device: Device,
  ) {
    stateSource.storedText = () => storage.get('states');
    this.envDriverAssigned.subscribe(({ jobUuid }) =>
      this.notifyDriver('You have new job', () =>
        this.appService.goRoute(['driver_driver_job_timeline_page', jobUuid]),
      ),
    );
    this.envJobUnassigned.subscribe(({ jobUuid }) =>
      this.notifyDriver('You have available job', () =>
        this.appService.goRoute(['driver_schedule_page'], null, true, { jobUuid, tabId: 2 }),
      ),
    );
  }

  /** Its coordinates are rounded in the given record itself, so that the live report sends no more than the map shows. */
  get curentDriverLocation(): GeoPosition | null {
    return this.driverLocation;
  }

  set curentDriverLocation(location: GeoPosition | null) {
    if (location) {
      location.latitude = Number(location.latitude.toFixed(4));
      location.longitude = Number(location.longitude.toFixed(4));
    }
    this.driverLocation = location;
  }

  async runLoadStorage(): Promise<void> {
    try {
      const token = this.storage.get('token');
      if (token) this.token = new AuthToken(JSON.parse(token));
      const user = this.storage.get('currentUser');
      if (user) this.currentUser = new User(JSON.parse(user));
    } catch {
      console.warn('The stored session could not be read.');
    }
    this.isLoadStorage = true;
    this.onLoadStorage.emit();
  }

  /** Waits until the stored session has been read. */
  async isAuthenticated(): Promise<boolean> {
    if (!this.isLoadStorage) await firstValueFrom(this.onLoadStorage, { defaultValue: undefined });
    return !!this.token;
  }

  /** For a sign-in: nothing of a session that is still held may reach the next user. */
  startSession(token: AuthToken): void {
    if (this.token) this.wipe();
    this.saveToken(token);
  }

  saveToken(token: AuthToken): void {
    this.token = token;
    this.isLoadStorage = true;
    void this.storage.set('token', JSON.stringify(token));
  }

  async saveCurrentUser(user: User, emitChange = false): Promise<void> {
    this.currentUser = user;
    if (emitChange) this.envSaveCurrentUser.emit();
    const hasKeystore = this.device.isIos || this.device.isAndroid;
    const text = JSON.stringify(user, (key, value) => (hasKeystore || !KEYSTORE_ONLY.has(key) ? value : undefined));
    await this.storage.set('currentUser', text);
  }

  async saveTypeLogin(type: LoginType): Promise<void> {
    await this.storage.set('typeLogin', type);
  }

  async getTypeLogin(): Promise<LoginType | null> {
    return this.storage.get('typeLogin') as LoginType | null;
  }

  async removeTypeLogin(): Promise<void> {
    await this.storage.remove('typeLogin');
  }

  /** For the start menu. A driver leaves through `DriverService.goStartMenu`, which also ends his position reports. */
  async leaveConsumerSide(): Promise<void> {
    await this.removeTypeLogin();
    await this.appService.goRoute(['start-menu'], null, true);
  }

  /** Ends the session on this phone; the start guard then shows the login screen. */
  removeSession(): void {
    this.wipe();
    void this.appService.goRoute([''], null, true);
  }

  /** Ends the session of a consumer who wants to sign up as a driver. */
  switchSessionToRegister(): void {
    this.wipe();
    void this.appService.goRoute(['driver-register-welcome'], null, true);
  }

  async clearWatchLocation(): Promise<void> {
    this.curentDriverLocation = null;
  }

  /** Asks the user to turn location services on when they are off. */
  async runEnableEnabledGeolocation(): Promise<boolean> {
    try {
      this.isEnabledGeolocation = await this.appService.enableLocation();
    } catch (error) {
      this.isEnabledGeolocation = false;
      throw error;
    }
    return this.isEnabledGeolocation;
  }

  getCurrentLocation(): Promise<GeoPosition> {
    return this.appService.getLocation();
  }

  isValidBackgroundCheck(): boolean {
    return isReadyForBackgroundCheck(this.currentUser?.driver);
  }

  private async notifyDriver(message: string, onTap: () => void): Promise<void> {
    if ((await this.getTypeLogin()) !== 'driver') return;
    // The notice may outlive the session.
    this.feedbackNotifier.info(message, () => this.token && onTap());
  }

  private wipe(): void {
    this.token = undefined;
    this.currentUser = undefined;
    this.addressRegister = undefined;
    void this.clearWatchLocation();
    this.appService.stopGeolocationMon();
    void this.storage.clear();
    this.envSessionWiped.emit();
  }
}
