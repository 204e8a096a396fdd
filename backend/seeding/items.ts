import { jobCreation, packageOf } from '../data/catalogue.ts';
import type { JobItem } from '../state.ts';

/** An item as a seed names it; its job gives it the id. */
export interface SeededItem extends Partial<JobItem> {
  isAddedByDriver?: boolean;
}

export function itemOf(name: string, given: SeededItem = {}): SeededItem {
  return {
    type: 'item',
    name,
    quantity: 1,
    weight: 60,
    length: 40,
    width: 24,
    height: 30,
    itemImage: null,
    isFragile: false,
    wasteMaterials: [],
    isRejectedReason: '',
    ...given,
  };
}

export const sofa = itemOf('Three-seat sofa', { weight: 140, length: 84, itemImage: '/media/get/sofa.png' });
export const fridge = itemOf('Refrigerator', { weight: 210, height: 70, itemImage: '/media/get/fridge.png' });
export const boxes = itemOf('Moving boxes', { quantity: 6, weight: 30, itemImage: '/media/get/boxes.png' });
export const lamp = itemOf('Floor lamp', { weight: 12, isFragile: true, itemImage: '/media/get/lamp.png' });

/** An item of a small job: it weighs what its package type weighs. */
export function packaged(name: string, packageTypeId: number, given: SeededItem = {}): SeededItem {
  const packageType = packageOf(packageTypeId)!;
  return itemOf(name, { packageType, weight: packageType.weight, length: 1, width: 1, height: 1, ...given });
}

export function bagOfDebris(quantity: number, bag = jobCreation.jobWasteBag[1]!): SeededItem {
  const { length, width, height } = bag;
  const wasteMaterials = jobCreation.materialTypes.slice(0, 2);
  return itemOf('', { type: 'bag', quantity, weight: 80, length, width, height, wasteBag: bag, wasteMaterials });
}

/** An item that the driver left behind at the pick-up. */
export function rejected(item: SeededItem, reason: string): SeededItem {
  return { ...item, isRejected: true, isRejectedReason: reason, itemImageFromDriver: item['itemImage'] };
}

const toldByDriver = 'name quantity weight length width height itemImage packageType wasteBag wasteMaterials'.split(
  ' ',
);

/** An item that the customer had not listed: all that is known of it comes from the driver. */
export function added(item: SeededItem): SeededItem {
  const seen: SeededItem = { ...item, isAddedByDriver: true };
  for (const key of toldByDriver) Object.assign(seen, { [key]: null, [`${key}FromDriver`]: item[key] ?? null });
  return { ...seen, name: item['name'], wasteMaterials: [] };
}
