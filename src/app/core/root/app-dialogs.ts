import { EventEmitter, Injectable, Type, ViewContainerRef } from '@angular/core';
import { Observable, Subscription, timer } from 'rxjs';
import { Device } from '@platform/device';
import { wait } from '@platform/time';
import { MessageLine, MessageModalNativeContext, MessageModalNativeResult } from '../models/dialogs';
import { DriverProfile } from '../models/driver-profile';
import type { Job } from '../models/job';
import { waitsForContactless } from '../services/jobs/job-events';
import { WebSocketService } from '../services/live/web-socket.service';
import { AppService } from '../services/ui/app.service';
import { DriverService } from '../services/drivers/driver.service';
import { JobService } from '../services/jobs/job.service';
import { LoadingIndicatorService } from '../services/ui/loading-indicator.service';
import { ModalService } from '../services/ui/modal.service';
import { SessionService } from '../services/session/session.service';
import { UserService } from '../services/session/user.service';

type Result = MessageModalNativeResult | undefined;

const PRELOAD_MS = 1000;

const line = (message: string, more: Partial<MessageLine> = {}): MessageLine => ({
  style: 'default',
  message,
  ...more,
});

const contactlessRequest: MessageModalNativeContext = {
  title: 'Contactless Delivery',
  type: 'ok&cancel',
  okLabelBtn: 'View request',
  cancelLabelBtn: 'BACK',
  btnOkColor: 'grean',
  btnCancelColor: 'yellow',
  messages: [line('Driver has requested to close job via contactless proof of delivery.')],
};

const contactlessRejected: MessageModalNativeContext = {
  title: 'Contactless Delivery',
  cancelLabelBtn: 'ok',
  btnCancelColor: 'yellow',
  messages: [
    line('Customer has'),
    line('REJECTED.', { style: 'red' }),
    line('Please use other option to close job or contact Support.'),
  ],
};

const gpsOff: MessageModalNativeContext = {
  title: 'GPS ERROR',
  type: 'ok&cancel',
  okLabelBtn: 'click here to enable',
  btnCancelColor: 'yellow',
  messages: [line('Vendaro application requires access to your GPS to function. Click here to enable.')],
};

const newTerms: MessageModalNativeContext = {
  title: 'NOTICE',
  cancelLabelBtn: 'Accept',
  isAccerpNewTermsDriver: true,
  messages: [
    line('Vendaro® Terms of Use have changed'),
    line('Before you can proceed you must read & accept the new Terms of Use'),
  ],
};

const screeningChanged: MessageModalNativeContext = {
  title: 'NOTICE',
  cancelLabelBtn: 'continue',
  isAccerpNewTermsDriver: false,
  replyFromNewLine: true,
  hideCloseBtn: true,
  messages: [
    line('Vendaro® screening process has changed.'),
    line('Before you can continue, following steps must be completed.', { marginTop: 10 }),
  ],
};

const driverValidated: MessageModalNativeContext = {
  title: 'Information',
  cancelLabelBtn: 'Driver profile',
  isAccerpNewTermsDriver: false,
  messages: [line('Your driver profile has been validated.')],
};

const warnings = {
  networkLost: () =>
    import('@shared/warnings/warning-network-monitoring.component').then(
      (file) => file.HWarningNetworkMonitoringComponent,
    ),
  timeout: () => import('@shared/warnings/warning-timeout.component').then((file) => file.HWarningTimeoutComponent),
  sessionDeleted: () =>
    import('@shared/warnings/warning-session-deleted.component').then((file) => file.HWarningSessionDeletedComponent),
  serverError: () =>
    import('@shared/warnings/warning-5xx-error.component').then((file) => file.HWarning5xxErrorComponent),
};

/** Opens the dialogs that any layer may ask for through the events of `AppService`, and answers them there. */
@Injectable({ providedIn: 'root' })
export class AppDialogs {
  /** The job whose contactless request is on screen. */
  requestJobUuid?: string;
  private vcRef!: ViewContainerRef;

  constructor(
    private readonly modalService: ModalService,
    private readonly appService: AppService,
    private readonly loadingIndicatorService: LoadingIndicatorService,
    private readonly jobService: JobService,
    private readonly userService: UserService,
    private readonly sessionService: SessionService,
    private readonly driverService: DriverService,
    private readonly device: Device,
    private readonly webSocketService: WebSocketService,
  ) {}

  /** Answers the events until it is unsubscribed. The dialogs belong to the given view. */
  listen(vcRef: ViewContainerRef): Subscription {
    this.vcRef = vcRef;
    const app = this.appService;
    const all = new Subscription();
    const on = <T>(event: Observable<T>, answer: (value: T) => Promise<void>) =>
      all.add(event.subscribe((value) => void answer(value)));

    on(app.envWarningNetworkMonitoring, async () => {
      // The connection may be back by the time another warning has made room, or an iPhone has waited.
      const isBack = () => app.idConnectionType !== 0;
      if (isBack()) app.envCloseWarningNetworkMonitoring.emit();
      else await this.warn(warnings.networkLost, app.envCloseWarningNetworkMonitoring, isBack);
    });
    on(app.envOpenWarningTimeout, () => this.warn(warnings.timeout, app.envCloseWarningTimeout));
    on(app.envOpenSessionDeleted, () => this.warn(warnings.sessionDeleted, app.envCloseSessionDeleted));
    on(app.envOpenWarning5xEerror, () => this.warn(warnings.serverError, app.envCloseWarning5xEerror));
    on(app.envContactlessCloseJobRequest, ({ jobUuid }) => this.showContactlessRequest(jobUuid));
    on(this.webSocketService.envJobCompleted, async ({ jobUuid }) => this.closeRequest(jobUuid));
    on(this.webSocketService.envJobNewEvent, async ({ jobUuid, eventName }) => {
      if (eventName === 'jobCanceled') this.closeRequest(jobUuid);
    });
    on(app.envContactlessCloseJobREJECT, () => this.showContactlessRejected());
    on(app.envOpenWarningGps, () => this.showGpsOff());
    on(app.envOpenAccerpNewTermsDriver, async () => app.envCloseAccerpNewTermsDriver.emit(await this.show(newTerms)));
    on(app.envOpenTurnProgessModalDriver, (isDark) => this.showScreeningChanged(isDark));
    on(app.envOpenMessageModalNative, async (context) => app.envCloseMessageModalNative.emit(await this.show(context)));
    on(app.envOpenModerateInformation, () => this.showDriverValidated());
    // A notice for the last user must not wait for the next one.
    on(this.sessionService.envSessionWiped, async () => app.envCloseCurrentModal.emit());
    on(app.envPublishNewVersionApp, async () => app.envCloseCurrentModal.emit());

    // In a browser the code of a warning could no longer come once the connection is gone.
    all.add(timer(PRELOAD_MS).subscribe(() => Object.values(warnings).forEach((load) => load().catch(() => {}))));
    return all;
  }

