/*
 * Drives the home page with faked answers and socket events, and checks which jobs it lists and
 * which pages it opens. Much of it is about timing: late answers, news that comes under another
 * page, and returns to the home. Most tests set an answer in http.answers, emit an event, let it
 * settle and then look at shown or visited. The answer has to be set before the event, because the
 * event may send the request at once.
 */
import type { ViewContainerRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Job, type Json } from '@core/models';
import { AppDialogs } from '@core/root/app-dialogs';
import { JobService } from '@core/services/jobs/job.service';
import { WebSocketService } from '@core/services/live/web-socket.service';
import { AppService } from '@core/services/ui/app.service';
import { ModalService } from '@core/services/ui/modal.service';
import { PageStack } from '@platform/page-stack';
import { wait } from '@platform/time';
import { openScreen, type ScreenOptions } from '@testing/open-screen';
import { HomeConsumerPageComponent } from './home-consumer-page.component';
import { JobList } from './job-list';

/**
 * A live delivery with a confirmed price, for which the home asks nothing. The fields in more
 * replace these.
 */
const job = (uuid: string, more: Json = {}) => {
  return { uuid, type: { value: 'delivery' }, isPriceConfirmed: 1, status: { id: 4, name: 'live' }, ...more };
};
const draft = { status: { id: 1, name: 'draft' } };
/**
 * A service added after the payment, which makes the home ask for the consumer's answer.
 */
const unpaid = { paymentDetails: { jobAddons: [{ id: 1, afterPayment: true }] } };
const list = (data: Json[], current_page = 1, last_page = 1) => ({ json: { data, meta: { current_page, last_page } } });
/**
 * The wait starts when the returned function is called, not when the answer is set up.
 */
const after = (ms: number, answer: { json: unknown }) => () => wait(ms).then(() => answer);

/**
 * The options come last, so answers given there replace the default list as a whole.
 */
async function openHome(jobs: Json[], options: ScreenOptions = {}) {
  const screen = await openScreen(HomeConsumerPageComponent, { answers: { 'page=1': list(jobs) }, ...options });
  // Puts the uuid and the description together, so "a new" tells which answer about job a has won.
  const shown = () => screen.get(JobService).jobs.map(({ uuid, description }) => uuid + description);
  return { ...screen, socket: screen.get(WebSocketService), shown };
}

