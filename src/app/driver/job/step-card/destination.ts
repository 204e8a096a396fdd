import type { Address, Job } from '@core/models';
import { jobKind } from '@shared/job/job-kind';

export interface Destination {
  title: string;
  address: Address | null;
}

export function dropOff(job: Job): Destination {
  return {
    title: jobKind(job).isDelivery ? 'Drop-off location' : 'Drop-off Way Station',
    address: job.endpointAddress,
  };
}

/** Where the driver is driving to at this step; nothing at the steps that are no drive. */
export function destinationOf(job: Job, stepName: string): Destination | undefined {
  if (stepName === 'driverStartedJob') return { title: 'Pick-up location', address: job.startpointAddress };
  return stepName === 'driverInTransit' ? dropOff(job) : undefined;
}
