/*
 * Opens the consumer's timeline pages on a made-up job and checks what they show, where they go
 * and how often they load. One mutable job object backs the default answer to the timeline
 * request, so a test adds an event, announces it over the web socket service and lets the page
 * load the job again. The first group covers how a page follows its job, mostly on the job-posted
 * page. The second covers what the timeline screen adds: its cards, its questions and its buttons.
 */
import { getDebugNode, type Type } from '@angular/core';
import type { Json } from '@core/models';
import { ChatService } from '@core/services/chats/chat.service';
import { JobService } from '@core/services/jobs/job.service';
import { WebSocketService } from '@core/services/live/web-socket.service';
import { AppService } from '@core/services/ui/app.service';
import { wait } from '@platform/time';
import { toastTexts } from '@testing/fakes';
import { openScreen, type ScreenOptions } from '@testing/open-screen';
import { JobTimelineDriverArrivedAtEndpointComponent as ArrivalCard } from '../events/cards/job-timeline-driver-arrived-at-endpoint.component';
import { JobTimelineConsumerJobPostedComponent as PostedPage } from './job-timeline-consumer-job-posted/job-timeline-consumer-job-posted.component';
import { JobTimelineConsumerPageComponent as TimelinePage } from './job-timeline-consumer-page/job-timeline-consumer-page.component';

type Step = string | [name: string, payload: Json];

/** Opens a page as the routing does, on a job whose events the test can add to. */
async function open<T>(type: Type<T>, steps: Step[], more: Json = {}, options: ScreenOptions = {}) {
  // `more` is spread last and only one level deep. A test can thus replace the status or type, or
  // keep a reference to a nested object and change it before the next load.
  const json = { uuid: 'j1', type: { value: 'delivery' }, status: { id: 4 }, jobEvents: [] as Json[], ...more };
  const add = (step: Step) => {
    // A bare name becomes a list of one, so its payload is undefined; a pair is flattened one
    // level, which leaves arrays inside the payload alone.
    const [name, payload] = [step].flat();
    json.jobEvents.push({ id: json.jobEvents.length + 1, name, payload });
  };
  steps.forEach(add);
  // Only the timeline screen is given its job by the route. The other pages depend on the job that
  // `before` leaves in the job service.
  const screen = await openScreen(type, {
    params: type === (TimelinePage as unknown) ? { uuidJob: 'j1' } : {},
    answers: { 'jobs/timeline/j1': { json } },
    ...options,
    // Stands after the spread options, so it wraps a test's own `before` instead of being replaced
    // by it. The rejection is swallowed because a page must also open after a failed load.
    before: async (core) => {
      await core
        .get(JobService)
        .goReloadJobTimelineConsumerPage(json)
        .catch(() => {});
      // Runs once the opener's load has ended, so whatever a test does here falls between that
      // load and the page's start.
      await options.before?.(core);
    },
  });
  return {
    ...screen,
    add,
    words: () => screen.element.textContent,
    // Counts the opener's request too: a page that shows what was left for it, without a request
    // of its own, stands at 1.
    loads: () => screen.http.sent.filter(({ url }) => url.includes('jobs/timeline')).length,
    // The event is added before the notice goes out, because the load that the notice sets off
    // must already find it.
    happen: (step: Step, jobUuid = 'j1') => {
      add(step);
      screen.get(WebSocketService).envJobNewEvent.emit({ jobUuid });
      return screen.settle();
    },
  };
}

const assignedPage = 'job_timeline_consumer_page_v2_driver_assigned';
/**
 * Months count from 0, so 2 is March. Building the time from local noon keeps the shown day and
 * hour the same in each time zone.
 */
const localNoon = (day: number) => new Date(2026, 2, day, 12).toISOString();

