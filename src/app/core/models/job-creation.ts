import type { GoodsKind } from './job-goods';
import type { JobItem } from './job-item';

/** The reference data of job creation, as the back end sends it. */
export interface JobCreationData {
  storeManagements: StoreManagement[];
  receiptTypes: ReceiptType[];
  packageTypes: PackageType[];
  jobWasteBag: JobWasteBag[];
  materialTypes: MaterialType[];
}

export interface StoreManagement {
  uuid: string;
  name: string;
  /** Image data, or the address to load it from. */
  logoBase64: string | null;
}

export interface PackageType {
  id: number;
  name: string;
  weight: number;
}

/** Measures in inches. */
export interface JobWasteBag {
  id: number;
  name: string;
  ico: string;
  length: number;
  width: number;
  height: number;
}

export interface MaterialType {
  id: number;
  name: string;
}

export interface ReceiptType {
  id: number;
  name: string;
  storeManagementUuid: string | null;
  data: {
    /** Finds an item's stock number in a line. */
    skuRegex: string;
    keywords: Partial<Record<ReceiptKeywords, string[]>>;
  };
}

export type ReceiptKeywords = 'definition' | 'redundantRows' | 'itemListEnd' | 'itemEnd' | 'redundantItems';

export type ItemEditorKind = GoodsKind | 'debris_other';

/** An item of the job being created, as the item editor saves it; each kind of item fills its own fields. */
export interface ItemFormRecord {
  /** Null until the item belongs to a stored job. */
  id: number | null;
  name?: string;
  quantity: number | string | null;
  /** Pounds. */
  weight: number | string | null;
  /** Inches. */
  length: number | string | null;
  width: number | string | null;
  height: number | string | null;
  item_image?: string;
  /** The photo's preview. */
  item_image_base64?: string;
  busyOldLoadImg?: boolean;
  sku?: string;
  /** "custom" items were described by hand, "auto" ones come from a receipt and have no photo. */
  typeItem?: 'custom' | 'auto';
  isFragile?: boolean;
  packageType?: PackageType | null;
  packageTypeId?: number | null;
  /** Last saved in the small layout: weight and sizes are the package rule's, not the item's own. */
  isParcel?: boolean;
  type?: 'bag' | 'other';
  typeBag?: number | null;
  typeMaterial?: number[];
  /** Puts the editor into the driver's mode. */
  isDriver?: boolean;
}

/** An item as the event cards show it, with the driver's corrections. */
export type ItemView = Pick<
  JobItem,
  | 'itemImage'
  | 'name'
  | 'type'
  | 'isFragile'
  | 'isRejectedReason'
  | 'quantity'
  | 'weight'
  | 'length'
  | 'height'
  | 'width'
  | 'wasteBag'
  | 'wasteMaterials'
> & { imgBase64: string | null };

export interface EstimatePoint {
  lat?: number | null;
  lng?: number | null;
  zipcode: string;
}

/** What the price of a job depends on. */
export interface EstimateRequest {
  startpoint: EstimatePoint;
  /** Deliveries only. */
  endpoint?: EstimatePoint;
  stateId: number | null;
  is2HoursRange: 0 | 1;
  /** UTC. */
  scheduledTime: string;
  jobContentItems?: object[];
  type: 'delivery' | 'disposal';
  subtype: string;
  coupon?: string;
}

export interface PriceEstimate {
  cost: number;
  totalDistance?: number;
  /** The site that takes a disposal. */
  waystation?: { uuid: string } | null;
}

export interface Coupon {
  code: string;
  discountType: 'percentage' | 'fixedAmount';
  discountAmount: number;
}
