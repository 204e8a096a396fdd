import { spawn, spawnSync } from 'node:child_process';
import { existsSync, writeFileSync } from 'node:fs';
import { createServer, type AddressInfo } from 'node:net';
import { dirname, join } from 'node:path';
import { createInterface } from 'node:readline';
import { fileURLToPath } from 'node:url';
import { quickenStart } from './quick-start.ts';

export const root = dirname(dirname(fileURLToPath(import.meta.url)));

/** Without a window's own pages to draw, it leaves more of the machine to the tests. */
const HEADLESS_SHELL = '/usr/bin/chromium-headless-shell';
const BROWSERS = [
  '/usr/bin/chromium',
  '/usr/bin/chromium-browser',
  '/usr/bin/google-chrome',
  '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  'C:/Program Files/Google/Chrome/Application/chrome.exe',
];

/** Runs a program of the packages to its end and gives its exit code. Quiet shows errors only. */
export function run(program: string, args: string[], { folder = '', env = {}, quiet = false } = {}): number {
  const { status } = spawnSync(program, args, {
    cwd: join(root, folder),
    stdio: ['inherit', quiet ? 'ignore' : 'inherit', 'inherit'],
    env: { ...process.env, NG_CLI_ANALYTICS: 'false', ...env },
    shell: process.platform === 'win32',
  });
  return status ?? 1;
}

/** Builds the app for the real world into dist/app. */
export async function buildApp(configuration: 'production' | 'test'): Promise<void> {
  build('', '--configuration', configuration);
  await quickenStart(join(root, 'dist/app'));
}

/** Builds the app for phones, but with these settings, and gives the folder. */
export async function buildRehearsal(settings: unknown): Promise<string> {
  const folder = join(root, 'dist/rehearsal');
  writeFileSync(`${folder}.json`, JSON.stringify(settings));
  build('', '--configuration', 'production,rehearsal');
  await quickenStart(folder);
  return folder;
}

/** Builds the bench's yardstick into dist/bench, in the same way as the app. */
export async function buildEmptyPage(): Promise<void> {
  build('tools/bench/empty-page');
  await quickenStart(join(root, 'dist/bench'));
}

function build(folder: string, ...args: string[]): void {
  const status = run('ng', ['build', '--progress', 'false', ...args], { folder, quiet: true });
  if (status) process.exit(status);
}

/** The browser for tests and pictures; undefined lets Playwright take its own. */
export function installedChromium({ whole = false } = {}): string | undefined {
  return process.env.CHROMIUM || (whole ? BROWSERS : [HEADLESS_SHELL, ...BROWSERS]).find((path) => existsSync(path));
}

/** @param whole the headless shell won't do */
export async function ensureChromium({ whole = false } = {}): Promise<void> {
  if (installedChromium({ whole })) return;
  const { chromium } = await import('@playwright/test');
  if (existsSync(chromium.executablePath())) return;
  console.log('Installing a Chromium for the browser tests …');
  const quiet = { stdio: 'ignore', env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' } } as const;
  if (process.getuid?.() === 0 && existsSync('/usr/bin/apt-get')) {
    spawnSync('apt-get', ['update'], quiet);
    for (const name of whole ? ['chromium'] : ['chromium-headless-shell', 'chromium']) {
      if (spawnSync('apt-get', ['install', '-y', '--no-install-recommends', name], quiet).status === 0) return;
    }
  }
  if (spawnSync('playwright', ['install', 'chromium'], { stdio: 'inherit', shell: true }).status !== 0) {
    throw new Error('No Chromium could be installed. Set CHROMIUM to the path of one.');
  }
}

export function freePort(wanted: number): Promise<number> {
  return new Promise((resolve, reject) => {
    const server = createServer();
    server.once('error', (error: NodeJS.ErrnoException) => {
      if (error.code !== 'EADDRINUSE' || !wanted) return reject(error);
      console.log(`Port ${wanted} is in use, trying ${wanted + 1}.`);
      resolve(freePort(wanted + 1));
    });
    server.listen(wanted, '127.0.0.1', () => {
      const { port } = server.address() as AddressInfo;
      server.close(() => resolve(port));
    });
  });
}

/** Starts the local back end and resolves with its address once it listens. */
export function startBackEnd(
  args: string[] = [],
  { watch = false, onLine = (_line: string) => {} } = {},
): Promise<{ address: string; stop: () => void }> {
  const program = spawn(process.execPath, [...(watch ? ['--watch'] : []), 'backend/main.ts', ...args], {
    cwd: root,
    stdio: ['ignore', 'pipe', 'inherit'],
  });
  process.once('exit', () => program.kill());
  return new Promise((resolve, reject) => {
    program.once('exit', (code) => reject(new Error(`The local back end ended with code ${code}.`)));
    createInterface(program.stdout).on('line', (line) => {
      const address = /^listening (\S+)/.exec(line)?.[1];
      if (address) resolve({ address, stop: () => program.kill() });
      else onLine(line);
    });
  });
}
