/*
 * Paints sample pictures from geometry instead of reading image files. A drawing is a list of
 * shapes, each a colour with a test that tells whether a point lies inside. picture() picks the
 * list by file name, finds for a pixel the topmost shape that covers it, and hands that rule to
 * png(). Finished buffers are kept, so a picture is painted once for each name and size.
 */
import { type Colour, colour, png } from '../paint.ts';

/** Shapes on a square of 100 by 100; later ones lie on top. */
type Shape = [Colour, (x: number, y: number) => boolean];

const disc = (hex: string, cx: number, cy: number, rx: number, ry = rx): Shape => [
  colour(hex),
  (x, y) => ((x - cx) / rx) ** 2 + ((y - cy) / ry) ** 2 <= 1,
];
const box = (hex: string, left: number, top: number, width: number, height: number, round = 0): Shape => [
  colour(hex),
  (x, y) => {
    // dx and dy tell how far the point lies outside the rectangle shrunk by round on each side.
    // With round 2 on a box at 0, 0, the corner itself gives 4 + 4 > 4 and is cut off, while (2,
    // 0) gives 4 and stays. Keep round within half the shorter side, or the limits cross.
    const dx = Math.max(left + round - x, x - (left + width - round), 0);
    const dy = Math.max(top + round - y, y - (top + height - round), 0);
    return round ? dx * dx + dy * dy <= round * round : dx === 0 && dy === 0;
  },
];
/**
 * y grows downwards, so this fills everything under the edge.
 */
const below = (hex: string, edge: (x: number) => number): Shape => [colour(hex), (x, y) => y >= edge(x)];

const skins = ['#8d5524', '#f1c27d', '#c68642', '#ffdbac'];
const hairs = ['#2c1b18', '#7b4a21', '#b55239', '#3b3b3b', '#d6b370'];
const shirts = ['#007fcc', '#009740', '#ec6608', '#6b5b95'];

/**
 * The divisors must equal the lengths of the colour lists. Face 7 takes skin 3, hair 2, shirt 3
 * and background 21 % 4 = 1.
 */
function face(index: number): Shape[] {
  const [skin, hair, shirt] = [skins[index % 4]!, hairs[index % 5]!, shirts[(index >> 1) % 4]!];
  // Even faces get long hair, which is listed right after the background so that shirt, neck and
  // head cover its middle.
  const long = index % 2 === 0 ? [box(hair, 29, 36, 42, 38, 12)] : [];
  return [
    box(['#cdeafb', '#fff1b8', '#d5f2df', '#f6dcd2'][(index * 3) % 4]!, 0, 0, 100, 100),
    ...long,
    disc(shirt, 50, 104, 38, 32),
    box(skin, 43, 58, 14, 20, 6),
    disc(hair, 50, 38, 21, 22),
    disc(skin, 50, 46, 17, 20),
    disc('#222222', 43, 45, 2),
    disc('#222222', 57, 45, 2),
    disc('#b3504a', 50, 56, 6, 2.5),
  ];
}

const outdoors = [box('#cdeafb', 0, 0, 100, 70), box('#b9bec6', 0, 70, 100, 30), box('#ffffff', 8, 86, 20, 2)];
const wheel = (x: number) => [disc('#2b2f36', x, 74, 9), disc('#c4c9d1', x, 74, 4)];
const truckSide = [
  ...outdoors,
  box('#007fcc', 8, 50, 54, 22, 3),
  box('#005f9e', 8, 44, 54, 7, 2),
  box('#007fcc', 60, 34, 24, 38, 6),
  box('#007fcc', 76, 52, 18, 20, 4),
  box('#e6f5fd', 65, 39, 14, 14, 3),
  ...wheel(26),
  ...wheel(78),
];
/**
 * 'truck-back' reuses the first four shapes, which are the three of outdoors and the body, and the
 * last two, the tyres. Adding to outdoors or reordering this list changes what it picks.
 */
const truckFront = [
  ...outdoors,
  box('#007fcc', 24, 28, 52, 50, 8),
  box('#e6f5fd', 30, 33, 40, 17, 4),
  box('#ffdd00', 28, 58, 9, 7, 2),
  box('#ffdd00', 63, 58, 9, 7, 2),
  box('#2b2f36', 40, 58, 20, 8, 2),
  box('#2b2f36', 26, 76, 10, 10, 3),
  box('#2b2f36', 64, 76, 10, 10, 3),
];
const room = [box('#f4efe6', 0, 0, 100, 72), box('#d8b98c', 0, 72, 100, 28)];
/**
 * 'license-back' takes the first two shapes, so background and white card must stay in front. The
 * text lines shrink downwards: 43 % 7 = 1 gives a width of 40, then 38 and 36.
 */
const card = (hex: string) => [
  box('#8c95a3', 0, 0, 100, 100),
  box('#ffffff', 8, 24, 84, 52, 5),
  box(hex, 8, 24, 84, 11, 5),
  box('#d9dde5', 14, 41, 22, 27, 3),
  ...[43, 51, 59].map((top) => box('#757981', 42, top, 42 - (top % 7) * 2, 3)),
];
const bag = (x: number, y: number, hex = '#ffd300') => [
  box(hex, x, y, 26, 30, 5),
  box('#101820', x + 6, y + 11, 14, 3),
];
/**
 * The tape is centred, as .42 + .16 + .42 = 1; size 40 gives a parcel of 40 by 32.
 */
const parcel = (x: number, y: number, size: number) => [
  box('#c68f55', x, y, size, size * 0.8, 1),
  box('#e7c69b', x + size * 0.42, y, size * 0.16, size * 0.8),
];

