/*
 * Takes a customer through the posting wizard and through the editing of drafts, then judges the
 * result by the request bodies the back end recorded. Most tests count the calls that create a
 * job, because repeated taps, lost answers and failed price requests must not produce a second
 * one. The clock starts at a fixed moment, which is why scheduled times can be written out as
 * literals. Wizard steps depend on the page before them, so their order in a test matters.
 */
import { jobUuid, personUuid } from '../../backend/state.ts';
import { type BackEnd, expect, type Phone, test } from '../app.ts';
import { fillJobForm } from '../steps/creation.ts';
import * as wizard from '../steps/wizard.ts';

type Body = Record<string, unknown> & { jobContentItems: Record<string, unknown>[] };

// All expected times derive from this moment. Day 1 is March 5, and 08:00 at an offset of -07:00
// is sent as 15:00, since the back end gets UTC.
test.use({ time: '2031-03-04T09:00:00-07:00' });

/**
 * Returns bodies in the order of the record, whatever status the calls got, so a refused or lost
 * request counts as sent. The cast is not checked at run time.
 */
async function sent(backEnd: BackEnd, method: string, path: RegExp): Promise<Body[]> {
  const calls = await backEnd.calls();
  return calls.filter((call) => call.method === method && path.test(call.path)).map((call) => call.body as Body);
}
/**
 * The end anchor leaves out calls to addresses below '/jobs', such as those that name a single
 * job.
 */
const posted = (backEnd: BackEnd) => sent(backEnd, 'POST', /\/jobs$/);
/**
 * Assertions on this locator fail when several buttons are pressed, so they also prove that just
 * one card is chosen.
 */
const chosenCard = ({ page }: Phone) => page.getByRole('button', { pressed: true });

async function begin(phone: Phone, name = 'mover'): Promise<void> {
  await phone.startAs({ name, role: 'consumer' });
  await phone.goTo('discounts_consumer_create_job');
}

test('a used sofa is posted as it was entered', async ({ phone, backEnd }) => {
  test.slow();
  await begin(phone);
  await wizard.skipDiscounts(phone);
  await wizard.chooseType(phone, 'used_big');
  await wizard.chooseDay(phone, 1);
  await wizard.confirmNoHazard(phone);
  // Three items go in, but 'Couch' is then renamed to 'Sofa' and 'Lamp' deleted. The posted list
  // must hold exactly 'Sofa' and 'Chair', in this order.
  for (const name of ['Lamp', 'Couch', 'Chair']) await wizard.addItem(phone, { name });
  await phone.tap('Couch');
  await phone.page.getByRole('textbox', { name: 'Description' }).fill('Sofa');
  await phone.tap('SAVE');
  await phone.tap('Lamp');
  await phone.tap('DELETE');
  await phone.seePage('items_list_consumer_create_job');
  // Steps back out of the list and forward again, to show that the entered items survive the
  // detour.
  await phone.tap('Back');
  await phone.seePage('create_job');
  await wizard.next(phone);
  await wizard.next(phone);
  // The two ways of giving a place end in different fields: the saved one is sent as
  // 'startpointAddressId', while the searched one, not to be saved, travels whole in
  // 'endpointAddress'.
  await wizard.choosePlace(phone, { saved: 'Apt. 7' });
  await wizard.choosePlace(phone, { search: '1200 E Cam', apartment: '2', save: false });
  await phone.page.getByRole('textbox', { name: 'Additional notes' }).fill('Ring twice');
  // Leaves the summary after the notes were filled in. They must still be there on return, as the
  // posted 'scheduledTimeNotes' shows.
  await phone.tap('Back');
  await phone.seePage('adr_to_consumer_create_job');
  await wizard.next(phone);
  await expect(phone.page.getByText('March 05, 2031 08:00 AM')).toBeVisible();
  await wizard.postForQuote(phone);

  // Phone, state and address ids are taken from the signed-in user, so the expected body does not
  // depend on the ids the back end gave out.
  const user = await phone.inApp((app) => ({ ...app.get('SessionService').currentUser! }));
  const contact = { name: 'Milo Varga', phone: user.phone, email: 'mover@vendaro.test' };
  const item = {
    weight: 40,
    quantity: 1,
    length: 36,
    width: 36,
    height: 36,
    packageTypeId: null,
    isFragile: false,
    id: null,
  };
  // Compares the whole body, so an additional field with a value fails the test as much as a
  // missing one. Only the seconds of the times are left open.
  expect(await posted(backEnd)).toEqual([
    {
      uuid: null,
      type: 'delivery',
      subtype: 'as_is',
      description: null,
      contactless: false,
      contactlessReasons: [],
      consumerUuid: personUuid('mover'),
      scheduledTime: expect.stringMatching(/^2031-03-05 15:00:\d\d$/),
      scheduledTimeNotes: 'Ring twice',
      mediaItemPaths: [],
      isHazardous: true,
      is2HoursRange: false,
      stateId: user.addresses[0]!.stateId,
      jobData: { contacts: { startpoint: contact, endpoint: contact } },
      promotionReceiptAndBarcode: null,
      coupon: null,
      addons: { expeditedService: false, laborFee: false, trailerRequired: false },
      startpointAddressId: user.addresses.find(({ apartment }) => apartment === '7')!.id,
      consumerRoleInJob: 'receiver',
      jobContentItems: ['Sofa', 'Chair'].map((name) => ({
        ...item,
        name,
        item_image: expect.stringContaining('/media/'),
      })),
      estimatedJobValue: 0,
      receiptImagePath: '',
      receiptTypeId: null,
      storeManagementUuid: null,
      consumerEndpointTimePreference: expect.stringMatching(/^2031-03-05 15:00:\d\d$/),
      endpointAddress: expect.objectContaining({ lineOne: expect.stringContaining('E Camelback'), apartment: '2' }),
    },
  ]);
  expect(await sent(backEnd, 'POST', /request-price-confirmation$/)).toHaveLength(1);
  // The searched destination was entered with 'save: false', so no call may add it to the address
  // book.
  expect(await sent(backEnd, 'POST', /\/address$/)).toEqual([]);
});

