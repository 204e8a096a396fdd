// Opens every page of the app, checks it, and puts a picture of each into tour/.
import { spawnSync } from 'node:child_process';
import { readdirSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { ensureChromium, root } from './shared.mjs';

const run = (program, ...args) =>
  spawnSync(program, args, {
    cwd: root,
    stdio: 'inherit',
    env: { ...process.env, NG_CLI_ANALYTICS: 'false', TOUR_PICTURES: 'tour' },
    shell: process.platform === 'win32',
  }).status ?? 1;

await ensureChromium();
if (run('ng', 'build', '--configuration', 'test', '--progress', 'false')) process.exit(1);
rmSync(join(root, 'tour'), { recursive: true, force: true });
const status = run('playwright', 'test', '--config', 'e2e/playwright.config.ts', 'tour.test.ts');
console.log(`${readdirSync(join(root, 'tour')).length} pictures are in tour/.`);
process.exit(status);
