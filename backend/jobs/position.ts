import { distance, type Point } from '../data/geography.ts';
import { type Address, type Job, userByUuid, type World } from '../state.ts';
import { driverSteps, lastStep } from './events.ts';

/** Where the job's driver has last reported himself. One without a phone stands where the job's step would have him. */
export function driverPosition(world: World, job: Job): Point | null {
  const driver = userByUuid(world, job.driverUuid)?.driver;
  if (!driver) return null;
  if (driver.location) return { lat: driver.location.latitude, lng: driver.location.longitude };

  const [start, end] = [placeOf(job.startpointAddress), placeOf(job.endpointAddress)];
  if (!start || !end) return start;
  const hasDone = (step: string) => lastStep(job) >= driverSteps.indexOf(step);
  // The routes run east or west first, and north or south from this corner on.
  const corner = { lat: start.lat, lng: end.lng };
  if (hasDone('driverArrivedAtEndpoint')) return towards(end, corner, 100);
  if (hasDone('driverInTransit')) return towards(end, distance(end, corner) ? corner : start, 350);
  if (hasDone('driverArrivedAtStartpoint')) return towards(start, corner, 140);
  return towards(start, { lat: start.lat + 1, lng: start.lng }, 320);
}

function placeOf(address: Address | null | undefined): Point | null {
  return address?.latitude && address.longitude ? { lat: address.latitude, lng: address.longitude } : null;
}

function towards(from: Point, to: Point, metres: number): Point {
  const share = Math.min(1, metres / distance(from, to));
  return { lat: from.lat + (to.lat - from.lat) * share, lng: from.lng + (to.lng - from.lng) * share };
}