describe('a timeline page', () => {
  it('loads for its own job only, and neither loads nor moves on while it is covered', async () => {
    const screen = await open(PostedPage, ['jobPosted']);
    // The event does join the job's list, but the notice names another job, so the page's filter
    // drops it and no load follows.
    await screen.happen('jobEdited', 'another');
    await screen.cover();
    await screen.happen('driverAssigned');
    // The single load is the opener's; the driver's event waits until the page is uncovered.
    expect([screen.loads(), screen.visited]).toEqual([1, []]);
    await screen.uncover();
    expect(screen.visited).toEqual([assignedPage]);
  });

  it('catches up on news that came between the load and its start', async () => {
    const before: ScreenOptions['before'] = ({ get }) => get(WebSocketService).envJobNewEvent.emit({ jobUuid: 'j1' });
    // One load is the opener's, the other the page's own, made because the notice has left the job
    // behind.
    expect((await open(PostedPage, ['jobPosted'], {}, { before })).loads()).toBe(2);
  });

  it('opens the next page once for two quick events', async () => {
    const screen = await open(PostedPage, ['jobPosted']);
    // Both notices go out before either call is awaited, so the second arrives while the first is
    // still being handled.
    await Promise.all([screen.happen('driverAssigned'), screen.happen('jobEdited')]);
    expect(screen.visited).toEqual([assignedPage]);
  });

  it('moves on after a refresh', async () => {
    const screen = await open(PostedPage, ['jobPosted']);
    // Added without a notice, so only the tap on Refresh can bring it in.
    screen.add('driverStartedJob');
    await screen.tap('Refresh');
    expect(screen.visited).toEqual(['job_timeline_consumer_page/j1']);
  });

  it('goes home when its job is called off, and tells', async () => {
    const status = { id: 4, name: 'live' };
    const screen = await open(TimelinePage, ['driverStartedJob'], { status });
    // The job holds this very object, so the change reaches the next load without a new answer
    // being set.
    Object.assign(status, { id: 6, name: 'canceled' });
    await screen.happen('jobCanceled');
    expect(toastTexts().join()).toContain('Job Canceled');
    expect(screen.visited).toEqual(['tab_home']);
  });

  it('goes home without a job', async () => {
    // Opened without a route parameter or a job left by an opener, the timeline has an empty uuid
    // and leaves at its start.
    expect((await openScreen(PostedPage)).visited).toEqual(['tab_home']);
  });

  // The event's own time wins over the job's: 5 March is shown although the job says 9 March. A
  // date that can't be read leaves the kind of job alone, without a comma.
  it.each([
    [{ scheduledTime: new Date(2026, 2, 5, 23, 30).toISOString() }, localNoon(9), 'Used, March 5, 2026'],
    [{}, localNoon(9), 'Used, March 9, 2026'],
    [{}, '0000-00-00 00:00:00', 'Used'],
  ])('dates a posted job by %j, else by %s', async (payload, scheduledTime, subtitle) => {
    const screen = await open(PostedPage, [['jobPosted', payload]], { scheduledTime, subtype: { name: 'as_is' } });
    expect(screen.element.querySelector('.kind p')?.textContent).toBe(subtitle);
  });
});

