/*
 * Opens the job detail in its different modes on one canned job and checks what is shown, what is
 * sent and whether the detail closes. The mode and the job's uuid go in through JobDetailService
 * before the page is created. Swapping the answer of 'jobs/j1' midway stands for a job that has
 * changed on the server since it was opened. Acceptance is observed through `envDriverTakeJob`,
 * closing through `isOpen()`.
 */
import type { JobDetailParams, Json } from '@core/models';
import { JobDetailService } from '@core/services/jobs/job-detail.service';
import { JobService } from '@core/services/jobs/job.service';
import { MediaService } from '@core/services/media/media.service';
import { UserService } from '@core/services/session/user.service';
import { AppService } from '@core/services/ui/app.service';
import { wait } from '@platform/time';
import { openScreen } from '@testing/open-screen';
import { JobDetailPageComponent } from './job-detail-page.component';

/**
 * Tests lay their changes over this job one level deep, so a `status` given there replaces the
 * whole status.
 */
const job = {
  uuid: 'j1',
  type: { value: 'delivery', name: 'Delivery' },
  status: { name: 'live' },
  isPriceConfirmed: 1,
};
const driver = { driver: { uuid: 'd1' } };

const openDetail = (type: JobDetailParams['type'], more: Json = {}, isDriverHelper = false) =>
  openScreen(JobDetailPageComponent, {
    answers: { 'jobs/j1': { json: { ...job, ...more } } },
    before: ({ get }) => {
      get(JobDetailService).params = { jobUuid: 'j1', type, isDriverHelper };
      // Only the path 'good' yields a picture; others are rejected. A request without a size takes
      // a second longer, which leaves time to close the viewer before its picture arrives.
      vi.spyOn(get(MediaService), 'transportWebV2').mockImplementation(async (_, path, size) => {
        if (!size) await wait(1000);
        return path === 'good' ? 'data:image/jpeg;base64,AA' : Promise.reject();
      });
    },
  });

