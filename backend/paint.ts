/*
 * Writes PNG files without an image library: png samples the colours into rows, compresses them
 * and wraps them in chunks.
 */
import { crc32, deflateSync } from 'node:zlib';

export type Colour = readonly [number, number, number];

/** Encodes a picture from a function that knows the colour of each point; four samples smooth the edges. */
export function png(width: number, height: number, colourAt: (x: number, y: number) => Colour): Buffer {
  // A row takes its filter byte and three bytes a pixel, so a picture of 2 by 1 needs 7 bytes.
  const rows = Buffer.alloc(height * (1 + width * 3));
  let at = 0;
  for (let y = 0; y < height; y++) {
    at++; // the filter byte of each row: none
    for (let x = 0; x < width; x++) {
      const samples = [colourAt(x + 0.25, y + 0.25), colourAt(x + 0.75, y + 0.25), colourAt(x + 0.25, y + 0.75)];
      samples.push(colourAt(x + 0.75, y + 0.75));
      for (let part = 0; part < 3; part++) {
        // The buffer drops the fraction: two samples of 255 and two of 0 give 127.
        rows[at++] = (samples[0]![part]! + samples[1]![part]! + samples[2]![part]! + samples[3]![part]!) / 4;
      }
    }
  }
  const header = Buffer.alloc(13);
  header.writeUInt32BE(width, 0);
  header.writeUInt32BE(height, 4);
  // Eight bits a channel, RGB without alpha, and no interlacing, which is the layout that rows
  // has.
  header.set([8, 2, 0, 0, 0], 8);
  const signature = Buffer.from([0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a]);
  return Buffer.concat([
    signature,
    chunk('IHDR', header),
    chunk('IDAT', deflateSync(rows)),
    chunk('IEND', Buffer.alloc(0)),
  ]);
}

function chunk(name: string, content: Buffer): Buffer {
  const named = Buffer.concat([Buffer.from(name, 'latin1'), content]);
  const [length, sum] = [Buffer.alloc(4), Buffer.alloc(4)];
  length.writeUInt32BE(content.length);
  // The checksum covers the name and the content but not the length.
  sum.writeUInt32BE(crc32(named));
  return Buffer.concat([length, named, sum]);
}

export function colour(hex: string): Colour {
  // '#ff8000' becomes 255, 128, 0.
  const value = parseInt(hex.slice(1), 16);
  return [value >> 16, (value >> 8) & 255, value & 255];
}
