/*
 * Finds the saved entry for an address, by id first, then by equal coordinates and details that
 * don't contradict it.
 */
import type { Address } from '@core/models';

const details = [
  'buildingBlock',
  'gateCode',
  'floor',
  'apartment',
  'suite',
  'elevator',
  'flightOfStairs',
  'managementName',
  'managementPhone',
] as const;

/** The entry of the address book that an address stands for. Flats of one house share their coordinates. */
export function findSaved(saved: readonly Address[], address: Address): Address | undefined {
  return (
    saved.find(({ id }) => id && id === address.id) ??
    saved.find((entry) => isSamePlace(entry, address) && !addsDetail(address, entry))
  );
}

export function isSamePlace(one: Address, other: Address | null): boolean {
  // A missing or zero coordinate matches nothing, so two entries without a place are not the same
  // place.
  return !!one.latitude && !!one.longitude && one.latitude === other?.latitude && one.longitude === other.longitude;
}

function addsDetail(address: Address, entry: Address): boolean {
  const text = (value: unknown) =>
    String(value ?? '')
      .trim()
      .toLowerCase();
  // Only details that the address states count: apartment '7' rules out an entry with '3', an
  // empty one rules out neither, and ' 3B ' equals '3b'.
  return details.some((key) => text(address[key]) && text(address[key]) !== text(entry[key]));
}
