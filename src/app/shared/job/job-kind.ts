import type { Job } from '@core/models';
import { goodsOfSubtype } from '@core/models/job-goods';

export interface JobKind {
  isNew: boolean;
  isUsed: boolean;
  isDebris: boolean;
  /** Debris or a donation. */
  isWaste: boolean;
  isDelivery: boolean;
  isDisposal: boolean;
  /** The kit's class, which colours `.kind`; yellow needs none. */
  kitClass: 'new' | 'waste' | '';
}

/** By the job's own subtype, as screens tell it; the getters of `Job` read that of `jobData`. */
export function jobKind(job?: Pick<Job, 'type' | 'subtype'> | null): JobKind {
  const { kind, isWaste = false } = goodsOfSubtype(job?.subtype);
  const isNew = kind === 'new';
  return {
    isNew,
    isUsed: kind === 'used',
    isDebris: kind === 'debris',
    isWaste,
    isDelivery: job?.type?.value === 'delivery',
    isDisposal: job?.type?.value === 'disposal',
    kitClass: isNew ? 'new' : isWaste ? 'waste' : '',
  };
}
