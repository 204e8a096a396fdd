import { FormControl, FormGroup, Validators } from '@angular/forms';
import type { Address, Coupon, PriceEstimate } from '../../models';

/** Written as text in this form, for instance "Mon, Jan 1st, 2024". */
export const jobDayPattern = 'EEE, MMM do, yyyy';

function control<T>(value: T): FormControl<T> {
  return new FormControl(value, { nonNullable: true });
}

function required<T>(value: T): FormControl<T> {
  return new FormControl(value, { nonNullable: true, validators: Validators.required });
}

/** The form that the steps of job creation fill together. */
export function createJobForm() {
  return new FormGroup({
    /** The job type's `idValue`. */
    type: control<string | null>(null),
    /** The day, written with `jobDayPattern`. */
    dateTime: required(''),
    timeStart: required<Date | ''>(''),
    timeEnd: required<Date | ''>(''),
    /** The start is the one on offer, which goes on with the clock. */
    hasDefaultStart: control(false),
    addressesTo: required<Address | null>(null),
    addressesForm: required<Address | null>(null),
    notHazardousMaterials: control(false),
    /** The expedited window of two hours. */
    isLongTime: control(false),
    estimatedJobValue: control<number | string | null>(0),
    receiptImagePath: control<string | null>(''),
    receiptImageBase64: control<string | null>(''),
    receiptTypeId: control<number | null>(null),
    OCRResults: control<string | null>(null),
    /** A store's uuid, or "other" with the store's name in `storeManagementCustom`. */
    storeManagementUuid: control<string | null>(null),
    storeManagementCustom: control<string | null>(null),
    priceEstimate: control<PriceEstimate | null>(null),
    description: control<string | null>(null),
    /** The note for the driver; null until the customer types. */
    scheduledTimeNotes: control<string | null>(null),
    coupon: control<string | null>(null),
    couponObj: control<Coupon | null>(null),
    promotionReceiptUrl: control<string | null>(null),
    promotionBarcodeUrl: control<string | null>(null),
    contactless: control(false),
    contactlessReasons: control<string[]>([]),
  });
}

export type JobForm = ReturnType<typeof createJobForm>;
