// Makes the app's pictures from the drawings in art/ (art/README.md tells how). An argument picks those whose path has it.
import { spawnSync } from 'node:child_process';
import { existsSync, mkdirSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { chromium } from '@playwright/test';

const root = fileURLToPath(new URL('..', import.meta.url));
const wanted = process.argv[2] ?? '';
const folders = [
  { from: 'art/img', to: 'src/app/assets/img', scale: 3 },
  { from: 'art/native', to: 'art/native', scale: 1 },
];

const read = (path) => readFileSync(join(root, path), 'utf8');
/**
 * Comments go first, so that ids inside them are never found. The result has no line breaks, which
 * the search for shared parts relies on, as its dot doesn't match them.
 */
const squeeze = (svg) =>
  svg
    .replace(/<!--[\s\S]*?-->/g, '')
    .replace(/\s+/g, ' ')
    .replace(/ ?(<|\/?>) ?/g, '$1')
    .trim();

/**
 * Maps each id to its whole element, from the opening tag to the first closing tag of the same
 * kind.
 */
const shared = new Map(
  [...squeeze(read('art/parts.svg')).matchAll(/<(symbol|linearGradient) id="([\w-]+)".*?<\/\1>/g)].map((part) => [
    part[2],
    part[0],
  ]),
);

/**
 * The id fa-solid-star, for example, is read from solid/star.svg of the icon package. Other ids
 * are looked up in the shared parts and give undefined when absent.
 */
function part(id) {
  const [, style, name] = /^fa-(solid|regular)-(.+)$/.exec(id) ?? [];
  if (!style) return shared.get(id);
  const icon = squeeze(read(`node_modules/@fortawesome/fontawesome-free/svgs/${style}/${name}.svg`));
  const box = /viewBox="[^"]+"/.exec(icon)[0];
  // The icon's own svg tag is dropped but its viewBox kept, so the symbol still scales. With
  // currentColor the paths take the text colour of the place that uses them.
  return `<symbol id="${id}" ${box}>${icon.replace(/<\/?svg[^>]*>/g, '').replaceAll('<path', '<path fill="currentColor"')}</symbol>`;
}

/** Adds the shared parts that a drawing names, and those that they name in turn. */
function complete(svg, path) {
  const parts = new Map();
  // Works through a list of texts still to be searched. Parts already taken are skipped, so parts
  // that name each other don't loop forever.
  for (let open = [svg]; open.length;) {
    const ids = [...open.pop().matchAll(/(?:href="|url\()#([\w-]+)/g)].map((use) => use[1]);
    for (const id of ids.filter((id) => !parts.has(id) && !svg.includes(` id="${id}"`))) {
      const found = part(id);
      if (!found) throw new Error(`${path} names "${id}", which art/parts.svg doesn't have.`);
      parts.set(id, found);
      open.push(found);
    }
  }
  // The $& puts the matched opening tag back, with the parts right behind it.
  return parts.size ? svg.replace(/<svg[^>]*>/, `$&<defs>${[...parts.values()].join('')}</defs>`) : svg;
}

const face = (family, file) =>
  `@font-face { font-family: '${family}'; src: url(data:font/woff2;base64,${readFileSync(join(root, 'node_modules/@fontsource', file), 'base64')}) }`;
const page = `<!doctype html><style>
  ${face('Round', 'varela-round/files/varela-round-latin-400-normal.woff2')}
  body { margin: 0 } svg { display: block }</style>`;

/**
 * Falls back to the given PNG when pngquant is missing, fails, or saves nothing.
 */
function smaller(png) {
  const run = spawnSync('pngquant', ['--quality=80-98', '--speed=1', '--strip', '-'], { input: png, maxBuffer: 1e8 });
  return run.status === 0 && run.stdout.length < png.length ? run.stdout : png;
}

if (spawnSync('pngquant', ['--version']).error)
  console.warn('Without pngquant the PNG files get several times bigger: install it.');
const installed = '/usr/bin/chromium';
const browser = await chromium.launch({ executablePath: existsSync(installed) ? installed : undefined });
let count = 0;
for (const { from, to, scale } of folders) {
  // The scale is fixed when a tab is made, hence one for each folder. At scale 3 a drawing of 100
  // by 40 becomes 300 by 120 pixels.
  const tab = await browser.newPage({ deviceScaleFactor: scale });
  const drawings = readdirSync(join(root, from), { recursive: true }).filter((name) => name.endsWith('.svg'));
  for (const name of drawings.sort()) {
    if (!`${from}/${name}`.includes(wanted)) continue;
    const svg = complete(squeeze(read(join(from, name))), name);
    // So a.png.svg becomes a.png, while a.svg stays a vector file and is written without the
    // browser.
    const target = join(root, to, name.replace(/(\.png|\.jpg)\.svg$/, '$1'));
    mkdirSync(dirname(target), { recursive: true });
    count++;
    if (target.endsWith('.svg')) {
      writeFileSync(target, svg + '\n');
      continue;
    }
    // The svg tag must carry both sides as whole numbers without a unit, or the match is null and
    // the run stops.
    const [width, height] = ['width', 'height'].map((side) =>
      Number(new RegExp(`<svg[^>]* ${side}="(\\d+)"`).exec(svg)[1]),
    );
    await tab.setViewportSize({ width, height });
    await tab.setContent(page + svg);
    await tab.evaluate(() => document.fonts.ready);
    const jpeg = target.endsWith('.jpg');
    const picture = await tab.screenshot(jpeg ? { type: 'jpeg', quality: 85 } : { omitBackground: true });
    writeFileSync(target, jpeg ? picture : smaller(picture));
  }
  await tab.close();
}
await browser.close();
console.log(`${count} pictures made.`);
