/*
 * Playwright tests that drive address entry from end to end: the address book, the map with its
 * pin, the address step of a job form and the mailing address of a driver. A test starts the phone
 * as a stored user, goes to a page by its path and acts through shared step helpers. It then
 * compares what the page shows with the calls that the back end recorded. Failures and delays are
 * arranged by back-end rules or page routes. A rule with `times: 1` has to be set just before the
 * action it is meant for, since the next matching call uses it up.
 */
import { chooseAddress, searchField, suggestions } from '../steps/addresses.ts';
import { expect, test } from '../app.ts';
import { fillJobForm } from '../steps/creation.ts';
import type { Phone } from '../phone.ts';
import { hubPath } from '../steps/registering.ts';

const cards = ({ page }: Phone) => page.locator('edit-address-page article');
const heldAddress = ({ page }: Phone) => page.locator('h-get-address-map-v3 job-address');
const loader = ({ page }: Phone) => page.getByText('Processing');

/**
 * The mover's book starts with five addresses, and the card counts rest on that: six after one is
 * added, five again after a deletion, and still five after a mere edit.
 */
async function openBook(phone: Phone): Promise<void> {
  await phone.startAs({ name: 'mover', role: 'consumer' });
  await phone.goTo('consumer_edit_address');
  await phone.rest();
}

/**
 * `words` must fit exactly one card, because Playwright refuses to click a locator that matches
 * several buttons. The wait at the end makes sure that this address is the one being edited before
 * a caller goes on.
 */
async function edit(phone: Phone, words: string): Promise<void> {
  await cards(phone).filter({ hasText: words }).getByRole('button').click();
  await expect(heldAddress(phone)).toContainText(words);
}

async function openMap(phone: Phone): Promise<void> {
  await phone.tap('Pick address from map');
  // Waiting for this image keeps `dragMap` from starting too early. Without `exact`, Playwright
  // would accept every alt text that contains these two letters in any case.
  await phone.page.getByAltText('Ad', { exact: true }).waitFor();
}

/**
 * Drags 260 pixels to the left and 300 down. The mouse works on bare coordinates and waits for
 * nothing, so the map must already be open. The six steps send moves in between, so the page sees
 * a drag and not a single jump.
 */
async function dragMap({ page }: Phone): Promise<void> {
  await page.mouse.move(320, 200);
  await page.mouse.down();
  await page.mouse.move(60, 500, { steps: 6 });
  await page.mouse.up();
}

test('the book shows only what was saved, also when its reload fails', async ({ phone, backEnd }) => {
  const { page } = phone;
  await openBook(phone);
  await edit(phone, 'Apt. 7');
  await page.getByLabel('Gate code').fill('9876');
  await phone.tap('Elevator');
  await phone.back();
  await expect(page.getByRole('button', { name: 'DONE' })).toBeHidden();
  await page.clock.runFor(1000);
  await phone.back();
  await expect(cards(phone).filter({ hasText: 'Apt. 7' })).toBeVisible();
  // The gate code was typed but never saved, so it may not turn up anywhere in the book.
  await expect(page.getByText('9876')).toHaveCount(0);

  await phone.tap('Add new address');
  await phone.rest();
  await chooseAddress(phone, '1200 E Cam');
  await chooseAddress(phone, '94103');
  // The second choice is refused because of its state. The first one stays in force: the card
  // saved further down shows E Camelback Rd and nothing of this ZIP code.
  await expect(page.getByRole('button', { name: /not available in California yet/ })).toBeInViewport();
  await phone.tap(/not available in/);
  await expect(page.getByRole('listitem').filter({ hasText: 'Arizona' })).toBeVisible();
  await phone.tap(/^Back$/);
  await page.getByText('Suite', { exact: true }).click();
  await page.getByPlaceholder('Please enter Suite').fill('5');
  // Only the reload of the user after saving fails, not the saving itself. The last two user calls
  // are therefore a 500 and then a 200, while the address is sent just once.
  await backEnd.rule({ path: '/api/main/user', method: 'GET', status: 500, times: 1 });
  await phone.tap(/^save$/);
  await expect(cards(phone)).toHaveCount(6);
  await expect(cards(phone).last()).toContainText(/E Camelback Rd\s*Suite\. 5/);
  expect(await backEnd.calls('auth-consumer/address')).toHaveLength(1);
  expect((await backEnd.calls('main/user')).slice(-2)).toMatchObject([{ status: 500 }, { status: 200 }]);

  await edit(phone, 'Suite. 5');
  await phone.tap('Set default');
  // The default address can't be deleted, so the button goes as soon as the address becomes the
  // default. Back in the book, its card has moved to the first place.
  await expect(page.getByRole('button', { name: 'Delete' })).toBeHidden();
  await phone.tap(/^Back$/);
  await expect(cards(phone).first()).toContainText(/DEFAULT ADDRESS.*Suite\. 5/);
  await edit(phone, 'Apt. 3');
  await phone.tap('Delete');
  await expect(cards(phone)).toHaveCount(5);
});

