/*
 * Tests the summary step on a screen with prepared HTTP answers. The first group compares the JSON
 * that getDataReqest builds from the form and the item lists; the last one taps the post button
 * and follows what is sent and which pages are visited. Each test starts from open(), which fills
 * the job form, and changes form, jobs or answers from there. The milliseconds given to settle are
 * tied to the delays in nextStep and awaitWarning.
 */
import { format } from 'date-fns';
import { Address, type ItemFormRecord, Job } from '@core/models';
import { jobDayPattern } from '@core/services/jobs/job-form';
import { JobService } from '@core/services/jobs/job.service';
import { ModalService } from '@core/services/ui/modal.service';
import { openScreen, type ScreenOptions } from '@testing/open-screen';
import { SummaryConsumerCreateJobPageComponent } from './summary-consumer-create-job-page.component';

const POST = 'Post Job for Quote';
const created = { '/jobs': { json: { data: { uuid: 'j1' } } } };
/**
 * Raw values as a record may hold them; the next constant is what measures makes of them. '12'
 * becomes 12 and 3 stays, while the empty text, 0 and 'x' become null.
 */
const sizes = { weight: '', quantity: '12', length: 0, width: 'x', height: 3 };
const figures = { weight: null, quantity: 12, length: null, width: null, height: 3 };
/**
 * isParcel appears in none of the expected items, so toEqual would fail if it were sent along.
 */
const item: ItemFormRecord = { id: 7, name: 'Door', item_image: 'door.jpeg', isParcel: true, ...sizes };
/**
 * Put into the form by open whatever the type, so that tests of other types can show it being left
 * out.
 */
const purchase = {
  description: 'A door',
  estimatedJobValue: '250',
  receiptImagePath: 'receipt.jpeg',
  storeManagementUuid: 'other',
  storeManagementCustom: 'Door Shop',
};

async function open(type: string, answers: ScreenOptions['answers'] = created) {
  const screen = await openScreen(SummaryConsumerCreateJobPageComponent, {
    user: { uuid: 'me', name: 'Ann Lee', addresses: [{ id: 1 }] },
    answers,
    // Address 1 is among the user's saved ones and address 2 is not, which covers both ways of
    // writing an address.
    before: ({ get }) =>
      get(JobService).selectJobForm.patchValue({
        type,
        dateTime: 'Wed, Mar 5th, 2031',
        timeStart: new Date(),
        addressesForm: new Address({ id: 1 }),
        addressesTo: new Address({ id: 2, lineOne: '5 Elm St' }),
        priceEstimate: { cost: 1, waystation: { uuid: 'w1' } },
        ...purchase,
      }),
  });
  // Answers at once in place of the quote notice, whose closing the way home waits for.
  const info = vi.spyOn(screen.get(ModalService), 'showMessageModalNativeModal').mockResolvedValue('CANCEL');
  // The round trip through JSON drops undefined keys, so the tests see the body as it would be
  // sent.
  const request = () => JSON.parse(JSON.stringify(screen.page.getDataReqest()));
  return { ...screen, info, request, jobs: screen.get(JobService) };
}

describe('the job request', () => {
  const door = { id: 7, name: 'Door', item_image: 'door.jpeg' };
  // Has no typeBag, which is why the bag case below expects wasteBag to be null.
  const bag = { ...item, type: 'bag', typeMaterial: [2] } satisfies ItemFormRecord;

  it.each([
    ['new_big', 'selectItemsFormNew', { ...item, sku: '55' }, { ...door, ...figures, packageTypeId: null, sku: '55' }],
    [
      'used_small',
      'selectItemsFormUsed',
      { ...item, packageTypeId: 2, isFragile: true },
      { ...door, ...figures, packageTypeId: 2, isFragile: true },
    ],
    ['donation', 'selectItemsFormDonation', item, { ...door, ...figures }],
    ['debris', 'selectItemsFormDebris', { ...bag, type: 'other' }, { ...door, ...sizes, wasteMaterials: [2] }],
    [
      'debris',
      'selectItemsFormDebris',
      bag,
      { id: 7, name: '', ...sizes, isFragile: false, item_image: null, wasteBag: null, wasteMaterials: [2] },
    ],
  ] as const)('writes an item of a %s job', async (type, list, record, expected) => {
    const { jobs, request } = await open(type);
    jobs[list] = [record];
    expect(request().jobContentItems).toEqual([expected]);
  });

  it('names the purchase of new goods, and an address that is not saved in full', async () => {
    const { request, element } = await open('new_small');
    expect(request()).toMatchObject({
      ...purchase,
      estimatedJobValue: 250,
      storeManagementUuid: null,
      startpointAddressId: 1,
      endpointAddress: { id: 2, lineOne: '5 Elm St' },
    });
    expect(element.textContent).toContain('Door Shop');
  });

  // The purchase is still in the form, but for used goods these keys come from a fresh form, whose
  // value is sent as 0.
  it('leaves the purchase behind when the type has changed', async () => {
    const { request, element } = await open('used_big');
    expect(request()).toMatchObject({ description: null, estimatedJobValue: 0, receiptImagePath: '' });
    expect(JSON.stringify(request()) + element.textContent).not.toContain('Door Shop');
  });

  it('has the way station in place of a drop-off for a disposal', async () => {
    const request = (await open('donation')).request();
    // Compared in order from the last common key on, so a purchase key or an endpoint address
    // slipping into a disposal would show.
    expect(Object.keys(request).slice(-6)).toEqual([
      'startpointAddressId',
      'jobContentItems',
      'consumerStartpointTimePreference',
      'disposalMaterialTypeId',
      'bagCount',
      'endpointUuid',
    ]);
    expect(request).toMatchObject({ description: null, endpointUuid: 'w1', disposalMaterialTypeId: 1 });
    expect(Object.keys(request.jobData.contacts)).toEqual(['startpoint']);
  });
});

