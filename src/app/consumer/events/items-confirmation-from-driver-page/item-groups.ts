import type { Job, JobItem } from '@core/models';
import { changedItemIds } from '@core/services/jobs/job-events';

export interface ItemGroups {
  collected: JobItem[];
  rejected: JobItem[];
  added: JobItem[];
}

/** What the driver has done with each item. All groups are empty unless the consumer is asked about them. */
export function groupItems(job: Job): ItemGroups {
  const groups: ItemGroups = { collected: [], rejected: [], added: [] };
  const listed = changedItemIds(job);
  if (!listed) return groups;
  for (const item of job.jobContentItems) {
    groups[!listed.has(item.id) ? 'added' : item.collected ? 'collected' : 'rejected'].push(item);
  }
  return groups;
}

/** As "11 inches", "3 feet" or `2' 6"`. */
export function sizeText(size: number | string | null | undefined): string {
  const all = Number(size) || 0;
  const feet = Math.floor(all / 12);
  // The remainder of 30.1 would be 6.100000000000001.
  const inches = Number((all % 12).toFixed(6));
  if (all === 1) return '1 inch';
  if (all > 1 && all < 12) return `${all} inches`;
  if (all === 12) return '1 foot';
  return all > 12 && !inches ? `${feet} feet` : `${feet}' ${inches}"`;
}
