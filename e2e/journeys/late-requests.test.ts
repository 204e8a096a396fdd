/*
 * Checks that a request which the phone has given up on is neither repeated nor forgotten when it
 * arrives after all. Each test holds the request back on the native side, moves the clock past the
 * time-out, closes the dialog about it, and later calls release to let the request reach the back
 * end. Then the POSTs that the back end has received are counted.
 */
import { type BackEnd, expect, type Phone } from '../app.ts';
import { type NativeSide, test } from '../native/phones.ts';
import { fillJobForm } from '../steps/creation.ts';
import { addServices, approveItem, completeItems, openItems } from '../steps/pickup.ts';

// A phone can't call a request off: what it gives up after 20 s may still be carried out, and must not be sent again.

const sent = async (backEnd: BackEnd, path: string) =>
  (await backEnd.calls(path)).filter(({ method }) => method === 'POST').length;

/** Taps, and closes the dialog that tells of the time-out. Gives what lets the request go. */
async function tapInVain(phone: Phone, { http }: NativeSide, button: string, url: RegExp): Promise<() => void> {
  const { urls, release } = http.holdBack(url);
  await phone.tap(button);
  // The request has to be under way before the clock moves, or there would be nothing to time out.
  await expect.poll(() => urls).toHaveLength(1);
  await phone.page.clock.fastForward(21_000);
  // The loader is a dialog as well, so it is left out.
  await phone.page.locator('dialog:not(.loader-layer)').getByRole('button').last().click();
  await phone.rest();
  return release;
}

test.describe('a service that arrives after the time-out', () => {
  // The android fixture isn't used here, but naming it makes Playwright set it up before the
  // sign-in.
  test.beforeEach(async ({ phone, android: _ }) => {
    await phone.signIn('trucker@vendaro.test');
    await phone.seePage('driver_schedule_page');
    await phone.rest();
    await openItems(phone, 'road-items');
    for (const name of ['Three-seat sofa', 'CEILING FAN WHITE', 'Coffee table']) await approveItem(phone, name);
    await addServices(phone, 'Assembly');
  });

  test('is asked for once, though the driver tries again', async ({ phone, android, backEnd }) => {
    const release = await tapInVain(phone, android, 'Complete', /\/addons$/);
    await phone.tap('Complete');
    // Real time in which a second request could leave, while the first is still held back.
    await phone.page.waitForTimeout(500);
    release();
    await expect.poll(() => sent(backEnd, 'type=itemsConfirmationFromDriver')).toBe(1);
    expect(await sent(backEnd, '/addons')).toBe(1);
  });

  test('is sent again when it has failed after all', async ({ phone, android, backEnd }) => {
    const release = await tapInVain(phone, android, 'Complete', /\/addons$/);
    // Set before the release: the held request reaches the back end only then, and is the one that
    // this rule fails.
    await backEnd.rule({ method: 'POST', path: '/addons$/', status: 500, times: 1 });
    release();
    await expect.poll(() => sent(backEnd, '/addons')).toBe(1);
    await completeItems(phone);
    // One POST failed late, and one was sent anew by completing the items.
    expect(await sent(backEnd, '/addons')).toBe(2);
  });

  test('stays ticked, however the driver changes his mind meanwhile', async ({ phone, android, backEnd }) => {
    const release = await tapInVain(phone, android, 'Complete', /\/addons$/);
    await phone.tap('Add more');
    await phone.page.waitForTimeout(500);
    release();
    await phone.tap('ADD SERVICE');
    const box = phone.page.getByRole('checkbox', { name: 'Assembly' });
    await box.click();
    // The service was ticked before and has reached the back end, so a click must not take it away
    // again.
    await expect(box).toBeChecked();
    await phone.tap('Confirm services');
    await completeItems(phone);
    expect(await sent(backEnd, '/addons')).toBe(1);
  });
});

test('a job that arrives after the time-out is posted once', async ({ phone, android, backEnd }) => {
  // The ending keeps out calls whose path merely contains /jobs and goes on after it.
  const posted = async () =>
    (await backEnd.calls('/jobs')).filter(({ method, path }) => method === 'POST' && path.endsWith('/jobs')).length;
  await phone.signIn('follower@vendaro.test');
  await phone.page.locator('.page[data-path="tab_home"]').waitFor({ state: 'attached' });
  await phone.rest();
  await fillJobForm(phone, 'used_big', { addresses: true });
  await phone.goTo('summary_consumer_create_job');
  await phone.rest();
  const release = await tapInVain(phone, android, 'Post Job for Quote', /\/jobs$/);
  await phone.tap('Post Job for Quote');
  await phone.page.waitForTimeout(500);
  // Neither tap has reached the back end so far. The count of 1 at the end then shows that the
  // second tap added no job of its own.
  expect(await posted()).toBe(0);
  release();
  await phone.tap(/^OK$/);
  await phone.seePage('tab_home');
  expect(await posted()).toBe(1);
});
