/*
 * Plants a timer that polls and holds on to the news screen, then expects `leftOvers` to tell of
 * both, the calls first.
 */
import { expect, test } from '../app.ts';
import { leftOvers } from './checks.ts';

test('the tour finds a closed page that still polls and is still held', async ({ phone }) => {
  await phone.startAs({ name: 'customer', role: 'consumer' });
  await phone.goTo('news');
  await phone.inApp((app) => {
    const screen = app.screen<object>();
    // Using `screen` in the callback keeps the page in memory, and 30 seconds fall due within the
    // two minutes that `leftOvers` skips.
    setInterval(() => screen && app.get('JobService').getConsumerJobs(), 30_000);
  });
  expect(await leftOvers(phone)).toEqual([
    expect.stringMatching(/^asks for \/api\/main\/\S+ after it was closed$/),
    '"news" stays in memory after it was closed',
  ]);
});
