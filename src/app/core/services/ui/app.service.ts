import { EventEmitter, Injectable } from '@angular/core';
import { exhaustMap, filter, firstValueFrom, merge, NEVER, Observable, Subscription, take, timer } from 'rxjs';
import { Device } from '@platform/device';
import { Dialogs } from '@platform/dialogs';
import { edgeSwipes } from '@platform/edge-swipes';
import { Lifecycle } from '@platform/lifecycle';
import { LoaderOverlay } from '@platform/loader';
import { blankPosition, GeoLocation, GeoPosition } from '@platform/location';
import { ConnectionType, Network } from '@platform/network';
import { GoOptions, PageStack, Query } from '@platform/page-stack';
import { SecureStorage } from '@platform/storage';
import { retryDelay } from '@platform/time';
import { EnvironmentManagerService } from '../../environment/environment-manager.service';
import { MessageModalNativeContext, SelectedModalAnswer, SelectedModalOptions } from '../../models/dialogs';
import { State } from '../../models/state';
import type { DirectionStep, TextValue } from '../places/google-geocode.service';
import { WarningQueue } from './warning-queue';

export interface MapPoint {
  latitude: number;
  longitude: number;
}

export interface StorageEntry {
  key: string;
  value?: string;
}

/** What the step runner is told when a screen has done its step, and what it tells the screen in turn. */
export type RobotStep =
  { type: 'goRoute'; routArr: readonly unknown[] } | { type: 'openChat' } | { type: 'selectTabChat'; chatId?: unknown };

const CONNECTION_CODES: Record<ConnectionType, number> = { none: 0, wifi: 1, mobile: 2, unknown: 3 };
const MONITOR_MS = 1000;

/** The hub that every other layer stands on: app-wide events and flags, navigation, warnings, location, storage. */
@Injectable({ providedIn: 'root' })
export class AppService {
  readonly envOpenSelectedModal = new EventEmitter<SelectedModalOptions>();
  readonly envCloseSelectedModal = new EventEmitter<SelectedModalAnswer>();
  readonly envCloseCurrentModal = new EventEmitter<void>();
  readonly envLoadApp = new EventEmitter<void>();
  /** True: the map's position was taken; false: cancelled; nothing: the map changed its size. */
  readonly envFullScreanMap = new EventEmitter<boolean | void>();
  readonly envTapMyLocalBtnMap = new EventEmitter<void>();
  readonly envMoveAddressMarker = new EventEmitter<MapPoint>();
  readonly envGetLocateMe = new EventEmitter<void>();
  readonly envIsRouteHome = new EventEmitter<void>();
  readonly envPublishNewVersionApp = new EventEmitter<void>();
  readonly envNetworkMonitoring = new EventEmitter<number>();
  readonly envWarningNetworkMonitoring = new EventEmitter<void>();
  readonly envCloseWarningNetworkMonitoring = new EventEmitter<void>();
  readonly envOpenWarningTimeout = new EventEmitter<void>();
  readonly envCloseWarningTimeout = new EventEmitter<void>();
  readonly envOpenSessionDeleted = new EventEmitter<void>();
  readonly envCloseSessionDeleted = new EventEmitter<void>();
  readonly envOpenWarning5xEerror = new EventEmitter<void>();
  readonly envCloseWarning5xEerror = new EventEmitter<void>();
  readonly envOpenWarningGps = new EventEmitter<void>();
  readonly envCloseWarningGps = new EventEmitter<unknown>();
  readonly envOpenAccerpNewTermsDriver = new EventEmitter<void>();
  readonly envCloseAccerpNewTermsDriver = new EventEmitter<unknown>();
  readonly envOpenTurnProgessModalDriver = new EventEmitter<boolean>();
  readonly envCloseTurnProgessModalDriver = new EventEmitter<unknown>();
  readonly envOpenMessageModalNative = new EventEmitter<MessageModalNativeContext>();
  readonly envCloseMessageModalNative = new EventEmitter<unknown>();
  readonly envOpenModerateInformation = new EventEmitter<void>();
  readonly envCloseModerateInformation = new EventEmitter<unknown>();
  readonly envBackButtonTapped = new EventEmitter<void>();
  readonly envEndItemRobot = new EventEmitter<RobotStep>();
  readonly envGoItemRobot = new EventEmitter<RobotStep>();
  readonly envContactlessCloseJobRequest = new EventEmitter<{ jobUuid: string; [key: string]: unknown }>();
  readonly envContactlessCloseResponse = new EventEmitter<{ contactlessCloseId?: unknown; [key: string]: unknown }>();
  readonly envContactlessCloseJobREJECT = new EventEmitter<void>();
  readonly envContactlessCloseJobREJECTCloseModal = new EventEmitter<unknown>();
  readonly envGeolocationMon = new EventEmitter<boolean>();
  readonly envApplicationLaunchEvent = new EventEmitter<void>();
  readonly envApplicationSuspendEvent = new EventEmitter<void>();
  readonly envApplicationResumeEvent = new EventEmitter<void>();

