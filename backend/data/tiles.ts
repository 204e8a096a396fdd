/*
 * Draws 256-pixel PNG tiles in the Web Mercator scheme from a regular grid and the two road lists.
 * A tile comes from the cache or is drawn once: each pixel line is first classed by its distance
 * to the nearest road, then each pixel combines the classes of its column and row. Colours depend
 * only on zoom and position, so neighbouring tiles fit together.
 */
import { type Colour, colour, png } from '../paint.ts';
import { eastWest, northSouth } from './places.ts';

const [land, block, park, road, bigRoad, edge] = ['#f3efe7', '#ece6da', '#cfe8c6', '#ffffff', '#ffe08a', '#d8cfbd'].map(
  colour,
) as [Colour, Colour, Colour, Colour, Colour, Colour];
const mile = { lat: 0.0146, lng: 0.0174 };
/**
 * McDowell Rd and 16th St cross here; the regular grid is counted from this point.
 */
const origin = { lat: 33.4656, lng: -112.0479 };
const drawn = new Map<string, Buffer>();

/** A map tile with the street grid of the service area, drawn on first use. */
export function tile(zoom: number, column: number, row: number): Buffer {
  const key = `${zoom}/${column}/${row}`;
  const kept = drawn.get(key);
  if (kept) return kept;
  // The whole cache goes at once, so it holds 3001 tiles at most.
  if (drawn.size > 3000) drawn.clear();
  const bytes = draw(zoom, column, row);
  drawn.set(key, bytes);
  return bytes;
}

function draw(zoom: number, column: number, row: number): Buffer {
  const world = 256 * 2 ** zoom;
  const pixel = 360 / world;
  // Inverse Mercator: y = 0 is the north edge and y = world / 2 the equator.
  const latitude = (y: number) => (Math.atan(Math.sinh(Math.PI * (1 - (2 * y) / world))) * 180) / Math.PI;
  // Whatever lies on one line of the tile has the same road class, so it is worked out once for each half pixel.
  const lines = Array.from({ length: 512 }, (_, index) => {
    const lng = ((column * 256 + index / 2 + 0.25) / world) * 360 - 180;
    const lat = latitude(row * 256 + index / 2 + 0.25);
    return {
      across: kind(lng, origin.lng, mile.lng, northSouth, zoom, pixel),
      along: kind(lat, origin.lat, mile.lat, eastWest, zoom, pixel),
      lng,
      lat,
    };
  });
  const at = (value: number) => lines[Math.floor(value * 2)]!;
  return png(256, 256, (x, y) => {
    const [vertical, horizontal] = [at(x), at(y)];
    // The higher class wins, so a road's edge is not drawn across a crossing.
    const best = Math.max(vertical.across, horizontal.along);
    if (best === 3) return bigRoad;
    if (best === 2) return road;
    if (best === 1) return edge;
    if (zoom < 12) return land;
    return ground(
      Math.floor(((vertical.lng - origin.lng) / mile.lng) * 4),
      Math.floor(((horizontal.lat - origin.lat) / mile.lat) * 4),
    );
  });
}

/** 3 big road, 2 street, 1 edge of a road, 0 none */
function kind(
  value: number,
  start: number,
  step: number,
  named: [string, number, number][],
  zoom: number,
  pixel: number,
): number {
  // Distance in degrees to the nearest line of a grid with this spacing.
  const away = (every: number) => Math.abs((value - start) / every - Math.round((value - start) / every)) * every;
  // Central Ave lies 1.5 steps from the origin, off the regular grid, so from zoom 13 the named
  // roads are added.
  const big = Math.min(
    away(zoom < 11 ? step * 8 : step),
    ...(zoom < 13 ? [] : named.map((line) => Math.abs(line[2] - value))),
  );
  // Half the road's width in degrees: 0.8 pixel up to zoom 10, 4 pixels at zoom 14.
  const width = Math.max(0.8, zoom - 10) * pixel;
  if (zoom < 8) return 0;
  if (big < width) return 3;
  if (big < width + pixel) return 1;
  if (zoom < 14) return 0;
  const small = away(step / 8);
  if (small < width * 0.35) return 2;
  return small < width * 0.35 + pixel ? 1 : 0;
}

function ground(column: number, row: number): Colour {
  // Of the 17 remainders, 0 is park, the five other multiples of 3 are block and the remaining 11
  // are land.
  const mixed = Math.abs(Math.imul(column * 73_856_093, 19_349_663) ^ Math.imul(row, 83_492_791)) % 17;
  return mixed === 0 ? park : mixed % 3 ? land : block;
}
