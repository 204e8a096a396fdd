// The app as it goes to phones, with the "prod" set of settings.json, into dist/app.
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { buildApp, root } from './shared.ts';

/** Without the first two the app reports no crashes, and nothing reads the third. */
const optional = ['crashReportingKey', 'crashReportingUrl', 'mediaPyloUrl'];

const { prod } = JSON.parse(readFileSync(join(root, 'settings.json'), 'utf8'));
const missing = Object.keys(prod).filter((name) => !prod[name] && !optional.includes(name));
if (missing.length) {
  console.error(`The app can't be built for phones yet: "prod" in settings.json has no ${missing.join(', ')}.`);
  process.exit(1);
}
await buildApp('production');
