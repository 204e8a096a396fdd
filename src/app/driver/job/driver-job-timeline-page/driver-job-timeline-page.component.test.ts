/*
 * Runs the driver's timeline page against faked HTTP answers and checks what it shows, posts,
 * toasts and opens. A test builds a job from step names, opens the page with it, then swaps the
 * answer and sends a live notice or taps a button to make the page read again. Repeated notices
 * and taps are deliberate: they prove that toasts, screens and posts come once. The order of calls
 * matters, since a new answer must be in place before the event that triggers its reading.
 */
import type { Json } from '@core/models';
import { utcText } from '@core/models/dates';
import { ChatService } from '@core/services/chats/chat.service';
import { WebSocketService } from '@core/services/live/web-socket.service';
import { AppService } from '@core/services/ui/app.service';
import { ModalService } from '@core/services/ui/modal.service';
import { GeoLocation } from '@platform/location';
import { type FakeAnswer, toastTexts } from '@testing/fakes';
import { openScreen, type ScreenOptions } from '@testing/open-screen';
import { DriverJobTimelinePageComponent } from './driver-job-timeline-page.component';

const refusal = { status: 422, json: { message: 'No.' } };
const failure = { status: 503 };
const items = 'driver_driver_arrived_at_startpoint_tl';

/**
 * Events get ids from 1 in the order given, so the last name is the newest. Fields in more are
 * spread last and can replace the defaults, the events included.
 */
function jobAt(steps: string[], more: Json = {}): FakeAnswer {
  const jobEvents = steps.map((name, index) => ({ id: index + 1, name }));
  return { json: { uuid: 'j1', scheduledTime: utcText(new Date()), jobEvents, ...more } };
}

/**
 * A null uuid gives a null driver rather than a driver without an id.
 */
function drivenBy(uuid: string | null): FakeAnswer {
  return jobAt(['driverStartedJob'], { driver: uuid && { uuid } });
}

/**
 * The options are spread last and replace whole entries: a test that passes its own user loses the
 * verified driver part as well.
 */
async function openTimeline(answer: FakeAnswer, options: ScreenOptions = {}) {
  const screen = await openScreen(DriverJobTimelinePageComponent, {
    user: { uuid: 'me', driver: { isVerified: true } },
    params: { uuid: 'j1' },
    answers: { 'jobs/timeline/j1': answer },
    before: ({ get }) => {
      // No position can be had although location is switched on, which is why a posted step
      // carries zero coordinates, the text "No fix" and gpsOn 1.
      vi.spyOn(get(GeoLocation), 'current').mockRejectedValue(new Error('No fix'));
      vi.spyOn(get(GeoLocation), 'isEnabled').mockResolvedValue(true);
    },
    ...options,
  });
  await screen.settle();
  const answerWith = (next: FakeAnswer) => (screen.http.answers['jobs/timeline/j1'] = next);
  return {
    ...screen,
    answerWith,
    app: screen.get(AppService),
    // The notice names another job on purpose: the page does not filter this stream, so it reads
    // its own job again all the same.
    async news(next: FakeAnswer) {
      answerWith(next);
      screen.get(WebSocketService).envJobNewEvent.emit({ jobUuid: 'other' });
      await screen.settle();
      await screen.settle();
    },
  };
}