test('a newcomer posts new goods and parcels, one job after the other', async ({ phone, backEnd }) => {
  test.slow();
  await phone.startAs({ name: 'new', role: 'consumer' });
  // The three jobs are posted in one session, so anything left over from one could leak into the
  // next. The last one checks this: its receipt path must be empty although the two before it had
  // a receipt.
  for (const type of ['new_big', 'new_small', 'used_small'] as const) {
    await phone.goTo('discounts_consumer_create_job');
    await wizard.postJob(phone, { type, from: { search: '971 E McD' } });
  }
  const bought = {
    receiptImagePath: expect.stringContaining('/media/'),
    storeManagementUuid: expect.any(String),
    estimatedJobValue: null,
  };
  expect(await posted(backEnd)).toMatchObject([
    { subtype: 'retail', ...bought, is2HoursRange: false, jobContentItems: [{ name: 'Fridge', weight: 40 }] },
    { subtype: 'retail_small', ...bought, is2HoursRange: true, jobContentItems: [{ packageTypeId: 3, weight: 8 }] },
    { subtype: 'used_small', receiptImagePath: '', jobContentItems: [{ packageTypeId: 2, weight: 10, length: 1 }] },
  ]);
  // All three jobs search for the same starting place. Without reuse of the saved address that
  // alone would make three calls.
  expect(await sent(backEnd, 'POST', /\/address$/), 'each address enters the book once').toHaveLength(2);
});

test('a second tap on the last NEXT posts nothing', async ({ phone, backEnd }) => {
  await begin(phone);
  await fillJobForm(phone, 'used_big', { addresses: true });
  await phone.goTo('adr_to_consumer_create_job');
  await phone.rest();
  // The repeated taps go on while the page changes, so late ones may fall on the summary. They
  // must neither leave it nor post the job.
  await phone.tapAgainAndAgain('NEXT', 3, 550);
  await phone.seePage('summary_consumer_create_job');
  await phone.rest();
  expect(await posted(backEnd)).toEqual([]);
  await wizard.postForQuote(phone);
  expect(await posted(backEnd)).toHaveLength(1);
});

test('a job whose answer was lost is posted once', async ({ phone, backEnd }) => {
  await begin(phone);
  await wizard.skipDiscounts(phone);
  await wizard.describeJob(phone, { type: 'used_small' });
  // The back end creates the job first and only then answers 503, once. To the app this looks like
  // a failure, although the job exists.
  await backEnd.rule({ path: '/api/main/jobs', method: 'POST', after: true, status: 503, times: 1 });
  await phone.tap('Post Job for Quote');
  await phone.page.getByRole('dialog').getByRole('button').last().click();
  await phone.rest();
  await wizard.postForQuote(phone);
  // The second attempt must not create the job again but still has to bring about the one price
  // request.
  expect(await posted(backEnd)).toHaveLength(1);
  expect(await sent(backEnd, 'POST', /request-price-confirmation$/)).toHaveLength(1);
});