describe('HomeConsumerPageComponent', () => {
  it('lets the newest request win, between pages and between answers about one job', async () => {
    const { http, socket, page, settle, shown } = await openHome([job('a')]);
    http.answers['timeline/a'] = after(2000, { json: job('a', { description: ' old' }) });
    socket.envJobNewEvent.emit({ jobUuid: 'a' });
    await settle();
    // Three answers are now on their way: the old one about the job after 2000 ms, the list after
    // 3000 ms, and the one asked for last, which comes first. The later arrivals must not
    // overwrite it.
    http.answers['page=1'] = after(3000, list([job('a', { description: ' listed' })], 1, 2));
    socket.envJobCompleted.emit({ jobUuid: 'x' });
    http.answers['timeline/a'] = { json: job('a', { description: ' new' }) };
    socket.envJobNewEvent.emit({ jobUuid: 'a' });
    await settle(3000);
    expect(shown()).toEqual(['a new']);

    http.answers['page=2'] = list([job('b')], 2, 2);
    // Asks for page 1 again, whose answer still takes 3000 ms. Page 2 is asked for after it and
    // has to stay when page 1 arrives.
    socket.envJobCompleted.emit({ jobUuid: 'y' });
    void page.loadJobs(2);
    await settle();
    expect(shown()).toEqual(['b']);
    await settle(3000);
    expect(shown()).toEqual(['b']);
  });

  it('leaves the list to a newer home', async () => {
    const { http, socket, cover, settle, shown } = await openHome([job('a')]);
    http.answers['page=1'] = after(2000, list([job('late')]));
    http.answers['timeline/a'] = after(1000, { json: job('a', { description: ' late' }) });
    socket.envJobCompleted.emit({ jobUuid: 'x' });
    socket.envJobNewEvent.emit({ jobUuid: 'a' });
    await cover();
    // A second JobList takes over, as a newer home would. The answers to the first are due after
    // 1000 and 2000 ms, and the checks after 1500 and 2500 ms find the list untouched by either.
    TestBed.runInInjectionContext(() => new JobList());
    await settle(1500);
    expect(shown()).toEqual(['a']);
    await settle(1000);
    expect(shown()).toEqual(['a']);
  });

  it('goes to the last page when its own has run empty', async () => {
    const { http, page, settle, shown } = await openHome([job('a')]);
    // Page 3 comes back empty and names page 1 as the last, so the list of page 1 has to follow.
    http.answers['page=3'] = list([], 3, 1);
    void page.loadJobs(3);
    await settle();
    expect(shown()).toEqual(['a']);
  });

  it('tells that the app stands, and not that there are no jobs, when the list fails', async () => {
    const { get, element } = await openHome([], { answers: { 'page=1': { status: 422 } } });
    expect(get(AppService).isLoadApp).toBe(true);
    expect(element.textContent).not.toContain('no jobs');
  });

  // The last two columns are the number of messages and the pages opened. A message needs a
  // confirmed price and a draft, and of the answers to it only CANCEL leads to the payment review.
  it.each([
    ['isPriceConfirmed', 1, draft, 'CANCEL', 1, ['job_payment_review_consumer_page/a']],
    ['isPriceConfirmed', 1, draft, undefined, 1, []],
    ['isPriceConfirmed', 0, draft, 'CANCEL', 0, []],
    ['jobUpdated', 1, draft, 'CLOSE-BTN', 1, []],
    ['jobUpdated', 1, {}, 'CANCEL', 0, []],
  ] as const)('announces a price: %s %i %j %s', async (eventName, isPriceConfirmed, state, answer, told, pages) => {
    const { get, socket, settle, visited } = await openHome([job('a', state)]);
    const message = vi.spyOn(get(ModalService), 'showMessageModalNativeModal').mockResolvedValue(answer);
    socket.envJobUpdated.emit({ jobUuid: 'a', eventName, isPriceConfirmed });
    await settle(1000);
    expect(message).toHaveBeenCalledTimes(told);
    expect(visited).toEqual(pages);
  });

  it('catches up on a price that came under another page, without the message', async () => {
    const home = await openHome([job('a', { ...draft, isPriceConfirmed: 0 })]);
    const message = vi.spyOn(home.get(ModalService), 'showMessageModalNativeModal');
    await home.cover();
    home.http.answers['page=1'] = list([job('a', draft)]);
    home.socket.envJobUpdated.emit({ jobUuid: 'a', eventName: 'isPriceConfirmed', isPriceConfirmed: 1 });
    await home.settle(1000);
    // The one request is that of the opening: news under another page loads nothing before the
    // return.
    expect(home.http.to('page=1')).toHaveLength(1);
    await home.uncover();
    expect(home.element.textContent).toContain('REVIEW & PAY');
    expect(message).not.toHaveBeenCalled();
  });

  it('asks once for a job that waits: not by a return, but by a refresh or after an answer', async () => {
    // It has an unpaid service too, but is canceled, so the first question is about job b.
    const canceled = job('a', { ...unpaid, status: { id: 6, name: 'canceled' } });
    const home = await openHome([canceled, job('b', unpaid), job('c', unpaid)]);
    const jobs = home.get(JobService);
    const asked = () => [home.visited.length, jobs.selectWiteItemsJob?.uuid];
    expect(asked()).toEqual([1, 'b']);

    home.socket.envAddonsAdded.emit({ jobUuid: 'c' });
    expect(home.hasLoader()).toBe(false);
    await home.settle(2000);
    await home.uncover();
    // One request from the opening and one for the added service. The return must not ask about
    // job b again, though it still waits.
    expect(home.http.to('page=1')).toHaveLength(2);
    expect(asked()).toEqual([1, 'b']);

    await home.tap('Refresh');
    expect(asked()).toEqual([2, 'b']);
    // Job b has been answered and no longer waits, so the return after the event moves on to job
    // c.
    home.http.answers['page=1'] = list([job('b'), job('c', unpaid)]);
    jobs.envRejectPayAddons.emit();
    await home.uncover();
    expect(asked()).toEqual([3, 'c']);
  });

  it.each([
    ['this home', false],
    ['the home before it', true],
  ])('asks what a job on another page still waits for once it was answered over %s', async (_, isBefore) => {
    // Job z is not in the list, so the home can learn what it still waits for only from its
    // timeline.
    const answer = () => {
      const jobs = TestBed.inject(JobService);
      jobs.selectWiteItemsJob = new Job(job('z'));
      jobs.envApproveItems.emit();
    };
    const { settle, visited } = await openHome([job('a')], {
      // In the second row the answer is given through this option, and not after openHome has
      // returned.
      before: () => isBefore && answer(),
      answers: { 'page=1': list([job('a')]), 'timeline/z': { json: job('z', unpaid) } },
    });
    if (!isBefore) answer();
    await settle();
    expect([visited, TestBed.inject(JobService).selectWiteItemsJob?.uuid]).toEqual([['consumer-addons-paid'], 'z']);
  });

  it('asks what a job on another page waits for on its news, and not again when the page is turned', async () => {
    const { http, socket, page, settle, uncover, shown, visited } = await openHome([job('a')]);
    http.answers['page=2'] = list([job('b')], 2, 2);
    http.answers['timeline/z'] = { json: job('z', { ...unpaid, consumerUuid: 'me' }) };
    // Another consumerUuid marks a job that she drives, so its unpaid service is not hers to
    // answer.
    http.answers['timeline/driven'] = { json: job('driven', { ...unpaid, consumerUuid: 'another' }) };
    socket.envJobNewEvent.emit({ jobUuid: 'driven' });
    await settle();
    expect(visited).toEqual([]);

    // Emptied so that the count below covers the news of job z alone: one request, which reads the
    // job and leaves the list as it is.
    http.sent.length = 0;
    socket.envJobNewEvent.emit({ jobUuid: 'z' });
    await settle();
    expect([visited, http.sent.length]).toEqual([['consumer-addons-paid'], 1]);
    await uncover();
    void page.loadJobs(2);
    await settle();
    expect([shown(), visited.length]).toEqual([['b'], 1]);
  });

  it('asks one after the other for jobs on other pages whose news came under another screen', async () => {
    const { get, http, socket, cover, uncover, settle, visited } = await openHome([job('a')]);
    const jobs = get(JobService);
    await cover();
    // Both wait their turn while the page is covered. The return asks about job y only, and job z
    // follows once y has been answered.
    for (const uuid of ['y', 'z']) {
      http.answers[`timeline/${uuid}`] = { json: job(uuid, unpaid) };
      socket.envJobNewEvent.emit({ jobUuid: uuid });
    }
    await settle();
    expect(visited).toEqual([]);
    await uncover();
    expect([visited.length, jobs.selectWiteItemsJob?.uuid]).toEqual([1, 'y']);
    http.answers['timeline/y'] = { json: job('y') };
    jobs.envPayAddons.emit();
    await uncover();
    expect([visited.length, jobs.selectWiteItemsJob?.uuid]).toEqual([2, 'z']);
  });

  // The single request reads the job. Once it proves to be another consumer's, the list is not
  // loaded again.
  it('leaves the list alone on news of a job that she drives', async () => {
    const { http, socket, settle } = await openHome([job('a')]);
    http.answers['timeline/driven'] = { json: job('driven', { ...unpaid, consumerUuid: 'another' }) };
    http.sent.length = 0;
    socket.envJobNewEvent.emit({ jobUuid: 'driven' });
    await settle();
    expect(http.sent).toHaveLength(1);
  });

  it('asks with the next load for a job on another page that could not be read on its news', async () => {
    const { http, socket, settle, tap, visited } = await openHome([job('a')]);
    // The failed read must not lose the job: the next load tries it again and then asks.
    http.answers['timeline/z'] = { status: 500 };
    socket.envJobNewEvent.emit({ jobUuid: 'z' });
    await settle();
    expect(visited).toEqual([]);
    http.answers['timeline/z'] = { json: job('z', unpaid) };
    await tap('Refresh');
    expect(visited).toEqual(['consumer-addons-paid']);
  });

  it('lists the jobs also when an answered job on another page has gone', async () => {
    const { get, http, settle, shown } = await openHome([job('a')]);
    const jobs = get(JobService);
    jobs.selectWiteItemsJob = new Job(job('z'));
    // The answered job is gone, which must neither keep the list from loading nor raise the
    // warning.
    http.answers = { 'timeline/z': { status: 404 }, 'page=1': list([job('b')]) };
    jobs.envApproveItems.emit();
    await settle();
    expect([shown(), get(AppService).isOpenWarning5xEerror]).toEqual([['b'], false]);
  });

  it('asks after a payment for the services that were held back during it', async () => {
    const { get, http, socket, settle, uncover, visited } = await openHome([job('a')]);
    http.answers = { 'page=1': list([job('a', unpaid)]), 'timeline/a': { json: job('a', unpaid) } };
    // While the payment page is on top the news opens nothing, and the question comes with the
    // return.
    await get(PageStack).go(['job_payment_consumer_page', 'x']);
    socket.envAddonsAdded.emit({ jobUuid: 'a' });
    await settle(2000);
    expect(visited).toEqual(['job_payment_consumer_page/x']);
    await uncover();
    expect(visited.at(-1)).toBe('consumer-addons-paid');
  });

  // The job waits for an answer, but with isReturn the opening load must not ask, just as a real
  // return would not.
  it('asks nothing when it stands in for a return', async () => {
    expect((await openHome([job('a', unpaid)], { query: { isReturn: true } })).visited).toEqual([]);
  });

  it('closes a contactless request only when its own job no longer waits', async () => {
    const { get, http, socket, settle, tap } = await openHome([]);
    // A promise that never settles keeps the message open, so that only the close event could end
    // it.
    vi.spyOn(get(ModalService), 'showMessageModalNativeModal').mockReturnValue(new Promise(() => {}));
    const closed = vi.spyOn(get(AppService).envCloseCurrentModal, 'emit');
    const listening = get(AppDialogs).listen({} as ViewContainerRef);
    // With contactlessCloseId 1 the request for job a stays open, even when job b is completed.
    // With 3, further down, the next load closes it, and does so once.
    http.answers['page=1'] = list([job('a', { contactlessCloseId: 1 }), job('b')]);
    await tap('Refresh');
    socket.envJobCompleted.emit({ jobUuid: 'b' });
    await settle();
    expect(closed).not.toHaveBeenCalled();

    http.answers['page=1'] = list([job('a', { contactlessCloseId: 3 }), job('b')]);
    await tap('Refresh');
    expect(closed).toHaveBeenCalledOnce();
    listening.unsubscribe();
  });
});
