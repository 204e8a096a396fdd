import { FormControl, FormGroup, Validators } from '@angular/forms';
import { futureDateValidator } from '../../models/future-date-validator';
import type { VehicleModel } from './vehicle-lists';

/** In the order in which the back end keeps the vehicle's photos. */
export const VEHICLE_SIDES = ['front', 'back', 'side', 'interior', 'licensePlate'] as const;

/** What is typed stays text; what comes from a record stays a number. */
type Measure = string | number;

const optional = <T>(value: T) => new FormControl<T>(value, { nonNullable: true });
const required = <T>(value: T) => new FormControl<T>(value, { nonNullable: true, validators: Validators.required });
const expiry = (name: string) => new FormControl<Date | null>(null, [Validators.required, futureDateValidator(name)]);

/** All that the driver tells about the vehicle. A photo is held as its path on the media servers. */
export function newVehicleForm() {
  return new FormGroup({
    modelId: optional<number | null>(null),
    hasRacks: optional(false),
    hasTrailer: optional(false),
    hasTrailerHitch: optional(false),
    trailerId: optional<number | null>(null),
    registrationName: required(''),
    registrationVin: required(''),
    registrationStateId: required<number | null>(null),
    registrationExpiryDate: expiry('registrationExpiryDate'),
    registrationImage: required(''),
    vehicleModel: new FormGroup({
      vehicleTypeId: required<number | null>(null),
      brandId: required<number | null>(null),
      name: required(''),
      maxWeight: required<Measure>(''),
      length: required<Measure>(''),
      width: required<Measure>(''),
      height: required<Measure>(''),
    }),
    licensePlate: new FormGroup({
      number: required(''),
      expiryDate: expiry('expiryDate'),
      imagePath: required(''),
    }),
    insurance: new FormGroup({
      provider: required(''),
      number: required(''),
      expiryDate: expiry('expiryDate'),
      cardImagePath: required(''),
    }),
    vehicleImagesArray: new FormGroup({
      front: required(''),
      back: required(''),
      side: required(''),
      interior: required(''),
      licensePlate: required(''),
    }),
  });
}

export type VehicleForm = ReturnType<typeof newVehicleForm>;
export type VehicleValues = ReturnType<VehicleForm['getRawValue']>;

/** A day runs out without any change of its control. */
export function validateDates({ controls }: VehicleForm): void {
  controls.registrationExpiryDate.updateValueAndValidity();
  controls.licensePlate.controls.expiryDate.updateValueAndValidity();
  controls.insurance.controls.expiryDate.updateValueAndValidity();
}

/** What a model gives to the group `vehicleModel`, but for brand and name. */
export function measuresOf(model: VehicleModel): Partial<VehicleValues['vehicleModel']> {
  return {
    vehicleTypeId: Number(model.vehicleTypeId),
    maxWeight: model.maxWeight ?? '',
    length: model.capacityLength ?? '',
    width: model.capacityWidth ?? '',
    height: model.capacityHeight ?? '',
  };
}
