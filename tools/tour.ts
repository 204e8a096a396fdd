// Opens every page of the app, checks it, and puts a picture of each into tour/.
import { readdirSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { ensureChromium, root, run } from './shared.ts';

await ensureChromium();
const built = run('ng', ['build', '--configuration', 'test', '--progress', 'false'], { quiet: true });
if (built) process.exit(built);
const pictures = join(root, 'tour');
rmSync(pictures, { recursive: true, force: true });
const status = run('playwright', ['test', '--config', 'e2e/playwright.config.ts', 'tour.test.ts'], {
  env: { TOUR_PICTURES: pictures },
});
console.log(`${readdirSync(pictures).length} pictures are in tour/.`);
process.exit(status);