describe('the timeline screen', () => {
  it('shows a second reschedule, and keeps it after an event without a card', async () => {
    const screen = await open(TimelinePage, [['jobRescheduled', { scheduledTime: localNoon(5) }]]);
    await screen.happen(['jobRescheduled', { scheduledTime: localNoon(6) }]);
    // The status stays 4, so the job itself isn't called off, and the second time, 6 March, must
    // remain on the screen.
    await screen.happen('jobCanceled');
    expect(screen.words()).toContain('New time: 12:00 PM, 6 Mar 2026');
    expect(screen.element.querySelector('h-btn-chat')).toBeNull();
  });

  it('goes home for a job without events', async () => {
    // A `message` is in the list but must not count as an event to show.
    expect((await open(TimelinePage, ['message'])).visited).toEqual(['tab_home']);
  });

  it('can be refreshed and left after a failed first load, and still opens the chat of a notification', async () => {
    // These answers replace the default ones altogether, so the opener's load and the page's first
    // load both fail.
    const screen = await open(TimelinePage, [], {}, { answers: { 'jobs/timeline/j1': { status: 422 } } });
    await screen.tap('Refresh');
    // The opener, the page's start and the tap make one request each.
    expect(screen.loads()).toBe(3);
    screen.get(AppService).envGoItemRobot.emit({ type: 'openChat' });
    await screen.settle();
    // The uuid from the route is enough to open the chat, though no job has ever been loaded.
    expect(screen.get(ChatService).params).toEqual({
      jobUuid: 'j1',
      receiverUserUuid: 'support',
      typeAppChat: 'consumer',
    });
    await screen.uncover();
    await screen.pressBack();
    expect(screen.visited).toEqual(['h-chat', 'tab_home']);
  });

  it('asks for changed items again after a refresh, but not on the return alone', async () => {
    const steps: Step[] = ['driverArrivedAtStartpoint', ['itemsConfirmationFromDriver', { changedItems: [1] }]];
    const screen = await open(TimelinePage, steps, { jobContentItems: [{ id: 1 }] });
    await screen.happen('jobEdited');
    // Coming back from the question loads again because of the edit, and that load must not put
    // the same question once more.
    await screen.uncover();
    expect(screen.visited).toEqual(['items-confirmation-from-driver']);
    await screen.tap('Refresh');
    expect(screen.visited).toHaveLength(2);
  });

  it.each([
    ['under the question', 500],
    ['after the return from it', 1500],
  ])("doesn't ask again when a slow load that the question has overtaken ends %s", async (_, ms) => {
    const screen = await open(TimelinePage, ['driverArrivedAtStartpoint'], { jobContentItems: [{ id: 1 }] });
    const answer = screen.http.answers['jobs/timeline/j1'];
    // Swapped in after the page has opened, so only the loads that follow take `ms`.
    screen.http.answers['jobs/timeline/j1'] = () => wait(ms).then(() => answer as object);
    await screen.happen(['itemsConfirmationFromDriver', { changedItems: [1] }]);
    await screen.happen('jobEdited');
    await screen.settle(ms);
    // The return comes 1000 after the first load has ended. A load begun at that end is over
    // before the return when it takes 500, and after it when it takes 1500.
    await screen.settle(1000);
    await screen.uncover();
    await screen.settle(ms);
    expect(screen.visited).toEqual(['items-confirmation-from-driver']);
  });

  it.each([
    [true, [{ jobUuid: 'j1', pin: 12345 }]],
    [false, []],
  ])('closes the job by PIN when the question is answered with %s', async (isYes, posted) => {
    const screen = await open(TimelinePage, ['driverArrivedAtEndpoint']);
    const post = vi.spyOn(screen.get(JobService), 'setJobEvent').mockResolvedValue({});
    const card = getDebugNode(screen.element.querySelector('job-timeline-driver-arrived-at-endpoint'))!;
    // Not awaited, because the call goes on only once the question it opens is answered by the tap
    // below.
    void card.injector.get(ArrivalCard).goJobCompletionPin(12345);
    await screen.settle();
    // Taken after the question has opened, so the difference counts only loads that the answer
    // causes: one for YES, none for BACK.
    const loads = screen.loads();
    await screen.tap(isYes ? 'YES' : 'BACK');
    expect(post.mock.calls.map(([, body]) => body)).toEqual(posted);
    expect(screen.loads() - loads).toBe(posted.length);
  });

  const driver = { firstName: 'Hank', lastName: 'Moreno' };
  // The driver's bag and count must win over the consumer's: with `quantityFromDriver` 3 the card
  // reads Large x3, not Small x2.
  const bag = { id: 1, wasteBag: { id: 1, name: 'Small' }, wasteBagFromDriver: { id: 2, name: 'Large' }, quantity: 2 };
  it.each<[Step, Json, string]>([
    ['driverArrivedAtStartpoint', {}, 'Your driver has arrived at the pick-up location.'],
    ['driverArrivedAtStartpoint', { driver, type: { value: 'disposal' } }, 'Your driver Hank Moreno has arrived.'],
    ['driverArrivedAtStartpoint', { jobContentItems: [{ ...bag, quantityFromDriver: 3 }] }, '#0Largex3'],
    ['driverItemsCollected', {}, 'Your driver has confirmed picking up your items.'],
    ['driverArrivedAtEndpoint', {}, '-----'],
    ['driverUnassigned', {}, 'Driver unassigned.'],
    [['driverUnassigned', { driverName: 'Hank Moreno' }], {}, 'Driver Hank Moreno was unassigned.'],
  ])('words %j for the job %j', async (step, job, words) => {
    expect((await open(TimelinePage, [step], job)).words()).toContain(words);
  });

  // State 1 offers both buttons, state 2 drops the rejection and state 3 leaves none. Status 6
  // hides them even in state 1.
  it.each([
    [1, 4, ['JOB COMPLETED', 'reject']],
    [2, 4, ['JOB COMPLETED']],
    [3, 4, []],
    [1, 6, []],
  ])('offers for the contactless state %i and the status %i: %j', async (contactlessCloseId, id, labels) => {
    const { element } = await open(TimelinePage, ['driverArrivedAtEndpoint'], { contactlessCloseId, status: { id } });
    expect([...element.querySelectorAll('.foot button')].map((button) => button.textContent.trim())).toEqual(labels);
  });
});
