/*
 * Takes a new driver's photo, personal data and address, creates the account and starts the
 * session with the answer. Signing up runs in a fixed order: the fields are checked, the confirmed
 * phone number and the signature are looked up in the services, the request is sent, and the
 * session is started before the user is saved and the connection made. The photo and the address
 * live outside the form group, so they have checks of their own.
 */
import { ChangeDetectionStrategy, Component, ElementRef, ViewContainerRef } from '@angular/core';
import { FormGroup, FormsModule, ReactiveFormsModule } from '@angular/forms';
import { Address } from '@core/models/address';
import { AuthToken } from '@core/models/auth-token';
import { dayText, shortDay } from '@core/models/dates';
import { User } from '@core/models/user';
import { DriverService } from '@core/services/drivers/driver.service';
import { LoadService } from '@core/services/session/load.service';
import { SessionService } from '@core/services/session/session.service';
import { UserService } from '@core/services/session/user.service';
import { AppService } from '@core/services/ui/app.service';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { ModalService } from '@core/services/ui/modal.service';
import { runOnce } from '@core/services/ui/run-once';
import { AccountFieldsComponent } from '@shared/account-fields/account-fields.component';
import { BelowFoldDirective } from '@shared/top-first/below-fold.directive';
import {
  accountControls,
  accountWarnings,
  getValueGender,
  latestBirth,
  textControl,
} from '@shared/account-fields/account-form';
import { GenderFieldComponent } from '@shared/account-fields/gender-field.component';
import { checkForm, warnFirstInvalid } from '@shared/field-warning/field-warning';
import { HInputComponent } from '@shared/h-input/h-input.component';
import { hideLoaderOnEntry } from '@shared/hide-loader-on-entry';
import { PageFrame } from '@shared/page-frame';
import { PhotoSlot } from '@shared/photo-slot/photo-slot';
import { HGetAddressMapV3Component } from '../../../maps/h-get-address-map-v3/h-get-address-map-v3.component';
import { MarkedBarComponent } from '../../marked-bar/marked-bar.component';

/** A new driver's account, after the phone number has been confirmed and the privacy consent signed. */
@Component({
  selector: 'driver-register-page',
  templateUrl: './driver-register-page.component.html',
  styleUrl: './driver-register-page.component.scss',
  host: { class: 'scenery' },
  imports: [
    BelowFoldDirective,
    FormsModule,
    ReactiveFormsModule,
    AccountFieldsComponent,
    GenderFieldComponent,
    HGetAddressMapV3Component,
    HInputComponent,
    MarkedBarComponent,
    PageFrame,
  ],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class DriverRegisterPageComponent {
  readonly maxDateDateOfBirth = latestBirth();
  /**
   * `dateOfBirthMoment`, among the account controls, holds the Date that is sent; `dateOfBirth`
   * holds the same day as text and isn't sent.
   */
  readonly form = new FormGroup({
    ...accountControls(this.maxDateDateOfBirth),
    dateOfBirth: textControl(),
    landline: textControl(),
  });
  readonly imgData = new PhotoSlot({ register: true, keepsFormer: true });
  address: Address | null = null;

  private readonly once = runOnce(this.loader);

  constructor(
    private readonly appService: AppService,
    private readonly userService: UserService,
    private readonly sessionService: SessionService,
    private readonly driverService: DriverService,
    private readonly loadService: LoadService,
    private readonly modalService: ModalService,
    private readonly loader: LoadingIndicatorService,
    private readonly vcRef: ViewContainerRef,
    private readonly element: ElementRef<HTMLElement>,
  ) {
    hideLoaderOnEntry();
  }

  goPrev(): void {
    void this.appService.goRoute([''], null, true);
  }

  async onChangeImage(): Promise<void> {
    await this.imgData.take(this.vcRef);
  }

  async onOpenDateOfBirth(): Promise<void> {
    this.appService.hideKeyboard();
    // The picker opens on the day already chosen, or else on the latest birth date allowed.
    const defaultDate = this.form.controls.dateOfBirthMoment.value ?? this.maxDateDateOfBirth;
    const answer = await this.modalService.openSelectPickV2(this.vcRef, {
      selectPickBottomType: 'date-original',
      defaultDate,
    });
    if (answer?.status !== 'OK') return;
    const { year, month, dey } = answer.dateOriginal;
    // The picker counts months from 1 and Date from 0: month 3 becomes index 2, which is March.
    const day = new Date(year, month - 1, dey);
    // Both controls change together, so the text and the day that is sent can't drift apart.
    this.form.patchValue({ dateOfBirthMoment: day, dateOfBirth: shortDay(day) });
  }

  async onGoSignUp(): Promise<void> {
    // While the photo slot is busy the tap does nothing and gives no warning; `isFilled` warns by
    // itself.
    if (this.imgData.isBusy || !this.isFilled()) return;
    this.appService.hideKeyboard();
    await this.once(async () => {
      // Number and signature are gone with a restart, and no account can be made without them.
      const phone = this.userService.phoneConfirmationReg;
      if (!phone) return this.appService.goRoute(['phone-confirmation-send'], null, true, { type: 'driver' });
      // The terms page puts the signature on `DriverService`; without it the driver is sent there
      // and no request is made.
      if (!this.driverService.registrationSign) return this.appService.goRoute(['driver-register-terms'], null, true);

      // The address can't be null here, as `isFilled` ends the tap without one.
      const answer = await this.userService.goRegisterDriver(this.body(phone, this.address!));
      // The session first: starting one drops what an earlier user has left in the storage.
      this.sessionService.startSession(new AuthToken(answer.token));
      // The save isn't awaited, so connecting and moving on start while it may still be running.
      void this.sessionService.saveCurrentUser(new User(answer));
      this.loadService.connect();
      this.driverService.enterDriverSide();
      return this.appService.goRoute(['driver_vehicle_editor_page_sign_ip'], null, true);
    });
  }

  private isFilled(): boolean {
    const page = this.element.nativeElement;
    // `&&` stops at the first failure, so one missing thing is told at a time, in the order photo,
    // fields, address. `warnFirstInvalid` answers true when it has found a fault, hence the
    // negation.
    return (
      checkForm(
        page,
        [{ at: 'addImageBtn', fails: !this.imgData.url, text: 'You must include a profile image.' }],
        page.offsetHeight,
      ) &&
      !warnFirstInvalid(page, this.form, accountWarnings) &&
      checkForm(page, [{ at: 'address', fails: !this.address, text: 'Please enter address' }])
    );
  }

  private body(phone: string | number, address: Address) {
    const { firstName, lastName, middleName, dateOfBirthMoment, email, landline, gender, password } =
      this.form.getRawValue();
    // Filled by the terms page; `onGoSignUp` has made sure that the signature is there.
    const { registrationSign, registrationSignName, registrationSignIsAccepted } = this.driverService;
    // The phone number is cut to its first 10 characters, so '555123456789' goes out as
    // '5551234567'. A null state id becomes undefined. The terms count as agreed to without a
    // question here, since the signature is required before.
    return {
      firstName,
      lastName,
      middleName,
      dob: dayText(dateOfBirthMoment!),
      email,
      phone: String(phone).slice(0, 10),
      landline,
      zipcode: address.zipcode,
      address: address.toRequestData(),
      gender: getValueGender(gender),
      stateId: address.state.id ?? undefined,
      profileImagePath: this.imgData.url,
      password,
      promoCode: '',
      hasAgreedToTerms: true,
      registrationSign,
      registrationSignName,
      registrationSignIsAccepted,
    };
  }
}