const drawings: Record<string, Shape[]> = {
  'truck-front': truckFront,
  'truck-back': [...truckFront.slice(0, 4), box('#005f9e', 30, 46, 40, 24, 3), ...truckFront.slice(-2)],
  'truck-side': truckSide,
  'truck-interior': [
    box('#3b4048', 0, 0, 100, 100),
    box('#5b626d', 14, 30, 30, 60, 8),
    box('#5b626d', 56, 30, 30, 60, 8),
  ],
  'truck-plate': [box('#007fcc', 0, 0, 100, 100), box('#ffffff', 12, 34, 76, 32, 4), box('#101820', 22, 45, 56, 10, 2)],
  insurance: card('#009740'),
  registration: card('#ec6608'),
  'license-front': card('#007fcc'),
  'license-back': [...card('#d9dde5').slice(0, 2), box('#101820', 8, 32, 84, 9)],
  signature: [
    box('#ffffff', 0, 0, 100, 100),
    [colour('#101820'), (x, y) => x > 12 && x < 88 && Math.abs(y - 50 - 16 * Math.sin(x / 4) * Math.cos(x / 17)) < 1.6],
  ],
  sofa: [
    ...room,
    box('#6b8fb5', 12, 42, 76, 30, 8),
    box('#86a9cc', 18, 56, 64, 18, 5),
    box('#557799', 8, 52, 12, 26, 5),
    box('#557799', 80, 52, 12, 26, 5),
  ],
  fridge: [
    ...room,
    box('#c9d1da', 32, 14, 36, 68, 4),
    box('#98a3b0', 32, 38, 36, 1.5),
    box('#757981', 62, 22, 2, 12),
    box('#757981', 62, 44, 2, 16),
  ],
  table: [...room, box('#9c6b3c', 14, 46, 72, 7, 2), box('#7f5530', 20, 53, 5, 30), box('#7f5530', 75, 53, 5, 30)],
  lamp: [...room, disc('#ffdd00', 50, 32, 18, 14), box('#757981', 48.5, 44, 3, 38), box('#757981', 38, 80, 24, 4, 2)],
  boxes: [...room, ...parcel(14, 50, 40), ...parcel(52, 46, 36), ...parcel(30, 24, 32)],
  bags: [box('#d5f2df', 0, 0, 100, 70), box('#9fb8a5', 0, 70, 100, 30), ...bag(12, 46), ...bag(38, 50), ...bag(64, 44)],
  door: [
    box('#e8d9c3', 0, 0, 100, 82),
    box('#b9bec6', 0, 82, 100, 18),
    box('#8a4b2a', 34, 16, 34, 66, 2),
    disc('#ffdd00', 62, 50, 2),
    ...parcel(8, 66, 24),
  ],
  receipt: [
    box('#8c95a3', 0, 0, 100, 100),
    box('#ffffff', 26, 6, 48, 88),
    ...Array.from({ length: 11 }, (_, row) => box('#757981', 32, 14 + row * 7, row % 3 === 2 ? 22 : 36, 2)),
  ],
  barcode: [
    box('#c68f55', 0, 0, 100, 100),
    box('#ffffff', 12, 26, 76, 48, 3),
    ...Array.from({ length: 13 }, (_, bar) => box('#101820', 18 + bar * 5, 32, 1 + ((bar * bar) % 7) / 2, 36)),
  ],
  desert: [
    box('#ffd9a0', 0, 0, 100, 100),
    disc('#ffffff', 70, 40, 13),
    below('#d98850', (x) => 66 - 10 * Math.sin(x / 13)),
    below('#a85c3a', (x) => 80 - 4 * Math.sin(x / 9)),
    box('#3f7a4d', 26, 40, 7, 42, 3),
    box('#3f7a4d', 14, 52, 5, 14, 2),
    box('#3f7a4d', 14, 61, 14, 5, 2),
  ],
  home: [
    box('#cdeafb', 0, 0, 100, 100),
    box('#9fcf8f', 0, 72, 100, 28),
    box('#fff1b8', 26, 44, 48, 34),
    [colour('#ec6608'), (x, y) => y > 22 && y < 46 && Math.abs(x - 50) < (y - 20) * 1.2],
    box('#8a4b2a', 44, 56, 12, 22),
    ...parcel(62, 68, 14),
  ],
};

/**
 * Entries stay as long as the process runs. Callers get the kept buffer itself, so writing to it
 * would change later answers too.
 */
const drawn = new Map<string, Buffer>();

/** A seeded picture by its file name, or nothing when there is none of that name. */
export function picture(file: string, size: number): Buffer | undefined {
  // The extension is dropped, so 'sofa.jpg' and 'sofa.png' share one entry, and both come back as
  // PNG.
  const name = file.replace(/\.\w+$/, '');
  const faceIndex = /^face-(\d)$/.exec(name)?.[1];
  // The digit is still text here, so '0' counts as true and face 0 is found. hasOwn keeps a name
  // like 'constructor' from reaching an inherited property.
  const shapes = faceIndex ? face(Number(faceIndex)) : Object.hasOwn(drawings, name) ? drawings[name] : undefined;
  if (!shapes) return undefined;
  const key = `${name} ${size}`;
  if (!drawn.has(key)) {
    // find() stops at the first hit, so the top shape must come first. toReversed() copies, which
    // leaves the shared drawings in their order.
    const topFirst = shapes.toReversed();
    // Pixels are scaled to the 100 by 100 square: at size 50, pixel 10 tests position 20.
    const scale = 100 / size;
    const white = colour('#ffffff');
    drawn.set(
      key,
      png(size, size, (x, y) => topFirst.find(([, isInside]) => isInside(x * scale, y * scale))?.[0] ?? white),
    );
  }
  return drawn.get(key);
}
