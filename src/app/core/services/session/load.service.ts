import { Injectable } from '@angular/core';
import { take, takeUntil, timer } from 'rxjs';
import { PageGuard, PageStack } from '@platform/page-stack';
import { DriverProfile } from '../../models/driver-profile';
import { User } from '../../models/user';
import { AppService } from '../ui/app.service';
import { DriverService } from '../drivers/driver.service';
import { FeedbackNotifier } from '../ui/feedback-notifier';
import { FirebaseService } from '../live/firebase.service';
import { HttpService } from './http.service';
import { JobService } from '../jobs/job.service';
import { PaidServices } from '../money/paid-services';
import { LoadingIndicatorService } from '../ui/loading-indicator.service';
import { OrientationService } from '../media/orientation.service';
import { SessionService } from './session.service';
import { ActiveJobCounts, UserService } from './user.service';
import { WebSocketService } from '../live/web-socket.service';

/** What a driver's profile lacks, gravest first, by the back end's codes. */
enum Lacks {
  Vehicle = 10000,
  Documents = 10001,
  Profile = 10002,
  Address = 10003,
  Information = 10004,
}

/** Decides where the app goes: when it starts or a session ends, and whenever a driver's state has changed. */
@Injectable({ providedIn: 'root' })
export class LoadService implements PageGuard {
  private readonly feedbackNotifier = new FeedbackNotifier();

  constructor(
    private readonly sessionService: SessionService,
    private readonly userService: UserService,
    private readonly loadingIndicatorService: LoadingIndicatorService,
    private readonly firebaseService: FirebaseService,
    private readonly driverService: DriverService,
    private readonly webSocketService: WebSocketService,
    orientationService: OrientationService,
    private readonly jobService: JobService,
    private readonly appService: AppService,
    private readonly pages: PageStack,
    private readonly paidServices: PaidServices,
    private readonly http: HttpService,
  ) {
    this.sessionService.envSaveCurrentUser.subscribe(() => this.checkSavedDriver());
    orientationService.goSensorOrientation();
  }

  /** True lets the sign-in page open; on every other road the user is already on the way elsewhere. */
  async canActivate(): Promise<boolean> {
    const isSignedOut = await this.start().catch((error) => {
      if (error instanceof Error) console.error(error);
      return true;
    });
    // The screen that asks for a newer app may have opened meanwhile, and stays on top.
    return isSignedOut && !this.appService.isNewAppVersion;
  }

  /** Reloads the profile, then sends the driver where it says. */
  async checkDriver(): Promise<void> {
    const hasStayed = this.notePage();
    try {
      await this.loadingIndicatorService.during(() => this.userService.reloadProfile());
      const progress = this.driver.registrationProcess;
      if (!progress) throw new Error('The driver has no registration progress.');
      const isRegistered = progress.hasBackgroundCheck && progress.hasInformation && progress.hasVehicle;
      this.goCheckDriverErrorRegitry(!hasStayed(), false, !isRegistered, true).catch(() => {});
    } catch (error) {
      timer(300).subscribe(() => this.hasSession && this.go('start-menu'));
      throw error;
    }
  }

  /**
   * The driver check: a notice, a screen where the profile can be completed, or the driver's work.
   * @param checkOnly a complete driver stays where they are
   * @param skipRouting calls `onSkip` instead of going on with a profile that lacks something unknown
   * @param quiet no error notices
   * @param darkNotice the notice of the changed screening gets a black ground
   */
  async goCheckDriverErrorRegitry(
    checkOnly = false,
    skipRouting = false,
    quiet = false,
    darkNotice = false,
    onSkip?: () => void,
  ): Promise<void> {
    const driver = this.driver;
    const user = this.sessionService.currentUser!;
    if (driver.turnAcceptedTerms === 0 && driver.validationForSupportDone) {
      this.appService.envOpenTurnProgessModalDriver.emit(darkNotice);
      return;
    }
    void this.userService.goAccerpNewTermsDriver();

    if (user.isNotCompleatedProfile && user.isNotCompleatedProfileCodes) {
      if (this.goWhereProfileLacks(user, quiet)) return;
      if (skipRouting) onSkip?.();
      else await this.goToWork(driver, 1);
      return;
    }
    if (lacksConsent(user, driver)) {
      if (!quiet) this.feedbackNotifier.error({ message: 'The profile is not completely filled' });
      this.goDriverVehicleEditor();
    } else if (!checkOnly) {
      await this.goToWork(driver, 0);
    }
  }

