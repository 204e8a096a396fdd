// Builds the app, copies it into the native project of a platform, and opens that project.
import './build.ts';
import { spawnSync } from 'node:child_process';
import { root, run } from './shared.ts';

const platform = process.argv[2];
const status = run('cap', ['sync', platform]);
if (status) process.exit(status);

function stop(sentence: string): never {
  console.error(`\nThe project in ${platform}/ is up to date, but it can't be opened here: ${sentence}`);
  process.exit(1);
}

if (platform === 'ios' && process.platform !== 'darwin') stop('apps for iOS are built on a Mac with Xcode.');
const {
  stdout,
  stderr,
  status: opened,
} = spawnSync('cap', ['open', platform], {
  cwd: root,
  encoding: 'utf8',
  shell: process.platform === 'win32',
});
// It ends well even when it has found nothing to open the project with.
if (opened || /Unable to launch/.test(stdout + stderr)) {
  if (platform === 'ios') stop('install Xcode.');
  stop('install Android Studio, or set CAPACITOR_ANDROID_STUDIO_PATH to where it is.');
}
console.log(`The project in ${platform}/ is open.`);