test('a job that has waited on its summary overnight gets another time, and keeps all the rest', async ({
  phone,
  backEnd,
}) => {
  await begin(phone);
  await fillJobForm(phone, 'used_big', { addresses: true });
  await phone.goTo('summary_consumer_create_job');
  await phone.page.getByRole('textbox', { name: 'Additional notes' }).fill('Ring twice');
  // Moves the clock from March 4 to March 6, 09:00, so the chosen March 5 is in the past.
  await phone.page.clock.fastForward('48:00:00');
  await phone.tap('Post Job for Quote');
  await expect(phone.page.getByText('You cannot schedule your job in the past.')).toBeVisible();
  await phone.seePage('create_job');
  // The date is refused before anything is sent, and the customer lands on the page where a day
  // can be chosen.
  expect(await posted(backEnd)).toEqual([]);
  await wizard.chooseDay(phone, 1);
  await wizard.next(phone);
  await wizard.postForQuote(phone);
  // Day 1 now counts from March 6 and gives March 7; 17:00 in UTC is 10:00 on the customer's
  // clock. The notes were typed before the wait and must come along.
  expect(await posted(backEnd)).toMatchObject([
    { scheduledTime: '2031-03-07 17:00:00', scheduledTimeNotes: 'Ring twice' },
  ]);
});

test('rubble goes to a way station', async ({ phone, backEnd }) => {
  await begin(phone);
  await wizard.skipDiscounts(phone);
  // The expected 'bagCount' is the sum of all quantities, the door included: 3 + 3 + 2 = 8.
  const items = [
    { debris: 'Small bag', quantity: 3 },
    { debris: 'Large bag', quantity: 3 },
    { debris: 'Other Items', name: 'Door', quantity: 2 },
  ];
  await wizard.describeJob(phone, { type: 'debris', items });
  await expect(phone.page.getByText('PICK-UP INFO:')).toBeVisible();
  // The customer names no destination for debris, so the summary has none to show; the job is
  // posted with an 'endpointUuid' instead.
  await expect(phone.page.getByText('DROP-OFF INFO:')).toHaveCount(0);
  await wizard.postForQuote(phone);
  expect(await posted(backEnd)).toMatchObject([
    {
      subtype: 'waste',
      bagCount: 8,
      endpointUuid: expect.any(String),
      jobContentItems: [{ wasteBag: 1 }, { wasteBag: 2 }, { name: 'Door', wasteMaterials: [1] }],
    },
  ]);
});

test('a third flat of a house enters the book once, though the profile is not to be had', async ({
  phone,
  backEnd,
}) => {
  await phone.startAs({ name: 'mover', role: 'consumer' });
  await fillJobForm(phone, 'used_big');
  await phone.goTo('adr_from_consumer_create_job');
  await expect(chosenCard(phone)).toContainText('DEFAULT');
  // Chooses another card and leaves the wizard altogether. On return the choice must be kept, and
  // its card must be scrolled into view.
  await phone.tap('Apt. 7');
  await phone.tap('Back');
  await phone.seePage('tab_home');
  await phone.goTo('adr_from_consumer_create_job');
  await expect(chosenCard(phone)).toContainText('Apt. 7');
  await expect(chosenCard(phone)).toBeInViewport({ ratio: 0.9 });

  // Without 'times' the rule holds for the rest of the test. The app therefore cannot learn of the
  // new address by reading the profile again.
  await backEnd.rule({ method: 'GET', path: '/\\/user$/', status: 500 });
  await wizard.choosePlace(phone, { search: '971 E McD', apartment: '9' });
  // Goes back to the address just added and forward once more. The second pass must reuse it, so
  // only one call to the address book is expected.
  await phone.tap('Back');
  await phone.seePage('adr_from_consumer_create_job');
  await wizard.next(phone);
  await wizard.choosePlace(phone, { saved: 'DEFAULT' });
  await expect(phone.page.locator('summary-consumer-create-job-page').getByText('Apt. 9')).toBeVisible();
  expect(await sent(backEnd, 'POST', /\/address$/)).toMatchObject([{ address: { apartment: '9' } }]);
});

