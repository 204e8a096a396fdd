/*
 * Collects a driver's numbers, answers, licences and photos in a `ScreeningForm` and sends them
 * for the background check. The form is filled from the stored profile, and again after a reload
 * if that was incomplete. With a consent on file a submit leads straight to `sendUpdate`;
 * otherwise the body is held while the driver signs, and `takeSignature` sends the drawing and
 * then the body on return. `UserService` carries the drawing between the two pages, in `signImg`
 * on the way here and in `unsentSignImg` for another try.
 */
import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, ElementRef, OnDestroy, OnInit, ViewContainerRef } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { EnvironmentManagerService } from '@core/environment/environment-manager.service';
import type { DriverProfile, Json, State } from '@core/models';
import { DriverService } from '@core/services/drivers/driver.service';
import { VehicleEditorService } from '@core/services/drivers/vehicle-editor.service';
import { GoogleGeocodeService } from '@core/services/places/google-geocode.service';
import { MediaService } from '@core/services/media/media.service';
import { HttpService } from '@core/services/session/http.service';
import { SessionService } from '@core/services/session/session.service';
import { UserService } from '@core/services/session/user.service';
import { AppService } from '@core/services/ui/app.service';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { runOnce } from '@core/services/ui/run-once';
import { PageContext } from '@platform/page-stack';
import { confirm } from '@shared/confirm/confirm';
import { checkForm } from '@shared/field-warning/field-warning';
import { hideLoaderOnEntry } from '@shared/hide-loader-on-entry';
import { PageExit } from '@shared/page-exit';
import { PageFrame } from '@shared/page-frame';
import { PhotoSlotComponent } from '@shared/photo-slot/photo-slot.component';
import { BelowFoldDirective } from '@shared/top-first/below-fold.directive';
import { consentSender } from '../consent-sender';
import { DigitBoxesComponent } from './digit-boxes.component';
import { LicenseBlockComponent } from './license-block.component';
import { ScreeningForm } from './screening-form';