describe('JobDetailPageComponent', () => {
  // A row holds the mode, the changes to the job, whether the user is a helper, and the words
  // expected. The same earnings of 45 stand in a 'driver' and an 'accept-job' row, but only the
  // offer shows them.
  it.each<[JobDetailParams['type'], Json, boolean, string[]]>([
    ['consumer', {}, false, ['Cancel Job', 'CHAT', 'Item details:']],
    ['consumer', { status: { name: 'expired' } }, false, ['Cancel Job', 'CHAT', 'Item details:']],
    ['consumer', { status: { name: 'draft' }, isPriceConfirmed: 0 }, false, ['CHAT', 'Item details:', 'Proccesing']],
    ['consumer', { contactlessCloseId: 1 }, false, ['CHAT', 'Item details:']],
    ['consumer_payment', {}, false, []],
    ['driver', { ...driver, earnings: 45 }, false, ['Item details:']],
    ['driver', driver, true, ['CHAT', 'Item details:']],
    ['driver', {}, true, ['Item details:']],
    ['accept-job', { ...driver, earnings: 45 }, true, ['Item details:', 'Base earnings $45.00']],
  ])('shows in the mode %s of %j, helper %s: %j', async (type, more, isHelper, shown) => {
    const { element } = await openDetail(type, more, isHelper);
    const all = ['Cancel Job', 'CHAT', 'Item details:', 'Proccesing', 'Base earnings $45.00'];
    // The filter keeps the order of `all`, so the expected words in the rows have to follow that
    // order too.
    expect(all.filter((words) => element.textContent.includes(words))).toEqual(shown);
  });

  it('leaves out only the pictures that fail, and keeps a closed viewer closed', async () => {
    // The first item's picture fails. The second takes its name and picture from the driver's
    // fields, which must serve as well as the ordinary ones.
    const jobContentItems = [
      { id: 1, name: 'Sofa', itemImage: 'bad' },
      { id: 2, nameFromDriver: 'Lamp', itemImageFromDriver: 'good' },
    ];
    const { element, settle, pressBack, isOpen } = await openDetail('driver', {
      jobContentItems,
      receiptImagePath: 'bad',
    });
    const pictures = [...element.querySelectorAll<HTMLImageElement>('.picture img')];
    expect(pictures.map(({ alt }) => alt)).toEqual(['Photo of Lamp']);
    pictures[0].click();
    await settle();
    // Back is pressed while the large picture is still on its way. When it arrives a second later
    // it must not bring the viewer back, and the detail beneath has to be still open.
    await pressBack();
    await settle(1000);
    expect([isOpen(), element.querySelector('h-photo-viewer')]).toEqual([true, null]);
    expect(element.textContent).not.toContain('Receipt:');
  });

  it('shows a time that has changed before it is accepted, and accepts one that can not be read', async () => {
    const { element, get, http, settle, tap, isOpen } = await openDetail('accept-job', {
      scheduledTime: '2027-03-01 15:00:00',
    });
    const taken = vi.spyOn(get(JobService).envDriverTakeJob, 'emit');
    // The job moves from March 1 to March 4 after it was opened. Accepting reads it again, so the
    // first tap only shows the new time and emits nothing.
    http.answers['jobs/j1'] = { json: { ...job, scheduledTime: '2027-03-04 15:00:00' } };
    await tap('Accept job');
    await settle();
    expect(element.textContent).toContain('03/04/2027');
    expect(document.querySelector('.tooltip')?.textContent).toContain('The time has changed');
    expect([taken.mock.calls, isOpen()]).toEqual([[], true]);

    // A failed reading says nothing about a change, so here the acceptance goes through and the
    // detail closes.
    http.answers['jobs/j1'] = { status: 500 };
    await tap('Accept job');
    await settle();
    expect([taken.mock.calls, isOpen()]).toEqual([[['j1']], false]);
  });

  it('accepts nothing for somebody whose session turns out to have ended', async () => {
    const { get, http, settle, tap, visited } = await openDetail('accept-job');
    const taken = vi.spyOn(get(JobService).envDriverTakeJob, 'emit');
    // The token refresh is refused as well, so the session can not be renewed. Unlike the failed
    // reading in the test before, this must stop the acceptance.
    http.answers = { 'jobs/j1': { status: 401 }, 'refresh-access-token': { status: 401 } };
    // Asking for the service creates it if nothing else has done so yet.
    get(UserService);
    await tap('Accept job');
    await settle();
    get(AppService).envCloseSessionDeleted.emit();
    await settle();
    expect([taken.mock.calls, visited]).toEqual([[], ['']]);
  });

  it('looks first whether the job is cancelled when the answer to that was lost', async () => {
    const { element, get, http, settle, tap, isOpen } = await openDetail('consumer');
    // The dialog wants the word CANCEL typed in. Setting `value` from code fires no event, so the
    // input event is dispatched by hand.
    const cancel = async () => {
      await tap('Cancel Job');
      const word = element.querySelector<HTMLInputElement>('h-message-modal input')!;
      word.value = 'CANCEL';
      word.dispatchEvent(new Event('input'));
      await settle();
      await tap('YES CANCEL');
    };
    // The first attempt gets no answer that tells whether the job was cancelled, so the detail has
    // to stay open.
    http.answers['type=jobCanceled'] = { status: 504 };
    await cancel();
    get(AppService).envCloseWarningTimeout.emit();
    await settle();
    expect(isOpen()).toBe(true);

    // The second attempt finds the job already cancelled and closes without asking again: one
    // request in total for two attempts.
    http.answers['jobs/j1'] = { json: { ...job, status: { name: 'canceled' } } };
    await cancel();
    await settle();
    expect([http.to('type=jobCanceled').length, isOpen()]).toEqual([1, false]);
  });

  it('answers an offer once for a double tap', async () => {
    const { page, get, settle, isOpen } = await openDetail('accept-job');
    const taken = vi.spyOn(get(JobService).envDriverTakeJob, 'emit');
    // Both calls run before anything is awaited, so the second one meets the first still under
    // way.
    page.onAccept();
    page.onAccept();
    await settle();
    expect([taken.mock.calls, isOpen()]).toEqual([[['j1']], false]);
  });
});
