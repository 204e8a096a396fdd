/*
 * Checks which pages are fetched before anyone opens them, with the loadsAhead option switched on
 * for the whole file. The list grows in the background, so expected paths are polled for, before
 * and after the sign-in.
 */
import { expect, type Phone, test } from '../app.ts';

test.use({ loadsAhead: true });

const loaded = (phone: Phone) => phone.inApp((app) => app.readyPaths());

test("the pages of the user's main road are loaded ahead, and no others", async ({ phone }) => {
  await phone.open();
  await phone.page.waitForFunction(() => 'dev' in window);
  await expect.poll(() => loaded(phone)).toContain('consumer_forgot_password');
  expect(await loaded(phone)).not.toContain('tab_home');

  await phone.signIn('customer@vendaro.test', false);
  await phone.seePage('tab_home');
  await expect.poll(() => loaded(phone)).toEqual(expect.arrayContaining(['create_job', 'h-chat']));
  await phone.rest();
  // Asked only once the phone is at rest, so that a page can't be missing merely because it is
  // still loading.
  expect(await loaded(phone)).not.toContain('driver_schedule_page');
  expect(await loaded(phone)).not.toContain('terms-v2');

  await phone.goTo('create_job');
  await phone.seePage('create_job');
});
