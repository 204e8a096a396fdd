import type { MapPoint } from './map-engine';

/**
 * The points of a route as the directions service writes it: steps of 0.00001 degrees from point to point, in letters
 * of five bits each, the sixth bit telling that the number goes on. Not OpenLayers' reader, which would bring the map's
 * code into the page.
 */
export function decodeLine(encoded: string): MapPoint[] {
  const steps: number[] = [];
  let [bits, shift] = [0, 0];
  for (const letter of encoded) {
    const code = letter.charCodeAt(0) - 63;
    bits |= (code & 31) << shift;
    shift += 5;
    if (code < 32) {
      steps.push(bits & 1 ? ~(bits >> 1) : bits >> 1);
      bits = shift = 0;
    }
  }

  const points: MapPoint[] = [];
  let [north, east] = [0, 0];
  for (let index = 1; index < steps.length; index += 2) {
    north += steps[index - 1];
    east += steps[index];
    points.push({ latitude: north / 1e5, longitude: east / 1e5 });
  }
  return points;
}
