/** What the app offers for choice: shops, packages, bags, materials, extra services, vehicles. */
import { goodsOfSubtype } from '../../src/app/core/models/job-goods.ts';
import { seededUuid } from '../state.ts';
import { bagIcons, shopLogos } from './icons.ts';

/**
 * Each name doubles as a key: the logo is looked up by it, and both lists below derive the shop's
 * uuid from it, which ties a receipt type to its shop. Receipt type ids follow the position, so
 * inserting a name in the middle renumbers those after it. 'Saguaro Market' has no logo and gets
 * null.
 */
const shops = ['Desert Home Center', 'Copper State Furniture', 'Saguaro Market'];

/**
 * Spread into every receipt type, so they all hold the same arrays and a change made through one
 * shows in the others.
 */
const keywords = { redundantRows: ['TEL', 'THANK YOU'], itemListEnd: ['SUBTOTAL'], itemEnd: ['@'], redundantItems: [] };

/**
 * The definition keyword is the first word of the name in capitals, such as 'DESERT', so two shops
 * that begin alike would share it. In receiptText the skuRegex finds 104233 and 118020, while the
 * groups of the telephone number are too short to match.
 */
export const jobCreation = {
  storeManagements: shops.map((name) => ({ uuid: seededUuid(name), name, logoBase64: shopLogos[name] ?? null })),
  receiptTypes: shops.map((name, index) => ({
    id: index + 1,
    name,
    storeManagementUuid: seededUuid(name),
    data: { skuRegex: '\\b\\d{5,6}\\b', keywords: { definition: [name.split(' ')[0]!.toUpperCase()], ...keywords } },
  })),
  packageTypes: [
    { id: 1, name: 'PAPER BAG', weight: 5 },
    { id: 2, name: 'TOTE BAG', weight: 10 },
    { id: 3, name: 'SMALL BOX', weight: 8 },
    { id: 4, name: 'MEDIUM BOX', weight: 20 },
    { id: 5, name: 'SMALL ENVELOPE', weight: 1 },
    { id: 6, name: 'LARGE ENVELOPE', weight: 2 },
    { id: 7, name: 'LOOSE ITEM', weight: 15 },
    { id: 8, name: 'CARRIED ITEM', weight: 30 },
  ],
  jobWasteBag: [
    { id: 1, name: 'Small bag', ico: bagIcons.small, length: 24, width: 18, height: 18 },
    { id: 2, name: 'Large bag', ico: bagIcons.large, length: 36, width: 24, height: 24 },
    { id: 3, name: 'Big yellow bag', ico: bagIcons.yellow, length: 96, width: 48, height: 30 },
  ],
  materialTypes: ['Wood', 'Drywall', 'Concrete', 'Metal', 'Furniture', 'Yard waste', 'Mixed household'].map(
    (name, index) => ({ id: index + 1, name }),
  ),
};

/**
 * Number() lets '4' find the same entry as 4. Undefined becomes NaN and null becomes 0, which
 * match no id, so both give null.
 */
export const packageOf = (id: unknown) => jobCreation.packageTypes.find((one) => one.id === Number(id)) ?? null;

/** Only the items of these jobs have a package type. */
export const isSmall = (subtype: string): boolean => goodsOfSubtype(subtype).size === 'small';

/**
 * Repeats the ids, names, widths and heights of jobCreation.jobWasteBag, with a weight in place of
 * icon and length; a change of size belongs in both lists.
 */
export const wasteBags = [
  { id: 1, name: 'Small bag', width: 18, height: 18, weight: 40 },
  { id: 2, name: 'Large bag', width: 24, height: 24, weight: 80 },
  { id: 3, name: 'Big yellow bag', width: 48, height: 30, weight: 1500 },
];

/** Where debris and donations go. */
export const waystations = [
  { uuid: seededUuid('North Transfer Station'), name: 'North Transfer Station', placeId: 'local-8-2-0-a' },
  { uuid: seededUuid('South Transfer Station'), name: 'South Transfer Station', placeId: 'local-0-1-1-a' },
];

/** What every photographed receipt reads as. */
export const receiptText = [
  'DESERT HOME CENTER',
  'TEL 602 555 0142',
  '104233 CEILING FAN WHITE',
  '2 @ 89.00',
  '118020 FLOOR LAMP BRASS',
  '1 @ 64.50',
  'SUBTOTAL 242.50',
].join('<br/>');

/** Extra services by the kind of job. */
export const addonCatalogue = [
  { id: 1, name: 'Carry upstairs', price: 25, type: 'retail' },
  { id: 2, name: 'Unpacking', price: 15, type: 'retail' },
  { id: 3, name: 'Assembly', price: 45, type: 'retail' },
  { id: 4, name: 'Carry upstairs', price: 25, type: 'as_is' },
  { id: 5, name: 'Disassembly', price: 35, type: 'as_is' },
  { id: 6, name: 'Sweep up', price: 20, type: 'waste' },
  { id: 7, name: 'Heavy load', price: 60, type: 'waste' },
];

export const coupons = [
  { code: 'WELCOME10', discountType: 'percentage', discountAmount: 10 },
  { code: 'FIVEOFF', discountType: 'fixedAmount', discountAmount: 5 },
  { code: 'FREE100', discountType: 'percentage', discountAmount: 100 },
  { code: 'DISCOUNTS-38', discountType: 'fixedAmount', discountAmount: 38 },
];

export const vehicleTypes = [
  { id: 1, name: 'Pickup truck' },
  { id: 2, name: 'Cargo van' },
  { id: 3, name: 'Box truck' },
];
/**
 * model() finds a brand by position, as brands[brand - 1], so the ids must run from 1 in this
 * order without gaps.
 */
const brands = [
  { id: 1, name: 'Mesa Motors' },
  { id: 2, name: 'Ironwood' },
  { id: 3, name: 'Quail' },
];
const model = (id: number, name: string, brand: number, type: number, maxWeight: number, sizes: number[]) => ({
  id,
  name,
  brandId: brand,
  brand: brands[brand - 1]!,
  vehicleTypeId: type,
  maxWeight,
  capacityLength: sizes[0]!,
  capacityWidth: sizes[1]!,
  capacityHeight: sizes[2]!,
});
/**
 * Brand and vehicle type are equal in each row, so swapping those two arguments would go unnoticed
 * here.
 */
export const vehicleModels = [
  model(1, 'Hauler 150', 1, 1, 1500, [6, 5, 2]),
  model(2, 'Hauler 250', 1, 1, 2400, [8, 5, 2]),
  model(3, 'Carrier', 2, 2, 3000, [10, 6, 6]),
  model(4, 'Carrier XL', 2, 2, 3800, [12, 6, 6]),
  model(5, 'Boxer 16', 3, 3, 6000, [16, 7, 7]),
];
/**
 * The spread makes new objects, so the brand held by a vehicle model stays without a models list.
 * Brand 1 gets Hauler 150 and Hauler 250.
 */
export const vehicleBrands = brands.map((brand) => ({
  ...brand,
  models: vehicleModels.filter((one) => one.brandId === brand.id).map(({ id, name }) => ({ id, name })),
}));
export const trailers = [
  { id: 1, name: 'Utility trailer', maxWeight: 3000, hasCovering: false, width: 5, length: 8, height: 2 },
  { id: 2, name: 'Enclosed trailer', maxWeight: 4000, hasCovering: true, width: 6, length: 12, height: 6 },
];
