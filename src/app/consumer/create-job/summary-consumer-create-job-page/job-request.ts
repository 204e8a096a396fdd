/*
 * Turns the draft kept in JobService into the JSON body for a new or an edited job. jobRequest
 * reads the form, builds the keys common to both shapes and adds those of a delivery or of a
 * disposal. The type's value_type decides on the shape, while its idValue decides on the item list
 * and on whether purchase details count. The form must hold addressesForm, and addressesTo as well
 * for a delivery, since both are read without a check for null.
 */
import type { JobTypeOption } from '@core/environment/environment-tables';
import { type Address, type ItemFormRecord, type Json, numberOrNull, type User, utcText } from '@core/models';
import { goodsOfType } from '@core/models/job-goods';
import { createJobForm, type JobForm } from '@core/services/jobs/job-form';
import type { JobService } from '@core/services/jobs/job.service';
import { measures, scheduledStart } from '@core/services/jobs/price-estimate';

type FormValues = ReturnType<JobForm['getRawValue']>;

export type JobDraft = Pick<
  JobService,
  | 'selectEditJob'
  | 'selectJobForm'
  | 'selectItemsFormNew'
  | 'selectItemsFormUsed'
  | 'selectItemsFormDebris'
  | 'selectItemsFormDonation'
>;

interface Posting {
  type: JobTypeOption;
  user: User;
  notes: string;
  /** Counts for disposals only. */
  bagCount: number;
}

/** The body of the calls that create and update a job. */
export function jobRequest(draft: JobDraft, { type, user, notes, bagCount }: Posting): Json {
  const form = draft.selectJobForm.getRawValue();
  // The form keeps receipt, store, value and description when the customer turns to another type.
  const purchase = goodsOfType(type.idValue).kind === 'new' ? form : createJobForm().getRawValue();
  const isDelivery = type.value_type === 'delivery';
  const scheduledTime = utcText(scheduledStart(form.dateTime, form.timeStart));
  // The customer is the contact at both ends of a delivery; a disposal names a contact for the
  // startpoint only.
  const contact = { name: user.displayName, phone: user.phone, email: user.email };
  // Receipt and barcode count as a pair: with either path missing, null is sent instead of a
  // half-filled array.
  const promotion = [form.promotionReceiptUrl, form.promotionBarcodeUrl];

  const common = {
    uuid: draft.selectEditJob?.uuid ?? null,
    type: type.value_type,
    subtype: type.value,
    description: purchase.description,
    contactless: form.contactless,
    contactlessReasons: form.contactlessReasons,
    consumerUuid: user.uuid,
    scheduledTime,
    scheduledTimeNotes: notes,
    mediaItemPaths: [],
    isHazardous: true,
    is2HoursRange: Boolean(form.isLongTime),
    stateId: form.addressesForm!.stateId,
    jobData: { contacts: { startpoint: contact, ...(isDelivery && { endpoint: contact }) } },
    promotionReceiptAndBarcode: promotion.every(Boolean) ? promotion : null,
    coupon: form.coupon,
    addons: { expeditedService: false, laborFee: false, trailerRequired: false },
    ...addressKeys('startpoint', form.addressesForm!, user),
  };
  const jobContentItems = items(draft, type.idValue);
  return isDelivery
    ? {
        ...common,
        consumerRoleInJob: 'receiver',
        jobContentItems,
        ...purchaseKeys(purchase),
        consumerEndpointTimePreference: scheduledTime,
        ...addressKeys('endpoint', form.addressesTo!, user),
      }
    : {
        ...common,
        jobContentItems,
        consumerStartpointTimePreference: scheduledTime,
        disposalMaterialTypeId: 1,
        bagCount,
        endpointUuid: form.priceEstimate?.waystation?.uuid,
      };
}

/**
 * If the user has saved address 1, that address gives { startpointAddressId: 1 }, while an unsaved
 * address 2 is written out under startpointAddress. The test for a truthy id keeps two addresses
 * without one from counting as the same.
 */
function addressKeys(end: 'startpoint' | 'endpoint', address: Address, user: User): Json {
  const isSaved = user.addresses.some(({ id }) => id && id === address.id);
  return isSaved ? { [`${end}AddressId`]: address.id } : { [`${end}Address`]: address.toRequestData() };
}

function purchaseKeys(form: FormValues): Json {
  // Number(null) would be 0, so a missing value becomes NaN first and is sent as null. '250'
  // becomes 250, and text that is no number also ends as null.
  const value = Number(form.estimatedJobValue ?? NaN);
  // 'other' is no uuid but marks a store outside the list: the uuid goes out as null and the
  // custom store is added, a key that listed stores do not get.
  const isOtherStore = form.storeManagementUuid === 'other';
  return {
    estimatedJobValue: Number.isNaN(value) ? null : value,
    receiptImagePath: form.receiptImagePath ?? '',
    receiptTypeId: form.receiptTypeId,
    storeManagementUuid: isOtherStore ? null : form.storeManagementUuid,
    ...(isOtherStore && { storeManagementCustom: form.storeManagementCustom }),
  };
}

function items(draft: JobDraft, jobType: string): Json[] {
  const { kind } = goodsOfType(jobType);
  if (kind === 'new') return draft.selectItemsFormNew.map(newItem);
  if (kind === 'debris') return draft.selectItemsFormDebris.map(debrisItem);
  if (kind === 'donation') return draft.selectItemsFormDonation.map(donatedItem);
  // Any kind not named above ends up here, so a further kind with its own list needs a line before
  // this one.
  return draft.selectItemsFormUsed.map(usedItem);
}

function newItem(item: ItemFormRecord): Json {
  const { name, isFragile, sku, item_image, id } = item;
  return { name, ...measures(item), packageTypeId: numberOrNull(item.packageTypeId), isFragile, sku, item_image, id };
}

function usedItem(item: ItemFormRecord): Json {
  const { item_image, isFragile, name, id } = item;
  return { ...measures(item), packageTypeId: numberOrNull(item.packageTypeId), item_image, isFragile, name, id };
}

function debrisItem(item: ItemFormRecord): Json {
  const { name, quantity, weight, length, width, height, item_image, typeBag, typeMaterial, id } = item;
  // Taken as they stand in the record, whereas the other item writers use measures: a quantity of
  // '12' stays text here and becomes the number 12 there.
  const held = { quantity, weight, length, width, height };
  if (item.type !== 'bag') return { name, ...held, item_image, wasteMaterials: typeMaterial, id };
  // Compared with 0 instead of tested for truth, so that a bag with id 0 is kept. A missing,
  // textual or negative typeBag gives null.
  const wasteBag = typeof typeBag === 'number' && typeBag >= 0 ? typeBag : null;
  return { name: '', ...held, isFragile: false, item_image: null, wasteBag, wasteMaterials: typeMaterial, id };
}

function donatedItem(item: ItemFormRecord): Json {
  return { ...measures(item), item_image: item.item_image, name: item.name, id: item.id };
}
