/*
 * Computes a route answer from coordinates alone, without a road network. Each pair of
 * neighbouring stops becomes a leg, which is split at one corner into at most two steps; the steps
 * are measured, and their rounded values are added up again for the leg. The same corners go into
 * the encoded line, so the drawn route and the instructions agree. No state is kept between calls.
 */
import { distance, type Point, roadAlong } from './geography.ts';

/** A drive through the street grid: first east or west, then north or south; one leg between each two stops. */
export function directions(stops: Point[]) {
  // Needs at least one stop, since the summary reads the first; a single stop gives no legs.
  const legs = stops.slice(1).map((to, index) => leg(stops[index]!, to));
  // Puts the corner before every stop but the first: from (1, 1) to (2, 3) the line runs over (1,
  // 3).
  const line = stops.flatMap((to, index) => (index ? [{ lat: stops[index - 1]!.lat, lng: to.lng }, to] : [to]));
  const [lats, lngs] = [line.map((point) => point.lat), line.map((point) => point.lng)];
  return {
    summary: roadAlong('eastWest', stops[0]!),
    bounds: {
      northeast: { lat: Math.max(...lats), lng: Math.max(...lngs) },
      southwest: { lat: Math.min(...lats), lng: Math.min(...lngs) },
    },
    legs,
    overview_polyline: { points: encodeLine(line) },
    waypoint_order: stops.slice(1, -1).map((_, index) => index),
    warnings: [],
    copyrights: '',
  };
}

function leg(from: Point, to: Point) {
  const corner = { lat: from.lat, lng: to.lng };
  const first = to.lng >= from.lng ? 'east' : 'west';
  // Going north after east is a left turn, and so is going south after west.
  const isLeft = to.lat >= from.lat === (first === 'east');
  const turn = isLeft ? 'left' : 'right';
  const steps = [
    step(from, corner, `Head <b>${first}</b> on <b>${roadAlong('eastWest', from)}</b>`),
    step(corner, to, `Turn <b>${turn}</b> onto <b>${roadAlong('northSouth', to)}</b>`, `turn-${turn}`),
  ].filter((one) => one.distance.value > 0);
  const sum = (key: 'distance' | 'duration') => steps.reduce((all, one) => all + one[key].value, 0);
  return {
    start_location: from,
    end_location: to,
    steps,
    distance: miles(sum('distance')),
    duration: minutes(sum('duration')),
    duration_in_traffic: minutes(Math.round(sum('duration') * 1.15)),
  };
}

/**
 * Time is 12 metres a second plus 20 seconds for each step: 1200 m take 120 s, shown as '2 mins'.
 */
function step(from: Point, to: Point, text: string, maneuver?: string) {
  const metres = distance(from, to);
  return {
    start_location: from,
    end_location: to,
    html_instructions: text,
    ...(maneuver ? { maneuver } : {}),
    distance: miles(metres),
    duration: minutes(metres / 12 + 20),
    polyline: { points: encodeLine([from, to]) },
    travel_mode: 'DRIVING',
  };
}

function miles(metres: number) {
  const value = Math.round(metres);
  return { value, text: value < 160 ? `${Math.round(value * 3.28)} ft` : `${(value / 1609.34).toFixed(1)} mi` };
}

function minutes(seconds: number) {
  const value = Math.round(seconds);
  const rounded = Math.max(1, Math.round(value / 60));
  return { value, text: rounded === 1 ? '1 min' : `${rounded} mins` };
}

/** The encoded polyline format of the map services. */
export function encodeLine(points: Point[]): string {
  // Differences are taken between rounded values, so rounding errors don't add up along the line.
  let [lastLat, lastLng, text] = [0, 0, ''];
  for (const point of points) {
    const [lat, lng] = [Math.round(point.lat * 1e5), Math.round(point.lng * 1e5)];
    text += encodeNumber(lat - lastLat) + encodeNumber(lng - lastLng);
    [lastLat, lastLng] = [lat, lng];
  }
  return text;
}

function encodeNumber(value: number): string {
  // The sign moves into the lowest bit, then five bits go out at a time, lowest first, with 0x20
  // marking that more follow. 20 becomes 40, which gives 'g' and '@'.
  let rest = value < 0 ? ~(value << 1) : value << 1;
  let text = '';
  for (; rest >= 0x20; rest >>= 5) text += String.fromCharCode((0x20 | (rest & 0x1f)) + 63);
  return text + String.fromCharCode(rest + 63);
}
