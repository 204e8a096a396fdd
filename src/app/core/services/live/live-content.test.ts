/*
 * Runs a `LiveContent` inside a small test page, with answers given by hand and a fake socket, and
 * checks when it loads, what it shows and which failures are told. `start` opens the page and
 * leaves its first load unanswered. From there a test causes loads by frames, by covering the page
 * or by a refresh, and settles them with `answer`, oldest request first. As only one load runs at
 * a time, the next one needs that answer first, unless a refresh overtakes it.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { Sockets } from '@platform/socket';
import { FakeAnswer, toastTexts } from '@testing/fakes';
import { openScreen } from '@testing/open-screen';
import { JobService } from '../jobs/job.service';
import { AppService } from '../ui/app.service';
import { LoadingIndicatorService } from '../ui/loading-indicator.service';
import { LiveContent } from './live-content';
import { WebSocketService } from './web-socket.service';

/**
 * `status` is a plain field that changes after an `await`, so the template follows it only if the
 * page is checked without having been marked.
 */
@Component({ template: '{{ status }}', changeDetection: ChangeDetectionStrategy.Eager })
class JobPage {
  status: unknown;
  /**
   * One entry for each answer that was shown; failed and overtaken loads leave none.
   */
  readonly catchUps: boolean[] = [];
  leavings = 0;
  private readonly jobs = inject(JobService);
  private readonly app = inject(AppService);
  readonly live = new LiveContent({
    load: () => this.jobs.getJobDetail('j1'),
    show: (job, load) => {
      this.status = job?.['status'];
      this.catchUps.push(load.isCatchUp);
      if (this.status === 'done') load.whenInView(() => this.app.goRoute(['done']));
    },
    // Only a page that has not loaded yet leaves on a failure, and while it is covered the step
    // waits for the return.
    failed: (load) => load.isFirst && load.whenInView(() => this.leavings++),
    news: [inject(WebSocketService).envJobNewEvent],
  });

  constructor() {
    void this.live.refresh();
  }
}

/** The page, with its first load still unanswered. */
async function start() {
  // The resolvers of the requests that are still open, in the order in which they were sent.
  const open: ((answer: FakeAnswer) => void)[] = [];
  let socket!: EventTarget;
  let frames = 0;
  const screen = await openScreen(JobPage, {
    user: { uuid: 'me', channelId: 'c' },
    answers: { j1: () => new Promise((resolve) => open.push(resolve)) },
    providers: [
      { provide: Sockets, useValue: { open: () => (socket = Object.assign(new EventTarget(), { close() {} })) } },
    ],
    // Opening the connection is what sets `socket`, which `onSocket` and `frame` need.
    before: ({ get }) => get(WebSocketService).init(),
  });
  return {
    ...screen,
    loads: () => screen.http.to('j1').length,
    onSocket: (type: string) => socket.dispatchEvent(new Event(type)),
    frame: () => {
      const data = JSON.stringify({ data: { type: 6200, jobUuid: 'j1', eventName: `step${frames++}` } });
      socket.dispatchEvent(new MessageEvent('message', { data }));
      return screen.settle();
    },
    answer: (answer: string | FakeAnswer = 'open') => {
      // Takes the oldest open request, so after an overtaking refresh the first call answers the
      // load that was dropped. A string stands for a job with that status; an object is passed on
      // as it is, as with `refused`.
      open.shift()!(typeof answer === 'string' ? { json: { status: answer } } : answer);
      return screen.settle();
    },
  };
}

const refused = { status: 422, json: { message: 'No' } };

