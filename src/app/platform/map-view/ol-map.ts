/*
 * Draws a map with OpenLayers: tiles at the bottom, the route in a vector layer above them, and
 * pins as HTML overlays. Points are projected on their way in and turned back into degrees when
 * the camera is read. The view holds the camera, and each change of its centre places the pins
 * anew. Events of the map and its target are filtered before the listener hears of them.
 */
import { type Coordinate, equals } from 'ol/coordinate';
import { boundingExtent } from 'ol/extent';
import Feature from 'ol/Feature';
import LineString from 'ol/geom/LineString';
import { defaults as interactions } from 'ol/interaction/defaults';
import TileLayer from 'ol/layer/Tile';
import VectorLayer from 'ol/layer/Vector';
import OpenLayersMap from 'ol/Map';
import { toDegrees, toRadians } from 'ol/math';
import Overlay from 'ol/Overlay';
import { fromLonLat, toLonLat } from 'ol/proj';
import VectorSource from 'ol/source/Vector';
import XYZ from 'ol/source/XYZ';
import Stroke from 'ol/style/Stroke';
import Style from 'ol/style/Style';
import View from 'ol/View';
import { InfoWindow } from './info-window';
import type { MapCamera, MapListener, MapPin, MapPoint, MapSurface } from './map-engine';

const FIRST_ZOOM = 15;
const DEEPEST_ZOOM = 19;
/** A single point has no extent, and fitting it would end at the deepest zoom. */
const DEEPEST_FIT = 16;

const project = ({ latitude, longitude }: MapPoint): Coordinate => fromLonLat([longitude, latitude]);

/** To be made and called outside Angular's zone. Pins are pictures over the canvas: upright and sharp by themselves. */
export class OlMap implements MapSurface {
  private readonly view = new View({ zoom: FIRST_ZOOM, maxZoom: DEEPEST_ZOOM, constrainRotation: false });
  private readonly line = new Feature<LineString>();
  private readonly map: OpenLayersMap;
  /**
   * Keyed by id, so that setPins can reuse the picture and overlay of a pin that stays. The stored
   * pin is replaced each time, and taps report the latest one.
   */
  private readonly pins = new Map<MapPin['id'], { pin: MapPin; image: HTMLImageElement; overlay: Overlay }>();
  private readonly infoWindow: InfoWindow;
  private readonly ownPosition = new Overlay({
    element: Object.assign(document.createElement('div'), { className: 'own-position' }),
    positioning: 'center-center',
    stopEvent: false,
  });
  /**
   * The centre in the caller's own numbers, handed back as long as the view still stands there.
   */
  private givenCentre?: MapPoint;
  /**
   * A fit that was asked for while the map had no size. A newer fit replaces it and a new centre
   * drops it.
   */
  private waitingFit?: () => void;

  constructor(target: HTMLElement, tilesUrl: string, listener: MapListener) {
    const tiles = tilesUrl ? [new TileLayer({ source: new XYZ({ url: tilesUrl, maxZoom: DEEPEST_ZOOM }) })] : [];
    const route = new VectorLayer({
      source: new VectorSource({ features: [this.line] }),
      updateWhileAnimating: true,
      updateWhileInteracting: true,
    });
    this.map = new OpenLayersMap({
      target,
      view: this.view,
      layers: [...tiles, route],
      controls: [],
      // There is no compass by which a user could turn the map back.
      interactions: interactions({ altShiftDragRotate: false, pinchRotate: false }),
      moveTolerance: 4,
    });
    this.infoWindow = new InfoWindow(this.map, (pin) => listener.infoTapped(pin));
    this.map.addOverlay(this.ownPosition);
    // Once there is a size, fit clears the waiting order, so later changes of size don't move the
    // camera again.
    this.map.on('change:size', () => this.waitingFit?.());
    // A pin at "centre" has to follow every step of a drag; the others are set to the same point
    // again.
    this.view.on('change:center', () => this.placePins());
    this.tellMoves(listener);
    this.tellTouches(target, listener);
  }

  get camera(): MapCamera | undefined {
    const at = this.view.getCenter();
    if (!at) return undefined;
    const [longitude, latitude] = toLonLat(at);
    // Projected there and back, a point differs in its last digits.
    const centre =
      this.givenCentre && equals(project(this.givenCentre), at) ? this.givenCentre : { latitude, longitude };
    // OpenLayers turns the map clockwise for a positive rotation, so the sign flips: with east up,
    // the bearing is 90 and the rotation -π/2. The "|| 0" makes a plain 0 of the -0 that an
    // unturned map would give.
    return { centre, zoom: this.view.getZoom()!, bearing: -toDegrees(this.view.getRotation()) || 0 };
  }

  moveTo({ centre, zoom, bearing }: Partial<MapCamera>): void {
    // A running animation would go on and overwrite the values set here.
    this.view.cancelAnimations();
    if (zoom !== undefined) this.view.setZoom(zoom);
    if (bearing !== undefined) this.view.setRotation(-toRadians(bearing));
    // Only a new centre cancels a waiting fit; a zoom or bearing alone leaves it in place.
    if (centre) {
      this.waitingFit = undefined;
      this.givenCentre = { latitude: centre.latitude, longitude: centre.longitude };
      this.view.setCenter(project(centre));
    }
  }

