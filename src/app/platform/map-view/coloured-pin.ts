import type { MapPin } from './map-engine';

/** The look of a plain pin. Its picture is wider than the drop, for the thumb's sake. */
export function colouredPin(colour: string): Pick<MapPin, 'image' | 'width'> {
  const drawing =
    '<svg xmlns="http://www.w3.org/2000/svg" width="44" height="44" viewBox="0 0 44 44">' +
    `<path d="M22 43C17 34 7 26 7 16a15 15 0 0 1 30 0c0 10-10 18-15 27z" fill="${colour}" stroke="#fff" stroke-width="2" stroke-linejoin="round"/>` +
    '<circle cx="22" cy="16" r="5.5" fill="#fff"/></svg>';
  return { image: `data:image/svg+xml,${encodeURIComponent(drawing)}`, width: 44 };
}
