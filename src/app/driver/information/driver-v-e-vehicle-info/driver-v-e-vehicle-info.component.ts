/*
 * Asks for the vehicle's model, equipment, photos and license plate. A model from the list brings
 * its own description, while one that is not found there has to be described by hand, and this
 * decides which checks apply. part then reshapes the form into the request, in which measures and
 * photos are arranged differently.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { dayText } from '@core/models/dates';
import { measuresOf, VEHICLE_SIDES, VehicleValues } from '@core/services/drivers/vehicle-form';
import { NOT_LISTED, tons, VehicleModel } from '@core/services/drivers/vehicle-lists';
import { VehiclePart } from '@core/services/drivers/vehicle-editor.service';
import { FormCheck } from '@shared/field-warning/field-warning';
import { SwitchRowComponent } from '../switch-row/switch-row.component';
import { FormParts } from '../vehicle-form-frame/form-parts';
import { VehicleFormPage } from '../vehicle-form-frame/vehicle-form-page';

/**
 * Must have an entry for each name in VEHICLE_SIDES, as the sides below look up their words here.
 */
const sideWords = {
  front: { name: 'front', warning: 'Please add photo front.' },
  back: { name: 'back', warning: 'Please add photo back.' },
  side: { name: 'side', warning: 'Please add photo side.' },
  interior: { name: 'interior', warning: 'Please add photo Interior.' },
  licensePlate: { name: 'license plate', warning: 'Please add photo License Plate.' },
};

@Component({
  selector: 'driver-v-e-vehicle-info',
  templateUrl: './driver-v-e-vehicle-info.component.html',
  styleUrl: '../vehicle-form-frame/details.scss',
  host: { class: 'scenery' },
  imports: [FormParts, SwitchRowComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class DriverVEVehicleInfoComponent extends VehicleFormPage {
  readonly titlePage = 'Vehicle info';
  protected readonly tons = tons;
  /**
   * The path serves both the photo slot and the check of that side, so a warning lands at the
   * photo it is about.
   */
  protected readonly sides = VEHICLE_SIDES.map((side) => {
    const path = `vehicleImagesArray.${side}`;
    return { path, photo: this.photo(path), ...sideWords[side] };
  });
  /**
   * A different picture from the license plate side above: this one belongs to the plate's number
   * and expiry date, and is checked separately.
   */
  protected readonly plate = this.photo('licensePlate.imagePath');

  protected get selectedVehicleModel(): VehicleModel | undefined {
    return this.editor.findModel(this.form.value.modelId);
  }

  /**
   * NOT_LISTED is a value of the form's own that stands beside real ids; part turns it into null.
   */
  protected get isNotListed(): boolean {
    return this.form.value.modelId === NOT_LISTED;
  }

  protected get vehicleImagesTitle(): string {
    return `Upload images of your vehicle ${this.form.value.hasTrailer ? 'and trailer ' : ''}(required)`;
  }

  /** "Not listed" starts from the measures of the model that was chosen before it. */
  protected onDoneVehicleModel(): void {
    // When no model is found the group is left untouched, which is how the measures of the earlier
    // choice survive.
    const model = this.selectedVehicleModel;
    if (model) this.form.controls.vehicleModel.patchValue(measuresOf(model));
  }

  protected checks(): FormCheck[] {
    // These seven are asked only when no model is found, since a listed one is described already.
    const description = [
      this.check('vehicleModel.vehicleTypeId', 'Please enter Vehicle Type.'),
      this.check('vehicleModel.brandId', 'Please enter Brand.'),
      this.check('vehicleModel.name', 'Please enter Model Name.'),
      this.check('vehicleModel.maxWeight', 'Please enter Max weight.'),
      this.check('vehicleModel.length', 'Please enter Bed length.'),
      this.check('vehicleModel.width', 'Please enter Bed width.'),
      this.check('vehicleModel.height', 'Please enter Bed height.'),
    ];
    // Only null fails the first check. "Not listed" passes it as a choice. The order follows the
    // form from the model down to the plate.
    return [
      { at: 'modelId', fails: this.form.value.modelId === null, text: 'Please enter vehicle model.' },
      ...(this.selectedVehicleModel ? [] : description),
      ...this.sides.map(({ path, warning }) => this.check(path, warning)),
      this.check('licensePlate.number', 'Please enter License Plate No.'),
      this.check('licensePlate.expiryDate', 'Please enter Expiration Date.'),
      this.check('licensePlate.imagePath', 'Please add photo license plate.'),
    ];
  }

  protected part(all: VehicleValues): VehiclePart {
    const { modelId, hasRacks, hasTrailerHitch, vehicleModel, vehicleImagesArray, licensePlate } = all;
    // The three bed measures go out under capacity names, so they are taken out of the group
    // before the rest is spread into the request.
    const { length, width, height, ...described } = vehicleModel;
    const id = this.isNotListed ? null : modelId;
    // The photos go out as a plain list in the order of VEHICLE_SIDES, so the place in the list is
    // all that tells which side a photo shows. The plate's expiry date must be filled in, as
    // checks demands.
    const body = {
      hasRacks,
      hasTrailerHitch,
      vehicleImages: VEHICLE_SIDES.map((side) => vehicleImagesArray[side]),
      licensePlateNumber: licensePlate.number,
      licensePlateExpiryDate: dayText(licensePlate.expiryDate!),
      licensePlateNumberImage: licensePlate.imagePath,
      vehicleModelId: id,
      vehicleModel: { id, ...described, capacityLength: length, capacityWidth: width, capacityHeight: height },
    };
    // The values keep modelId as chosen, with "not listed" still in it, while the request carries
    // null in its place.
    return {
      values: { modelId, hasRacks, hasTrailerHitch, vehicleModel, vehicleImagesArray, licensePlate },
      mark: 'isAcceptVehiInfo',
      create: () => this.driverService.setDriverVehiclesInfo(body),
      update: (uuid) => this.driverService.updateDriverVehiclesInfo(body, uuid),
    };
  }
}
