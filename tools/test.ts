// Everything that tells whether the app works. What doesn't depend on one another runs side by side.
// Words pick the browser tests whose file or title has one; all else is checked as ever.
import { spawn, type ChildProcess } from 'node:child_process';
import { join } from 'node:path';
import { quickenStart } from './quick-start.ts';
import { ensureChromium, root } from './shared.ts';

const words = process.argv.slice(2);
const started = Date.now();
let hasFailed = false;
const running = new Set<ChildProcess>();
process.once('exit', () => running.forEach((program) => program.kill()));
for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP']) process.once(signal, () => process.exit(1));

function step(name: string, command: string, ...args: string[]): Promise<boolean> {
  const begun = Date.now();
  return new Promise((resolve) => {
    const output: Buffer[] = [];
    const program = spawn(command, args, {
      cwd: root,
      // Where the seeded people live: what the tests say of days doesn't depend on where the machine stands.
      env: { ...process.env, NG_CLI_ANALYTICS: 'false', NO_COLOR: '1', TZ: 'America/Phoenix' },
      shell: process.platform === 'win32',
    });
    running.add(program);
    program.stdout.on('data', (data) => output.push(data));
    program.stderr.on('data', (data) => output.push(data));
    program.on('error', (error) => output.push(Buffer.from(error.message)));
    program.on('close', (code) => {
      running.delete(program);
      const seconds = ((Date.now() - begun) / 1000).toFixed(0);
      console.log(`${code === 0 ? 'ok    ' : 'FAILED'} ${name} (${seconds} s)`);
      if (code !== 0) {
        hasFailed = true;
        console.log(Buffer.concat(output).toString().trimEnd() + '\n');
      }
      resolve(code === 0);
    });
  });
}

/** One at a time: the browser tests need the other processors. The app's types are checked by its build and its tests. */
async function readCode(): Promise<void> {
  await step('format', 'prettier', '--check', 'src', 'backend', 'tools', 'e2e');
  await step('lint', 'eslint', '.', '--max-warnings', '0');
  await step('types of the back end', 'tsc', '-p', 'backend');
  await step('types of the browser tests', 'tsc', '-p', 'e2e');
  await step('types of the tools', 'tsc', '-p', 'tools');
}

const browser = ensureChromium();
const checks = [
  readCode(),
  step('unit tests', 'ng', 'test', '--watch=false', '--reporters=dot', '--runner-args=--silent=passed-only'),
  step('tests of back end and tools', process.execPath, '--test', 'backend/**/*.test.ts', 'tools/**/*.test.ts'),
];
if (await step('build', 'ng', 'build', '--configuration', 'test')) {
  await quickenStart(join(root, 'dist/app'));
  await browser;
  const name = words.length ? `browser tests with ${words.join(' or ')}` : 'browser tests';
  process.env['TEST_ONLY'] = words.join('|');
  await step(name, 'playwright', 'test', '--config', 'e2e/playwright.config.ts', '--reporter=dot');
}
await Promise.all(checks);
console.log(
  `\n${hasFailed ? 'Something is broken' : 'All is well'} after ${((Date.now() - started) / 1000).toFixed(0)} s.`,
);
process.exit(hasFailed ? 1 : 0);
