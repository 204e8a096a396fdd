/*
 * Plays the map engine in tests. The opener that `FakeMaps.load` resolves to makes a new `FakeMap`
 * per call and keeps it in `opened`, where a test finds it. What the map is told can be read from
 * its fields, and `dragTo`, `tapPin` and `tapInfo` answer through the listener as a user's finger
 * would.
 */
import {
  MapCamera,
  MapEngine,
  MapListener,
  MapPin,
  MapPoint,
  MapSurface,
  OpenMap,
} from '@platform/map-view/map-engine';

/** A map that draws nothing: it holds what it was told, and a test plays the user's finger on it. */
export class FakeMap implements MapSurface {
  camera: MapCamera | undefined;
  pins: readonly MapPin[] = [];
  line: readonly MapPoint[] = [];
  /** The points that were fitted last. */
  fitted: readonly MapPoint[] = [];
  ownPosition?: MapPoint;
  isDestroyed = false;
  private wanted: Partial<MapCamera> = {};

  constructor(private readonly listener: MapListener) {}

  moveTo(camera: Partial<MapCamera>): void {
    // A value given as undefined must not overwrite an earlier one, as spreading it would.
    const named = Object.entries(camera).filter(([, value]) => value !== undefined);
    this.wanted = { ...this.wanted, ...Object.fromEntries(named) };
    const { centre, zoom = 15, bearing = 0 } = this.wanted;
    // There is no camera until a centre is known. A zoom of 12 sent first is kept, and a later
    // centre then gives zoom 12 and bearing 0.
    this.camera = centre && { centre: { latitude: centre.latitude, longitude: centre.longitude }, zoom, bearing };
  }

  fit(points: readonly MapPoint[]): void {
    this.fitted = points;
  }

  setPins(pins: readonly MapPin[]): void {
    this.pins = pins;
  }

  setLine(points: readonly MapPoint[]): void {
    this.line = points;
  }

  setOwnPosition(point: MapPoint | undefined): void {
    this.ownPosition = point;
  }

  destroy(): void {
    this.isDestroyed = true;
  }

  dragTo(centre: MapPoint): void {
    this.listener.dragged();
    this.moveTo({ centre });
    // Set for certain, since the move just made named a centre.
    this.listener.cameraMoved(this.camera!);
  }

  tapPin(title: string): void {
    this.listener.pinTapped(this.pinOf(title));
  }

  tapInfo(title: string): void {
    this.listener.infoTapped(this.pinOf(title));
  }

  private pinOf(title: string): MapPin {
    // With equal titles the first pin is taken.
    const pin = this.pins.find((candidate) => candidate.title === title);
    if (!pin) throw new Error(`There is no pin "${title}".`);
    return pin;
  }
}

export class FakeMaps implements Pick<MapEngine, 'load'> {
  /** Every map that was opened, the newest last. */
  readonly opened: FakeMap[] = [];

  async load(): Promise<OpenMap> {
    return (_target, _tilesUrl, listener) => {
      const map = new FakeMap(listener);
      this.opened.push(map);
      return map;
    };
  }
}
