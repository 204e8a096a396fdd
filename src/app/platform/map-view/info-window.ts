/*
 * Shows a pin's title and snippet on one card that is used again for each pin. Opening closes the
 * card first, so a pin without info leaves none on screen, and a click hands back the pin
 * remembered last.
 */
import type { Coordinate } from 'ol/coordinate';
import type OpenLayersMap from 'ol/Map';
import Overlay from 'ol/Overlay';
import type { MapPin } from './map-engine';

const GAP = 4;

/** The small card over a tapped pin; a map has one. */
export class InfoWindow {
  private readonly card = Object.assign(document.createElement('button'), { type: 'button', className: 'info-window' });
  private readonly overlay = new Overlay({
    element: this.card,
    positioning: 'bottom-center',
    autoPan: { margin: 8, animation: { duration: 0 } },
  });
  private pin?: MapPin;

  constructor(map: OpenLayersMap, tapped: (pin: MapPin) => void) {
    map.addOverlay(this.overlay);
    this.card.addEventListener('click', () => this.pin && tapped(this.pin));
  }

  open(pin: MapPin, at: Coordinate | undefined, pinHeight: number): void {
    this.close();
    if (!pin.info) return;
    this.pin = pin;
    const title = Object.assign(document.createElement('b'), { textContent: pin.info.title ?? '' });
    this.card.replaceChildren(title, pin.info.snippet ?? '');
    // For a picture 44 pixels high the offset is -48, which leaves 4 pixels between card and
    // picture when the pin stands on its tip.
    this.overlay.setOffset([0, -pinHeight - GAP]);
    this.overlay.setPosition(at);
  }

  close(): void {
    this.pin = undefined;
    this.overlay.setPosition(undefined);
  }
}
