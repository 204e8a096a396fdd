// Makes the app's pictures from the drawings in art/ (art/README.md tells how). An argument picks those whose path has it.
import { spawnSync } from 'node:child_process';
import { mkdirSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { chromium } from '@playwright/test';
import { installedChromium, root } from './shared.ts';

const wanted = process.argv[2] ?? '';
const drawings = 'art/img';
const pictures = 'src/app/assets/img';
const android = 'android/app/src/main/res';
const ios = 'ios/App/App/Assets.xcassets';

/**
 * The drawing is named without folder or extension, the file from the project's root. The width in
 * pixels is used for the height as well, so these pictures are square. For hdpi, with size 72, the
 * foreground gets 162 and the notification 36.
 */
type NativePicture = [drawing: string, file: string, width: number, isRound?: boolean];

/** Icons and start pictures of the native projects, from the drawings in art/native. */
const native: NativePicture[] = [
  ...(
    [
      ['mdpi', 48],
      ['hdpi', 72],
      ['xhdpi', 96],
      ['xxhdpi', 144],
      ['xxxhdpi', 192],
    ] as const
  ).flatMap(([density, size]): NativePicture[] => [
    ['icon', `${android}/mipmap-${density}/ic_launcher.png`, size],
    ['icon', `${android}/mipmap-${density}/ic_launcher_round.png`, size, true],
    ['icon-foreground', `${android}/mipmap-${density}/ic_launcher_foreground.png`, size * 2.25],
    ['notification', `${android}/drawable-${density}/ic_notification.png`, size / 2],
  ]),
  ['icon-foreground', `${android}/drawable-xxxhdpi/splash_mark.png`, 1152],
  ['icon', `${ios}/AppIcon.appiconset/AppIcon-512@2x.png`, 1024],
  ['splash', `${ios}/Splash.imageset/splash.png`, 2732],
];

const read = (path: string) => readFileSync(join(root, path), 'utf8');
/**
 * Puts a drawing on one line without comments. The pattern for shared parts needs that, since its
 * dot stops at a line break; spaces beside tags go as well.
 */
const squeeze = (svg: string) =>
  svg
    .replace(/<!--[\s\S]*?-->/g, '')
    .replace(/\s+/g, ' ')
    .replace(/ ?(<|\/?>) ?/g, '$1')
    .trim();

/**
 * The back reference makes a symbol end at its own closing tag, even with other elements inside.
 */
const shared = new Map(
  [...squeeze(read('art/parts.svg')).matchAll(/<(symbol|linearGradient) id="([\w-]+)".*?<\/\1>/g)].map((part) => [
    part[2],
    part[0],
  ]),
);

/**
 * Ids such as fa-regular-bell are built from the icon package's file regular/bell.svg; the rest
 * must be in the shared parts. Undefined tells the caller that there is no such part.
 */
function part(id: string): string | undefined {
  const [, style, name] = /^fa-(solid|regular)-(.+)$/.exec(id) ?? [];
  if (!style) return shared.get(id);
  const icon = squeeze(read(`node_modules/@fortawesome/fontawesome-free/svgs/${style}/${name}.svg`));
  const box = /viewBox="[^"]+"/.exec(icon)![0];
  // Only the inside of the icon is kept, wrapped in a symbol under the id that drawings refer to.
  // The fill lets the using element's colour decide.
  return `<symbol id="${id}" ${box}>${icon.replace(/<\/?svg[^>]*>/g, '').replaceAll('<path', '<path fill="currentColor"')}</symbol>`;
}