describe("the driver's timeline", () => {
  // Later events that are not steps, such as a message, must not hide the card. A rejection of
  // extras counts after the items were confirmed, but no longer once they are collected.
  it.each([
    [['driverAssigned', 'jobRescheduled', 'message'], 'before you leave'],
    [['driverArrivedAtStartpoint', 'itemsConfirmationFromDriver', 'addonsRejected'], 'Customer rejected extra'],
    [['itemsConfirmationFromDriver', 'driverItemsCollected', 'addonsRejected'], "I'm leaving now"],
  ])('shows the step of %s', async (steps, words) => {
    const { element, visited } = await openTimeline(jobAt(steps));
    expect(element.textContent).toContain(words);
    expect(visited).toEqual([]);
  });

  it('opens the unreported items once, and the chat of a notification over them', async () => {
    const job = jobAt(['driverArrivedAtStartpoint', 'addonsRejected']);
    const screen = await openTimeline(job);
    // By now the items screen covers the timeline, so the chat opens only because the page
    // remembers having opened the items.
    screen.app.envGoItemRobot.emit({ type: 'openChat' });
    await screen.settle();
    expect(screen.get(ChatService).params).toMatchObject({ jobUuid: 'j1', receiverUserUuid: 'support' });
    // Uncovering the chat, then the items, and reading the same step again must not open the items
    // a second time.
    await screen.uncover();
    await screen.uncover();
    await screen.news(job);
    expect(screen.visited).toEqual([items, 'h-chat']);
  });

  // Without a job there is nothing to show, so the page leaves; with one in hand, a refused
  // reading keeps the last card on screen.
  it('leaves after a failed first load, but not after a failed reload', async () => {
    const first = await openTimeline(refusal);
    expect(first.visited).toEqual(['driver_schedule_page']);
    await first.close();

    const screen = await openTimeline(jobAt(['driverAssigned']));
    screen.answerWith(refusal);
    await screen.tap('Refresh');
    expect(screen.visited).toEqual([]);
    expect(screen.element.textContent).toContain('before you leave');
  });

  // A user without a driver part is not verified, so the page stops before its first request and
  // the title falls back to the word without a number.
  it('asks for nothing without a driver part', async () => {
    const { http, element } = await openTimeline(jobAt(['driverAssigned']), { user: { uuid: 'me' } });
    expect(http.sent).toEqual([]);
    expect(element.querySelector('h1')?.textContent).toContain('JOB');
  });

  it('tells of a cancelled job and leaves it', async () => {
    const screen = await openTimeline(jobAt(['driverAssigned']));
    // The cancelled job is not taken over, yet its toast has to come before the page leaves.
    await screen.news(jobAt(['driverAssigned'], { status: { id: 6, name: 'canceled' } }));
    expect(toastTexts().join()).toContain('Job Canceled');
    expect(screen.visited).toEqual(['driver_schedule_page']);
  });

  // Only a clear answer takes the job away: 403, 404, or a driver other than the user where it was
  // the user before. A server failure or a dead line proves nothing, and a job that was never the
  // user's own cannot be lost by a change of driver.
  it.each<[string, string, FakeAnswer, boolean]>([
    ['is refused', 'me', { status: 403 }, true],
    ['is gone', 'me', { status: 404 }, true],
    ['names another driver', 'me', drivenBy('other'), true],
    ['names none', 'me', drivenBy(null), true],
    ['fails', 'me', failure, false],
    ['gets no answer', 'me', new Error('The line is dead.'), false],
    ["changes a helper's driver", 'other', drivenBy('third'), false],
  ])('leaves a job that is no longer his, and tells it once: a reading that %s', async (_, driver, next, isLost) => {
    const screen = await openTimeline(drivenBy(driver));
    await screen.news(next);
    // The second identical reading shows that neither the toast nor the departure is repeated.
    await screen.news(next);
    expect(screen.visited).toEqual(isLost ? ['driver_schedule_page'] : []);
    expect(toastTexts()).toEqual(isLost ? ['You are no longer assigned to this job.'] : []);
  });

  // The second step matters because arrival at the start point would otherwise open the items
  // screen, which an expired job must not do.
  it.each(['driverAssigned', 'driverArrivedAtStartpoint'])(
    'tells of an expired job once, and stays at %s',
    async (step) => {
      const expired = jobAt([step], { status: { id: 7, name: 'expired' } });
      const screen = await openTimeline(expired);
      await screen.news(expired);
      expect(toastTexts().join()).toBe('Job Expired');
      expect(screen.visited).toEqual([]);
    },
  );

  it('posts a step without a position, and only reloads once it is accepted', async () => {
    const screen = await openTimeline(jobAt(['driverAssigned']));
    // Only the timeline reading is refused here, not the post. The first tap therefore posts and
    // fails to reload, and the second just reloads, which leaves one post in the list.
    screen.answerWith(refusal);
    await screen.tap("I'm on my way now");
    screen.answerWith(jobAt(['driverAssigned', 'driverStartedJob']));
    await screen.tap("I'm on my way now");
    expect(screen.http.to('type=driverStartedJob').map(({ body }) => JSON.parse(String(body)))).toEqual([
      { jobUuid: 'j1', driverLat: 0, driverLng: 0, gpsErrors: ['No fix'], gpsOn: 1 },
    ]);
    expect(screen.element.textContent).toContain('I have arrived');
  });

  // Three taps make two posts: the second repeats the failed one because the job still stands at
  // driverAssigned, while the third finds driverStartedJob in the reading and posts nothing.
  it('repeats a failed post only while it has not arrived', async () => {
    const screen = await openTimeline(jobAt(['driverAssigned']));
    screen.http.answers['type=driverStartedJob'] = failure;
    await screen.tap("I'm on my way now");
    await screen.tap("I'm on my way now");
    screen.answerWith(jobAt(['driverAssigned', 'driverStartedJob']));
    await screen.tap("I'm on my way now");
    expect(screen.http.to('type=driverStartedJob')).toHaveLength(2);
    expect(screen.element.textContent).toContain('I have arrived');
  });

  it('goes on by itself once the services are paid, over a failure, and only once', async () => {
    // An extra service with afterPayment holds the step back until isPaid turns true.
    const waiting = (isPaid: boolean) =>
      jobAt(['itemsConfirmationFromDriver'], { paymentDetails: { jobAddons: [{ afterPayment: true, isPaid }] } });
    const screen = await openTimeline(waiting(false));
    expect(screen.http.to('type=driverItemsCollected')).toHaveLength(0);
    screen.http.answers['type=driverItemsCollected'] = failure;
    await screen.news(waiting(true));
    screen.http.answers['type=driverItemsCollected'] = {};
    // The long wait gives the failed post time to be repeated without a tap. The news after it
    // must add no third post, and the failure must not raise the server warning.
    await screen.settle(2000);
    await screen.news(waiting(true));
    expect(screen.http.to('type=driverItemsCollected')).toHaveLength(2);
    expect(screen.get(AppService).isOpenWarning5xEerror).toBe(false);
  });

  it.each(['expired', 'unassigned'])('collects nothing by itself for a job that is %s', async (name) => {
    const more = { paymentDetails: { jobAddons: [{ afterPayment: true }] } };
    const screen = await openTimeline(jobAt(['itemsConfirmationFromDriver'], more));
    // Both rows carry the same status id, so the status name alone tells them apart.
    await screen.news(jobAt(['itemsConfirmationFromDriver'], { ...more, status: { id: 7, name } }));
    expect(screen.http.to('type=driverItemsCollected')).toHaveLength(0);
  });

  it('repeats a failed contactless request only while it has not arrived', async () => {
    const screen = await openTimeline(jobAt(['driverArrivedAtEndpoint']));
    vi.spyOn(screen.get(ModalService), 'showMessageModalNativeModal').mockResolvedValue('OK');
    // The request ends only after its post and reload are answered, so it runs side by side with
    // settle.
    const ask = () => Promise.all([screen.page.contactless.request(['door.png']), screen.settle()]);
    screen.http.answers['contactless-close-request'] = failure;
    await ask();
    await ask();
    // The job now reads as asked for, which differs from what the page holds, so the third request
    // counts as arrived: three requests, two posts.
    screen.answerWith(jobAt(['driverArrivedAtEndpoint'], { contactlessCloseId: 1 }));
    await ask();
    expect(screen.http.to('contactless-close-request')).toHaveLength(2);
    expect(screen.page.contactless.closeId).toBe(1);
  });

  it('waits for the contactless answer of its own job, and tells a rejection once', async () => {
    const atDoor = (contactlessCloseId: number) => jobAt(['driverArrivedAtEndpoint'], { contactlessCloseId });
    const screen = await openTimeline(atDoor(0));
    const { app } = screen;
    let closeDialog = () => {};
    // The faked dialog stays open until the close event resolves it, as the real one would; a
    // promise resolved at once would end the waiting state too early.
    const show = vi
      .spyOn(screen.get(ModalService), 'showMessageModalNativeModal')
      .mockImplementation(() => new Promise((resolve) => (closeDialog = () => resolve('SYSTEM'))));
    const closed = vi.fn(() => closeDialog());
    const rejected = vi.fn();
    app.envCloseCurrentModal.subscribe(closed);
    app.envContactlessCloseJobREJECT.subscribe(rejected);

    await screen.news(atDoor(1));
    // An answer for another job must leave the waiting dialog open: one dialog shown, none closed.
    app.envContactlessCloseResponse.emit({ jobUuid: 'other', contactlessCloseId: 3 });
    expect([show.mock.calls.length, closed.mock.calls.length]).toEqual([1, 0]);

    // The reading is changed before the notice, because the load that the notice starts writes the
    // job's own id over the one just received.
    screen.answerWith(atDoor(3));
    app.envContactlessCloseResponse.emit({ jobUuid: 'j1', contactlessCloseId: 3 });
    await screen.settle();
    // This reading comes while the rejection is still open and must not show a second one.
    await screen.news(atDoor(3));
    app.envContactlessCloseJobREJECTCloseModal.emit('CANCEL');
    await screen.settle();
    // Now the chat covers the page, so the reading is caught up on when the page is uncovered. The
    // rejection has been told already, and the chat must not open again.
    await screen.news(atDoor(3));
    await screen.uncover();
    await screen.settle();
    expect([closed.mock.calls.length, rejected.mock.calls.length]).toEqual([1, 1]);
    expect(screen.visited).toEqual(['h-chat']);
  });
});
