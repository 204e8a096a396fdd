export interface VehicleModel {
  id: number;
  name: string;
  brand: { id: number; name: string };
  vehicleTypeId: number;
  maxWeight: number;
  capacityLength: number;
  capacityWidth: number;
  capacityHeight: number;
}

export interface VehicleModels {
  data: VehicleModel[];
  vehicleTypes: { id: number; name: string }[];
  brands: { id: number; name: string; models?: { id: number; name: string }[] }[];
}

export interface VehicleTrailer {
  id: number;
  name: string;
  maxWeight: number;
  hasCovering: boolean;
  width: number;
  length: number;
  height: number;
}

export interface Option {
  value: number;
  text: string;
}

/** The value of the last model option, under which the driver describes the model. */
export const NOT_LISTED = -1;

export function isComplete(answer: Partial<VehicleModels> | null): answer is VehicleModels {
  return [answer?.data, answer?.vehicleTypes, answer?.brands].every(Array.isArray);
}

/** The back end sends an id now as a number, now as text. */
export function isSameId(one: unknown, other: unknown): boolean {
  return one !== null && one !== undefined && String(one) === String(other);
}

/** The id as the options have it; null when it is not among them. */
export function offered(options: readonly Option[], id: unknown): number | null {
  return options.find(({ value }) => isSameId(value, id))?.value ?? null;
}

export function tons(pounds: number): number {
  return pounds / 2000;
}

export function namedOptions(records: readonly { id?: number; name?: string }[]): Option[] {
  return records.map(({ id, name }) => ({ value: id!, text: name ?? '' }));
}

/** Brand by brand, each in the order given. */
export function modelOptions(brands: VehicleModels['brands'], models: readonly VehicleModel[]): Option[] {
  const listed = brands
    .filter((brand) => brand.models)
    .flatMap((brand) => models.filter((model) => isSameId(brand.id, model.brand?.id)))
    .map(({ id, brand, name }) => ({ value: id, text: `${brand.name} ${name}` }));
  return [...listed, { value: NOT_LISTED, text: 'Not listed' }];
}

export function trailerOptions(trailers: readonly VehicleTrailer[]): Option[] {
  return trailers.map(({ id, name, maxWeight, hasCovering }) => ({
    value: id,
    text: `${name}, max ${tons(maxWeight)} tons, ${hasCovering ? 'has' : 'no'} covering`,
  }));
}
