import { test as base, expect, type BrowserContext } from '@playwright/test';
import { startBackEnd } from '../tools/shared.ts';
import { BackEnd } from './back-end.ts';
import { todayAt, usualTime } from './device.ts';
import { Phone } from './phone.ts';

export { expect };
export { BackEnd, type Call } from './back-end.ts';
export { password, Phone, type Person } from './phone.ts';

interface WorkerFixtures {
  server: BackEnd;
}

interface Fixtures {
  /** When the test begins: "HH:mm" of today in the phone's time zone, or a whole ISO date with its offset. */
  time: string;
  /** As the shipped app does; most tests spare the machine that. */
  loadsAhead: boolean;
  backEnd: BackEnd;
  phone: Phone;
  /** Another phone like the first, each time it is called. */
  secondPhone: () => Promise<Phone>;
}

/**
 * Each worker has its own back end, which also serves the built app; each test starts from the seeded world.
 * `test.use({ time, timezoneId, geolocation })` puts the phones and the back end at another time and place.
 */
export const test = base.extend<Fixtures, WorkerFixtures>({
  time: [usualTime, { option: true }],
  loadsAhead: [false, { option: true }],
  server: [
    async ({}, use) => {
      const app = process.env['VENDARO_APP'] ?? 'dist/app';
      const { address, stop } = await startBackEnd(['--port', '0', '--static', app]);
      await use(new BackEnd(address));
      stop();
    },
    { scope: 'worker' },
  ],
  baseURL: async ({ server }, use) => use(server.address),
  backEnd: async ({ server, time, timezoneId: timeZone }, use) => {
    await server.reset('demo', { now: time.includes('T') ? Date.parse(time) : todayAt(time, timeZone), timeZone });
    await use(server);
    expect(await server.control('GET', 'unknown'), "calls that the back end doesn't know").toEqual([]);
  },
  phone: async ({ page, backEnd, loadsAhead }, use) => {
    const phone = await Phone.on(page, backEnd, { loadsAhead });
    await use(phone);
    expect(phone.errors, 'errors in the console').toEqual([]);
  },
  secondPhone: async ({ browser, backEnd }, use) => {
    const contexts: BrowserContext[] = [];
    const phones: Phone[] = [];
    await use(async () => {
      // Within a test a new context has all the options of the first.
      const context = await browser.newContext();
      contexts.push(context);
      const phone = await Phone.on(await context.newPage(), backEnd);
      phones.push(phone);
      return phone;
    });
    const errors = phones.flatMap((phone) => phone.errors);
    for (const context of contexts) await context.close();
    expect(errors, 'errors in the console of another phone').toEqual([]);
  },
});
