// Runs one of the commands of package.json on a machine that may have nothing but Node and npm.
import { spawn, spawnSync } from 'node:child_process';
import { existsSync, readFileSync, statSync } from 'node:fs';
import { delimiter, dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';

const root = dirname(dirname(fileURLToPath(import.meta.url)));
const [command, ...rest] = process.argv.slice(2);

const options = { cwd: root, stdio: 'inherit', shell: process.platform === 'win32' };

/** npm writes this file at the end of each installation. */
const installed = join(root, 'node_modules/.package-lock.json');
const lock = join(root, 'package-lock.json');
if (!existsSync(installed) || statSync(installed).mtimeMs < statSync(lock).mtimeMs) {
  console.log('Installing the packages …');
  const { status } = spawnSync('npm', ['ci'], options);
  if (status !== 0) process.exit(status ?? 1);
}

// The packages bring a Node, so that all machines run the same. Where it doesn't run, the machine's own has to do.
// npm 10 leaves it out of .bin, so it is looked for in the packages themselves.
const { optionalDependencies } = JSON.parse(readFileSync(join(root, 'package.json'), 'utf8'));
const folders = [...Object.keys(optionalDependencies).map((name) => `${name}/bin`), '.bin'];
process.env.PATH = [...folders.map((name) => join(root, 'node_modules', name)), process.env.PATH].join(delimiter);
const { stdout } = spawnSync('node', ['-p', 'process.versions.node'], { ...options, stdio: 'pipe', encoding: 'utf8' });
const [major, minor] = stdout.split('.').map(Number);
if (major < 24 || (major === 24 && minor < 15)) {
  console.error(`This machine has Node ${stdout.trim()}, and the packages bring none for it. Please install Node 26.`);
  process.exit(1);
}

const program = spawn('node', [`tools/${command}.ts`, ...rest], options);
program.once('error', ({ message }) => console.error(message));
program.once('close', (code) => process.exit(code ?? 1));
// Ctrl-C reaches the program by itself. Who ends npm alone only ends the shell between npm and this.
process.on('SIGINT', () => {});
for (const signal of ['SIGTERM', 'SIGHUP']) process.on(signal, () => program.kill(signal));
const parent = process.ppid;
setInterval(() => process.ppid !== parent && program.kill(), 500);
