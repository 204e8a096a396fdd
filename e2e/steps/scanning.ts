import { writeFileSync } from 'node:fs';
import { rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { drawCode } from '../../backend/labels.ts';
import { test as base, expect, type Phone } from '../app.ts';

const [WIDTH, HEIGHT] = [640, 480];
/** What the camera sees; each worker is a process, and has its own. */
const clip = join(tmpdir(), `vendaro-camera-${process.pid}.y4m`);

/** Tests whose browser films the labels that `scan` holds up. */
export const test = base.extend({
  launchOptions: [
    async ({ launchOptions }, use) => {
      // The browser looks for the file when it first lists its cameras.
      await holdUp('nothing', 'QRCode');
      await use({
        ...launchOptions,
        args: [...(launchOptions.args ?? []), `--use-file-for-fake-video-capture=${clip}`],
      });
      await rm(clip);
    },
    { scope: 'worker' },
  ],
});

/** From the list of codes to the green page. */
export async function scan(phone: Phone, code: string, format: 'QRCode' | 'Code128' = 'QRCode'): Promise<void> {
  await holdUp(code, format);
  await phone.tap('START SCANNING');
  await expect(phone.page.getByRole('alert').getByText("YOU'RE GOOD")).toBeVisible();
}

/** Writes a film of one frame with the code in its middle. */
async function holdUp(code: string, format: 'QRCode' | 'Code128'): Promise<void> {
  const { data, width, height } = (await drawCode(code, format)).symbol;
  const scale = Math.floor(Math.min((WIDTH - 80) / width, (HEIGHT - 160) / height));
  const [left, top] = [(WIDTH - width * scale) >> 1, (HEIGHT - height * scale) >> 1];
  const light = Buffer.alloc(WIDTH * HEIGHT, 255);
  for (let y = 0; y < height * scale; y++)
    for (let x = 0; x < width * scale; x++)
      light[(top + y) * WIDTH + left + x] = data[Math.floor(y / scale) * width + Math.floor(x / scale)];
  const head = Buffer.from(`YUV4MPEG2 W${WIDTH} H${HEIGHT} F10:1 Ip A1:1 C420jpeg\nFRAME\n`);
  writeFileSync(clip, Buffer.concat([head, light, Buffer.alloc((WIDTH * HEIGHT) / 2, 128)]));
}
