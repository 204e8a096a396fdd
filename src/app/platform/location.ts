import { Injectable, NgZone } from '@angular/core';
import type { Position, PositionOptions } from '@capacitor/geolocation';
import { isPhone } from './device';

export interface GeoPosition {
  latitude: number;
  longitude: number;
  altitude: number;
  /** Metres. */
  horizontalAccuracy: number;
  verticalAccuracy: number;
  speed: number;
  /** Degrees from north, under both of the names that its readers use. */
  bearing: number;
  direction: number;
  /** Milliseconds since 1970. */
  timestamp: number;
}

export interface LocationOptions {
  highAccuracy?: boolean;
  /** Milliseconds. */
  maximumAge?: number;
  timeout?: number;
  minimumUpdateTime?: number;
}

export function blankPosition(): GeoPosition {
  return {
    latitude: 0,
    longitude: 0,
    altitude: 0,
    horizontalAccuracy: 0,
    verticalAccuracy: 0,
    speed: 0,
    bearing: 0,
    direction: 0,
    timestamp: 0,
  };
}

@Injectable({ providedIn: 'root' })
export class GeoLocation {
  /** Browsers that ask anew each time never say "granted": a position that came is the proof. */
  private hasWorked = false;
  /** Android's user has allowed only a rough position. Kept, since the phone doesn't tell while location is off. */
  private isApproximate = false;

  constructor(private readonly zone: NgZone) {}

  /** Whether a position can be had now: location services are on and the app may use them. */
  async isEnabled(): Promise<boolean> {
    const permission = await this.permission();
    return permission === 'granted' || (!isPhone && permission !== 'denied' && this.hasWorked);
  }

  /** Asks the user to let the app use the location. A browser asks with the first position. */
  async authorize(): Promise<void> {
    if (!isPhone) return;
    const { Geolocation } = await import('@capacitor/geolocation');
    // It also rejects while location services are off, and `turnOn` follows.
    await Geolocation.requestPermissions().catch(() => {});
  }

  /** Asks the user to turn location services on. Rejects when that is refused. */
  async turnOn(): Promise<void> {
    const permission = isPhone ? await this.permission() : undefined;
    // A reading would ask again what was just refused, and Android takes a second no as final.
    if (permission && permission !== 'granted') throw new Error('Location permission request was denied.');
    try {
      // A reading makes the system ask for all that is missing.
      await this.current({ maximumAge: Infinity });
    } catch (error) {
      if (!(await this.isEnabled())) throw error;
    }
  }

  async current(options: LocationOptions = {}): Promise<GeoPosition> {
    const { Geolocation } = await import('@capacitor/geolocation');
    const position = await Geolocation.getCurrentPosition(await this.pluginOptions(options));
    this.hasWorked = true;
    return read(position);
  }

  /** Resolves with the id that `clearWatch` takes. */
  async watch(
    onPosition: (position: GeoPosition) => void,
    onError: (error: unknown) => void = () => {},
    options: LocationOptions = {},
  ): Promise<string> {
    const { Geolocation } = await import('@capacitor/geolocation');
    return Geolocation.watchPosition(await this.pluginOptions(options), (position, error) =>
      this.zone.run(() => (position ? onPosition(read(position)) : onError(error))),
    );
  }

  async clearWatch(id: string): Promise<void> {
    const { Geolocation } = await import('@capacitor/geolocation');
    await Geolocation.clearWatch({ id }).catch(() => {});
  }

  /** Android: the location settings; iOS: the app's own settings; a browser has none to open. */
  async openSettings(): Promise<void> {
    if (!isPhone) return;
    const { AndroidSettings, IOSSettings, NativeSettings } = await import('capacitor-native-settings');
    await NativeSettings.open({ optionAndroid: AndroidSettings.Location, optionIOS: IOSSettings.App });
  }

  /** "granted" also for a rough position. Nothing on a phone whose location services are off. */
  private async permission(): Promise<string | undefined> {
    try {
      const { Geolocation } = await import('@capacitor/geolocation');
      const { location, coarseLocation } = await Geolocation.checkPermissions();
      this.isApproximate = coarseLocation === 'granted' && location !== 'granted';
      return this.isApproximate ? coarseLocation : location;
    } catch {
      return undefined;
    }
  }

  private async pluginOptions(options: LocationOptions): Promise<PositionOptions> {
    const { highAccuracy = true, maximumAge = 5000, timeout = 20000, minimumUpdateTime } = options;
    if (isPhone) await this.permission();
    return {
      // For high accuracy the plugin would ask for the precise position anew with each reading.
      enableHighAccuracy: highAccuracy && !this.isApproximate,
      maximumAge,
      timeout,
      ...(minimumUpdateTime && { minimumUpdateInterval: minimumUpdateTime, interval: minimumUpdateTime }),
    };
  }
}

function read({ coords, timestamp }: Position): GeoPosition {
  const bearing = coords.course ?? coords.heading ?? 0;
  return {
    latitude: coords.latitude,
    longitude: coords.longitude,
    altitude: coords.altitude ?? 0,
    horizontalAccuracy: coords.accuracy,
    verticalAccuracy: coords.altitudeAccuracy ?? 0,
    speed: coords.speed ?? 0,
    bearing,
    direction: bearing,
    timestamp,
  };
}
