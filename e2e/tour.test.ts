import { expect } from './app.ts';
import { leftOvers, misfits, topPage, unusableParts } from './tour/checks.ts';
import { test } from './tour/used-phone.ts';
import { arrive, findVisits, open, pathOf, prepare } from './tour/visit.ts';

/** `npm run tour` names the folder for the pictures, and the words that it was given. */
const folder = process.env['TOUR_PICTURES'];
const words = process.env['TOUR_ONLY']?.split(' ').filter(Boolean) ?? [];
const visits = await findVisits(words);

// Or it would meet the next visit's world.
test.afterEach(({ phone }) => phone.wipe());

for (const visit of visits) {
  test(visit.title, async ({ phone }) => {
    await prepare(phone, visit);
    await open(phone, visit);
    await arrive(phone, visit);
    await expect(phone.page.locator(topPage), 'the page stays open').toHaveAttribute('data-path', pathOf(visit));
    const faults = [...(await unusableParts(phone)), ...(await misfits(phone, folder && `${folder}/${visit.title}`))];
    expect.soft(faults, 'what can not be read or used').toEqual([]);
    await visit.timed?.step(phone);
    expect(await leftOvers(phone), 'what is left of it').toEqual([]);
  });
}

if (!words.length) {
  test('every page has a visit', async ({ phone }) => {
    await phone.startAs(null);
    const routes = await phone.inApp((app) => app.paths());
    // As in the app, the first row that fits an address is its page.
    const visited = visits.map((visit) =>
      routes.find((path) => new RegExp(`^${path.replace(/:\w+/g, '[^/]+')}$`).test(pathOf(visit))),
    );
    const missed = routes.filter((path) => !visited.includes(path));
    expect(missed, 'pages without a row in e2e/tour/visits').toEqual([]);
  });
}
