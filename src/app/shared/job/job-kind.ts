import type { Job } from '@core/models';

export interface JobKind {
  isNew: boolean;
  isUsed: boolean;
  isWaste: boolean;
  isDelivery: boolean;
  isDisposal: boolean;
  /** The kit's class, which colours `.kind`; yellow needs none. */
  kitClass: 'new' | 'waste' | '';
}

/** By the job's own subtype, as screens tell it; the getters of `Job` read that of `jobData`. */
export function jobKind(job?: Pick<Job, 'type' | 'subtype'> | null): JobKind {
  const isOneOf = (...subtypes: string[]) => subtypes.includes(job?.subtype ?? '');
  const isNew = isOneOf('retail', 'retail_small');
  const isWaste = isOneOf('waste', 'donation');
  return {
    isNew,
    isUsed: isOneOf('as_is', 'used_small'),
    isWaste,
    isDelivery: job?.type?.value === 'delivery',
    isDisposal: job?.type?.value === 'disposal',
    kitClass: isNew ? 'new' : isWaste ? 'waste' : '',
  };
}
