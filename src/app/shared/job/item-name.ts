import type { JobItem } from '@core/models';

/** What an item is called on screen, the driver's word before the customer's. A bag goes by the name of its type. */
export function itemName(item: JobItem): string {
  const bagName = item.wasteBagFromDriverObj?.['name'] || item.wasteBagObj?.['name'];
  const ownName = item.nameFromDriver || item.name;
  return (item.type === 'bag' ? bagName || ownName : ownName || bagName) || '';
}
