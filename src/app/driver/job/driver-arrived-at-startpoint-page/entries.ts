import { idOf, type ItemFormRecord, type JobItem, type Json } from '@core/models';
import type { ImageRecord } from '@core/models/dialogs';
import { itemName } from '@shared/job/item-name';

const measures = ['quantity', 'weight', 'width', 'height', 'length'] as const;
type Measure = (typeof measures)[number];

/** What the driver found to be other than the customer said, as the request names it. */
type Corrections = Partial<Record<`${Measure}FromDriver`, number>> & {
  nameFromDriver?: string;
  wasteBagFromDriver?: number;
  wasteMaterialsFromDriver?: number[];
};

/** One card of the items screen, with the driver's values before the customer's. Without an id the driver added it. */
export interface Entry extends Omit<ItemFormRecord, 'type'> {
  type: 'item' | 'bag';
  /** False also for what the driver added on an earlier visit, although that has an id by now. */
  isFromCustomer: boolean;
  /** The id of the bag's type. */
  wasteBag: number | null;
  typeMaterial: number[];
  isCollected: boolean;
  isRejected: boolean;
  isRejectedReason: string;
  corrections: Corrections;
}

const undecided = { isCollected: false, isRejected: false };
const unchecked = { ...undecided, isRejectedReason: '' };

export function jobEntries(items: readonly JobItem[]): Entry[] {
  return items.filter(({ type }) => type === 'item' || type === 'bag').map(jobEntry);
}

function jobEntry(item: JobItem): Entry {
  const corrections = earlierCorrections(item);
  const measure = (key: Measure) => corrections[`${key}FromDriver`] ?? item[key];
  const packageType = item.packageTypeFromDriver || item.packageType;
  return {
    ...unchecked,
    id: item.id || null,
    type: item.type,
    isFromCustomer: !!item.quantity || !item.quantityFromDriver,
    typeItem: item.sku ? 'auto' : 'custom',
    sku: item.sku ?? '',
    name: itemName(item),
    quantity: measure('quantity'),
    weight: measure('weight'),
    length: measure('length'),
    width: measure('width'),
    height: measure('height'),
    isFragile: item.isFragile,
    item_image: (item.type === 'item' && (item.itemImageFromDriver || item.itemImage)) || undefined,
    packageType: typeof packageType === 'object' ? packageType : null,
    packageTypeId: packageType ? idOf(packageType) : null,
    wasteBag: item.wasteBagFromDriver || item.wasteBag,
    typeMaterial: corrections.wasteMaterialsFromDriver ?? item.wasteMaterials.map(idOf),
    corrections,
  };
}

function earlierCorrections(item: JobItem): Corrections {
  const corrections: Corrections = {};
  for (const key of measures) {
    const value = Number(item[`${key}FromDriver`]);
    if (value) corrections[`${key}FromDriver`] = value;
  }
  if (item.nameFromDriver) corrections.nameFromDriver = item.nameFromDriver;
  if (item.wasteBagFromDriver) corrections.wasteBagFromDriver = item.wasteBagFromDriver;
  const materials = item.wasteMaterialsFromDriver.map(idOf);
  if (materials.length) corrections.wasteMaterialsFromDriver = materials;
  return corrections;
}

/** The same for two readings that tell the same of an item: lists may change their order, numbers and records their form. */
export function itemMark(entry: Entry): string {
  return JSON.stringify([
    ...[entry.id, entry.type, entry.name, entry.item_image, !!entry.isFragile],
    ...[...measures.map((key) => entry[key]), entry.packageTypeId, entry.wasteBag].map(Number),
    String([...entry.typeMaterial].sort()),
  ]);
}

export function addedEntry(saved: ItemFormRecord): Entry {
  return {
    ...saved,
    ...unchecked,
    type: saved.type === 'bag' ? 'bag' : 'item',
    isFromCustomer: false,
    item_image: saved.item_image || undefined,
    wasteBag: saved.typeBag ?? null,
    typeMaterial: saved.typeMaterial ?? [],
    corrections: {},
  };
}

/** The entry as the item editor takes it. */
export function editorRecord(entry: Entry): ItemFormRecord {
  return { ...entry, type: undefined, isDriver: true };
}

/** Takes over what the editor has saved. The entry then has to be decided anew. */
export function applyEdit(entry: Entry, saved: ItemFormRecord): void {
  const { corrections } = entry;
  for (const key of shownMeasures(entry, saved)) {
    const value = Number(saved[key]);
    if (value !== Number(entry[key])) entry[key] = corrections[`${key}FromDriver`] = value;
  }
  const materials = saved.typeMaterial ?? [];
  if (materials.length && String([...materials].sort()) !== String([...entry.typeMaterial].sort())) {
    entry.typeMaterial = corrections.wasteMaterialsFromDriver = materials;
  }
  if (saved.name && saved.name !== entry.name) entry.name = corrections.nameFromDriver = saved.name;
  if (saved.item_image && saved.item_image !== entry.item_image) {
    setPhoto(entry, { url: saved.item_image, base64: saved.item_image_base64 ?? null });
  }
  Object.assign(entry, unchecked);
}

/** The editor fills in what it doesn't show, and that is no finding of the driver's. */
function shownMeasures(entry: Entry, saved: ItemFormRecord): readonly Measure[] {
  if (entry.type === 'bag') return ['quantity', 'weight'];
  return saved.isParcel ? ['quantity'] : measures;
}

export function isDecided(entry: Entry): boolean {
  return entry.isCollected || entry.isRejected;
}

export function collect(entry: Entry, photo?: ImageRecord): void {
  Object.assign(entry, { isCollected: true, isRejected: false });
  if (photo) setPhoto(entry, photo);
}

export function reject(entry: Entry, reason: string, photo: ImageRecord): void {
  Object.assign(entry, { isCollected: false, isRejected: true, isRejectedReason: reason });
  setPhoto(entry, photo);
}

/** Reason and photo stay. */
export function undo(entry: Entry): void {
  Object.assign(entry, undecided);
}

function setPhoto(entry: Entry, { url, base64 }: ImageRecord): void {
  entry.item_image = url ?? undefined;
  entry.item_image_base64 = base64 ?? undefined;
}

/** Corrections of a collected item don't ask the customer. */
export function needsApproval(entry: Entry): boolean {
  return !entry.id || !entry.isFromCustomer || !entry.isCollected;
}

/** What the back end is told about an entry. */
export function resultRow(entry: Entry): Json {
  const { id, isCollected, isRejected, isRejectedReason } = entry;
  const decision = { isCollected, isRejected, isRejectedReason, itemImageFromDriver: entry.item_image };
  if (id) return { itemId: id, ...decision, ...entry.corrections };

  const measured = Object.fromEntries(measures.map((key) => [`${key}FromDriver`, Number(entry[key]) || null]));
  const kind =
    entry.type === 'bag'
      ? { wasteBagFromDriver: entry.wasteBag }
      : { nameFromDriver: entry.name || null, packageTypeIdFromDriver: entry.packageTypeId ?? null };
  return { ...decision, ...measured, ...kind, wasteMaterialsFromDriver: entry.typeMaterial };
}