/** Adds the shared parts that a drawing names, and those that they name in turn. */
function complete(svg: string, path: string): string {
  const parts = new Map<string, string>();
  for (let open = [svg]; open.length;) {
    const ids = [...open.pop()!.matchAll(/(?:href="|url\()#([\w-]+)/g)].map((use) => use[1]);
    // An id that the drawing defines itself needs no part. One that was already added is passed
    // over, which also ends the search when parts refer to each other in a circle.
    for (const id of ids.filter((id) => !parts.has(id) && !svg.includes(` id="${id}"`))) {
      const found = part(id);
      if (!found) throw new Error(`${path} names "${id}", which art/parts.svg doesn't have.`);
      parts.set(id, found);
      // The part may name further parts, such as a gradient, so it is searched in its turn.
      open.push(found);
    }
  }
  return parts.size ? svg.replace(/<svg[^>]*>/, `$&<defs>${[...parts.values()].join('')}</defs>`) : svg;
}

/**
 * The font is embedded as base64, so the page set from a string has no file to load.
 */
const face = (family: string, file: string) =>
  `@font-face { font-family: '${family}'; src: url(data:font/woff2;base64,${readFileSync(join(root, 'node_modules/@fontsource', file), 'base64')}) }`;
const page = `<!doctype html><style>
  ${face('Round', 'nunito/files/nunito-latin-800-normal.woff2')}
  body { margin: 0 } svg { display: block }</style>`;

/**
 * Sends the PNG through pngquant's standard input and output. The status is checked first, because
 * without the program there is no output whose length could be read.
 */
function smaller(png: Buffer): Buffer {
  const run = spawnSync('pngquant', ['--quality=80-98', '--speed=1', '--strip', '-'], { input: png, maxBuffer: 1e8 });
  return run.status === 0 && run.stdout.length < png.length ? run.stdout : png;
}

if (spawnSync('pngquant', ['--version']).error)
  console.warn('Without pngquant the PNG files get several times bigger: install it.');
const browser = await chromium.launch({ executablePath: installedChromium() });
let count = 0;

/** Draws at the drawing's own size times the scale, or at a given width. */
async function draw(from: string, to: string, { scale = 1, width: wantedWidth = 0, isRound = false }): Promise<void> {
  const svg = complete(squeeze(read(from)), from);
  const target = join(root, to);
  mkdirSync(dirname(target), { recursive: true });
  count++;
  // A vector target keeps its size and needs no tab, so scale, width and rounding don't apply to
  // it.
  if (to.endsWith('.svg')) return writeFileSync(target, svg + '\n');

  // Both attributes are required even when a width is given, since they are read before it is
  // looked at.
  const [width, height] = ['width', 'height'].map((side) =>
    Number(new RegExp(`<svg[^>]* ${side}="(\\d+)"`).exec(svg)![1]),
  );
  // A wanted width of 0 means the drawing's own size. At scale 3, 100 by 40 then gives 300 by 120
  // pixels; a wanted width of 48 at scale 1 gives 48 by 48.
  const tab = await browser.newPage({
    viewport: { width: wantedWidth || width, height: wantedWidth || height },
    deviceScaleFactor: scale,
  });
  // The style overrides the width and height attributes of the svg, so that the drawing fills the
  // resized viewport.
  const size = wantedWidth ? `svg { width: ${wantedWidth}px; height: ${wantedWidth}px }` : '';
  await tab.setContent(`${page}<style>${size} ${isRound ? 'svg { border-radius: 50% }' : ''}</style>${svg}`);
  await tab.evaluate(() => document.fonts.ready);
  const isJpeg = to.endsWith('.jpg');
  // Leaving out the background keeps a PNG transparent where nothing is drawn, including the
  // corners that the round style cuts off. JPEG has no transparency.
  const picture = await tab.screenshot(isJpeg ? { type: 'jpeg', quality: 85 } : { omitBackground: true });
  writeFileSync(target, isJpeg ? picture : smaller(picture));
  await tab.close();
}

const names = readdirSync(join(root, drawings), { recursive: true, encoding: 'utf8' }).filter((name) =>
  name.endsWith('.svg'),
);
for (const name of names.sort()) {
  // The argument is compared with the target path, not the drawing's. A drawing named a.jpg.svg is
  // therefore matched as a.jpg.
  const to = join(pictures, name.replace(/(\.png|\.jpg)\.svg$/, '$1'));
  if (to.includes(wanted)) await draw(join(drawings, name), to, { scale: 3 });
}
// One drawing serves several targets here, so mipmap-hdpi as the argument redraws just the three
// launcher files of that density.
for (const [name, to, width, isRound] of native) {
  if (to.includes(wanted)) await draw(`art/native/${name}.svg`, to, { width, isRound });
}
await browser.close();
console.log(`${count} pictures made.`);