test('only a point that was moved and saved changes the address', async ({ phone, backEnd }) => {
  const { page } = phone;
  await openBook(phone);
  await edit(phone, 'Apt. 7');
  // Typed before the map is opened, so that the check for "Floor: 4" below shows that visits to
  // the map don't cost what is already in the form.
  await page.getByLabel('Floor').fill('4');
  // Three ways to leave the map without saving, each after a real drag. None of them may look up
  // the new point, which the empty list of geocode calls shows after the loop.
  for (const leave of [() => phone.tap('Cancel'), () => phone.tap('Close'), () => phone.back()]) {
    await openMap(phone);
    await dragMap(phone);
    await leave();
  }
  // Saving without a drag asks for nothing either, as the point is still that of the held address.
  await openMap(phone);
  await phone.tap('Save selected');
  await phone.rest();
  expect(await backEnd.calls('geocode')).toEqual([]);

  // The lookup succeeds but finds no place. One call goes out, and the old address stays together
  // with its apartment and floor.
  await backEnd.rule({ path: '/geocode/', status: 200, body: { results: [] }, times: 1 });
  await openMap(phone);
  await dragMap(phone);
  await phone.tap('Save selected');
  await phone.rest();
  expect(await backEnd.calls('geocode')).toHaveLength(1);
  await expect(heldAddress(phone)).toContainText(/971 E McDowell Rd\s*Apt\. 7.*Floor: 4/);

  // The promise's executor runs at once, so `answer` is already the resolver when it is called
  // below. Until then the route holds the lookup back, which leaves time to see the loader.
  let answer = () => {};
  const isAnswered = new Promise<void>((resolve) => (answer = resolve));
  await page.route('**/geocode/**', (route) => isAnswered.then(() => route.continue()));
  await openMap(phone);
  await dragMap(phone);
  await phone.tap('Save selected');
  await expect(loader(phone)).toBeVisible();
  answer();
  await expect(heldAddress(phone)).not.toContainText('971 E McDowell Rd');
  // The search field holds the whole address, and line one is the part before the first comma:
  // "1200 E Camelback Rd, Phoenix" would give "1200 E Camelback Rd". It has to be read before
  // saving, because saving leaves the page.
  const [lineOne] = (await searchField(phone).inputValue()).split(',');
  await phone.tap(/^save$/);
  await phone.seePage('consumer_edit_address');
  // The array must match in length too, so exactly one change was sent in the whole test, with the
  // line that the field showed.
  expect(await backEnd.calls('auth-consumer/address/')).toMatchObject([{ body: { address: { lineOne } } }]);
  await expect(cards(phone)).toHaveCount(5);
});

test('a pin that is dragged stays where it was dropped, however late "My location" is found', async ({
  phone,
  backEnd,
}) => {
  await openBook(phone);
  await edit(phone, 'Apt. 7');
  await openMap(phone);
  // The wait is set up before the tap, so that the answer can't slip by unnoticed. It is awaited
  // only after the drag.
  const lateAnswer = phone.page.waitForResponse(/geocode/);
  // Only the first lookup, the one for "My location", is delayed. The drag starts once that
  // request is out and ends before its answer comes.
  await backEnd.rule({ path: '/geocode/', delay: 1500, times: 1 });
  await phone.tap('My location');
  await phone.page.waitForRequest(/geocode/);
  await dragMap(phone);
  await lateAnswer;
  await phone.rest();
  await phone.tap('Save selected');
  await phone.rest();
  const asked = (await backEnd.calls('geocode')).map(({ path }) => path);
  // Equal paths fall together in the set. If the late answer had moved the pin back, saving would
  // ask for the first place again and the size would be 1.
  expect(new Set(asked).size, 'the place under the pin is asked for, too').toBe(2);
});