describe('LiveContent', () => {
  it('loads twice for a burst, not while covered, once on the return and once after the socket was cut', async () => {
    const { page, element, loads, frame, answer, cover, uncover, onSocket, settle, hasLoader } = await start();
    onSocket('open');
    expect(hasLoader()).toBe(true);
    await answer();

    // The first frame starts load 2. The other nine share one wish that waits for its answer and
    // then becomes load 3.
    for (let i = 0; i < 10; i++) await frame();
    expect([loads(), hasLoader()]).toEqual([2, false]);
    await answer('older');
    await answer('newer');
    expect([loads(), element.textContent]).toEqual([3, 'newer']);

    // Both frames under the cover end in one wish, which the return turns into load 4. The second
    // cover brings no news, so that return loads nothing.
    await cover();
    await frame();
    await frame();
    expect(loads()).toBe(3);
    await uncover();
    await answer();
    await cover();
    await uncover();
    expect(loads()).toBe(4);

    onSocket('close');
    await settle(500);
    expect(loads()).toBe(4);
    onSocket('open');
    await settle();
    await answer();
    expect(loads()).toBe(5);
    expect(page.catchUps).toEqual([false, false, false, true, true]);
  });

  it('keeps what is shown when a reload fails, tries again on the return, and tells only a failed refresh', async () => {
    const { page, get, loads, answer, cover, uncover, settle, hasLoader } = await start();
    await answer();
    // A resume makes a quiet catch-up, so its refusal shows no toast and the old status stays.
    get(AppService).envApplicationResumeEvent.emit();
    await settle();
    await answer(refused);
    expect([page.status, toastTexts(), loads()]).toEqual(['open', [], 2]);

    // The refused load is not repeated by a timer, but it leaves the content behind, and the
    // return makes up for that with load 3.
    await cover();
    await uncover();
    const refreshed = page.live.refresh();
    expect([loads(), hasLoader()]).toEqual([3, true]);
    // This answers the catch-up that the refresh has overtaken and is dropped; the next one is the
    // refresh's own and brings the toast.
    await answer();
    await answer(refused);
    expect([await refreshed, toastTexts(), hasLoader()]).toEqual(['failed', ['No'], false]);
  });

  it('tries a failed quiet load again with growing waits, at once when the line is back, and never a refused one', async () => {
    const { get, loads, frame, answer, settle, cover, uncover } = await start();
    await answer();
    await frame();
    // Each pair is the wait after a failure and the number of loads once it is over: load 2 fails,
    // 1900 ms later there are still 2, and at 2000 ms there are 3.
    for (const [wait, count] of [
      [2000, 3],
      [4000, 4],
      [8000, 5],
    ]) {
      await answer({ status: 503 });
      await settle(wait - 100);
      expect(loads()).toBe(count - 1);
      await settle(100);
      expect(loads()).toBe(count);
    }
    await answer({ status: 503 });
    // The network event ends the wait that follows the fourth failure, so load 6 comes without any
    // time passing.
    get(AppService).envNetworkMonitoring.emit(1);
    await settle();
    expect(loads()).toBe(6);
    await answer({ status: 503 });
    // Leaving the view cancels the pending retry; the return then makes load 7 because news is
    // still missing.
    await cover();
    await settle(60_000);
    expect(loads()).toBe(6);
    await uncover();
    await answer(refused);
    await settle(60_000);
    expect(loads()).toBe(7);
  });

  it('owes a first load that failed like a quiet one, and tells only its first failure', async () => {
    const { get, page, loads, answer, settle, hasLoader } = await start();
    const told = vi.spyOn(get(AppService), 'goWarning5xEerror');
    await answer({ status: 503 });
    await settle(2000);
    // The retry is quiet, so it comes without the loader that the first try had.
    expect([loads(), hasLoader()]).toEqual([2, false]);
    await answer({ status: 503 });
    await settle(4000);
    await answer();
    // A retry keeps the `isCatchUp` of the load it repeats, here false.
    expect([page.status, page.catchUps]).toEqual(['open', [false]]);
    expect(told).toHaveBeenCalledOnce();
  });

  it('never repeats a first load that was refused', async () => {
    const { loads, answer, settle } = await start();
    await answer(refused);
    await settle(60_000);
    expect(loads()).toBe(1);
  });

  it('leaves once, however often the first load has failed by the return', async () => {
    const { page, answer, cover, uncover, settle } = await start();
    await cover();
    await answer({ status: 503 });
    // The retry falls due under the cover, where it can only leave a wish for the return.
    await settle(60_000);
    expect(page.leavings).toBe(0);
    // The wish goes before the put-off step. When its load fails too, the older step is dropped
    // and only the new one runs, which gives 1 and not 2.
    await uncover();
    await answer({ status: 503 });
    expect(page.leavings).toBe(1);
  });

  it('lets a refresh overtake a quiet load, whose answer comes too late', async () => {
    const { page, loads, frame, answer, settle } = await start();
    await answer();
    await frame();
    const refreshed = page.live.refresh();
    await settle();
    expect(loads()).toBe(3);
    await answer('late');
    expect(page.status).toBe('open');
    await answer('fresh');
    expect([await refreshed, page.status]).toEqual(['loaded', 'fresh']);
  });

  it('still owes the news after a refresh that came in between and failed', async () => {
    const { page, loads, frame, answer, settle } = await start();
    await answer();
    await frame();
    // Overtakes the load for the frame and takes over its debt, so a failure of this refresh has
    // to be tried again.
    void page.live.refresh();
    await answer('late');
    await answer({ status: 503 });
    // Starts load 4 at once and cancels the 2000 ms retry of load 3, which would otherwise add a
    // load.
    void page.live.refresh();
    await settle(1000);
    await answer({ status: 503 });
    expect(loads()).toBe(4);
    // It was the second failure in a row, so the wait is 4000 ms.
    await settle(4000);
    await answer('fresh');
    expect([loads(), page.status]).toEqual([5, 'fresh']);
  });

  it.each([
    ['nothing newer', null, ['done']],
    ['a failed catch-up', refused, ['done']],
    ['a newer answer', 'open', []],
  ])('puts off a navigation until the return, with %s', async (_, catchUp, expected) => {
    const { page, answer, cover, uncover, visited } = await start();
    await cover();
    await answer('done');
    // Resolves at once, since nobody is kept waiting for a covered page, but the wish stays and
    // loads on the return.
    if (catchUp) expect(await page.live.reload()).toBe('skipped');
    expect(visited).toEqual([]);
    await uncover();
    // A refusal keeps the put-off navigation, which then runs; a newer answer discards it, as the
    // job is no longer done.
    if (catchUp) await answer(catchUp);
    expect(visited).toEqual(expected);
  });

  it("shows its loader only while it is in view, and leaves another page's", async () => {
    const { get, answer, cover, uncover, hasLoader } = await start();
    await cover();
    expect(hasLoader()).toBe(false);
    await uncover();
    expect(hasLoader()).toBe(true);
    await cover();
    // This loader belongs to somebody else, so the end of the page's load must not take it away.
    get(LoadingIndicatorService).showLoader();
    await answer();
    expect(hasLoader()).toBe(true);
  });

  it('ends with its page', async () => {
    // Nothing covers the page here, so the same step back leaves the page itself and ends it.
    const { page, loads, frame, answer, uncover: leave, hasLoader } = await start();
    // Leaves a wish behind the open first load; the count of 1 at the end shows that it was never
    // sent.
    await frame();
    await leave();
    expect(hasLoader()).toBe(false);
    await answer();
    expect([page.status, loads()]).toEqual([undefined, 1]);
  });
});