  /** The back end wants a newer app. From then on nothing but the screen that says so. */
  isNewAppVersion = false;
  /** The first main screen stands. */
  isLoadApp = false;
  /** The log-out waits for its request: the token is still held, and the loader stays. */
  isLoggingOut = false;
  isModalShowed = false;
  isModalFromModalShowed = false;
  isCameraModalV2Showed = false;
  /** Flipped by `envFullScreanMap`; pages only read it. */
  isFullScreanMap = false;
  isOpenWarningTimeout = false;
  isOpenWarningNetworkMonitoring = false;
  isOpenWarningSessionDeleted = false;
  isOpenWarning5xEerror = false;
  isGeolocationEnabled = false;
  isRunGeolocationMon = false;
  /** When the user was last asked for the location, in milliseconds since 1970. */
  locationAskedAt = 0;
  isFirstRun = false;
  statusApp: 'suspendEvent' | 'resumeEvent' | null = null;
  idConnectionType: number;
  driver = { batteryLevel: 0, isPlugged: false };
  showDetails = false;
  states?: State[];
  /** These four tell the driver's way to the next address. Only `RouteFields` writes them. */
  steps?: DirectionStep[];
  distance?: TextValue;
  duration?: TextValue;
  durationInTraffic?: TextValue;

  private readonly warnings = new WarningQueue(() => this.isNewAppVersion);
  private readonly timeout = {
    open: this.envOpenWarningTimeout,
    closed: this.envCloseWarningTimeout,
    mark: (isOpen: boolean) => (this.isOpenWarningTimeout = isOpen),
  };
  private readonly networkLost = {
    open: this.envWarningNetworkMonitoring,
    closed: this.envCloseWarningNetworkMonitoring,
    mark: (isOpen: boolean) => (this.isOpenWarningNetworkMonitoring = isOpen),
  };
  private readonly sessionDeleted = {
    open: this.envOpenSessionDeleted,
    closed: this.envCloseSessionDeleted,
    mark: (isOpen: boolean) => (this.isOpenWarningSessionDeleted = isOpen),
  };
  private readonly serverError = {
    open: this.envOpenWarning5xEerror,
    closed: this.envCloseWarning5xEerror,
    mark: (isOpen: boolean) => (this.isOpenWarning5xEerror = isOpen),
  };

  private readonly modalMarks = new Set<object>();
  private prewClic?: Subscription;
  private geolocationMon?: Subscription;

  constructor(
    private readonly pages: PageStack,
    environment: EnvironmentManagerService,
    private readonly storage: SecureStorage,
    private readonly location: GeoLocation,
    private readonly dialogs: Dialogs,
    private readonly loader: LoaderOverlay,
    network: Network,
    lifecycle: Lifecycle,
    private readonly device: Device,
  ) {
    if (environment.envType === 'prod') {
      const { crashReportingKey, crashReportingUrl } = environment.env;
      void import('@platform/crash-reporting').then((file) =>
        file.startCrashReporting(crashReportingKey, crashReportingUrl),
      );
    }
    lifecycle.backKey.subscribe(() => this.backKey());
    this.envFullScreanMap.subscribe(() => this.toggleFullScreanMap());
    this.envLoadApp.subscribe(() => (this.isLoadApp = true));
    this.envPublishNewVersionApp.subscribe(() => {
      if (this.isNewAppVersion) return;
      this.isNewAppVersion = true;
      this.leaveFullScreanMap();
      void this.pages.go(['new-app-version'], { clearHistory: true });
    });

    this.idConnectionType = CONNECTION_CODES[network.type];
    network.changes.subscribe((type) => this.connectionChanged(CONNECTION_CODES[type]));
    timer(0).subscribe(() => this.envApplicationLaunchEvent.emit());
    lifecycle.suspended.subscribe(() => this.lifecycleChanged('suspendEvent', this.envApplicationSuspendEvent));
    lifecycle.resumed.subscribe(() => this.lifecycleChanged('resumeEvent', this.envApplicationResumeEvent));
  }

