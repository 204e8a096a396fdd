/*
 * Turns a job's status and its newest progress step into one line of text. The status decides
 * first: canceled and expired jobs get a fixed text, while assigned, live and completed ones are
 * described by their step. Any other status, or none, gives an empty string; null means that there
 * is no step, or none with a text.
 */
import type { Job } from './job';

type Texts = Record<'delivery' | 'disposal' | 'other', string>;

const endings: Partial<Record<string, Texts>> = {
  driverInTransit: {
    delivery: 'The driver is en route to the drop-off location',
    disposal: 'The driver is en route to a Way Station',
    other: 'The driver is en route to an endpoint',
  },
  itemsReceiptConfirmed: {
    delivery: 'Items received',
    disposal: 'Debris accepted by the Way Station',
    other: 'Items received at the endpoint',
  },
  driverArrivedAtEndpoint: {
    delivery: 'The driver has arrived at the drop-off location',
    disposal: 'The driver has arrived at a Way Station',
    other: 'Driver has arrived at the endpoint',
  },
};

/** Says in one line how far a job has come. */
export function lastUpdateSummary(job: Job): string | null {
  switch (job.status?.name) {
    case 'canceled':
      return 'Job Canceled';
    case 'expired':
      return 'Job Expired';
    case 'assigned':
    case 'live':
    case 'completed':
      // Relies on jobEvents being sorted newest first: find then gives the latest event of type
      // 'normal' and passes over newer events of other types.
      return stepSummary(job, job.jobEvents.find((event) => event.type === 'normal')?.name);
    default:
      return '';
  }
}

function stepSummary(job: Job, step: string | undefined): string | null {
  const driver = job.driver?.displayName ?? '';
  const kind = job.type?.value;
  switch (step) {
    case 'driverAssigned':
      return `Job assigned to driver ${driver}`;
    case 'driverStartedJob':
      return 'The driver is en route to the pick-up location';
    case 'driverArrivedAtStartpoint':
      return `Driver ${driver} has arrived at the pick-up location`;
    case 'driverItemsCollected':
      // A job without a type reads as debris too.
      return `Driver has collected the ${kind === 'delivery' ? 'items' : 'debris'} from pick-up location`;
    case 'driverInTransit':
    case 'itemsReceiptConfirmed':
    case 'driverArrivedAtEndpoint':
      // A job without a type takes the 'other' text; a type value that is no key of the texts
      // gives null.
      return endings[step]?.[kind ?? 'other'] ?? null;
    case 'jobCompleted':
    case 'reviewSubmitted':
      return 'Job completed';
    case 'jobCanceled':
      return 'Job canceled';
    default:
      return null;
  }
}
