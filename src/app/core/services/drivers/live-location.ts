import { GeoPosition } from '@platform/location';

/** The accuracy code that the back end knows as "high". */
const HIGH_ACCURACY = 3;

export interface LiveReadings {
  location: GeoPosition;
  /** Percent. */
  battery: number;
  isGpsEnabled: boolean;
  gpsErrors: readonly string[];
}

/** What both live-location reports tell. */
export function liveLocation({ location, battery, isGpsEnabled, gpsErrors }: LiveReadings) {
  return {
    latitude: location.latitude,
    longitude: location.longitude,
    accuracy: HIGH_ACCURACY,
    altitude: location.altitude,
    altitudeAccuracy: location.horizontalAccuracy,
    heading: '',
    speed: location.speed,
    direction: location.direction,
    batery: Math.max(0, Math.round(battery)),
    gpsOn: isGpsEnabled ? 1 : 0,
    gpsErrors: gpsErrors.length ? gpsErrors : null,
  };
}
