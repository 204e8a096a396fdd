/*
 * Checks the simulated surroundings that other journeys build on: clock, time zone, position,
 * screen width and reduced motion must hold on both phones, with the defaults as well as with
 * overrides.
 */
import { expect, test, type Phone } from '../app.ts';

const whereabouts = ({ page }: Phone) =>
  page.evaluate(async () => {
    const { coords } = await new Promise<GeolocationPosition>((found) =>
      navigator.geolocation.getCurrentPosition(found),
    );
    const isCalm = matchMedia('(prefers-reduced-motion: reduce)').matches;
    return { hour: new Date().getHours(), latitude: Math.floor(coords.latitude), width: innerWidth, isCalm };
  });

// The empty options pin the defaults to hour 9 and latitude 33. For Boston, 42.4 is rounded down
// to 42, and 23:00 must be read in the given zone.
for (const [place, options, hour, latitude] of [
  ['Phoenix', {}, 9, 33],
  [
    'Boston',
    { time: '23:00', timezoneId: 'America/New_York', geolocation: { latitude: 42.4, longitude: -71 } },
    23,
    42,
  ],
] as const) {
  test.describe(() => {
    test.use(options);
    test(`both phones stand in ${place}, at its hour`, async ({ phone, secondPhone }) => {
      for (const one of [phone, await secondPhone()]) {
        await one.startAs({ name: 'new' });
        await one.goTo('news');
        await one.back();
        await one.seePage('start-menu');
        expect(await whereabouts(one)).toEqual({ hour, latitude, width: 390, isCalm: true });
      }
    });
  });
}
