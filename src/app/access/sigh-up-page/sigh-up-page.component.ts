/*
 * Turns the filled form into a customer account and signs the new user in straight away.
 * onGoSignUp first has the form checked, then takes the phone number that the earlier steps left
 * in UserService, and finally registers, starts the session and connects within a single run. The
 * session can't start earlier, because its token comes with the answer to the registration.
 */
import { ChangeDetectionStrategy, Component, ElementRef } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { AuthToken } from '@core/models/auth-token';
import { dayText } from '@core/models/dates';
import { User } from '@core/models/user';
import { AppService } from '@core/services/ui/app.service';
import { LoadService } from '@core/services/session/load.service';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { runOnce } from '@core/services/ui/run-once';
import { SessionService } from '@core/services/session/session.service';
import { UserService } from '@core/services/session/user.service';
import { AccountFieldsComponent } from '@shared/account-fields/account-fields.component';
import { accountControls, accountWarnings, getValueGender, latestBirth } from '@shared/account-fields/account-form';
import { GenderFieldComponent } from '@shared/account-fields/gender-field.component';
import { warnFirstInvalid } from '@shared/field-warning/field-warning';
import { HCheckBoxComponent } from '@shared/h-check-box/h-check-box.component';
import { HDatePickerComponent } from '@shared/h-date-picker/h-date-picker.component';
import { HInputComponent } from '@shared/h-input/h-input.component';
import { hideLoaderOnEntry } from '@shared/hide-loader-on-entry';
import { PageFrame } from '@shared/page-frame';

/**
 * The shared texts cover the shared account controls; acceptedRules is the name of the one control
 * that this page adds.
 */
const WARNINGS = { ...accountWarnings, acceptedRules: 'You must accept Terms of Use to continue' };

/** The last step of a customer's sign-up, after the phone number has been confirmed. */
@Component({
  selector: 'sigh-up-page',
  templateUrl: './sigh-up-page.component.html',
  styleUrl: './sigh-up-page.component.scss',
  host: { class: 'scenery' },
  imports: [
    ReactiveFormsModule,
    AccountFieldsComponent,
    HCheckBoxComponent,
    GenderFieldComponent,
    HDatePickerComponent,
    HInputComponent,
    PageFrame,
  ],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class SighUpPageComponent {
  /**
   * latestBirth() is worked out once, when the page is built. The checkbox needs requiredTrue,
   * because Validators.required accepts false as a value.
   */
  readonly form = new FormGroup({
    ...accountControls(latestBirth()),
    acceptedRules: new FormControl(false, { nonNullable: true, validators: Validators.requiredTrue }),
  });

  private readonly once = runOnce(this.loadingIndicator);

  constructor(
    private readonly appService: AppService,
    private readonly userService: UserService,
    private readonly sessionService: SessionService,
    private readonly loadingIndicator: LoadingIndicatorService,
    private readonly loadService: LoadService,
    private readonly element: ElementRef<HTMLElement>,
  ) {
    hideLoaderOnEntry();
  }

  async onGoSignUp(): Promise<void> {
    // A truthy result means that a field was found wrong, and the attempt ends before any request.
    if (warnFirstInvalid(this.element.nativeElement, this.form, WARNINGS)) return;
    const phone = this.userService.phoneConfirmationReg;
    if (!phone) {
      // The confirmed number is gone with a restart, and no account can be made without one.
      await this.appService.goRoute(['phone-confirmation-send'], null, true, { type: 'consumer' });
      return;
    }
    this.appService.hideKeyboard();
    await this.once(async () => {
      const answer = await this.userService.getRegisterConsumer(this.body(phone));
      // The session gets its token before the user is saved and the connection is opened. If the
      // registration rejects, none of these steps runs and no session begins.
      this.sessionService.startSession(new AuthToken(answer.token));
      // Not awaited, so the start menu doesn't wait for the user to be saved.
      void this.sessionService.saveCurrentUser(new User(answer));
      this.loadService.connect();
      await this.appService.goRoute(['start-menu'], null, true);
    });
  }

  onTapAcceptedRules(): void {
    const { acceptedRules } = this.form.controls;
    acceptedRules.setValue(!acceptedRules.value);
  }

  tabHtmlTermsOfUse(): void {
    void this.appService.goRoute(['terms']);
  }

  goPrev(): void {
    void this.appService.goRoute(['driver-login'], null, true);
  }

  /**
   * Builds the registration request. The assertion on dateOfBirthMoment relies on onGoSignUp
   * letting only a checked form get this far, so don't call this before that check. The phone
   * number is cut to ten characters: 21255501479 would be sent as 2125550147.
   */
  private body(phone: string | number) {
    const { email, firstName, gender, lastName, middleName, password, dateOfBirthMoment } = this.form.getRawValue();
    return {
      dob: dayText(dateOfBirthMoment!),
      email,
      firstName,
      gender: getValueGender(gender),
      landline: '',
      lastName,
      middleName,
      password,
      phone: String(phone).slice(0, 10),
    };
  }
}