/** What the background check needs of a driver. Who has not signed the consent yet does so on the way. */
@Component({
  selector: 'driver-background-check-page',
  templateUrl: './driver-background-check-page.component.html',
  styleUrl: './driver-background-check-page.component.scss',
  host: { class: 'scenery' },
  imports: [
    BelowFoldDirective,
    DigitBoxesComponent,
    LicenseBlockComponent,
    NgTemplateOutlet,
    PageFrame,
    PhotoSlotComponent,
    ReactiveFormsModule,
  ],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class DriverBackgroundCheckPageComponent implements OnInit, OnDestroy {
  readonly isSignIpType = this.page.data['type'] === 'sign_ip';
  readonly isLoadType = this.page.data['type'] === 'load';
  readonly form = new ScreeningForm();
  states: readonly State[] = [];
  ishasConsentSign = false;
  driverConsentSign = '';

  /** In a browser the stored profile has no SSN and EIN: sent from that, the form would wipe a stored EIN. */
  private lacksProfile =
    !!this.driverProfile && (this.driverProfile.ssn === undefined || this.userService.isProfileBehind);
  /** Held while the driver signs. */
  private reqestConfirmSubmitData?: Json;
  /** The last update that the back end has accepted, as JSON. */
  private accepted = '';
  private readonly once = runOnce(this.loader);
  private readonly sendConsent = consentSender();
  private readonly exit = new PageExit(() => 'driver_status');

  constructor(
    private readonly page: PageContext,
    private readonly element: ElementRef<HTMLElement>,
    private readonly vcRef: ViewContainerRef,
    private readonly appService: AppService,
    private readonly loader: LoadingIndicatorService,
    private readonly http: HttpService,
    private readonly sessionService: SessionService,
    private readonly userService: UserService,
    private readonly driverService: DriverService,
    private readonly vehicleEditorService: VehicleEditorService,
    private readonly mediaService: MediaService,
    private readonly geocodeService: GoogleGeocodeService,
    private readonly envService: EnvironmentManagerService,
  ) {
    // A drawing left in the shared service by an earlier visit must not count for this one.
    userService.signImg = null;
    hideLoaderOnEntry();
    page.entered.pipe(takeUntilDestroyed()).subscribe(() => this.takeSignature());
    // Not through the bar: in the load mode the key asks only after an edit, and the cross always.
    page.backPressed.pipe(takeUntilDestroyed()).subscribe(() => {
      // As the bar does it: a second press must not leave the page beneath.
      appService.isPrewClicTimer = true;
      if (this.isSignIpType) this.goClose();
      else this.goPrev();
    });
  }

  private get driverProfile(): DriverProfile | null {
    return this.sessionService.currentUser?.driver ?? null;
  }

  ngOnInit(): void {
    // Shows the stored data at once. `states` is still empty here, so `loadStates` fills the
    // licences' states again when the list arrives.
    this.fill();
    void this.loadStates();
    // A failure is dropped because `lacksProfile` then stays true, and the submit tries again.
    if (this.lacksProfile) this.http.quietly(() => this.completeProfile()).catch(() => {});
    if (this.isSignIpType || !this.driverProfile) void this.locateState();
  }

  ngOnDestroy(): void {
    for (const photo of this.form.photos) photo.clear();
    // The drawing kept for another try ends with this page; a later visit must not find it on the
    // pad.
    this.userService.unsentSignImg = null;
  }

  /**
   * An arrow function keeps `this` when it is handed on as a value, as `LicenseBlockComponent`
   * takes it.
   */
  protected readonly loadStates = async (): Promise<readonly State[]> => {
    this.states = await this.userService.getStates();
    for (const license of this.form.licenses) license.fillState(this.states);
    return this.states;
  };

  async onConfirmSubmit(): Promise<void> {
    this.appService.hideKeyboard();
    if (this.lacksProfile) await this.once(() => this.completeProfile());
    // Read after the wait, since the reload may have failed or the page gone out of view
    // meanwhile. A busy photo also stops the submit.
    if (this.lacksProfile || !this.page.inView || this.form.photos.some(({ isBusy }) => isBusy)) return;
    if (!checkForm(this.element.nativeElement, this.form.checks(), 60)) return;

    await this.once(async () => {
      // Built once: after the signing this same body is sent, not a new reading of the form.
      const body = this.form.body();
      for (const photo of this.form.photos) photo.keep();
      if (this.ishasConsentSign) return this.sendUpdate(body);
      if (!(await this.driverService.requireConsentForm()) || !this.page.inView) return;
      // Cleared just before the signing page opens, so a drawing found on return was confirmed
      // there. Who comes back without signing leaves null, and nothing is sent.
      this.userService.signImg = null;
      this.reqestConfirmSubmitData = body;
      await this.appService.goRoute(['driver-accept-sign']);
    });
  }

  goPrev(): void {
    if (this.form.isEdited) void this.goClose();
    else this.exit.close();
  }

  async goClose(): Promise<void> {
    const message = `Are you sure you want to ${this.isLoadType ? 'quit' : 'cancel'}? Unsaved progress will be lost.`;
    const messages = [{ style: 'default', message }] as const;
    if (!(await confirm(this.vcRef, { title: 'Back', type: 'ok&cancel', typeColor: 'okWar', messages }))) return;
    if (this.isSignIpType) await this.driverService.goStartMenu();
    else this.exit.close();
  }

  private fill(): void {
    const driver = this.driverProfile;
    if (!driver) return;
    this.form.fillAnswers(driver);
    // In the 'sign_ip' mode only the answers come from the profile; the licences start empty.
    if (!this.isSignIpType) this.form.fillDocuments(driver, this.envService.optonsClasse);
    for (const license of this.form.licenses) license.fillState(this.states);
    // Never turned back to false: a profile that doesn't know of a consent accepted meanwhile
    // would make the driver sign twice.
    this.ishasConsentSign ||= driver.hasConsentSign;
    this.mediaService.transportWebV2('sessionService.currentUser.driver.hasConsentSign', driver.driverConsentSign).then(
      (picture) => (this.driverConsentSign = picture),
      () => {},
    );
  }

  private async completeProfile(): Promise<void> {
    // If this rejects, the flag below stays set and the form can't be sent.
    await this.userService.reloadProfile();
    this.lacksProfile = false;
    this.fill();
  }

  private async locateState(): Promise<void> {
    const state = await this.geocodeService.getMeState();
    if (!state) return;
    // Stored states go in first, through `loadStates`; the phone's state is offered after them.
    await this.loadStates();
    for (const license of this.form.licenses) license.offerState(state);
  }

  /** Each drawing is taken once: after a failed try, no later return to this page may send it unasked. */
  private takeSignature(): void {
    const drawing = this.userService.signImg;
    const body = this.reqestConfirmSubmitData;
    // Also the case at the first entry, when nothing has been submitted yet.
    if (!drawing || !body) return;
    this.userService.signImg = null;
    // Stays until the consent is accepted. If the sending fails, the next submit opens the signing
    // page with this drawing in place.
    this.userService.unsentSignImg = drawing;
    this.reqestConfirmSubmitData = undefined;
    void this.once(async () => {
      if (!(await this.sendConsent(drawing))) return;
      this.userService.unsentSignImg = null;
      this.ishasConsentSign = true;
      // For the case that the update fails and the driver leaves: no later screen may ask for a second signature.
      await this.userService.reloadProfileQuietly();
      await this.sendUpdate(body);
    });
  }

  private async sendUpdate(body: Json): Promise<void> {
    const sent = JSON.stringify(body);
    // When only the reload failed, a second submit yields the same JSON and goes straight to the
    // reload. An edit in between changes the text, and the update is sent again.
    if (sent !== this.accepted) {
      await this.userService.updateDriverBackgroundCheck(body, this.sessionService.currentUser?.uuid ?? '');
      this.accepted = sent;
    }
    await this.userService.reloadProfile();
    this.vehicleEditorService.isAcceptBackgroundCheck = true;
    // In the 'sign_ip' mode the way leads on to another page, but not if the driver has left this
    // one during the requests.
    if (!this.isSignIpType) this.exit.close();
    else if (this.page.inView) await this.appService.goRoute(['validate-turn-page']);
  }
}
