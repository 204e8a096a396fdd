export type GoodsKind = 'new' | 'used' | 'debris' | 'donation';

/** What a job carries. */
export interface JobGoods {
  kind: GoodsKind;
  /** Of deliveries only. The items of small ones come in a known type of package. */
  size?: 'small' | 'big';
  isWaste?: true;
}

/** The creation form's `type` and the back end's `subtype` are two names for one thing. */
const table: (JobGoods & { type: string; subtype: string })[] = [
  { type: 'new_big', subtype: 'retail', kind: 'new', size: 'big' },
  { type: 'new_small', subtype: 'retail_small', kind: 'new', size: 'small' },
  { type: 'used_big', subtype: 'as_is', kind: 'used', size: 'big' },
  { type: 'used_small', subtype: 'used_small', kind: 'used', size: 'small' },
  { type: 'debris', subtype: 'waste', kind: 'debris', isWaste: true },
  { type: 'donation', subtype: 'donation', kind: 'donation', isWaste: true },
];

/** By the creation form's type; empty for any other text. */
export function goodsOfType(type: string | null | undefined): Partial<JobGoods> {
  return table.find((row) => row.type === type) ?? {};
}

/** By the back end's subtype; empty for any other text. */
export function goodsOfSubtype(subtype: string | null | undefined): Partial<JobGoods> {
  return table.find((row) => row.subtype === subtype) ?? {};
}
