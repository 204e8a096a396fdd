/*
 * Tests the step for newly bought goods through its rendered screen: what blocks NEXT, how the
 * typed value is read, and how receipts and stores behave. The helper open fills the job form,
 * loads the creation data from a canned answer and replaces the camera, the picture transport and
 * the warnings. Tests then tap and compare the form, the visited routes and the warning texts.
 */
import { Job, type JobCreationData } from '@core/models';
import type { JobForm } from '@core/services/jobs/job-form';
import { JobService } from '@core/services/jobs/job.service';
import { CameraService } from '@core/services/media/camera.service';
import { MediaService, type UploadAnswer } from '@core/services/media/media.service';
import { FeedbackNotifier } from '@core/services/ui/feedback-notifier';
import { openScreen } from '@testing/open-screen';
import { ItemsListConsumerNewComponent } from './items-list-consumer-new.component';

/**
 * Two listed stores, but a receipt type only for Desert, so a reading can name that store while
 * Copper is chosen by hand.
 */
const data = {
  storeManagements: [
    { uuid: 'desert', name: 'Desert', logoBase64: null },
    { uuid: 'copper', name: 'Copper', logoBase64: null },
  ],
  receiptTypes: [
    {
      id: 1,
      name: 'Desert',
      storeManagementUuid: 'desert',
      data: { skuRegex: '\\d{6}', keywords: { definition: ['DESERT'], itemListEnd: ['TOTAL'] } },
    },
  ],
} as JobCreationData;
/**
 * The lines fit the receipt type above: its keyword, a six-digit article number and the word that
 * ends the list.
 */
const reading = 'DESERT<br/>104233 FAN<br/>2 @ 89.00<br/>TOTAL';
/**
 * Receipt and store as nextStep demands them; together with the one item that open adds, NEXT goes
 * through.
 */
const complete = { receiptImagePath: '/media/a', receiptImageBase64: 'data:a', storeManagementUuid: 'copper' };
const fan = { id: null, name: 'Fan', quantity: 1, weight: 1, length: 1, width: 1, height: 1 };

async function open(values: JobForm['value'], fill?: (jobs: JobService) => void) {
  const warn = vi.spyOn(FeedbackNotifier.prototype, 'warningTextField').mockResolvedValue();
  const camera = { takePictureV2: async () => 'photo', getBase64: () => 'data:b' };
  const screen = await openScreen(ItemsListConsumerNewComponent, {
    answers: { 'jobs/create': { json: { data } } },
    providers: [{ provide: CameraService, useValue: camera }],
    before: async ({ get }) => {
      const jobs = get(JobService);
      // Stored pictures never arrive in these tests, so what passes here doesn't depend on them.
      vi.spyOn(get(MediaService), 'transportWebV2').mockRejectedValue(undefined);
      jobs.initSelectJobForm();
      jobs.selectJobForm.patchValue({ type: 'new_big', ...values });
      jobs.selectItemsFormNew = [fan];
      await jobs.getJobCreationData();
      // Runs last, so a test can undo the defaults, such as the item or the loaded creation data.
      fill?.(jobs);
    },
  });
  return {
    ...screen,
    form: screen.get(JobService).selectJobForm,
    // The second argument of a warning is its text; the first is the element it points at.
    warned: () => warn.mock.calls.map(([, text]) => text),
  };
}

