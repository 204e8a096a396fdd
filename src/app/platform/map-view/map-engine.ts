import { Injectable } from '@angular/core';
import { LoaderOverlay } from '../loader';
import { afterPaint, wait } from '../time';

export interface MapPoint {
  latitude: number;
  longitude: number;
}

export interface MapCamera {
  centre: MapPoint;
  zoom: number;
  /** The compass direction that points up, in degrees. */
  bearing: number;
}

export interface MapPin {
  /** Tells the pins of one map apart: a pin whose id stays is moved, not made anew. */
  id: string | number;
  title: string;
  /** A pin at "centre" stays in the middle while the map is dragged under it. */
  at: MapPoint | 'centre';
  image: string;
  width: number;
  /** What of the picture stands on the point; its tip unless told. */
  anchor?: 'tip' | 'middle';
  /** Plain text for the window that a tap on the pin opens. */
  info?: { title?: string; snippet?: string };
}

/** As the settings name them. */
export interface MapTiles {
  tilesUrl: string;
  tilesCredit: string;
}

export interface MapListener {
  cameraMoved(camera: MapCamera): void;
  dragged(): void;
  pinTapped(pin: MapPin): void;
  infoTapped(pin: MapPin): void;
}

/** One drawn map. */
export interface MapSurface {
  readonly camera: MapCamera | undefined;
  moveTo(camera: Partial<MapCamera>): void;
  fit(points: readonly MapPoint[], margin: number): void;
  setPins(pins: readonly MapPin[]): void;
  setLine(points: readonly MapPoint[], width: number): void;
  setOwnPosition(point: MapPoint | undefined): void;
  destroy(): void;
}

export type OpenMap = (target: HTMLElement, tilesUrl: string, listener: MapListener) => MapSurface;

/** A loader that stays longer waits for the network, and the map can be drawn meanwhile. */
const SHORT_LOADER_MS = 400;

/** Brings the code that draws maps, which is large, with the first map. The page around a map is painted first. */
@Injectable({ providedIn: 'root' })
export class MapEngine {
  constructor(private readonly loader: LoaderOverlay) {}

  async load(): Promise<OpenMap> {
    if (this.loader.isShown) await Promise.race([this.loader.gone, wait(SHORT_LOADER_MS)]);
    await afterPaint();
    const { OlMap } = await import('./ol-map');
    return (target, tilesUrl, listener) => new OlMap(target, tilesUrl, listener);
  }
}
