import type { Address, Job, JobEvent } from '@core/models';
import type { MapPin, MapPoint } from '@platform/map-view/map-engine';

export type MapMode = 'consumer' | 'driver';

/** What a map shows of a job. Plain values, so that two plans can be compared. */
export interface MapPlan {
  jobUuid?: string;
  pins: MapPin[];
  centre?: MapPoint;
  zoom: number;
  followsDriver: boolean;
  /** The job's own way, which stays as it is while the driver moves. */
  way?: [MapPoint, MapPoint];
  /** Where the driver is heading: the route then begins at the truck. */
  destination?: MapPoint;
}

export const STREET_ZOOM = 15;
export const TOWN_ZOOM = 12;

export function planMap(mode: MapMode, job?: Job | null, event?: JobEvent | null): MapPlan {
  const start = pointOf(job ? job.startpointAddress : event?.payload['startpointAddress']);
  const end = pointOf(job ? job.endpointAddress : event?.payload['endpointAddress']);
  const [pinA, pinB] = [pinsAt(start, 'A', 'startPoint'), pinsAt(end, 'B', 'endPoint')];
  const bare = { jobUuid: job?.uuid, pins: [], centre: end ?? start, zoom: STREET_ZOOM, followsDriver: false };
  const wholeJob: MapPlan = { ...bare, pins: [...pinA, ...pinB], way: start && end && [start, end] };

  if (event?.name === 'driverArrivedAtEndpoint') return { ...bare, pins: pinsAt(end, 'F', 'finishPoint') };
  if (mode !== 'driver') {
    return { ...wholeJob, centre: start ?? end, followsDriver: !!event && !!(job?.driver || job?.driverUuid) };
  }
  switch (event?.name) {
    case 'driverAssigned':
    case 'driverItemsCollected':
      return { ...wholeJob, zoom: TOWN_ZOOM, followsDriver: true };
    case 'driverStartedJob':
      return { ...bare, pins: pinA, followsDriver: true, destination: start };
    case 'driverInTransit':
      return { ...bare, pins: pinB, followsDriver: true, destination: end };
    default:
      return bare;
  }
}

export function pin(title: string, picture: string, at: MapPin['at']): MapPin {
  return { id: title, title, at, image: `assets/img/map/${picture}.png`, width: 40 };
}

/** Nothing unless both coordinates are there; the back end also says "none" with a zero. */
export function pointOf(place?: Pick<Address, 'latitude' | 'longitude'> | null): MapPoint | undefined {
  const [latitude, longitude] = [Number(place?.latitude), Number(place?.longitude)];
  return latitude && longitude ? { latitude, longitude } : undefined;
}

export function isSamePoint(one?: MapPoint, other?: MapPoint): boolean {
  return one?.latitude === other?.latitude && one?.longitude === other?.longitude;
}

export function latLng({ latitude, longitude }: MapPoint): { lat: number; lng: number } {
  return { lat: latitude, lng: longitude };
}

function pinsAt(at: MapPoint | undefined, title: string, picture: string): MapPin[] {
  return at ? [pin(title, picture, at)] : [];
}