  goDriverStatus(): void {
    this.goSoon(() => 'driver_status');
  }

  goDriverVehicleEditor(): void {
    this.goSoon(() =>
      this.sessionService.currentUser?.driver?.driverConsentSign
        ? 'driver_vehicle_editor_page_load'
        : 'driver_vehicle_editor_page_sign_ip',
    );
  }

  /** The screen hides the loader. */
  goDriverAccountEditor(): void {
    this.loadingIndicatorService.showLoader();
    this.goSoon(() => 'consumer_edit_profile_load');
  }

  /** The screen hides the loader. */
  goDriverEditAddress(): void {
    this.loadingIndicatorService.showLoader();
    this.goSoon(() => 'consumer_edit_address_load');
  }

  /** Live news and notifications for whoever is signed in. */
  connect(): void {
    this.firebaseService.init();
    this.webSocketService.init();
    this.paidServices.catchUp();
  }

  /** Once the session ends, the start menu would come before the sign-in page or take its place. */
  private get hasSession(): boolean {
    return !!this.sessionService.token && !this.appService.isLoggingOut;
  }

  private get driver(): DriverProfile {
    const driver = this.sessionService.currentUser?.driver;
    if (!driver) throw new Error('The user is no driver.');
    return driver;
  }

  private async start(): Promise<boolean> {
    await this.sessionService.runLoadStorage();
    if (!(await this.sessionService.isAuthenticated())) return this.startSignedOut();
    const user = this.sessionService.currentUser;
    if (user) await this.startSignedIn(user);
    return !user;
  }

  /** A phone number that waits for its code is taken up again. */
  private async startSignedOut(): Promise<boolean> {
    if (!this.appService.getSyncSecureStorage({ key: 'phoneConfirmation' })) return true;
    const type = this.appService.getSyncSecureStorage({ key: 'phoneConfirmationType' });
    await this.appService.goRoute(['phone-confirmation-code-send'], null, true, { type });
    return false;
  }

  private async startSignedIn(user: User): Promise<void> {
    const typeLogin = await this.sessionService.getTypeLogin();
    const { driver } = user;
    const isUntold = driver?.validationForSupportDone && !driver.validationForSupportSentToApp;

    if (isUntold && !driver.driverConsentSign) {
      this.connect();
      this.appService.envOpenModerateInformation.emit();
      await this.go('start-menu');
      return;
    }
    // Who has signed the consent has long gone on from that notice: only the back end hasn't heard of it.
    if (isUntold) this.onceLoaded(() => this.userService.goValidationForSupportSentToApp()).catch(() => {});
    if (typeLogin === 'driver') {
      await this.startDriver();
    } else {
      await this.ifPossible(() => this.onceLoaded(() => this.userService.reloadProfile()));
      this.connect();
      if (typeLogin === 'consumer') await this.go('tab_home');
      else await this.startByJobs(user);
    }
  }

  private async startDriver(): Promise<void> {
    this.driverService.enterDriverSide();
    const isFirstScreen = !this.appService.isLoadApp;
    await this.onceLoaded(() => this.checkDriver());
    this.connect();
    // Later on the check alone decides: both would navigate, and this one would win.
    if (isFirstScreen) this.goDriverStatus();
  }

  /** Without a stored role the open jobs tell it, the customer's first. If they can't be counted, the user chooses. */
  private async startByJobs(user: User): Promise<void> {
    const counts = await this.ifPossible(() => this.countActiveJobs());
    if (counts && counts.customerActiveJobs > 0) {
      await this.sessionService.saveTypeLogin('consumer');
      await this.go('tab_home');
    } else if (counts && counts.driverActiveJobs > 0) {
      this.driverService.enterDriverSide();
      const check = () => this.goCheckDriverErrorRegitry(false, false, false, true).then(() => true);
      if (!(await this.ifPossible(check))) await this.go('start-menu');
    } else {
      if (user.driver) void this.userService.goAccerpNewTermsDriver();
      await this.go('start-menu');
    }
  }