  get textVersion(): string {
    return this.device.versionText;
  }

  /** Opens the page of a path, given as segments. Resolves with nothing, and goes nowhere, once the app is outdated. */
  goRoute(
    commands: readonly unknown[],
    animation: string | null = null,
    clearHistory: GoOptions['clearHistory'] = false,
    queryParams: Query = {},
  ): Promise<boolean | undefined> {
    if (this.isNewAppVersion) return Promise.resolve(undefined);
    this.leaveFullScreanMap();
    if (commands[0] === 'camera') this.envIsRouteHome.emit();
    return this.pages.go(commands, { animation, clearHistory, query: queryParams });
  }

  goBack(): void {
    this.leaveFullScreanMap();
    void this.pages.back();
  }

  /** Ends full screen as cancelled, if it is on. */
  leaveFullScreanMap(): void {
    if (this.isFullScreanMap) this.envFullScreanMap.emit(false);
  }

  canGoBack(): boolean {
    return this.pages.size > 1;
  }

  /** Covered, on top or still coming. */
  hasPage(path: string): boolean {
    return this.pages.has(path);
  }

  /** On top or covered, a page holds what was entered there and not yet sent. */
  get holdsWork(): boolean {
    return this.pages.holdsWork;
  }

  /** The path of the page on top, with a slash before it. */
  getCurentPatch(): string {
    return `/${this.pages.current?.path ?? ''}`;
  }

  /** Resolves when the user draws the view back from its left edge. Only iPhones, which have no back key, know that. */
  envSwipeBackIos(view: HTMLElement): Promise<void> {
    const isFree = () => {
      const page = this.pages.current;
      return !this.loader.isShown && !this.dialogs.size && !page?.layers.size && !page?.isHeld;
    };
    return firstValueFrom(this.device.isIos ? edgeSwipes(view).pipe(filter(isFree)) : NEVER);
  }

  /** Sets `isModalShowed` for one dialog. Returns what to call when it has gone; the flag goes with the last one. */
  markModal(): () => void {
    const mark = {};
    this.modalMarks.add(mark);
    this.isModalShowed = true;
    return () => {
      this.modalMarks.delete(mark);
      this.updateModalFlag();
    };
  }

  goWarningTimeout(): Promise<void> {
    return this.warnings.show(this.timeout);
  }

  goWarningNetworkMonitoring(): Promise<void> {
    return this.warnings.show(this.networkLost);
  }

  goWarningSessionDeleted(): Promise<void> {
    return this.warnings.show(this.sessionDeleted);
  }

  goWarning5xEerror(): Promise<void> {
    return this.warnings.show(this.serverError);
  }

  /** Emits once, when what has failed so often is due again: at once when the line is back. */
  nextTry(failures: number): Observable<unknown> {
    const lineBack = this.envNetworkMonitoring.pipe(filter((connection) => connection !== 0));
    return merge(timer(retryDelay(failures)), lineBack).pipe(take(1));
  }

  async getLocation(highAccuracy = true): Promise<GeoPosition> {
    const position = await this.location.current({ highAccuracy, maximumAge: 5000, timeout: 20000 });
    if (!position.latitude || !position.longitude) throw 'Renurn GenericGeoLocation is undefine';
    return position;
  }

  /** Where the user is, after asking for location services when they are off; null when they stay refused. */
  async getLocateMe(): Promise<GeoPosition | null | undefined> {
    if (!(await this.location.isEnabled())) {
      try {
        if (!(await this.enableLocation())) return undefined;
      } catch {
        return null;
      }
    }
    return this.getLocation();
  }

  /** `authorize` is the one question for the permission: Android takes a second no as final. */
  async enableLocation(authorize: () => Promise<unknown> = () => this.location.authorize()): Promise<boolean> {
    if (await this.location.isEnabled()) return true;
    console.info('Location not enabled, requesting.');
    this.locationAskedAt = Date.now();
    await authorize();
    await this.location.turnOn();
    return this.location.isEnabled();
  }

  getNewGeoLocation(): GeoPosition {
    return blankPosition();
  }

