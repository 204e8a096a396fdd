/*
 * Takes a phone number, requests a code for it and opens the page where the code is typed. The
 * account type comes from the route's query or else from secure storage, and a stored number is
 * put back into the form for correction. Number and type are stored only after the request has
 * succeeded, and going back removes both.
 */
import { ChangeDetectionStrategy, Component, ElementRef, ViewChild } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { AppService } from '@core/services/ui/app.service';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { runOnce } from '@core/services/ui/run-once';
import { UserService } from '@core/services/session/user.service';
import { PageContext } from '@platform/page-stack';
import { warnField } from '@shared/field-warning/field-warning';
import { HPhoneMaskedTextFieldComponent } from '@shared/h-phone-masked-text-field/h-phone-masked-text-field.component';
import { hideLoaderOnEntry } from '@shared/hide-loader-on-entry';
import { PageFrame } from '@shared/page-frame';

const PHONE = 'phoneConfirmation';
const TYPE = 'phoneConfirmationType';

/** The first step of every sign-up: a phone number, to which the back end sends a code. */
@Component({
  selector: 'phone-confirmation-send-page',
  templateUrl: './phone-confirmation-send-page.component.html',
  styleUrl: '../phone-confirmation.scss',
  host: { class: 'scenery' },
  imports: [ReactiveFormsModule, HPhoneMaskedTextFieldComponent, PageFrame],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class PhoneConfirmationSendPageComponent {
  readonly form = new FormGroup({ phone: new FormControl<number | null>(null, Validators.required) });
  /** What kind of account is being made. */
  readonly typeReg: string | null;

  @ViewChild('field') private readonly field!: ElementRef<HTMLElement>;
  private readonly once = runOnce(this.loadingIndicator);

  constructor(
    private readonly appService: AppService,
    private readonly userService: UserService,
    private readonly loadingIndicator: LoadingIndicatorService,
    page: PageContext,
  ) {
    // After a restart the way back from the code names no type; without the stored one a driver would become a customer.
    this.typeReg = (page.query['type'] as string) || this.appService.getSyncSecureStorage({ key: TYPE });
    const phone = this.appService.onlyNumber(this.appService.getSyncSecureStorage({ key: PHONE }));
    // Set even when nothing is stored, so that a number from an earlier attempt doesn't linger in
    // the service after its stored copy has gone.
    this.userService.phoneConfirmationReg = phone;
    this.form.setValue({ phone });
    hideLoaderOnEntry();
  }

  async onGoSignUp(): Promise<void> {
    this.appService.hideKeyboard();
    const phone = this.form.value.phone;
    // Null and anything shorter than ten digits stop here: 212555014 has nine and gets the
    // warning. The check also narrows the type, so phone is a plain number in the callback below.
    if (!phone || String(phone).length < 10) {
      void warnField(this.field.nativeElement, 'Please enter valid phone number');
      return;
    }
    await this.once(async () => {
      // The order matters. If the request rejects, nothing after it runs, and no number is kept as
      // pending without a code having been requested. Both keys are written before the route
      // changes, because the code page reads them in its constructor.
      await this.userService.phoneConfirmationRequest(phone);
      this.userService.phoneConfirmationReg = phone;
      this.appService.setSyncSecureStorage({ key: PHONE, value: String(phone) });
      this.appService.setSyncSecureStorage({ key: TYPE, value: this.typeReg ?? '' });
      await this.appService.goRoute(['phone-confirmation-code-send']);
    });
  }

  /** Gives the sign-up up: the next start shows the sign-in page again. */
  goPrev(): void {
    this.appService.removeSyncSecureStorage({ key: PHONE });
    this.appService.removeSyncSecureStorage({ key: TYPE });
    // With no page to go back to, a driver gets the driver's welcome page and any other type the
    // empty path, which is the login page.
    if (this.appService.canGoBack()) this.appService.goBack();
    else void this.appService.goRoute([this.typeReg === 'driver' ? 'driver-register-welcome' : ''], null, true);
  }
}
