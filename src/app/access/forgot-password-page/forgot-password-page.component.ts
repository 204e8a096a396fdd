/*
 * Takes an e-mail address or a phone number and asks the back end for a reset link. What was typed
 * is sorted by readName, the request runs through once, and a dialog then confirms its receipt
 * before the page goes back. The flag isSetReqest links these stages: it is set after the request
 * has succeeded and lets the dialog follow.
 */
import { ChangeDetectionStrategy, Component, ElementRef, ViewChild, ViewContainerRef } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { EnvironmentManagerService } from '@core/environment/environment-manager.service';
import { AppService } from '@core/services/ui/app.service';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { ModalService } from '@core/services/ui/modal.service';
import { runOnce } from '@core/services/ui/run-once';
import { UserService } from '@core/services/session/user.service';
import { Links } from '@platform/links';
import { PageContext } from '@platform/page-stack';
import { warnField } from '@shared/field-warning/field-warning';
import { HInputComponent } from '@shared/h-input/h-input.component';
import { isEmail } from '@shared/is-email';
import { PageFrame } from '@shared/page-frame';

/** Asks for a link to reset the password, by e-mail address or phone number. */
@Component({
  selector: 'forgot-password-page',
  templateUrl: './forgot-password-page.component.html',
  styleUrl: './forgot-password-page.component.scss',
  imports: [ReactiveFormsModule, HInputComponent, PageFrame],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class ForgotPasswordPageComponent {
  readonly form = new FormGroup({
    emailOrPhone: new FormControl('', { nonNullable: true, validators: Validators.required }),
  });
  readonly isTypeAppDriver: boolean;
  /** A request has been taken: the page only waits for its dialog to close. */
  isSetReqest = false;
  /**
   * Kept from the request for the dialog, which names the kind of contact that was entered.
   */
  isOfPhoneReset = false;

  /**
   * Without read: ElementRef the query would give the component instance if the field is one, and
   * the warning needs the DOM element.
   */
  @ViewChild('field', { read: ElementRef }) private readonly field!: ElementRef<HTMLElement>;
  private readonly once = runOnce(this.loadingIndicator);

  constructor(
    private readonly appService: AppService,
    private readonly userService: UserService,
    private readonly loadingIndicator: LoadingIndicatorService,
    private readonly modalService: ModalService,
    private readonly environment: EnvironmentManagerService,
    private readonly links: Links,
    private readonly page: PageContext,
    private readonly vcRef: ViewContainerRef,
  ) {
    this.isTypeAppDriver = page.data['typeApp'] === 'driver';
  }

  async onResetPassword(): Promise<void> {
    // The flag is not reset, so a tap while the dialog is open sends no second request.
    if (this.isSetReqest) return;
    // The control's own validator only asks for some text; whether it can be used is decided here.
    const name = readName(this.form.controls.emailOrPhone.value.trim());
    if (!name) {
      void warnField(this.field.nativeElement, 'Enter your phone number or email');
      return;
    }
    this.appService.hideKeyboard();
    await this.once(async () => {
      await this.userService.requestResetPassword(name.email, name.phone);
      this.isSetReqest = true;
      this.isOfPhoneReset = !!name.phone;
    });
    // Reached without the flag when no request went through in this call; then there is nothing to
    // confirm and the page stays.
    if (!this.isSetReqest) return;
    await this.tellReceived();
    // The dialog may have been open for long: go back only if this is still the page in view.
    if (this.page.inView) this.goPrev();
  }

  onLink(): void {
    this.links.mail(this.environment.env.supportEmail);
  }

  goPrev(): void {
    this.appService.goBack();
  }

  /** The same words whether or not anybody goes by that name: they must not tell who has an account. */
  private async tellReceived(): Promise<void> {
    // This depends on what was typed, not on what the back end found.
    const kind = this.isOfPhoneReset ? 'phone number' : 'email';
    const message = `Password reset request has been received. If entered ${kind} was found in system, a password reset link has been sent to it.`;
    // A dialog that ends in a rejection is treated like one that was closed, so that the page
    // still goes back afterwards.
    const messages = [{ style: 'default' as const, message }];
    await this.modalService
      .showMessageModalV2(this.vcRef, 'Password recovery', messages, { okLabelBtn: 'OK' })
      .catch(() => {});
  }
}

/** What was typed, as an e-mail address or as the digits of a phone number; nothing when it is neither. */
function readName(text: string): { email: string; phone: string } | null {
  // The e-mail test comes first because an address may hold digits too, which the next step would
  // take for a phone number.
  if (isEmail(text)) return { email: text, phone: '' };
  // Leading zeros go before the digits are counted. '(0)415 555-0100' becomes 4155550100 and
  // passes with ten digits, '+1 602 555 0100' becomes 16025550100, and '555-0100' has only seven
  // and gives null.
  const phone = text.replace(/\D/g, '').replace(/^0+/, '');
  return phone.length >= 10 ? { email: '', phone } : null;
}
