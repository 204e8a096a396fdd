/*
 * Decides whether the hub may let the driver go on. One function turns the editor's marks into
 * checks that each name the entry to point at. The other looks past the marks at the shared form
 * and returns a single sentence, or undefined when nothing is wrong. The hub asks for the second
 * only once the first has found nothing.
 */
import type { VehicleEditorService } from '@core/services/drivers/vehicle-editor.service';
import { validateDates } from '@core/services/drivers/vehicle-form';
import type { FormCheck } from '@shared/field-warning/field-warning';

/**
 * Each key must name a control of the shared form, since the lookup asserts that it exists. The
 * order counts too: with both the license plate and the insurance invalid, the driver is told of
 * the license plate.
 */
const controlTexts = {
  registrationName: 'The registration name information is incomplete.',
  registrationVin: 'The registration vin information is incomplete.',
  registrationStateId: 'The registration state information is incomplete.',
  registrationExpiryDate: 'The registration expiry Date information is incomplete.',
  registrationImage: 'The registration sticker photo information is incomplete.',
  licensePlate: 'The license plate information is incomplete.',
  insurance: 'The insurance information is incomplete.',
};

export function entryChecks(editor: VehicleEditorService, needsScreening: boolean): FormCheck[] {
  // With needsScreening false the first check can't fail, so a missing background check holds up
  // only the hub of type 'load'.
  return [
    {
      at: 'backgroundCheck',
      fails: needsScreening && !editor.isAcceptBackgroundCheck,
      text: 'The background check is incomplete.',
    },
    { at: 'registration.info', fails: !editor.isAcceptRegInfo, text: 'The registration information is incomplete.' },
    { at: 'vehicle.info', fails: !editor.isAcceptVehiInfo, text: 'The vehicle information is incomplete.' },
    { at: 'insurance', fails: !editor.isAcceptInsurance, text: 'The insurance information is incomplete.' },
    { at: 'shipping-address', fails: !editor.isAcceptShippingAddress, text: 'The mailing information is incomplete.' },
  ];
}

/** What is wrong behind green marks, as a day that has run out since they were set. */
export function formComplaint(editor: VehicleEditorService): string | undefined {
  const { form } = editor;
  // Must run before validity is read below, so that the search sees the outcome for the dates as
  // well.
  validateDates(form);
  const invalid = Object.entries(controlTexts).find(([name]) => form.get(name)!.invalid);
  if (invalid) return invalid[1];
  if (!editor.validSelectedVehicleModel()) return 'The vehicle model information is incorrect.';
  const photos = form.controls.vehicleImagesArray;
  if (photos.valid) return undefined;
  // Three photos out of five give the sentence about the number; no photo at all gives the other
  // one.
  return Object.values(photos.value).some(Boolean)
    ? 'Number of vehicle images must be 5.'
    : 'The vehicle images information is incorrect.';
}