describe('the step for new goods', () => {
  afterEach(() => vi.restoreAllMocks());

  it.each([
    [{}, 'Upload the photo of the receipt'],
    [{ ...complete, storeManagementUuid: null }, 'Please select a store'],
    [{ ...complete, storeManagementUuid: 'other', storeManagementCustom: ' ' }, 'Fill in the store name'],
    [complete, 'Please add item'],
  ])('tells only the first thing that is missing: %#', async (values, text) => {
    // The items are missing in all four rows, yet the item text shows up only once receipt and
    // store are in order.
    const screen = await open(values, (jobs) => (jobs.selectItemsFormNew = []));
    await screen.tap('NEXT');
    expect([screen.warned(), screen.visited]).toEqual([[text], []]);
  });

  // Undefined leaves the field untouched and gives null, while an erased field gives 0. A comma
  // before one or two last digits is a decimal point, one before three is not.
  it.each([
    [undefined, null],
    ['', 0],
    ['249.50', 249.5],
    ['1,200', 1200],
    ['$ 1,200.50', 1200.5],
    ['249,5', 249.5],
    ['-5', null],
    ['much', null],
  ])('hands on a value typed as %j as %j', async (typed, value) => {
    const screen = await open(complete);
    if (typed !== undefined) {
      const field = screen.element.querySelector('input')!;
      field.value = typed;
      // Setting the value alone tells Angular nothing; the event carries it into the form.
      field.dispatchEvent(new Event('input'));
    }
    await screen.tap('NEXT');
    expect(screen.form.value.estimatedJobValue).toBe(value);
    expect(screen.visited).toEqual(['adr_from_consumer_create_job']);
  });

  it('points at a parcel after a change to a big job, and stays', async () => {
    // The first row is in order, so the warning has to point at the second, which is a parcel in a
    // job of type 'new_big'.
    const screen = await open(complete, (jobs) => jobs.selectItemsFormNew.push({ ...fan, isParcel: true }));
    await screen.tap('NEXT');
    const secondRow = screen.element.querySelectorAll('[item-row]')[1];
    expect(vi.mocked(FeedbackNotifier.prototype.warningTextField).mock.calls[0][0]).toBe(secondRow);
    expect([screen.warned(), screen.visited]).toEqual([['Fill in the input'], []]);
  });

  it('offers a pending reading again, beside the store that was chosen by hand, until it is turned down', async () => {
    const screen = await open({ ...complete, OCRResults: reading });
    // The reading belongs to Desert, so seeing Copper proves that the choice by hand outlives it.
    expect(screen.element.querySelector('.reading')?.textContent).toMatch(/Copper\..*104233 FAN,2 @ 89.00/);

    await screen.tap('No, I will enter the items myself');
    expect(screen.element.querySelector('.reading')).toBeNull();
    expect(screen.form.value).toMatchObject({ storeManagementUuid: 'copper', OCRResults: null });
  });

  it('drops the former receipt with a new photo, and does not go on during its upload', async () => {
    const screen = await open({ ...complete, OCRResults: reading });
    // Keeps the upload open until the test resolves it, so the state in between can be looked at.
    let answer!: (upload: UploadAnswer) => void;
    vi.spyOn(screen.get(MediaService), 'dataUploadImage').mockReturnValue(new Promise((resolve) => (answer = resolve)));
    // Not awaited, because it can't finish before the answer is given below.
    void screen.page.onTapUploadReceipt();
    await screen.settle();
    await screen.tap('NEXT');
    // The receipt is missing at this moment, yet no warning appears: a busy upload makes nextStep
    // return before its checks.
    expect([screen.hasLoader(), screen.visited, screen.warned()]).toEqual([true, [], []]);
    expect(screen.form.value).toMatchObject({ receiptImagePath: '', OCRResults: null });

    // A text that matches no known store offers nothing and leaves the chosen store alone.
    answer({ path: '/media/b', OCRResults: 'KIOSK' });
    await screen.settle();
    expect([screen.hasLoader(), screen.element.querySelector('.reading')]).toEqual([false, null]);
    expect(screen.form.value).toMatchObject({ receiptImagePath: '/media/b', storeManagementUuid: 'copper' });
  });

  // A job with a custom store name but no store id comes back under the id 'other'.
  it.each([
    [{ storeManagementUuid: 'desert' }, 'desert'],
    [{ storeManagementCustom: 'Kiosk' }, 'other'],
  ])('starts from an edited job, whose receipt counts without its picture: %j', async (store, storeManagementUuid) => {
    const kept = { receiptImagePath: '/media/stored', description: 'Order 7', estimatedJobValue: 85 };
    const job = { uuid: 'j1', type: { value: 'delivery' }, jobContentItems: [fan], ...kept, ...store };
    // The form starts with another receipt and a pending reading, both of which the job's own
    // values have to replace.
    const screen = await open({ ...complete, OCRResults: reading }, (jobs) => (jobs.selectEditJob = new Job(job)));
    await screen.tap('NEXT');
    expect(screen.form.value).toMatchObject({ ...kept, ...store, storeManagementUuid, OCRResults: null });
    expect(screen.visited).toEqual(['adr_from_consumer_create_job']);
  });

  it('loads missing stores for their list, which the back key closes first', async () => {
    // With the creation data gone, the two stores can appear only if opening the list loads them.
    const screen = await open({}, (jobs) => (jobs.jobCreationData = undefined));
    await screen.tap('Store');
    expect(screen.element.querySelector('store-list')?.textContent).toMatch(/Desert.*Copper.*Other/);
    await screen.pressBack();
    expect([screen.element.querySelector('store-list'), screen.isOpen()]).toEqual([null, true]);
  });
});
