// The local back end and the app, each restarted or refreshed when its files change.
import { spawn } from 'node:child_process';
import { createInterface } from 'node:readline';
import { freePort, root, startBackEnd } from './shared.ts';

/**
 * If 4300 is taken, freePort tries 4301 and so on, so later code must use the variable.
 */
const backEndPort = await freePort(4300);
const appPort = await freePort(4200);
/**
 * Awaited before the app starts, because the app gets this address through its environment.
 */
const backEnd = await startBackEnd(['--port', String(backEndPort)], { watch: true, onLine: console.log });

const app = spawn('ng', ['serve', '--port', String(appPort)], {
  cwd: root,
  stdio: ['ignore', 'pipe', 'inherit'],
  env: { ...process.env, VENDARO_BACKEND: backEnd.address, NG_CLI_ANALYTICS: 'false' },
  shell: process.platform === 'win32',
});
app.once('exit', (code) => process.exit(code ?? 1));
// Dying from a signal would skip the exit handlers; process.exit runs them, and they kill both
// children.
for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP']) process.once(signal, () => process.exit(0));
process.once('exit', () => app.kill());

console.log('Building the app …');
let isGreeted = false;
createInterface(app.stdout).on('line', async (line) => {
  // Until the greeting only errors and warnings get through; afterwards every line does.
  if (/ERROR|error|WARNING/.test(line) || isGreeted) console.log(line);
  if (isGreeted || !line.includes('Local:')) return;
  // Set before the await, so a line arriving during the fetch can't greet twice.
  isGreeted = true;
  const { password, accounts } = await fetch(`${backEnd.address}/control/accounts`).then((answer) => answer.json());
  console.log(`\nVendaro is at  http://127.0.0.1:${appPort}\n`);
  console.log(`Sign in with the password ${password} as\n`);
  for (const { email, shows, inReadme } of accounts) if (inReadme) console.log(`  ${email.padEnd(26)} ${shows}`);
  console.log(`\nAll accounts and their jobs:  http://127.0.0.1:${appPort}/control/seeds\n`);
});