  /** Quietly, or the start would wait behind a warning. Only the end of the session ends the start. */
  private async ifPossible<T>(ask: () => Promise<T>): Promise<T | undefined> {
    try {
      return await this.http.quietly(ask);
    } catch (error) {
      if (!this.hasSession) throw error;
      return undefined;
    }
  }

  /** At a cold start the work waits for the first main screen, so that it doesn't hold it up. */
  private async onceLoaded(work: () => Promise<unknown>): Promise<void> {
    if (this.appService.isLoadApp) return void (await work());
    this.appService.envLoadApp
      .pipe(take(1), takeUntil(this.sessionService.envSessionWiped))
      .subscribe(() => work().catch(() => {}));
  }

  private async checkSavedDriver(): Promise<void> {
    if ((await this.sessionService.getTypeLogin()) !== 'driver' || !this.sessionService.currentUser?.driver) return;
    await this.goCheckDriverErrorRegitry(true, false, false, true).catch(() => {});
  }

  private goWhereProfileLacks(user: User, quiet: boolean): boolean {
    const codes = user.isNotCompleatedProfileCodes!;
    const lack = [Lacks.Vehicle, Lacks.Documents, Lacks.Profile, Lacks.Address, Lacks.Information]
      .map((id) => codes.find((code) => code.id === id))
      .find((code) => code !== undefined);
    if (!lack) return false;

    const isNamed = lack.id === Lacks.Vehicle || lack.id === Lacks.Documents;
    const message = isNamed ? lack.name : user.isNotCompleatedProfile!.map((text) => `${text} `).join('');
    if (!quiet) this.feedbackNotifier.error({ message });
    if (lack.id === Lacks.Profile) this.goDriverAccountEditor();
    else if (lack.id === Lacks.Address) this.goDriverEditAddress();
    else this.goDriverVehicleEditor();
    return true;
  }

  /** To the open route, to the jobs screen with more active jobs than the threshold, else to the driver's home. */
  private async goToWork(driver: DriverProfile, threshold: number): Promise<void> {
    const hasStayed = this.notePage();
    this.driverService.enterDriverSide();
    if (driver.isPylo && ((await this.jobService.goToRoute(hasStayed)) || !hasStayed())) return;
    const counts = await this.countActiveJobs().catch(() => null);
    if (!hasStayed()) return;
    if (!counts) {
      // From the sign-in page, or before any page, the user would have no way on.
      const isAtStart = ['/', '/login', '/driver-login'].includes(this.appService.getCurentPatch());
      if (isAtStart && this.hasSession) await this.go('start-menu');
      return;
    }
    if (counts.driverActiveJobs > threshold) await this.appService.goRoute(['driver_schedule_page']);
    else this.goDriverStatus();
  }

  /** Tells later whether the same page is still on top: a tapped notification may open its job during any wait. */
  private notePage(): () => boolean {
    const page = this.pages.current;
    return () => this.pages.current === page;
  }

  private countActiveJobs(): Promise<ActiveJobCounts> {
    return this.loadingIndicatorService.during(() => this.userService.getUserHasActiveJobs());
  }

  private goSoon(path: () => string): void {
    timer(100).subscribe(() => this.go(path()));
  }

  private go(path: string): Promise<boolean | undefined> {
    return this.appService.goRoute([path], null, true);
  }
}

/** Null counts as a turn not yet taken, a missing value as none to take. */
function lacksConsent(user: User, driver: DriverProfile): boolean {
  const { turnAcceptedTerms, driverConsentSign } = driver;
  if (turnAcceptedTerms === undefined || !(Number(turnAcceptedTerms) >= 0)) return false;
  return !user.shippingAddress || !user.shippingAddressId || !driverConsentSign;
}
