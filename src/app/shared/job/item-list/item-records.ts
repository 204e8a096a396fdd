import { idOf, type ItemFormRecord, type Job, type JobItem } from '@core/models';
import { type GoodsKind, goodsOfSubtype, goodsOfType } from '@core/models/job-goods';
import type { MediaService } from '@core/services/media/media.service';

/** A parcel has no weight and sizes of its own, and a big job is priced by them. */
export function isIncomplete(item: ItemFormRecord, jobType: string | null): boolean {
  return !!item.isParcel && goodsOfType(jobType).size === 'big';
}

/** List and editor ask under one key, so the picture is fetched once. Empty when it can't be had. */
export function storedPreview(media: MediaService, job: Job, item: ItemFormRecord): Promise<string> {
  return media.transportWebV2(`${job.uuid}_item_${item.id}`, item.item_image, 'thumbnail300').catch(() => '');
}

/** An item of a stored job, as the editor would have saved it for this kind of list. */
export function storedRecord(kind: GoodsKind, job: Job, item: JobItem): ItemFormRecord {
  const { id, quantity, weight, length, width, height } = item;
  const measured = { id, quantity, weight, length, width, height };
  const described = { ...measured, name: item.name ?? '', item_image: item.itemImage ?? '', item_image_base64: '' };
  if (kind === 'donation') return described;
  if (kind === 'debris') {
    const typeMaterial = item.wasteMaterials.map(idOf);
    return item.wasteBag
      ? { ...measured, type: 'bag', typeBag: item.wasteBag, typeMaterial }
      : { ...described, type: 'other', typeMaterial };
  }

  const { packageType } = item;
  const isFromReceipt = kind === 'new' && !item.itemImage;
  const isUnmeasured = !isFromReceipt && [length, width, height].every((size) => Number(size) <= 1);
  const goods = {
    ...described,
    isFragile: item.isFragile,
    packageType: typeof packageType === 'object' ? packageType : null,
    packageTypeId: packageType ? idOf(packageType) : null,
    isParcel: goodsOfSubtype(job.subtype).size === 'small' && (!!packageType || isUnmeasured),
  };
  return kind === 'used' ? goods : { ...goods, sku: item.sku ?? '', typeItem: isFromReceipt ? 'auto' : 'custom' };
}
