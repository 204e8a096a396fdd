import { ChangeDetectionStrategy, Component, DestroyRef, ElementRef } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { AbstractControl, FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { subYears } from 'date-fns';
import { AuthToken } from '@core/models/auth-token';
import { dayText } from '@core/models/dates';
import { User } from '@core/models/user';
import { AppService } from '@core/services/ui/app.service';
import { LoadService } from '@core/services/session/load.service';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { runOnce } from '@core/services/ui/run-once';
import { SessionService } from '@core/services/session/session.service';
import { UserService } from '@core/services/session/user.service';
import { PageContext } from '@platform/page-stack';
import { warnFirstInvalid } from '@shared/field-warning/field-warning';
import { HCheckBoxComponent } from '@shared/h-check-box/h-check-box.component';
import { HDataTimeModalComponent } from '@shared/h-data-time-modal/h-data-time-modal.component';
import { HDatePickerComponent } from '@shared/h-date-picker/h-date-picker.component';
import { HInputComponent } from '@shared/h-input/h-input.component';
import { PageFrame } from '@shared/page-frame';
import { checkPasswordRule, repeatsPassword } from '../password-rules/password-rules';

const ADULT_YEARS = 18;

/** In the order in which the fields are checked. */
const WARNINGS = {
  email: 'Please enter valid email address',
  password: 'Your password must be 8 or more characters with at least one number and letter',
  confirmPassword: 'Passwords does not match',
  firstName: 'Please enter complete first name',
  lastName: 'Please enter complete last name',
  dateOfBirthMoment: 'You must be 18 years or older',
  acceptedRules: 'You must accept Terms of Use to continue',
};

/** The last step of a customer's sign-up, after the phone number has been confirmed. */
@Component({
  selector: 'sigh-up-page',
  templateUrl: './sigh-up-page.component.html',
  styleUrl: './sigh-up-page.component.scss',
  host: { class: 'scenery' },
  imports: [
    ReactiveFormsModule,
    HCheckBoxComponent,
    HDataTimeModalComponent,
    HDatePickerComponent,
    HInputComponent,
    PageFrame,
  ],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class SighUpPageComponent {
  readonly genders = [
    { value: 'male', text: 'Male' },
    { value: 'female', text: 'Female' },
    { value: 'other', text: 'Other' },
  ];
  readonly genderTexts = this.genders.map(({ text }) => text);
  readonly maxDateDateOfBirth = subYears(new Date(), ADULT_YEARS);
  readonly PasswordValidator = repeatsPassword(() => this.form?.controls.password.value);
  readonly form = this.initForm();
  isOpenGender = false;

  private readonly once = runOnce(this.loadingIndicator);

  constructor(
    private readonly appService: AppService,
    private readonly userService: UserService,
    private readonly sessionService: SessionService,
    private readonly loadingIndicator: LoadingIndicatorService,
    private readonly loadService: LoadService,
    private readonly element: ElementRef<HTMLElement>,
    page: PageContext,
    destroyRef: DestroyRef,
  ) {
    const { password, confirmPassword } = this.form.controls;
    password.valueChanges
      .pipe(takeUntilDestroyed(destroyRef))
      .subscribe(() => confirmPassword.updateValueAndValidity());
    page.entered.pipe(takeUntilDestroyed(destroyRef)).subscribe(() => this.loadingIndicator.hideLoader());
  }

  async onGoSignUp(): Promise<void> {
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
      this.sessionService.startSession(new AuthToken(answer.token));
      void this.sessionService.saveCurrentUser(new User(answer));
      this.loadService.connect();
      await this.appService.goRoute(['start-menu'], null, true);
    });
  }

  onOpenGender(): void {
    this.isOpenGender = true;
    this.appService.hideKeyboard();
  }

  onDatePickerDoneGender({ value }: { value: string }): void {
    this.form.controls.gender.setValue(value);
    this.isOpenGender = false;
  }

  onDatePickerCloseGender(): void {
    this.isOpenGender = false;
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

  /** The back end wants one of the three, so a gender that wasn't chosen is sent as the first. */
  getValueGender(text: string): string {
    return this.genders.find((gender) => gender.text === text)?.value ?? 'male';
  }

  private initForm() {
    const text = (...validators: ((control: AbstractControl) => object | null)[]) =>
      new FormControl('', { nonNullable: true, validators });
    const isAdult = ({ value }: AbstractControl<Date | null>) =>
      value && value < this.maxDateDateOfBirth ? null : { adult: true };
    return new FormGroup({
      email: text(Validators.required, Validators.email),
      password: text(checkPasswordRule, Validators.required),
      confirmPassword: text(checkPasswordRule, this.PasswordValidator, Validators.required),
      firstName: text(Validators.required),
      lastName: text(Validators.required),
      middleName: text(),
      dateOfBirthMoment: new FormControl<Date | null>(null, isAdult),
      gender: text(),
      acceptedRules: new FormControl(false, { nonNullable: true, validators: Validators.requiredTrue }),
    });
  }

  private body(phone: string | number) {
    const { email, firstName, gender, lastName, middleName, password, dateOfBirthMoment } = this.form.getRawValue();
    return {
      dob: dayText(dateOfBirthMoment!),
      email,
      firstName,
      gender: this.getValueGender(gender),
      landline: '',
      lastName,
      middleName,
      password,
      phone: String(phone).slice(0, 10),
    };
  }
}
