import type { RouteLoad, RouteWayPoint } from '@core/models';
import { isOpen, stopStatus } from '@core/models/route-status';

export interface StopEntry {
  wp: RouteWayPoint;
  /** It has a card of its own: one card stands for all that goes back to the stock. */
  isView: boolean;
}

/** The open orders as the driver works them: missed ones later, skipped ones last. */
export function stopEntries(load?: RouteLoad): StopEntry[] {
  const rank = (stop: RouteWayPoint) => (stop.skipped ? 2 : 0) + (stop.statusId === stopStatus.missed ? 1 : 0);
  return (load?.way_points ?? [])
    .filter((stop) => isOpen(stop) && stop.quillet_order)
    .sort((one, other) => rank(one) - rank(other))
    .map((wp) => ({ wp, isView: !wp.stock && !wp.isReturnWp }));
}

/** Empty for a stop that wasn't missed. */
export function missedTextLabel({ statusId, quillet_order }: RouteWayPoint): string {
  if (statusId !== stopStatus.missed) return '';
  const attempts = quillet_order?.notDeliveredAttempts ?? 0;
  return attempts > 1 ? `MISSED - (${attempts} try)` : 'MISSED';
}
