// Opens every page of the app, checks it, and puts its pictures into tour/; some make the README's picture as well.
// Words pick the visits whose title has one.
import { existsSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { findVisits } from '../e2e/tour/visit.ts';
import { drawRoad, roadScreens } from './road-picture.ts';
import { buildApp, ensureChromium, root, run } from './shared.ts';

const words = process.argv.slice(2);
const visits = await findVisits(words);
if (!visits.length) {
  console.error(`No visit in e2e/tour/visits has ${words.join(' or ')} in its title.`);
  process.exit(1);
}

await ensureChromium();
if (!process.env['VENDARO_APP']) await buildApp('test');

const folder = join(root, 'tour');
const pictures = visits
  .flatMap(({ title }) => ['png', 'first.png', 'small.png'].map((kind) => `${title}.${kind}`))
  .map((file) => join(folder, file));
for (const old of words.length ? pictures : [folder]) rmSync(old, { recursive: true, force: true });
const status = run('playwright', ['test', '--config', 'e2e/playwright.config.ts', 'e2e/tour.test.ts'], {
  env: { TOUR_PICTURES: folder, TOUR_ONLY: words.join(' ') },
});
const taken = pictures.filter(existsSync);
console.log(`${taken.length} new pictures are in tour/.`);
if (roadScreens.every((file) => taken.includes(join(folder, file)))) await drawRoad(folder);
process.exit(status);