  /** For a job that was just loaded: takes its contactless request off the screen if it no longer waits. */
  closeSettledRequest(job: Job): void {
    if (!waitsForContactless(job)) this.closeRequest(job.uuid);
  }

  /** The event closes any notice, so it goes out only while this job's request is the one on screen. */
  private closeRequest(jobUuid: string): void {
    if (jobUuid && jobUuid === this.requestJobUuid) this.appService.envCloseCurrentModal.emit();
  }

  /** The dialog itself tells that it closes; whoever waits for that must not wait for one that never opened. */
  private async warn(
    load: () => Promise<Type<unknown>>,
    closed: EventEmitter<void>,
    isOver = () => false,
  ): Promise<void> {
    const unmark = this.appService.markModal();
    if (this.device.isIos) await wait(500);
    unmark();
    if (isOver()) closed.emit();
    else await this.modalService.showFixedModal(this.vcRef, {}, load).catch(() => closed.emit());
  }

  /** Nothing when the notice could not be shown, or was closed without an answer. */
  private show(context: MessageModalNativeContext): Promise<Result> {
    return this.modalService.showMessageModalNativeModal(this.vcRef, context).catch(() => undefined);
  }

  private async showContactlessRequest(jobUuid: string): Promise<void> {
    if (this.appService.isModalShowed) return;
    this.requestJobUuid = jobUuid;
    const result = await this.show(contactlessRequest);
    this.requestJobUuid = undefined;
    if (result !== 'OK') return;
    await this.loadingIndicatorService
      .during(() => this.jobService.goRouteJobTimelineConsumerPage({ uuid: jobUuid }))
      .catch(() => {});
  }

  private async showContactlessRejected(): Promise<void> {
    this.appService.envContactlessCloseJobREJECTCloseModal.emit(await this.show(contactlessRejected));
  }

  private async showGpsOff(): Promise<void> {
    const result = await this.show(gpsOff);
    this.appService.envCloseWarningGps.emit(result);
    if (result === 'OK') this.appService.goOpenGpsSettings();
  }

  /** Whatever the answer, a driver has to go through the consents again. */
  private async showScreeningChanged(isDark: boolean): Promise<void> {
    const result = await this.show({ ...screeningChanged, isBacgroundBlack: !!isDark });
    this.appService.envCloseTurnProgessModalDriver.emit(result);
    if (!this.sessionService.token) return;
    this.loadingIndicatorService.showLoader();
    let path = 'driver-welcome-to-vendaro-page-old-drv';
    try {
      await this.driverService.turnGetForm();
      await wait(100);
    } catch {
      path = 'start-menu';
    }
    this.loadingIndicatorService.hideLoader();
    if (this.sessionService.token) await this.appService.goRoute([path], null, true);
  }

  private async showDriverValidated(): Promise<void> {
    // Read first: the under-review page answers the same event by leaving.
    const isUnderReview = this.appService.getCurentPatch() === '/moderate-information';
    if (!this.driver) await this.userService.reloadProfile().catch(() => {});
    if (!this.driver) return;
    this.driver.validationForSupportDone = true;
    if (isUnderReview || this.driver.validationForSupportSentToApp) {
      await this.tellValidationShown();
      return;
    }
    this.driver.validationForSupportSentToApp = true;
    const result = await this.show(driverValidated);
    if (result === undefined || result === 'SYSTEM') {
      // Not seen: the next start announces it again.
      if (this.driver) this.driver.validationForSupportSentToApp = false;
    } else {
      await this.tellValidationShown();
    }
    if (result === 'CANCEL') await this.startDriving();
    this.appService.envCloseModerateInformation.emit(result);
  }

  private get driver(): DriverProfile | undefined {
    return this.sessionService.currentUser?.driver;
  }

  private async tellValidationShown(): Promise<void> {
    await this.userService.goValidationForSupportSentToApp().catch(() => {});
    // The next start goes by the stored profile, and would announce it once more.
    const { currentUser } = this.sessionService;
    if (currentUser) await this.sessionService.saveCurrentUser(currentUser);
  }

  private async startDriving(): Promise<void> {
    try {
      await this.userService.reloadProfile();
      this.driverService.enterDriverSide();
      await wait(200);
      await this.appService.goRoute(['driver_vehicle_editor_page_sign_ip'], null, true);
    } catch {
      // The failure has been shown, and the user stays where they are.
    }
  }
}