  /** Tells every second whether location services are on. */
  runGeolocationMon(): void {
    this.stopGeolocationMon();
    this.isRunGeolocationMon = true;
    this.geolocationMon = timer(0, MONITOR_MS)
      .pipe(
        filter(() => this.statusApp !== 'suspendEvent'),
        exhaustMap(() => this.location.isEnabled().catch(() => false)),
      )
      .subscribe((isEnabled) => {
        this.isGeolocationEnabled = isEnabled;
        this.envGeolocationMon.emit(isEnabled);
      });
  }

  stopGeolocationMon(): void {
    this.isRunGeolocationMon = false;
    this.geolocationMon?.unsubscribe();
  }

  clearWatchLocation(id: string): void {
    void this.location.clearWatch(id);
  }

  goOpenGpsSettings(): void {
    void this.location.openSettings();
  }

  inEnvLoadApp(): void {
    if (!this.isLoadApp) this.envLoadApp.emit();
  }

  /** Guards against double presses: falls back to false by itself after a second. */
  get isPrewClicTimer(): boolean {
    return this.prewClic !== undefined && !this.prewClic.closed;
  }

  set isPrewClicTimer(value: boolean) {
    this.prewClic?.unsubscribe();
    this.prewClic = value ? timer(1000).subscribe() : undefined;
  }

  onlyNumber(value: unknown): number | null {
    const digits = String(value ?? '').replace(/\D/g, '');
    return Number(digits) > 0 ? Number(digits) : null;
  }

  hideKeyboard(): void {
    const field = document.activeElement;
    if (field instanceof HTMLElement && field.matches('input, textarea')) field.blur();
  }

  setSecureStorage({ key, value }: StorageEntry): Promise<void> {
    return this.storage.set(key, value ?? '');
  }

  async getSecureStorage({ key }: StorageEntry): Promise<string | null> {
    return this.storage.get(key);
  }

  removeSecureStorage({ key }: StorageEntry): Promise<void> {
    return this.storage.remove(key);
  }

  removeAllSecureStorage(): Promise<void> {
    return this.storage.clear();
  }

  setSyncSecureStorage({ key, value }: StorageEntry): void {
    void this.storage.set(key, value ?? '');
  }

  getSyncSecureStorage({ key }: StorageEntry): string | null {
    return this.storage.get(key);
  }

  removeSyncSecureStorage({ key }: StorageEntry): void {
    void this.storage.remove(key);
  }

  removeAllSyncSecureStorage(): void {
    void this.storage.clear();
  }

  /** One press does one thing: it closes the dialog or layer on top, or reaches the page. It never navigates by itself. */
  private backKey(): void {
    if (this.loader.isShown || this.isPrewClicTimer) return;
    const { size } = this.dialogs;
    const page = this.pages.current;
    const layers = size ? this.dialogs.layers : page?.layers;
    // The next press may have been meant for the same thing.
    const hasClosed = () => (this.isPrewClicTimer = true);
    if (layers?.size) {
      layers.dismissTop();
      hasClosed();
    } else if (size) {
      this.envBackButtonTapped.emit();
      // A dialog that listens to the event has closed itself by now.
      if (size === this.dialogs.size) this.dialogs.back();
      if (size > this.dialogs.size) hasClosed();
    } else if (this.isFullScreanMap) {
      // A map that fills its page anyway has no layer.
      this.leaveFullScreanMap();
      hasClosed();
    } else if (!page?.isHeld) {
      this.envBackButtonTapped.emit();
      page?.backPressed.next();
    }
  }

  private toggleFullScreanMap(): void {
    this.isFullScreanMap = !this.isFullScreanMap;
    this.isModalFromModalShowed = this.isFullScreanMap && this.isModalShowed;
    this.updateModalFlag();
  }

  private updateModalFlag(): void {
    this.isModalShowed = this.modalMarks.size > 0 || this.isFullScreanMap;
  }

  private connectionChanged(type: number): void {
    if (type === this.idConnectionType) return;
    this.idConnectionType = type;
    this.envNetworkMonitoring.emit(type);
    if (type === 0) this.goWarningNetworkMonitoring().catch(() => {});
  }

  private lifecycleChanged(status: 'suspendEvent' | 'resumeEvent', event: EventEmitter<void>): void {
    this.statusApp = status;
    this.isFirstRun = false;
    event.emit();
  }
}
