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

// Angular's tools want a newer Node than some machines have; the packages bring one.
const [major, minor] = process.versions.node.split('.').map(Number);
const isNew = major >= 26 || (major === 24 && minor >= 15) || (major === 22 && minor >= 22);
const packaged = join(root, 'node_modules/.bin', process.platform === 'win32' ? 'node.cmd' : 'node');
process.env.PATH = join(root, 'node_modules/.bin') + delimiter + process.env.PATH;
if (!isNew && !existsSync(packaged)) {
  const { engines } = JSON.parse(readFileSync(join(root, 'node_modules/@angular/cli/package.json'), 'utf8'));
  console.error(`This machine has Node ${process.versions.node}. Vendaro's tools need ${engines.node}.`);
  process.exit(1);
}

const file = join(root, 'tools', `${command}.ts`);
const program = spawn(isNew ? process.execPath : packaged, [file, ...rest], options);
program.once('error', ({ message }) => console.error(message));
program.once('close', (code) => process.exit(code ?? 1));
// Ctrl-C reaches the program by itself. Who ends npm alone only ends the shell between npm and this.
process.on('SIGINT', () => {});
for (const signal of ['SIGTERM', 'SIGHUP']) process.on(signal, () => program.kill(signal));
const parent = process.ppid;
setInterval(() => process.ppid !== parent && program.kill(), 500);
