/*
 * Holds the typed details of an address in a form and moves them both ways: fillDetails loads an
 * address into it, writeDetails stores the form in an address. Suite and apartment share one text
 * field, and the two flags say which of them it is.
 */
import { FormControl, FormGroup } from '@angular/forms';
import { type Address, elevatorOptions } from '@core/models/address';

const optional = <T = string>() => new FormControl<T | null>(null);
/**
 * Non-nullable, so a reset without a value returns to the given default and not to null.
 */
const flag = (value = false) => new FormControl(value, { nonNullable: true });

export function detailsForm() {
  return new FormGroup({
    buildingBlock: optional(),
    gateCode: optional(),
    floor: optional<string | number>(),
    checkSuite: flag(),
    checkApartment: flag(),
    apartmentSuiteValue: optional(),
    apartmentSuiteEditable: flag(),
    elevator: optional<number>(),
    elevatorText: optional(),
    flightOfStairs: optional<string | number>(),
    managementName: optional(),
    managementPhone: optional<string | number>(),
    billingAddress: flag(),
    saveAddress: flag(true),
  });
}

export type DetailsForm = ReturnType<typeof detailsForm>;

/** Writes nothing back, and leaves "Save address" as the user has set it. */
export function fillDetails(form: DetailsForm, address?: Address): void {
  // Suite wins if an address has both, so at most one of the two flags is set.
  const flat = address?.suite || address?.apartment;
  // Fields that are undefined here, as all the optional ones are without an address, are reset to
  // null. Nothing of the former address remains.
  form.reset(
    {
      buildingBlock: address?.buildingBlock,
      gateCode: address?.gateCode,
      floor: address?.floor,
      checkSuite: !!address?.suite,
      checkApartment: !!flat && !address?.suite,
      apartmentSuiteValue: flat,
      apartmentSuiteEditable: !!flat,
      elevator: address?.elevator,
      elevatorText: elevatorOptions.find(({ value }) => value === address?.elevator)?.text,
      flightOfStairs: address?.flightOfStairs,
      managementName: address?.managementName,
      managementPhone: address?.managementPhone,
      billingAddress: !!address?.billingAddress,
      saveAddress: form.controls.saveAddress.value,
    },
    { emitEvent: false },
  );
}

/**
 * Changes the given address in place. Empty text becomes null, so a cleared field and an untouched
 * one are stored alike.
 */
export function writeDetails(form: DetailsForm, address: Address): void {
  const details = form.getRawValue();
  const flat = details.apartmentSuiteValue || null;
  const phone = String(details.managementPhone ?? '');
  address.buildingBlock = details.buildingBlock || null;
  address.gateCode = details.gateCode || null;
  address.floor = details.floor || null;
  address.apartment = details.checkApartment ? flat : null;
  // A text with neither flag set ends up as the suite. To store neither, the text itself has to be
  // empty.
  address.suite = details.checkApartment ? null : flat;
  // Zero is a real choice here, so only null and undefined become null.
  address.elevator = details.elevator ?? null;
  address.flightOfStairs = details.flightOfStairs || null;
  address.managementName = details.managementName || null;
  // Fewer than ten characters count as no number: 602555014 has nine and is stored as an empty
  // text. Of a longer entry the first ten are kept.
  address.managementPhone = phone.length < 10 ? '' : phone.slice(0, 10);
  address.billingAddress = details.billingAddress;
}