test('an address whose answer is lost enters the book once, and is seen there', async ({ phone, backEnd }) => {
  // With `after`, the back end stores the address first and only then answers 503. This is why the
  // book grows even in the round that leaves by Back.
  const lostAnswer = { path: '/api/main/auth-consumer/address', method: 'POST', after: true, status: 503, times: 1 };
  const failed = phone.page.getByRole('dialog');
  await openBook(phone);
  // In the first round the user saves again after the error, in the second she just goes back. The
  // book grows from five to six and then to seven, and only two calls are recorded for three taps
  // on save.
  for (const triesAgain of [true, false]) {
    await phone.tap('Add new address');
    await chooseAddress(phone, triesAgain ? '1200 E Cam' : '94 N Cen');
    await backEnd.rule(lostAnswer);
    await phone.tap(/^save$/);
    await failed.getByRole('button').last().click();
    await phone.rest();
    await phone.tap(triesAgain ? /^save$/ : /^Back$/);
    await expect(cards(phone)).toHaveCount(triesAgain ? 6 : 7);
  }
  expect(await backEnd.calls('auth-consumer/address')).toHaveLength(2);
});

test('typed words that stand for no place never mean the place where the phone is', async ({ phone, backEnd }) => {
  const { page } = phone;
  // Enters a complete address but picks no suggestion, so the page has words and no place that
  // belongs to them.
  const typeAndSearch = async () => {
    await phone.rest();
    await searchField(phone).fill('1200 E Camelback Rd, Phoenix');
    await searchField(phone).press('Enter');
  };
  const warning = page.getByRole('alert').filter({ hasText: 'Please select address' });
  await phone.startAs({ name: 'starter', role: 'driver' });
  await phone.goTo(hubPath);
  await phone.tap(/Mailing Address/);
  await typeAndSearch();
  await phone.tap(/^save$/);
  await expect(warning).toBeVisible();
  expect(await backEnd.calls('auth-consumer/address')).toEqual([]);

  // The mark is green although the answer is lost, and the address isn't asked for again.
  await suggestions(phone).first().click();
  await phone.rest();
  await backEnd.rule({ path: '/set-shipping-address/', after: true, status: 503, times: 1 });
  await phone.tap(/^save$/);
  await page.getByRole('dialog').getByRole('button').last().click();
  await expect(page.getByRole('button', { name: /Mailing Address.*, complete/ })).toBeVisible();
  const stored = (await backEnd.calls('auth-consumer/address')).map(({ body }) => body);
  expect(stored).toMatchObject([{ address: { lineOne: '1200 E Camelback Rd' } }]);

  await phone.startAs({ name: 'mover', role: 'consumer' });
  await fillJobForm(phone, 'used_big');
  await phone.goTo('adr_from_consumer_create_job');
  await phone.tap('NEW ADDRESS');
  await typeAndSearch();
  await phone.tap('NEXT');
  await expect(warning).toBeVisible();
  await phone.seePage('adr_from_consumer_create_job');
  // Once the words are cleared, NEXT leads on. It was the unresolved text that held the step.
  await phone.tap('Clear');
  await phone.tap('NEXT');
  await phone.seePage('adr_to_consumer_create_job');
});

