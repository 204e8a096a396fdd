/*
 * Models what a job contains and what can be added to it: items and bags, paid or pending extra
 * services, the services on offer, and kinds of debris bag. Each class takes raw JSON in its
 * constructor, and most start from defaults, so that an object built without JSON is still usable
 * as an empty record. An item keeps the consumer's values and the driver's corrections in separate
 * fields and never merges them; choosing between the two is left to the reader of the item.
 */
import type { MaterialType, PackageType } from './job-creation';
import { copyFields, type Json, numberOrNull, unset } from './json';

/** A record that an answer holds whole or names by its id; `idOf` reads both. */
export type RecordOrId<T extends { id: number }> = T | number;

/**
 * Rule out null before calling: its `typeof` is "object" too, so reading the id would throw. A
 * numeric text is accepted as well, "7" giving 7.
 */
export function idOf(value: RecordOrId<{ id: number }>): number {
  return typeof value === 'object' ? value.id : Number(value);
}

/** One item or bag of a job. What the driver corrected stands beside it in the fields ending in FromDriver. */
export class JobItem {
  id: number = unset;
  name: string | null = null;
  nameFromDriver: string | null = null;
  type: 'item' | 'bag' = 'item';
  quantity = 1;
  quantityFromDriver: number | null = null;
  /** Deliveries only. */
  sku?: string | null;
  size: string | null = null;
  weight: number | null = null;
  weightFromDriver: number | null = null;
  width: number | null = null;
  widthFromDriver: number | null = null;
  height: number | null = null;
  heightFromDriver: number | null = null;
  length: number | null = null;
  lengthFromDriver: number | null = null;
  itemImage: string | null = null;
  itemImageFromDriver: string | null = null;
  isFragile = false;
  isCollected = false;
  isRejected = false;
  isRejectedReason = '';
  packageType: RecordOrId<PackageType> | null = null;
  packageTypeFromDriver: RecordOrId<PackageType> | null = null;
  wasteBag: number | null = null;
  wasteBagObj: Json | null = null;
  wasteBagFromDriver: number | null = null;
  wasteBagFromDriverObj: Json | null = null;
  wasteMaterials: RecordOrId<MaterialType>[] = [];
  wasteMaterialsFromDriver: RecordOrId<MaterialType>[] = [];

  /**
   * The job type matters only for `sku`, which stays undefined on anything but a delivery, even if
   * the JSON has one.
   */
  constructor(jobType?: string | null, json?: Json | null) {
    if (json) {
      this.read(json);
      if (jobType === 'delivery') {
        this.sku = json['sku'];
      }
    }
  }

  private read(json: Json): void {
    copyFields(this, json, 'name', 'nameFromDriver', 'quantity', 'quantityFromDriver', 'size');
    copyFields(this, json, 'weight', 'weightFromDriver', 'width', 'widthFromDriver');
    copyFields(this, json, 'height', 'heightFromDriver', 'length', 'lengthFromDriver');
    copyFields(this, json, 'itemImage', 'itemImageFromDriver', 'packageType', 'packageTypeFromDriver');
    copyFields(this, json, 'isFragile', 'isCollected', 'isRejected', 'isRejectedReason');
    this.wasteMaterials = json['wasteMaterials'] || [];
    this.wasteMaterialsFromDriver = json['wasteMaterialsFromDriver'] || [];
    this.id = Number(json['id']);
    // A type that was sent wins. Without one, a bag from either side decides: JSON with only
    // `wasteBagFromDriver` set to { id: 3 } gives "bag", and one with neither gives "item".
    this.type = json['type'] || (json['wasteBag'] || json['wasteBagFromDriver'] ? 'bag' : 'item');
    this.wasteBagObj = json['wasteBag'] || null;
    // The JSON holds the whole bag under the name that here means its id, so { id: 3 } is kept in
    // `wasteBagObj` and 3 in `wasteBag`. The driver's pair below works alike.
    this.wasteBag = this.wasteBagObj?.['id'] ?? null;
    this.wasteBagFromDriverObj = json['wasteBagFromDriver'] || null;
    this.wasteBagFromDriver = this.wasteBagFromDriverObj?.['id'] ?? null;
  }

  get collected(): boolean {
    return this.isCollected;
  }

  /**
   * Writes through to `isCollected`, so the two names can't disagree.
   */
  set collected(value: boolean) {
    this.isCollected = value;
  }
}

/** An extra service in a job's payment details. */
export class JobAddonLine {
  id: number = unset;
  jobAddonId: number | null = null;
  name: string | null = null;
  type: string | null = null;
  quantity = 1;
  price: number | null = null;
  total: number | null = null;
  isPaid: boolean | null = null;
  rejectedByConsumer: boolean | null = null;
  /** Added after the job was paid: until paid or rejected it waits for the consumer. */
  afterPayment: boolean | null = null;

  /**
   * Without JSON the line keeps its defaults, a quantity of 1 and null for the prices and flags.
   */
  constructor(json?: Json | null) {
    if (json) {
      copyFields(this, json, 'id', 'jobAddonId', 'name', 'type', 'quantity', 'price', 'total');
      copyFields(this, json, 'isPaid', 'rejectedByConsumer', 'afterPayment');
    }
  }
}

/** An extra service that a driver can add to a job. */
export class JobAddon {
  id: number = unset;
  name: string = unset;
  price: number = unset;
  type: string = unset;

  constructor(json: Json) {
    copyFields(this, json, 'id', 'name', 'price', 'type');
  }

  static init(json?: Json | null): JobAddon | null {
    return json ? new JobAddon(json) : null;
  }

  /**
   * Empty entries become null instead of being dropped, so positions match the input: [a, null]
   * gives two entries. Anything but an array gives an empty list.
   */
  static initArray(value: unknown): (JobAddon | null)[] {
    return Array.isArray(value) ? value.map((json) => JobAddon.init(json)) : [];
  }
}

/** A kind of debris bag. */
export class WasteBagType {
  id: number | null;
  height: number | null;
  weight: number | null;
  width: number | null;
  name: string | null;

  constructor(json?: Json | null) {
    // An id of 0 becomes null here, as does a missing one.
    this.id = json?.['id'] || null;
    this.height = numberOrNull(json?.['height']);
    this.weight = numberOrNull(json?.['weight']);
    this.width = numberOrNull(json?.['width']);
    this.name = json?.['name'] || null;
  }
}
