import { type Json, RouteLoad, type RouteWayPoint } from '../../models';
import { bagStatus, isOpen, stopStatus } from '../../models/route-status';

/** What a stop is closed or reported as missed with. */
export interface StopReport {
  statusId: typeof stopStatus.missed | typeof stopStatus.done;
  missedReasonId: number | null;
  missedReasonOther: string | null;
  itemCompleatedName: string | null;
  itemCompleatedImage: string | null;
  skipped: false;
  completedNotes: string | null;
  verificationDocTypeId?: number;
  /** "YYYY-MM-DD" */
  verificationDocExpiry?: string;
}

/** A stop that is done, unless `details` say otherwise. */
export function stopReport(details: Partial<StopReport> = {}): StopReport {
  return {
    statusId: stopStatus.done,
    missedReasonId: null,
    missedReasonOther: null,
    itemCompleatedName: null,
    itemCompleatedImage: null,
    skipped: false,
    completedNotes: null,
    ...details,
  };
}

/** Whether a lost report was carried out: the stop is done, or was missed once more since it was `seen`. */
export function hasArrived({ statusId }: StopReport, seen: RouteWayPoint, now: RouteWayPoint | undefined): boolean {
  if (!now) return false;
  const tries = (stop: RouteWayPoint) => stop.quillet_order?.notDeliveredAttempts ?? 0;
  return !isOpen(now) || (now.statusId === statusId && (seen.statusId !== statusId || tries(now) > tries(seen)));
}

/** The list of loads comes without stops, so a load that is held keeps its record and its stops. */
export function mergeLoads(held: readonly RouteLoad[], answer: readonly Json[]): RouteLoad[] {
  return answer.map((json) => {
    const fresh = RouteLoad.of(json);
    const known = held.find(({ id }) => id === fresh.id);
    if (!known) return fresh;
    return Object.assign(known, fresh, { way_points: fresh.way_points?.length ? fresh.way_points : known.way_points });
  });
}

/** Replaces the stops of a load. Bags that were scanned stay so, whether or not the back end keeps scans. */
export function replaceStops(load: RouteLoad, stops: Json[]): void {
  const bags = () => load.way_points?.flatMap((stop) => stop.stock?.bags ?? []) ?? [];
  const scanned = bags().flatMap(({ id, statusId }) => (statusId >= bagStatus.scanned ? id : []));
  load.update_way_points(stops);
  for (const bag of bags()) if (scanned.includes(bag.id)) bag.statusId = bagStatus.scanned;
}
