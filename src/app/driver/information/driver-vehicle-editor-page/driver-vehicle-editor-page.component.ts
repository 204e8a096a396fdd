import { ChangeDetectionStrategy, Component, ElementRef, OnInit, ViewContainerRef } from '@angular/core';
import { filter, skip } from 'rxjs';
import { DriverService } from '@core/services/drivers/driver.service';
import { VehicleEditorService, VehiclePart } from '@core/services/drivers/vehicle-editor.service';
import { LiveContent } from '@core/services/live/live-content';
import { LoadService } from '@core/services/session/load.service';
import { SessionService } from '@core/services/session/session.service';
import { UserService } from '@core/services/session/user.service';
import { AppService } from '@core/services/ui/app.service';
import { FeedbackNotifier } from '@core/services/ui/feedback-notifier';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { ModalService } from '@core/services/ui/modal.service';
import { runOnce } from '@core/services/ui/run-once';
import { PageContext } from '@platform/page-stack';
import { checkForm } from '@shared/field-warning/field-warning';
import { PageFrame } from '@shared/page-frame';
import { MarkedBarComponent } from '../../marked-bar/marked-bar.component';
import { entryChecks, formComplaint } from './hub-checks';

/** The hub of the driver's information: an entry for each part of it, marked while it is missing. */
@Component({
  selector: 'driver-vehicle-editor-page',
  templateUrl: './driver-vehicle-editor-page.component.html',
  styleUrl: './driver-vehicle-editor-page.component.scss',
  host: { class: 'scenery' },
  imports: [PageFrame, MarkedBarComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class DriverVehicleEditorPageComponent implements OnInit {
  readonly titlePage = 'Driver Information';
  /** The driver check has found something missing. */
  readonly isLoadType = this.page.data['type'] === 'load';
  readonly isSignIpType = this.page.data['type'] === 'sign_ip';
  readonly isAccountInfoType = this.page.data['type'] === 'driver-account-info';
  /** No page lies beneath: the button leads on, the cross to the start menu. */
  protected readonly isStep = this.isLoadType || this.isSignIpType;
  private readonly once = runOnce(this.loader);
  /** The marks follow what was sent without an answer, or done elsewhere, or the user would enter it again. */
  private readonly marks = new LiveContent({
    load: async ({ isCatchUp }) => {
      if (isCatchUp) this.userService.isProfileBehind = true;
      await this.editor.ready();
      this.editor.isAcceptBackgroundCheck ||= this.session.isValidBackgroundCheck();
    },
    news: [
      this.page.entered.pipe(
        skip(1),
        filter(() => this.userService.isProfileBehind),
      ),
    ],
  });

  constructor(
    protected readonly editor: VehicleEditorService,
    private readonly page: PageContext,
    private readonly app: AppService,
    private readonly session: SessionService,
    private readonly userService: UserService,
    private readonly driverService: DriverService,
    private readonly loadService: LoadService,
    private readonly modal: ModalService,
    private readonly loader: LoadingIndicatorService,
    private readonly view: ViewContainerRef,
    private readonly element: ElementRef<HTMLElement>,
  ) {}

  ngOnInit(): void {
    this.editor.start(this.isSignIpType);
  }

  goTo(path: string): Promise<void> {
    return this.once(() => this.open(path));
  }

  /** The forms start from the shared form. An incomplete one has a path of its own on the sign-up road. */
  goToForm(path: string, mark?: VehiclePart['mark']): Promise<void> {
    return this.once(async () => {
      await this.editor.ready();
      await this.open(this.isSignIpType && mark && !this.editor[mark] ? `${path}-sign_ip` : path);
    });
  }

  onConfirmSubmit(): Promise<void> {
    return this.once(async () => {
      await this.editor.ready();
      if (!this.page.inView || !checkForm(this.element.nativeElement, entryChecks(this.editor, this.isLoadType), 60))
        return;
      const complaint = formComplaint(this.editor);
      if (complaint) new FeedbackNotifier().warning(complaint);
      else await (this.isLoadType ? this.checkDriver() : this.askForReview());
    });
  }

  goPrev(): void {
    this.app.goBack();
  }

  async goClose(): Promise<void> {
    const message = `Are you sure you want to ${this.isLoadType ? 'quit' : 'cancel'}? Unsaved progress will be lost.`;
    const answer = await this.modal
      .showMessageModalNativeModal(this.view, {
        title: 'Back',
        type: 'ok&cancel',
        typeColor: 'okWar',
        messages: [{ style: 'default', message }],
      })
      .catch(() => undefined);
    if (answer === 'OK') await this.driverService.goStartMenu();
  }

  protected markOf(isComplete: boolean): 'complete' | 'incomplete' {
    return isComplete ? 'complete' : 'incomplete';
  }

  private async checkDriver(): Promise<void> {
    await this.userService.reloadProfile();
    if (this.page.inView) await this.loadService.goCheckDriverErrorRegitry();
  }

  private async askForReview(): Promise<void> {
    const { driverService, session } = this;
    await this.userService.registerDriverEmailPrior(session.currentUser!.uuid);
    // A consent form that is held will do when a newer one can't be had.
    if (driverService.turnGetFormData) await driverService.turnGetForm().catch(() => {});
    if (!(await driverService.requireConsentForm())) return;
    const driver = session.currentUser?.driver;
    if (!driver?.validationForSupportDone) return this.open('moderate-information');
    if (!driver.validationForSupportSentToApp) {
      // Counts as announced, without the notice: at a later start that would lead a finished driver back here.
      driver.validationForSupportSentToApp = true;
      this.app.envOpenModerateInformation.emit();
    }
    await this.open('driver-welcome-to-vendaro-page');
  }

  private async open(path: string): Promise<void> {
    if (this.page.inView) await this.app.goRoute([path]);
  }
}
