/*
 * Asks for the insurance of a vehicle and turns the form's insurance group into a request. The
 * checks name what has to be filled in, and part gives the base page the values together with the
 * calls that create or update them.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { dayText } from '@core/models/dates';
import { VehicleValues } from '@core/services/drivers/vehicle-form';
import { VehiclePart } from '@core/services/drivers/vehicle-editor.service';
import { FormCheck } from '@shared/field-warning/field-warning';
import { FormParts } from '../vehicle-form-frame/form-parts';
import { VehicleFormPage } from '../vehicle-form-frame/vehicle-form-page';

@Component({
  selector: 'driver-v-e-insurance',
  templateUrl: './driver-v-e-insurance.component.html',
  host: { class: 'scenery' },
  imports: [FormParts],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class DriverVEInsuranceComponent extends VehicleFormPage {
  readonly titlePage = 'Insurance';
  /**
   * The same control path is used in checks, so both must change together.
   */
  protected readonly card = this.photo('insurance.cardImagePath');

  protected checks(): FormCheck[] {
    return [
      this.check('insurance.provider', 'Please enter Insurance Provider.'),
      this.check('insurance.number', 'Please enter Insurance Policy No.'),
      this.check('insurance.expiryDate', 'Please enter Expiration Date.'),
      this.check('insurance.cardImagePath', 'Please add photo insurance card.'),
    ];
  }

  /**
   * Relies on the checks having passed: the expiry date is taken as present when it is turned into
   * text.
   */
  protected part({ insurance }: VehicleValues): VehiclePart {
    const body = {
      insuranceProvider: insurance.provider,
      insurancePolicyNumber: insurance.number,
      insuranceExpiryDate: dayText(insurance.expiryDate!),
      insuranceCardImagePath: insurance.cardImagePath,
    };
    // The values keep the shape of the form, while the body has the flat names of the request.
    // Both calls send that same body.
    return {
      values: { insurance },
      mark: 'isAcceptInsurance',
      create: () => this.driverService.setDriverVehiclesInsuranceInfo(body),
      update: (uuid) => this.driverService.updateDriverVehiclesInsuranceInfo(body, uuid),
    };
  }
}
