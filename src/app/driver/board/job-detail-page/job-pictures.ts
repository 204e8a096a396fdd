import { inject } from '@angular/core';
import type { Job, JobItem } from '@core/models';
import { itemView } from '@core/services/jobs/job-events';
import { MediaService } from '@core/services/media/media.service';
import { jobKind } from '@shared/job/job-kind';

/** The pictures of a job's detail, and what its viewer shows. Each comes alone; one that can't be had is left out. */
export class JobPictures {
  private readonly media = inject(MediaService);

  /** By the item's place in the job. */
  readonly itemImages: (string | undefined)[] = [];
  /** Without a photo while that is on its way. */
  receipt?: { photo?: string };
  viewer?: { photo?: string };

  load(job: Job): void {
    job.jobContentItems.forEach(async (item, index) => {
      this.itemImages[index] = isBag(job, item)
        ? (item.wasteBagFromDriverObj ?? item.wasteBagObj)?.['ico']
        : await this.photoOf(job, item, 'thumbnail');
    });
    if (job.receiptImagePath) void this.loadReceiptImage(job);
  }

  async loadViewerImage(job: Job, item: JobItem): Promise<void> {
    const opened = (this.viewer = {});
    const photo = await this.photoOf(job, item);
    // A viewer that was closed meanwhile stays closed.
    if (this.viewer === opened) this.viewer = photo ? { photo } : undefined;
  }

  private async loadReceiptImage({ uuid, receiptImagePath }: Job): Promise<void> {
    this.receipt = {};
    const photo = await this.media.transportWebV2(`${uuid}_receipt_image`, receiptImagePath).catch(() => undefined);
    this.receipt = photo ? { photo } : undefined;
  }

  private photoOf({ uuid }: Job, item: JobItem, size?: 'thumbnail'): Promise<string | undefined> {
    return this.media.transportWebV2(`${uuid}_item_${item.id}`, itemView(item).itemImage, size).catch(() => undefined);
  }
}

/** A bag shows the icon of its type, and has no photo. */
export function isBag(job: Job, item: JobItem): boolean {
  return item.type === 'bag' && jobKind(job).isDisposal;
}
