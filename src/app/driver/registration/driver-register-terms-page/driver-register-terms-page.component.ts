/*
 * Has the driver sign the privacy consent, uploads the signature and then parts in two ways. A new
 * driver goes on to the account form, which reads the consent from `DriverService`. A signed-in
 * customer gets the driver's role at once, has the profile reloaded and is led on by the driver
 * check. `isRoleAdded` remembers that the role exists, so that a repeated tap takes up only the
 * last part.
 */
import { ChangeDetectionStrategy, Component, ElementRef, ViewChild } from '@angular/core';
import { DriverService } from '@core/services/drivers/driver.service';
import { MediaService } from '@core/services/media/media.service';
import { SessionService } from '@core/services/session/session.service';
import { UserService } from '@core/services/session/user.service';
import { AppService } from '@core/services/ui/app.service';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { runOnce } from '@core/services/ui/run-once';
import { PageContext } from '@platform/page-stack';
import { AcceptRowComponent } from '@shared/accept-row/accept-row.component';
import { checkForm } from '@shared/field-warning/field-warning';
import { hideLoaderOnEntry } from '@shared/hide-loader-on-entry';
import { PageFrame } from '@shared/page-frame';
import { signaturePath } from '@shared/signature-field/upload-signature';
import { DocumentTextComponent } from '../../../legal/document-text/document-text.component';
import { privacyPreamble } from '../../../legal/texts/privacy-policy';
import { driverCheck } from '../driver-check';
import { SignerCardComponent } from '../signer-card/signer-card.component';

/** The signed privacy consent: before a new driver's account form, or for a customer who becomes a driver. */
@Component({
  selector: 'driver-register-terms-page',
  templateUrl: './driver-register-terms-page.component.html',
  host: { class: 'scenery' },
  imports: [AcceptRowComponent, DocumentTextComponent, PageFrame, SignerCardComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class DriverRegisterTermsPageComponent {
  @ViewChild(SignerCardComponent, { static: true }) private signer!: SignerCardComponent;

  readonly notice = privacyPreamble;
  /** A signed-in customer adds the driver's role. */
  readonly typeDorest = !!this.page.query['typeDorest'];
  hasAcceptedTerms2 = false;

  private isRoleAdded = false;
  private readonly once = runOnce(this.loader);
  /**
   * `driverCheck` injects its services, so it must be called while the page is being built, not
   * from a handler.
   */
  private readonly checkDriver = driverCheck();

  constructor(
    private readonly appService: AppService,
    private readonly driverService: DriverService,
    private readonly userService: UserService,
    private readonly sessionService: SessionService,
    private readonly mediaService: MediaService,
    private readonly loader: LoadingIndicatorService,
    private readonly page: PageContext,
    private readonly element: ElementRef<HTMLElement>,
  ) {
    hideLoaderOnEntry();
  }

  goPrev(): void {
    void this.appService.goRoute([''], null, true);
  }

  async onGoToTerms(): Promise<void> {
    await this.page.hold(() => this.appService.goRoute(['privacy-policy']));
  }

  async onGoNext(): Promise<void> {
    // Covers a failure after the role was added, such as in the profile reload: the next tap
    // neither uploads nor adds the role again.
    if (this.isRoleAdded) return this.once(() => this.startAsDriver());
    const signed = this.signer.read();
    const check = { at: 'terms', fails: !this.hasAcceptedTerms2, text: 'You must accept Terms of Use to continue' };
    // A fresh drawing is needed, since it is what gets uploaded; `read` has already warned of a
    // missing name or signature.
    if (!signed?.drawing || !checkForm(this.element.nativeElement, [check])) return;
    const { name, drawing } = signed;

    await this.once(async () => {
      const path = await signaturePath(this.mediaService.dataUploadImage(drawing, false, true));
      if (!path) return;
      const consent = { registrationSign: path, registrationSignName: name, registrationSignIsAccepted: true };
      // Put on the service before the branch, as the account form takes the consent for its
      // request from there.
      Object.assign(this.driverService, consent);
      if (!this.typeDorest) return void (await this.appService.goRoute(['driverregister'], null, true));
      await this.driverService.addDriverRole(consent);
      this.isRoleAdded = true;
      await this.startAsDriver();
    });
  }

  private async startAsDriver(): Promise<void> {
    await this.userService.reloadProfile();
    // The reload takes time; when the page has been left meanwhile, nothing more may navigate.
    if (!this.page.inView) return;
    const driver = this.sessionService.currentUser?.driver;
    if (!driver) return void (await this.appService.goRoute(['start-menu'], null, true));
    void this.driverService.initWatchLocation();
    const progress = driver.registrationProcess;
    // Quiet unless all three parts are done: with a background check and information but no
    // vehicle the value is true, and likewise with no progress at all.
    await this.checkDriver({
      quiet: !(progress?.hasBackgroundCheck && progress.hasInformation && progress.hasVehicle),
    });
  }
}
