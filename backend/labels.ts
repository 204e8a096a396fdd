/*
 * Draws barcodes as SVG and lays out a printable page with those of all open loads. For each load,
 * codesOf collects the bag and order codes, label turns them into figures, and labelsPage joins
 * these under a heading. The barcode writer is set up once, by the first drawing, and the module
 * remembers that in isPrepared.
 */
import { readFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import { prepareZXingModule, writeBarcode, type WriteResult } from 'zxing-wasm/writer';
import { isOpen } from '../src/app/core/models/route-status.ts';
import { bagBarcode, bagsOf } from './areas/routes.ts';
import { escaped } from './seeding/listing.ts';
import type { RouteLoad, World } from './state.ts';

let isPrepared = false;

export function drawCode(text: string, format: 'QRCode' | 'Code128' = 'QRCode'): Promise<WriteResult> {
  if (!isPrepared) {
    // Without this the writer would come from a public server.
    const file = readFileSync(fileURLToPath(import.meta.resolve('zxing-wasm/writer/zxing_writer.wasm')));
    // The copy gives an ArrayBuffer of exactly the file's bytes; the buffer behind a Node Buffer
    // can be larger and hold other data.
    prepareZXingModule({ overrides: { wasmBinary: new Uint8Array(file).buffer } });
    isPrepared = true;
  }
  return writeBarcode(text, { format });
}

/** A page for people: the barcodes of all open loads, to hold to a webcam. */
export async function labelsPage(world: World): Promise<string> {
  // The sections are drawn side by side, and Promise.all in the template below puts them back in
  // the order of the loads.
  const sections = world.loads.filter(isOpen).map(async (load) => {
    const name = world.seeds.find(({ key }) => key === String(load.id))?.name;
    const driver = world.users.find(({ uuid }) => uuid === load.driverUuid)?.email;
    const labels = await Promise.all(codesOf(load).map(label));
    return `<h2>${escaped(`${name}: load of ${driver}`)}</h2><section>${labels.join('\n')}</section>`;
  });
  return `<!doctype html>
<html lang="en">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width">
<title>Vendaro: labels</title>
<style>
  body { font: 15px/1.4 system-ui, sans-serif; max-width: 64em; margin: 2em auto; padding: 0 1em }
  section { display: flex; flex-wrap: wrap; gap: 4em }
  figure { margin: 0; text-align: center }
  img { width: 12em; image-rendering: pixelated }
</style>
<h1>Labels</h1>
<p>Photograph one at a time with any phone, and hold it to the camera.</p>
${(await Promise.all(sections)).join('\n')}
</html>`;
}

function codesOf(load: RouteLoad): [kind: string, code: string][] {
  // Way points without an order add nothing to the list.
  const orders = load.way_points.flatMap(({ quillet_order }) => quillet_order ?? []);
  return [
    ...bagsOf(load).map((bag): [string, string] => ['bag', bagBarcode(bag)]),
    ...orders.map((order): [string, string] => [
      order['willcall'] ? 'will-call' : order['returnToStock'] ? 'return' : 'delivery',
      order.barcode,
    ]),
  ];
}

async function label([kind, code]: [string, string]): Promise<string> {
  // Base64 keeps the quotes and angle brackets of the SVG from breaking the src attribute.
  const picture = Buffer.from((await drawCode(code)).svg).toString('base64');
  const caption = `<figcaption><b>${escaped(code)}</b><br>${kind}</figcaption>`;
  return `<figure><img alt="" src="data:image/svg+xml;base64,${picture}">${caption}</figure>`;
}
