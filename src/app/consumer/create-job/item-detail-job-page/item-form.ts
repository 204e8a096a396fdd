/*
 * Builds the form of an item editor and decides which of its fields show. itemForm starts from a
 * blank record of the kind, lays the stored item over it, picks a layout from the result and then
 * makes a control of each value. Controls that the layout doesn't show stay in the form, so their
 * values still travel with the saved record. The order matters, as layoutOf reads a typeItem that
 * may just have been reset.
 */
import { FormControl, FormRecord, ValidationErrors, ValidatorFn, Validators } from '@angular/forms';
import { idOf, type ItemEditorKind, type ItemFormRecord, type JobWasteBag } from '@core/models';
import { goodsOfType } from '@core/models/job-goods';
import { isIncomplete } from '@shared/job/item-list/item-records';

/** What each layout shows, from top to bottom, by the names of the controls. Only what shows is checked. */
export const layouts = {
  formItem: ['item_image', 'name', 'quantity', 'weight', 'length', 'width', 'height', 'isFragile'],
  formItemOther: ['item_image', 'name', 'quantity', 'weight', 'length', 'width', 'height', 'typeMaterial'],
  formNewSmallItem: ['packageType', 'item_image', 'name', 'quantity', 'isFragile'],
  shortFormItem: ['item_image', 'name', 'quantity', 'weight', 'length', 'width', 'height'],
  formItemNewAuto: ['name', 'sku', 'quantity', 'weight', 'length', 'width', 'height', 'isFragile'],
  formItemBag: ['quantity', 'weight', 'typeMaterial'],
} as const;

export type Layout = keyof typeof layouts;

export interface ItemForm {
  layout: Layout;
  /** Its value is the item's record. */
  form: FormRecord<FormControl>;
}

/**
 * Null, a value that is no array and an empty array all fail with the same error as a missing
 * value; [3] passes.
 */
export function validateNonEmptyList({ value }: { value: unknown }): ValidationErrors | null {
  return Array.isArray(value) && value.length ? null : { required: true };
}

/**
 * min lets an empty value pass, so required has to stand beside it; together they refuse null, 0
 * and 0.5.
 */
const atLeastOne = [Validators.required, Validators.min(1)];
const validators: Partial<Record<string, ValidatorFn | ValidatorFn[]>> = {
  item_image: Validators.required,
  // Blanks alone would make a row without a name.
  name: [Validators.required, Validators.pattern(/\S/)],
  sku: Validators.required,
  quantity: atLeastOne,
  weight: atLeastOne,
  length: atLeastOne,
  width: atLeastOne,
  height: atLeastOne,
  typeMaterial: validateNonEmptyList,
};

const unmeasured = { weight: null, length: null, width: null, height: null };
const unpacked = { packageType: null, packageTypeId: null };

/** The form for an item of the list, or for a new one. `jobType` is the job type's `idValue`. */
export function itemForm(
  kind: ItemEditorKind,
  jobType: string | null,
  item: ItemFormRecord | null,
  bag: JobWasteBag | null,
): ItemForm {
  const values = blankRecord(kind, bag);
  // Keys that the blank record lacks are dropped, and null doesn't replace a default: a stored
  // quantity of null stays 1.
  for (const [key, value] of Object.entries(item ?? {})) {
    // The driver's entries have a `type` of their own.
    if (key in values && key !== 'type') Object.assign(values, { [key]: value ?? values[key as keyof ItemFormRecord] });
  }

  const isAsNew = !item || isIncomplete(item, jobType);
  // An incomplete item loses its measures, so that they have to be entered. Resetting typeItem
  // must come before layoutOf, or an 'auto' item would keep the layout for complete ones.
  if (item && isAsNew) Object.assign(values, unmeasured, kind === 'new' && { typeItem: 'custom' });
  const layout = layoutOf(kind, jobType, values);
  const isParcel = layout === 'formNewSmallItem';
  if (kind === 'new' || kind === 'used') Object.assign(values, { isParcel }, packageOf(values, jobType));
  // A parcel's form shows neither sizes nor weight, so they are filled in here. With a package
  // type known, the weight is left for the editor to set from that type.
  if (isParcel) Object.assign(values, { length: 1, width: 1, height: 1 }, !values.packageTypeId && { weight: 1 });

  const controls = Object.entries(values).map(([key, value]) => [key, new FormControl(value, validators[key])]);
  const form = new FormRecord<FormControl>(Object.fromEntries(controls));
  // The photo is optional for a parcel and for a complete new item. Clearing the validators
  // doesn't recompute the validity, so without the update the control would stay invalid.
  if (isParcel || (kind === 'new' && !isAsNew)) {
    form.controls['item_image'].clearValidators();
    form.controls['item_image'].updateValueAndValidity();
  }
  return { layout, form };
}

function blankRecord(kind: ItemEditorKind, bag: JobWasteBag | null): ItemFormRecord {
  const counted = { id: null, quantity: 1, ...unmeasured };
  const described = { ...counted, item_image: '', item_image_base64: '', busyOldLoadImg: false, name: '' };
  const goods = { ...described, isFragile: false, ...unpacked };
  // Without a bag the sizes are 1 and typeBag is null. These defaults replace undefined only, so a
  // null in the bag stays null.
  const { id: typeBag = null, length = 1, width = 1, height = 1 } = bag ?? {};
  // The records are built anew at each call, which lets itemForm write into the one it gets.
  const records: Record<ItemEditorKind, ItemFormRecord> = {
    new: { ...goods, sku: '', typeItem: 'custom' },
    used: goods,
    debris: { ...counted, length, width, height, typeMaterial: [], type: 'bag', typeBag },
    debris_other: { ...described, typeMaterial: [], type: 'other' },
    donation: described,
  };
  return records[kind];
}

function layoutOf(kind: ItemEditorKind, jobType: string | null, { typeItem }: ItemFormRecord): Layout {
  if (kind === 'debris') return 'formItemBag';
  if (kind === 'debris_other') return 'formItemOther';
  if (kind === 'donation') return 'shortFormItem';
  if (typeItem === 'auto') return 'formItemNewAuto';
  return goodsOfType(jobType).size === 'small' ? 'formNewSmallItem' : 'formItem';
}

/** Only the items of small jobs have a package type; a stored one may name it by a bare id. */
function packageOf({ packageType, packageTypeId }: ItemFormRecord, jobType: string | null) {
  if (goodsOfType(jobType).size !== 'small') return unpacked;
  // A bare id of 7 gives no packageType but still a packageTypeId, by which the editor can look up
  // the details.
  return {
    packageType: typeof packageType === 'object' ? packageType : null,
    packageTypeId: packageType ? idOf(packageType) : packageTypeId,
  };
}