  fit(points: readonly MapPoint[], margin: number): void {
    const size = this.map.getSize();
    if (!size?.[0] || !size[1]) {
      this.waitingFit = () => this.fit(points, margin);
      return;
    }
    this.waitingFit = undefined;
    // On a map 200 wide and 400 high, a margin of 75 becomes 50 at the sides and stays 75 above
    // and below, so at least half of each side is left for the points.
    const [x, y] = size.map((side) => Math.min(margin, side / 4));
    this.view.cancelAnimations();
    this.view.fit(boundingExtent(points.map(project)), { size, padding: [y, x, y, x], maxZoom: DEEPEST_FIT });
  }

  setPins(pins: readonly MapPin[]): void {
    this.infoWindow.close();
    for (const [id, { overlay }] of this.pins) {
      if (pins.some((pin) => pin.id === id)) continue;
      this.map.removeOverlay(overlay);
      this.pins.delete(id);
    }
    for (const pin of pins) {
      const { image, overlay } = this.pins.get(pin.id) ?? this.addPin();
      Object.assign(image, { src: pin.image, alt: pin.title, width: pin.width });
      // The overlay puts the picture's top left corner on the point. For a tip, a picture of 44 by
      // 44 moves 22 to the left and 44 up, which brings its lower middle there.
      image.style.translate = pin.anchor === 'middle' ? '-50% -50%' : '-50% -100%';
      if (pin.info) Object.assign(image, { role: 'button', tabIndex: 0 });
      this.pins.set(pin.id, { pin, image, overlay });
    }
    this.placePins();
  }

  setOwnPosition(point: MapPoint | undefined): void {
    this.ownPosition.setPosition(point && project(point));
  }

  setLine(points: readonly MapPoint[], width: number): void {
    this.line.setStyle(new Style({ stroke: new Stroke({ color: '#69b3e7', width }) }));
    // Fewer than two points make no line. Without a geometry the feature draws nothing, and so an
    // empty list takes the route away.
    this.line.setGeometry(points.length > 1 ? new LineString(points.map(project)) : undefined);
  }

  destroy(): void {
    this.view.cancelAnimations();
    for (const layer of this.map.getAllLayers()) layer.dispose();
    this.map.dispose();
  }

  private addPin(): { image: HTMLImageElement; overlay: Overlay } {
    const image = new Image();
    image.draggable = false;
    image.style.cssText = 'position: absolute; max-width: none; filter: drop-shadow(0 2px 3px rgb(16 24 32 / 35%))';
    // A drag that begins on a pin moves the map, too.
    const overlay = new Overlay({ element: image, stopEvent: false, insertFirst: false });
    this.map.addOverlay(overlay);
    return { image, overlay };
  }

  private placePins(): void {
    for (const { pin, overlay } of this.pins.values()) {
      // Before the view has a centre this is undefined, which keeps a "centre" pin hidden.
      overlay.setPosition(pin.at === 'centre' ? this.view.getCenter() : project(pin.at));
    }
  }

  /** OpenLayers also ends a "move" with the first frame and with each change of size. */
  private tellMoves(listener: MapListener): void {
    // The camera last seen, as text so that it compares by value. The first frame fills it without
    // a report; if there is no centre yet, the first "moveend" that has one does so.
    let told: string | undefined;
    this.map.once('postrender', () => (told = this.camera && JSON.stringify(this.camera)));
    this.map.on('moveend', () => {
      const { camera } = this;
      const before = told;
      told = JSON.stringify(camera);
      if (camera && before && before !== told) listener.cameraMoved(camera);
    });
  }

  private tellTouches(target: HTMLElement, listener: MapListener): void {
    let isDragging = false;
    // Only the first finger of a gesture is primary. A second one put down during a drag leaves
    // the flag set, so the drag isn't told twice.
    target.addEventListener('pointerdown', ({ isPrimary }) => (isDragging &&= !isPrimary));
    this.map.on('pointerdrag', () => {
      if (!isDragging) listener.dragged();
      isDragging = true;
    });
    const tap = (event: Event) => {
      const tapped = [...this.pins.values()].find(({ image }) => image === event.target);
      if (!tapped) return this.infoWindow.close();
      // Opened before the listener is told: if the listener answers with new pins, setPins can
      // still close the window.
      this.infoWindow.open(tapped.pin, tapped.overlay.getPosition(), tapped.image.height);
      listener.pinTapped(tapped.pin);
    };
    this.map.on('click', ({ originalEvent }) => tap(originalEvent));
    // Browsers turn keys into clicks for real buttons, not for a picture that merely has the role,
    // so Enter and Space are handled here.
    target.addEventListener('keyup', (event) => {
      if (event.target instanceof HTMLImageElement && ['Enter', ' '].includes(event.key)) tap(event);
    });
  }
}
