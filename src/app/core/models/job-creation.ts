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
