import { Injectable } from '@angular/core';
import { merge, of, Subscription, take, timer } from 'rxjs';
import { Device } from '@platform/device';
import { Push, PushMessage } from '@platform/push';
import { SecureStorage } from '@platform/storage';
import { wait } from '@platform/time';
import { EnvironmentManagerService } from '../../environment/environment-manager.service';
import { AppService } from '../ui/app.service';
import { HttpService } from '../session/http.service';
import { JobService } from '../jobs/job.service';
import { LoadingIndicatorService } from '../ui/loading-indicator.service';
import { jobWithNewServices, pushScript } from './push-script';
import { RobotService } from './robot.service';
import { SessionService } from '../session/session.service';

const NO_TOKEN = 'no_initialized_push';
const POLL_MS = 100;
const START_WINDOW_MS = 4000;
const RESUME_WINDOW_MS = 2000;

/** Registers the phone for push notifications, and takes the user to what a tapped one is about. */
@Injectable({ providedIn: 'root' })
export class FirebaseService {
  token = '';
  /** A parked notification is being looked for. */
  isChekingPush = false;
  /** The offered job that the driver's jobs screen shall open. */
  driverSchedulePageData: { jobUuid: string; tabId: number } | null = null;

  private isListening = false;
  private tokenWatch?: Promise<void>;
  private poll?: Subscription;
  private window?: Subscription;

  constructor(
    private readonly sessionService: SessionService,
    private readonly http: HttpService,
    private readonly envService: EnvironmentManagerService,
    private readonly appService: AppService,
    private readonly robotService: RobotService,
    private readonly loadingIndicatorService: LoadingIndicatorService,
    private readonly push: Push,
    private readonly device: Device,
    private readonly storage: SecureStorage,
    private readonly jobService: JobService,
  ) {
    void storage.remove('PUSH');
    this.openWindow(START_WINDOW_MS);
    appService.envApplicationSuspendEvent.subscribe(() => void storage.remove('PUSH'));
    appService.envApplicationResumeEvent.subscribe(() => this.openWindow(RESUME_WINDOW_MS));
    sessionService.envSessionWiped.subscribe(() => (this.driverSchedulePageData = null));
    if (!storage.get('token')) this.listenToTaps();
  }

  /** Sets push notifications up and registers the phone for the signed-in user. Returns at once. */
  init(): void {
    void this.setUp();
  }

  /** For a phone that gets no pushes: the back end shall know of it all the same. */
  defaultRegisterDevice(): Promise<unknown> {
    this.token = NO_TOKEN;
    return this.registerDevice();
  }

  async registerDevice(): Promise<unknown> {
    this.listenToTaps();
    const { id: hardwareUuid, manufacturer, model, system: platform } = await this.device.info();
    const userUuid = this.sessionService.currentUser?.uuid;
    if (!userUuid) return undefined;

    const stored = this.storage.get('hardwareUuid');
    const oldHardwareUuid = stored && stored !== hardwareUuid ? stored : 'null';
    const appVersion = this.http.textVersion;
    const record = { uuid: this.token, userUuid, hardwareUuid, oldHardwareUuid, platform, manufacturer, model };
    this.http.deviceInfoData = { ...record, appVersion };
    void this.storage.set('hardwareUuid', hardwareUuid);
    return this.http.post(`${this.envService.env.apiUrl}devices/register`, this.http.deviceInfoData);
  }

  /** Hands a parked notification over; looks again until the window closes. */
  checkStoragePUSH(): void {
    this.poll?.unsubscribe();
    if (!this.isChekingPush) return;
    const parked = this.storage.get('PUSH');
    if (parked === null) {
      this.poll = timer(POLL_MS).subscribe(() => this.checkStoragePUSH());
      return;
    }
    this.isChekingPush = false;
    void this.storage.remove('PUSH');
    try {
      void this.goMessage(JSON.parse(parked));
    } catch {
      // Nothing that could be opened.
    }
  }

  /** The loader covers the time in which the app comes back to its feet. */
  async goMessage({ data }: PushMessage): Promise<void> {
    const jobUuid = jobWithNewServices(data);
    if (jobUuid) return this.jobService.openAddons(jobUuid);
    await this.loadingIndicatorService.during(() => wait(3000));
    // It may be meant for somebody who has signed out since.
    const { token, currentUser } = this.sessionService;
    const script = token && pushScript(data);
    if (!script || (script.isForDriver && !currentUser?.driver)) return;
    if (script.offeredJob) this.driverSchedulePageData = { jobUuid: script.offeredJob, tabId: 2 };
    this.robotService.algorutm = script.steps;
    await this.robotService.runAlgorutm();
  }

  private async setUp(): Promise<void> {
    try {
      if (!(await this.push.areNotificationsEnabled())) await this.push.requestPermission();
      this.token = await this.push.getToken();
    } catch {
      this.token = '';
    }
    await (this.token ? this.registerDevice() : this.defaultRegisterDevice()).catch(() => {});
    // Also for a phone that has no token yet: it may get one once it has a connection.
    this.tokenWatch ??= this.push.onToken((token) => {
      // The phone also tells the token that it has just been asked for.
      if (token === this.token) return;
      this.token = token;
      this.registerDevice().catch(() => {});
    });
  }

  /** Once. Until then the phone keeps what was tapped: for the first main screen, but not for the next user. */
  private listenToTaps(): void {
    if (this.isListening) return;
    this.isListening = true;
    const { appService, sessionService } = this;
    const isSignedIn = () => !!sessionService.token;
    const mustWait = isSignedIn() && !appService.isLoadApp;
    (mustWait ? merge(appService.envLoadApp, sessionService.envSessionWiped) : of(undefined))
      .pipe(take(1))
      .subscribe(() => {
        void this.push.onTapped((message) => {
          void this.storage.set('PUSH', JSON.stringify(message));
          // The tap may be told before the app's return to the front or after it.
          this.openWindow(RESUME_WINDOW_MS);
        }, isSignedIn);
      });
  }

  private openWindow(ms: number): void {
    this.isChekingPush = true;
    this.window?.unsubscribe();
    this.window = timer(ms).subscribe(() => (this.isChekingPush = false));
    this.checkStoragePUSH();
  }
}
