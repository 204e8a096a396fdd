import { format, parse } from 'date-fns';
import type { JobTypeOption } from '../../environment/environment-tables';
import {
  numberOrNull,
  utcText,
  type Address,
  type EstimatePoint,
  type EstimateRequest,
  type ItemFormRecord,
} from '../../models';
import { goodsOfType } from '../../models/job-goods';
import { jobDayPattern } from './job-form';
import type { JobService } from './job.service';

type JobInCreation = Pick<
  JobService,
  'selectJobForm' | 'selectItemsFormNew' | 'selectItemsFormUsed' | 'selectItemsFormDebris'
>;

/** The chosen day at the local time of day of the window's start. */
export function scheduledStart(dateTime: string, timeStart: Date | ''): Date {
  return parse(`${dateTime} ${format(timeStart, 'HH:mm:ss')}`, `${jobDayPattern} HH:mm:ss`, new Date());
}

/** What the price of the job being created depends on. */
export function estimateRequest(job: JobInCreation, jobTypes: readonly JobTypeOption[]): EstimateRequest {
  const form = job.selectJobForm.getRawValue();
  const type = jobTypes.find(({ idValue }) => idValue === form.type)!;
  const jobContentItems = estimateItems(job, type.idValue);
  return {
    startpoint: point(form.addressesForm!),
    ...(type.value_type === 'delivery' && { endpoint: point(form.addressesTo!) }),
    stateId: form.addressesForm!.stateId ?? null,
    is2HoursRange: form.isLongTime ? 1 : 0,
    scheduledTime: utcText(scheduledStart(form.dateTime, form.timeStart)),
    ...(jobContentItems && { jobContentItems }),
    type: type.value_type,
    subtype: type.value,
    ...(form.coupon && { coupon: form.coupon }),
  };
}

/** The request as the back end reads it: points as text, and for a disposal only the zip code beside the start. */
export function estimateBody({ startpoint, endpoint, ...rest }: EstimateRequest): object {
  const text = ({ lat, lng }: EstimatePoint) => `${lat},${lng}`;
  return {
    startpoint: text(startpoint),
    ...(endpoint ? { endpoint: text(endpoint) } : { startpointZipcode: startpoint.zipcode }),
    ...rest,
  };
}

function point(address: Address): EstimatePoint {
  return { lat: address.latitude, lng: address.longitude, zipcode: address.zipcode ?? '' };
}

function estimateItems(job: JobInCreation, idValue: string): object[] | undefined {
  switch (goodsOfType(idValue).kind) {
    case 'new':
      return job.selectItemsFormNew.map(measures);
    case 'used':
      return job.selectItemsFormUsed.map(measures);
    case 'debris':
      return job.selectItemsFormDebris.map(debris);
    default:
      return undefined;
  }
}

/** The figures of an item; the back end takes null for what is empty or 0. */
export function measures({ weight, quantity, length, width, height }: ItemFormRecord): object {
  return {
    weight: numberOrNull(weight),
    quantity: numberOrNull(quantity),
    length: numberOrNull(length),
    width: numberOrNull(width),
    height: numberOrNull(height),
  };
}

function debris({ type, typeBag, typeMaterial, quantity, weight, length, width, height }: ItemFormRecord): object {
  const isBag = type === 'bag' && typeof typeBag === 'number' && typeBag >= 0;
  return { quantity, weight, wasteBagId: isBag ? typeBag : null, wasteMaterials: typeMaterial, length, width, height };
}