// Pairs the status of the price request with the page the customer must end on.
for (const [status, end] of [
  [500, 'tab_home'],
  [401, ''],
] as const) {
  test(`a price request that answers ${status} leaves one job, whatever is tapped meanwhile`, async ({
    phone,
    backEnd,
  }) => {
    await begin(phone);
    await wizard.skipDiscounts(phone);
    await wizard.describeJob(phone, { type: 'debris' });
    // Keeps the creation of the job under way for a while, so that the extra clicks land before
    // its answer.
    await backEnd.rule({ method: 'POST', path: '/\\/jobs$/', delay: 500 });
    await backEnd.rule({ path: '/request-price-confirmation/', status });
    // The button takes no tap before the finger has rested.
    await phone.page.clock.runFor(1000);
    // Clicks by coordinates, because a click on the locator would wait until the button can be
    // clicked again. Here the clicks have to arrive whatever covers or disables it.
    const box = (await phone.page.getByRole('button', { name: 'Post Job for Quote' }).boundingBox())!;
    await phone.page.mouse.click(box.x + 40, box.y + 20, { clickCount: 3 });
    const warning = phone.page.getByRole('dialog').getByRole('button');
    await warning.waitFor();
    // Lets time pass with the warning open: the app may move on only after the customer has tapped
    // it away.
    await phone.page.clock.runFor(2000);
    await phone.seePage('summary_consumer_create_job');
    await warning.click();
    await phone.rest();
    await phone.rest();
    await phone.seePage(end);
    expect(await posted(backEnd)).toHaveLength(1);
  });
}

/**
 * Maps each stored draft to the button that answers its discount dialog. Drafts without a label
 * skip the discounts.
 */
const drafts = {
  'new-big': 'APPLY PROMOTION',
  'new-small': 'APPLY COUPON',
  'used-big': '',
  'used-small': '',
  debris: '',
  donation: '',
};

for (const [name, discount] of Object.entries(drafts)) {
  test(`the ${name} draft comes through the steps unchanged`, async ({ phone, backEnd }) => {
    const uuid = jobUuid(`draft-${name}`);
    // Reduces the job, as the app's own service loads it, to the fields an edit must not change.
    // It runs before and after the edit, and the two results are compared.
    const stored = () =>
      phone.inApp(async (app, uuid) => {
        const job = (await app.get('JobService').getJobDetail(uuid))!;
        // Turns every falsy value into null, so a field that was absent before and comes back as
        // false, 0 or empty text counts as unchanged. The same is done for the picked keys below.
        const place = (end: string) =>
          ['lineOne', 'apartment', 'floor', 'gateCode', 'latitude'].map((key) => job[end]?.[key] || null);
        const keys =
          'subtype scheduledTime scheduledTimeNotes is2HoursRange description estimatedJobValue receiptImagePath storeManagementUuid storeManagementCustom promotionReceiptAndBarcode';
        const itemKeys =
          'id name sku quantity weight length width height itemImage isFragile packageType wasteBag wasteMaterials';
        const pick = (from: typeof job, keys: string) =>
          Object.fromEntries(keys.split(' ').map((key) => [key, from[key] || null]));
        return {
          ...pick(job, keys),
          coupon: job['paymentDetails']?.coupon?.code,
          places: [place('startpointAddress'), job['waystation'] ? null : place('endpointAddress')],
          items: job['jobContentItems'].map((item: typeof job) => pick(item, itemKeys)),
        };
      }, uuid);
    await phone.startAs({ name: 'planner', role: 'consumer' });
    const before = await stored();
    await phone.goTo(`edit_job/${uuid}`);
    await phone.rest();
    if (discount) await phone.page.getByRole('dialog').getByRole('button', { name: discount }).click();
    else await wizard.skipDiscounts(phone);
    await wizard.confirmNoHazard(phone);
    // The hyphenated drafts take three steps to the summary, 'debris' and 'donation' two.
    for (let steps = name.includes('-') ? 3 : 2; steps; steps--) await wizard.next(phone);
    await wizard.postForQuote(phone);

    // Exactly one update of this very job is expected. The last assertion rules out that saving a
    // draft creates another job or asks for a price.
    expect(await sent(backEnd, 'PUT', new RegExp(uuid))).toMatchObject([{ uuid }]);
    expect(await stored()).toEqual(before);
    expect(await sent(backEnd, 'POST', /\/jobs$|request-price-confirmation/)).toEqual([]);
  });
}
