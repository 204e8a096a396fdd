// The app as it goes to phones. Only the addresses differ, and its files lie apart from the back end, as on a phone.
import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import settings from '../../settings.json' with { type: 'json' };
import { buildRehearsal } from '../../tools/shared.ts';
import { expect, password, test } from '../app.ts';
import { device } from '../device.ts';
import { top } from '../steps/driving.ts';

/** That of the installed app on Android. From there, Chromium asks before it calls a server on this machine. */
const origin = 'https://localhost';

// Relative addresses now resolve against the phone's origin. The list of permissions replaces the
// usual one, so the device's own are spread into it first.
test.use({ baseURL: origin, permissions: [...device.permissions, 'local-network-access'] });

/**
 * Set once by the build below, then read when requests are answered and when the scripts are
 * searched.
 */
let folder: string;

test.beforeAll('the build', async ({ server: { address } }) => {
  // Five minutes, because the whole app is built inside this hook.
  test.setTimeout(300_000);
  const prod = { ...settings.test, crashReportingKey: 'sample', crashReportingUrl: '/api/crashes' };
  // Puts the server's address before each value that starts with a slash: "/api/crashes" becomes
  // the address followed by "/api/crashes". The socket's address gets ws for http, which also
  // turns https into wss. Other values stay as they are.
  const complete = Object.entries(prod).map(([name, value]) => {
    const host = name === 'wssUrl' ? address.replace('http', 'ws') : address;
    return [name, value.startsWith('/') ? host + value : value];
  });
  folder = await buildRehearsal({ ...settings, prod: Object.fromEntries(complete) });
});

test('the app for phones signs in, shows a job with its map, reports a crash and has no tools for tests', async ({
  phone,
  backEnd,
}) => {
  const { page } = phone;
  // Answers requests to the origin from the built folder, and must be in place before the first
  // page opens. The query is ignored, so "/?page=gallery" gets index.html as well.
  await page.route(`${origin}/**`, (route) => {
    const { pathname } = new URL(route.request().url());
    return route.fulfill({ path: join(folder, pathname === '/' ? 'index.html' : pathname) });
  });
  await phone.signIn('driver@vendaro.test');
  await phone.seePage('driver_schedule_page');
  await expect.poll(() => backEnd.control('GET', 'sockets')).toHaveLength(1);
  await page.getByRole('tab', { name: 'ACTIVE' }).press('Enter');
  await phone.tap('JOB TIMELINE');
  await expect(top(phone).locator('map-view canvas').first()).toBeVisible();
  // The canvas can be visible while it is still empty, so at least one tile must also have arrived
  // with 200.
  await expect.poll(() => backEnd.calls('tiles')).toContainEqual(expect.objectContaining({ status: 200 }));
  await phone.rest();

  await backEnd.rule({ path: '/api/crashes', body: {} });
  // reportError raises the error as an uncaught one in the page, without making evaluate itself
  // fail.
  await page.evaluate(() => reportError(new Error('Something broke')));
  await expect.poll(() => backEnd.calls('crashes')).toMatchObject([{ body: { message: 'Something broke' } }]);
  // splice(0) empties the list of errors as it is compared, so the expected one does not stay
  // behind.
  expect(phone.errors.splice(0)).toEqual(['Error: Something broke']);
  const report = JSON.stringify(await backEnd.calls('crashes'));
  const [{ headers }] = await backEnd.calls('devices/register');
  // The second word of the authorization header is the token, taken from a call the app made
  // itself. Neither it nor the password may appear in a report.
  for (const secret of [password, headers['authorization'].split(' ')[1]]) expect(report).not.toContain(secret);

  // The query asks for the gallery, but this build must ignore it and open the signed-in driver's
  // page.
  await page.goto('/?page=gallery');
  await phone.seePage('driver_schedule_page');
  await phone.rest();
  await expect(page.locator('.page[data-path=gallery]')).toHaveCount(0);
  expect(await page.evaluate(() => ['dev', 'pages'].filter((name) => name in window))).toEqual([]);
  const scripts = readdirSync(folder).filter((name) => name.endsWith('.js'));
  // Searches the scripts themselves, since code that is merely never opened would still be
  // shipped.
  expect(scripts.filter((name) => readFileSync(join(folder, name), 'utf8').includes('gallery-'))).toEqual([]);
});