test('a job goes to the address that its step shows', async ({ phone, backEnd }) => {
  const { page } = phone;
  // Covered pages stay in the document but are inert. Without this filter a locator could find the
  // same field on a page underneath.
  const top = page.locator('.page:not([inert])');
  const flat = top.getByRole('checkbox', { name: 'Apartment' });
  const shown = () => top.locator('h-get-address-map-v3 job-address').innerText();
  // Goes one step forward, reads the address from the app's own job form and returns, so it can be
  // called again and again. It must start on the from-step.
  const next = async () => {
    await phone.tap('NEXT');
    await phone.seePage('adr_to_consumer_create_job');
    const address = await phone.inApp((app) => {
      const { lineOne, apartment } = app.get('JobService').selectJobForm.value.addressesForm!;
      return { lineOne, apartment };
    });
    await phone.tap(/^Back$/);
    await phone.seePage('adr_from_consumer_create_job');
    return address;
  };
  await phone.startAs({ name: 'mover', role: 'consumer' });
  await fillJobForm(phone, 'new_big');
  await phone.goTo('adr_from_consumer_create_job');
  await phone.tap('NEW ADDRESS');

  // Another page comes over the step while the place is looked up.
  await chooseAddress(phone, '94 N Cen');
  await backEnd.rule({ path: '/place/details/', delay: 1000, times: 1 });
  await searchField(phone).fill('1200 E Cam');
  await suggestions(phone).first().click();
  await phone.goTo('accept-states');
  await phone.rest();
  await phone.back();
  // The place chosen last wins, although its details arrived while another page lay on top. The
  // earlier choice may not come back.
  expect(await shown()).toContain('1200 E Camelback Rd');
  expect(await next()).toEqual({ lineOne: '1200 E Camelback Rd', apartment: null });

  await flat.click();
  await top.getByPlaceholder('Please enter Apartment').fill('9');
  expect(await next()).toEqual({ lineOne: '1200 E Camelback Rd', apartment: '9' });
  // Unticking the box must also drop the 9 that was typed, so the form holds null again.
  await flat.click();
  expect(await next()).toEqual({ lineOne: '1200 E Camelback Rd', apartment: null });

  // The map services know a flat in a house of which the book has two others.
  await page.route('**/place/details/**', async (route) => {
    const answer = await (await route.fetch()).json();
    answer.result.address_components.push({ long_name: '9', short_name: '9', types: ['subpremise'] });
    await route.fulfill({ json: answer });
  });
  await chooseAddress(phone, '971 E McD');
  expect(await shown()).toContain('9, 971 E McDowell Rd');
  // The flat number stays in line one, as the step shows it, and isn't split off into `apartment`.
  expect(await next()).toEqual({ lineOne: '9, 971 E McDowell Rd', apartment: null });
});

test('field and suggestions stay in sight over the keyboard of a small phone', async ({ phone }) => {
  await phone.startAs({ name: 'mover', role: 'consumer' });
  await fillJobForm(phone, 'new_big');
  await phone.goTo('adr_from_consumer_create_job');
  await phone.tap('NEW ADDRESS');
  // The low viewport stands for the room that the keyboard leaves. The second suggestion must
  // still be at least 95 percent visible.
  await phone.page.setViewportSize({ width: 360, height: 340 });
  await searchField(phone).fill('E McDowell');
  await expect(suggestions(phone).nth(1)).toBeInViewport({ ratio: 0.95 });
  await expect(searchField(phone)).toBeInViewport({ ratio: 0.95 });
});

test.describe('with location refused', () => {
  test.use({ permissions: [] });

  test('the pin starts at the default address', async ({ phone }) => {
    await openBook(phone);
    const home = await phone.inApp((app) => app.get('SessionService').currentUser!.addresses[0]!.lineOne!);
    await phone.tap('Add new address');
    await searchField(phone).fill('1200 E Cam');
    await suggestions(phone).first().waitFor();
    // Clearing the field leaves no chosen place, and without a location the pin has only the
    // default address to start from.
    await phone.tap('Clear');
    await openMap(phone);
    await phone.tap('Save selected');
    await expect(heldAddress(phone)).toContainText(home);
  });
});

test('a driver is held in the book until there is a default address', async ({ phone }) => {
  const { page } = phone;
  await phone.startAs({ name: 'unsettled', role: 'driver' });
  await phone.seePage('consumer_edit_address_load');
  await expect(page.getByRole('button', { name: 'Back' })).toHaveCount(0);
  // There is no Back button here, and the phone's own back key asks about quitting instead of
  // leaving the page.
  await phone.back();
  await expect(page.getByText('Are you sure you want to quit?')).toBeVisible();
  await phone.tap(/^BACK$/);
  await cards(phone).last().getByRole('button').click();
  await phone.tap('Set mailing');
  await phone.tap('Set default');
  // Both roles now lie on the same address, so no button that starts with "Set" is left. Only then
  // does Close lead on to the driver's status page.
  await expect(page.getByRole('button', { name: /^Set / })).toHaveCount(0);
  await phone.tap(/^Back$/);
  await expect(cards(phone).first()).toContainText('DEFAULT,MAILING ADDRESS');
  await phone.tap(/^Close$/);
  await phone.seePage('driver_status');
  await expect(loader(phone)).toBeHidden();
});
