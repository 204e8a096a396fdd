/*
 * Lets the driver choose a trailer, which is optional, and shows the one selected. The form holds
 * only its id; the trailer itself is looked up in the editor's list each time it is read.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { VehicleValues } from '@core/services/drivers/vehicle-form';
import { isSameId, tons, VehicleTrailer } from '@core/services/drivers/vehicle-lists';
import { VehiclePart } from '@core/services/drivers/vehicle-editor.service';
import { FormCheck } from '@shared/field-warning/field-warning';
import { FormParts } from '../vehicle-form-frame/form-parts';
import { VehicleFormPage } from '../vehicle-form-frame/vehicle-form-page';

@Component({
  selector: 'driver-v-e-trailer',
  templateUrl: './driver-v-e-trailer.component.html',
  styleUrl: '../vehicle-form-frame/details.scss',
  host: { class: 'scenery' },
  imports: [FormParts],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class DriverVETrailerComponent extends VehicleFormPage {
  readonly titlePage = 'Trailers';
  protected readonly tons = tons;

  protected get selectedTrailer(): VehicleTrailer | undefined {
    // Undefined when nothing is chosen or the id is not in the list.
    return this.editor.vehicleTrailers.find(({ id }) => isSameId(id, this.form.value.trailerId));
  }

  protected checks(): FormCheck[] {
    // A form without a trailer is complete too, so nothing can fail here.
    return [];
  }

  /**
   * With null in the form and a stored trailer 7, creating sends null but updating sends 7. An
   * update sends null only when neither has an id. Unlike the other vehicle forms, this one
   * returns no mark.
   */
  protected part({ trailerId }: VehicleValues): VehiclePart {
    return {
      values: { trailerId },
      create: () => this.driverService.setDriverVehiclesTrailerInfo({ trailerId }),
      // Null would delete a trailer that has reached the profile since this form was filled.
      update: (uuid) =>
        this.driverService.updateDriverVehiclesTrailerInfo(
          { trailerId: trailerId ?? this.editor.storedTrailer?.['id'] ?? null },
          uuid,
        ),
    };
  }
}
