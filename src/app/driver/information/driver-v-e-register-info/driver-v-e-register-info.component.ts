/*
 * Asks for the registration of a vehicle and, in the sign-up mode of the editor, fills in the
 * state from the phone's position. The lookup runs beside the form and gives way to a choice
 * already made. As on the other vehicle forms, checks says what is missing and part supplies the
 * values and the requests.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { dayText } from '@core/models/dates';
import { VehicleValues } from '@core/services/drivers/vehicle-form';
import { GoogleGeocodeService } from '@core/services/places/google-geocode.service';
import { VehiclePart } from '@core/services/drivers/vehicle-editor.service';
import { FormCheck } from '@shared/field-warning/field-warning';
import { FormParts } from '../vehicle-form-frame/form-parts';
import { VehicleFormPage } from '../vehicle-form-frame/vehicle-form-page';

@Component({
  selector: 'driver-v-e-register-info',
  templateUrl: './driver-v-e-register-info.component.html',
  host: { class: 'scenery' },
  imports: [FormParts],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class DriverVERegisterInfoComponent extends VehicleFormPage {
  readonly titlePage = 'Registration info';
  protected readonly sticker = this.photo('registrationImage');
  private readonly geocode = inject(GoogleGeocodeService);

  protected override initForm(): void {
    super.initForm();
    // Not awaited, so the form can be used while the position is looked for. The base form is set
    // up first because locateState reads its controls.
    if (this.editor.isSignIpType) void this.locateState();
  }

  protected checks(): FormCheck[] {
    return [
      this.check('registrationName', 'Please enter Registration Name.'),
      this.check('registrationVin', 'Please enter Registration Vin.'),
      this.check('registrationStateId', 'Please enter Registration State.'),
      this.check('registrationExpiryDate', 'Please enter Registration Expiration Date.'),
      this.check('registrationImage', 'Upload an image of your Registration Image.'),
    ];
  }

  protected part(all: VehicleValues): VehiclePart {
    const { registrationName, registrationVin, registrationStateId, registrationExpiryDate, registrationImage } = all;
    // Picks the five fields of this page out of the whole form, so that values of the other pages
    // are not passed on with them.
    const values = {
      registrationName,
      registrationVin,
      registrationStateId,
      registrationExpiryDate,
      registrationImage,
    };
    // Only the date differs from the values: the form keeps it as it is, and the request takes it
    // as text. It must be filled in by now, which checks asks for.
    const body = { ...values, registrationExpiryDate: dayText(registrationExpiryDate!) };
    return {
      values,
      mark: 'isAcceptRegInfo',
      create: () => this.driverService.setDriverVehiclesRegistrationInfo(body),
      update: (uuid) => this.driverService.updateDriverVehiclesRegistrationInfo(body, uuid),
    };
  }

  /** The driver may choose a state while the phone still looks for its position. */
  private async locateState(): Promise<void> {
    const field = this.form.controls.registrationStateId;
    // A state that is already there is kept, and the position is not even asked for.
    if (field.value) return;
    const state = await this.geocode.getMeState();
    // Looked at again after the wait: if the driver picked state 4 while the lookup ran, a result
    // of 7 is dropped.
    if (state?.id && !field.value) field.setValue(state.id);
  }
}