// pickUpNames returns the business name and the user's name even if they are equal or one is
// missing, so the drawn lines are checked here.
it.each([
  [{}, ['Ann Lee', '1 Oak St']],
  [{ businessName: 'Lee Floors' }, ['Lee Floors', 'Ann Lee', '1 Oak St']],
  [{ businessName: 'Ann Lee' }, ['Ann Lee', '1 Oak St']],
])('names each party of the pick-up %j once', async (more, lines) => {
  const screen = await open('debris');
  screen.page.form.addressesForm.setValue(new Address({ id: 1, lineOne: '1 Oak St', ...more }));
  await screen.settle();
  const shown = [...screen.element.querySelectorAll('job-address span')].map((line) => line.textContent);
  expect(shown).toEqual(lines);
});

describe('posting', () => {
  it('takes no tap and no back key on the way home from a refused price request', async () => {
    const screen = await open('used_big', { ...created, 'request-price-confirmation': { status: 429 } });
    // The failed price request makes the outcome 'unquoted', so the page waits 300 ms for a
    // warning and 200 ms more before leaving. When the fifth round starts, 4 x 101 = 404 ms have
    // been waited and the page is still there; the fifth wait makes 505.
    for (let taps = 0; taps < 5; taps++) {
      expect(screen.visited).toEqual([]);
      await screen.tap(POST);
      await screen.pressBack();
      expect(screen.isOpen()).toBe(true);
      await screen.settle(101);
    }
    expect(screen.visited).toEqual(['tab_home']);
    expect(screen.http.to('/jobs')).toHaveLength(1);
    expect(screen.info).not.toHaveBeenCalled();
  });

  it('leaves a page alone that has opened meanwhile, and goes home when that has closed', async () => {
    const screen = await open('used_big');
    await screen.tap(POST);
    // isSeen waits for the page to be entered again, so no length of time leads home while it is
    // covered.
    await screen.cover();
    await screen.settle(5000);
    expect(screen.visited).toEqual([]);
    await screen.uncover();
    expect(screen.visited).toEqual(['tab_home']);
  });

  it.each([{}, { status: 429 }])('can be tried again after the answer %o', async (answer) => {
    const screen = await open('used_big', { '/jobs': answer });
    // An answer without data and a refusal both leave the outcome unset, so the next tap calls
    // send again. Once set, the outcome would be reused and nothing sent.
    await screen.tap(POST);
    await screen.settle(1000);
    expect([screen.visited, screen.jobs.jobs, screen.hasLoader()]).toEqual([[], [], false]);
    screen.http.answers = created;
    await screen.tap(POST);
    expect(screen.jobs.jobs.map(({ uuid }) => uuid)).toEqual(['j1']);
  });

  // An edited job is checked at the start of send, a new one by the callback handed to post, so
  // the two cases take different ways to checkStart.
  it.each([false, true])('sends nothing for a start that has passed; for an edited job: %s', async (isEdited) => {
    const screen = await open('used_big');
    if (isEdited) screen.jobs.selectEditJob = new Job({ uuid: 'j1' });
    screen.page.form.dateTime.setValue('Wed, Mar 5th, 2025');
    await screen.tap(POST);
    expect([screen.http.sent, screen.visited]).toEqual([[], ['create_job']]);
  });

  it('makes one job, though the answer to the first try was lost and its start has passed since', async () => {
    const screen = await open('used_big', { '/jobs': { status: 503 } });
    // The start is today at the time the screen was opened, so the 60,000 ms waited below carry it
    // into the past.
    screen.page.form.dateTime.setValue(format(new Date(), jobDayPattern));
    screen.jobs.selectItemsFormUsed = [item];
    // Taken from the page's own request, so that the listed jobs below match what the first try
    // sent.
    const { scheduledTime, jobContentItems } = screen.request();
    screen.jobs.jobs = [new Job({ uuid: 'known' })];
    const unquoted = { scheduledTime, jobContentItems };
    const to = (lineOne: string) => ({ ...unquoted, endpointAddress: { id: 3, lineOne } });
    // The first page holds only jobs to pass over: one without the time and items, one already in
    // the local list and one bound for another address. The match, j7, is on the second page, so
    // the search has to read on.
    const pages = [
      [{ uuid: 'other' }, { uuid: 'known', ...unquoted }, { uuid: 'elsewhere', ...to('7 Ash St') }],
      [{ uuid: 'j7', ...to('5 Elm St') }],
    ];
    await screen.tap(POST);
    for (const [index, data] of pages.entries()) {
      screen.http.answers[`jobs?page=${index + 1}`] = { json: { data, meta: { last_page: 2 } } };
    }
    await screen.settle(60_000);
    await screen.tap(POST);
    expect(screen.http.to('/jobs')).toHaveLength(1);
    expect(screen.http.to('jobs/j7/request-price-confirmation')).toHaveLength(1);
  });

  // The second answer carries no job, so the list keeps the former one. An edit counts as 'done'
  // either way and asks for no price.
  it.each([
    [{ json: { data: { uuid: 'j1', description: 'saved' } } }, 'saved'],
    [{}, 'former'],
  ])('counts an update that answers %o as saved', async (answer, description) => {
    const screen = await open('used_big', { 'jobs/j1': answer });
    screen.jobs.jobs = [(screen.jobs.selectEditJob = new Job({ uuid: 'j1', description: 'former' }))];
    await screen.tap(POST);
    await screen.settle(200);
    expect(screen.jobs.jobs).toMatchObject([{ description }]);
    expect(screen.visited).toEqual(['tab_home']);
  });
});
