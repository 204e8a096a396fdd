/*
 * Runs `JobService` against a fake core whose back end answers from a table of paths, with
 * navigation replaced by a spy. The tests set up answers or fill the service's fields, call a
 * method or emit a socket or session event, and then check the state left behind, the pages opened
 * and the requests sent. They cover what a consumer has to settle, the choice of timeline page,
 * the creation data, the retail-route loads and the clearing at sign-out. Each test calls `create`
 * for itself, so no state passes between them.
 */
import { vi } from 'vitest';
import { fakeCore } from '@testing/fakes';
import { AuthToken, Job, type Json, RouteLoad } from '../../models';
import { AppService } from '../ui/app.service';
import { JobService } from './job.service';
import { LoadingIndicatorService } from '../ui/loading-indicator.service';
import { MediaService } from '../media/media.service';
import { SessionService } from '../session/session.service';
import { WebSocketService } from '../live/web-socket.service';

/** Answers by path, without their envelope; null refuses. */
function create(answers: Record<string, Json | null> = {}) {
  // An empty list is truthy and is wrapped as a real answer; only null turns into status 422.
  const wrapped = Object.entries(answers).map(([path, json]) => [path, json ? { json } : { status: 422 }]);
  const core = fakeCore({ answers: Object.fromEntries(wrapped) });
  // No page really opens. The spy answers true, as if the navigation had succeeded, and is
  // returned so that tests can check the paths.
  const goRoute = vi.spyOn(core.get(AppService), 'goRoute').mockResolvedValue(true);
  return { ...core, goRoute, service: core.get(JobService) };
}

/**
 * The id is also the last digit of the time, so a higher id is a later event; ids must stay below
 * 10 to give a valid time.
 */
const event = (id: number, name: string, payload: Json = {}) => {
  return { id, name, payload, created_at: `2026-01-05 10:00:0${id}` };
};

/**
 * The given fields come last and may replace the uuid or the type.
 */
const job = (json: Json) => ({ uuid: 'j1', type: { value: 'delivery', name: 'Delivery' }, ...json });

describe('JobService', () => {
  // A service that is still open: added after the payment, neither paid nor rejected. Changing one
  // of these flags settles it, as the row with `rejectedByConsumer` shows.
  const unpaid = { id: 1, jobAddonId: 7, afterPayment: true, isPaid: false, rejectedByConsumer: false };
  const collected = [
    { id: 1, isCollected: true },
    { id: 2, isCollected: true },
  ];
  // Lists both items and has id 3, so the events with id 4 in the table come after it.
  const confirmation = event(3, 'itemsConfirmationFromDriver', { changedItems: [1, 2] });

  // The rows follow the branches of `awaitedFromConsumer`. Items go before services: in the second
  // row item 2 is not collected and a service is unpaid, yet the answer is "witeItems". In the
  // third row both items are collected, but item 2 is missing from `changedItems` [1], which is
  // enough to ask. Events are given oldest first, while `newestItemsEvent` takes the first match,
  // so the row with confirmed items also needs them to be sorted newest first.
  it.each([
    ['nothing is left', [confirmation], collected, [], false],
    ['an item was not collected', [confirmation], [collected[0], { id: 2 }], [unpaid], 'witeItems'],
    ['an item is not listed', [event(3, confirmation.name, { changedItems: [1] })], collected, [], 'witeItems'],
    ['a chat message came after the driver asked', [confirmation, event(4, 'message')], [{ id: 1 }], [], 'witeItems'],
    ['services were added since', [confirmation, event(4, 'addonsAdded')], [{ id: 1 }], [unpaid], 'witeItems'],
    ['services were paid since', [confirmation, event(4, 'addonsPaid')], [{ id: 1 }], [], 'witeItems'],
    ['services were rejected since', [confirmation, event(4, 'addonsRejected')], [{ id: 1 }], [], 'witeItems'],
    ['the items were confirmed', [confirmation, event(4, 'itemsConfirmedFromConsumer')], [{ id: 1 }], [], false],
    ['only services are open', [confirmation], collected, [unpaid], 'addons'],
    ['services were rejected', [confirmation], collected, [{ ...unpaid, rejectedByConsumer: true }], false],
    ['there is no event yet', [], [{ id: 1 }], [unpaid], 'addons'],
  ])('tells what the consumer has to settle when %s', async (_, jobEvents, jobContentItems, jobAddons, expected) => {
    const { service } = create();
    const awaited = new Job(job({ jobEvents, jobContentItems, paymentDetails: { jobAddons } }));
    expect(await service.onPromiseItemsConfirmationFromDriver(awaited)).toBe(expected);
    // The job itself is kept for the next screen, the same object and no copy; when nothing is
    // awaited, none is kept.
    expect(service.selectWiteItemsJob).toBe(expected ? awaited : undefined);
  });

  // An event hidden from one side doesn't choose that side's page. `jobEdited` is hidden from
  // both, so no event is left and each gets the general timeline; `jobPosted` has a page for the
  // consumer but is hidden from the driver.
  it.each([
    ['jobPosted', ['job_timeline_consumer_page_v2_job_posted'], ['driver_driver_job_timeline_page', 'j1']],
    ['jobCompleted', ['job_timeline_consumer_page_v2_job_completed'], ['driver_driver_job_timeline_page', 'j1']],
    ['driverAssigned', ['job_timeline_consumer_page_v2_driver_assigned'], ['driver_driver_job_timeline_page', 'j1']],
    ['driverArrivedAtStartpoint', ['job_timeline_consumer_page', 'j1'], ['driver_driver_arrived_at_startpoint_tl']],
    ['jobEdited', ['job_timeline_consumer_page', 'j1'], ['driver_driver_job_timeline_page', 'j1']],
  ])('opens the timeline page for %s', async (name, consumerPath, driverPath) => {
    // The message has the higher id and is the newest event, so the expected pages come up only if
    // it is passed over.
    const { service, goRoute } = create({
      'jobs/timeline/j1': job({ jobEvents: [event(2, name), event(3, 'message')] }),
      'jobs/waste/bags': [],
    });
    await service.goRouteJobTimelineConsumerPage({ uuid: 'j1' });
    expect(goRoute).toHaveBeenLastCalledWith(consumerPath);
    await service.goRouteJobTimelineDriverPage({ uuid: 'j1' }, 'pylo');
    expect(goRoute).toHaveBeenLastCalledWith(driverPath, null, false, { type: 'pylo' });
  });

  it('leads the consumer to services that a driver added, also when the job comes at the second try', async () => {
    // Set before the service is created, so that the waiting between tries runs on the fake clock.
    vi.useFakeTimers();
    const { service, goRoute, get, http } = create({
      'jobs/timeline/j1': job({ paymentDetails: { jobAddons: [unpaid] } }),
      'jobs/timeline/broken': null,
    });
    get(SessionService).saveToken(new AuthToken({ access_token: 'a', expires_in: 3600 }));
    const loader = get(LoadingIndicatorService);
    const socket = get(WebSocketService);
    // A refused job must end quietly, with the loading indicator gone and no page opened.
    socket.envAddonsAdded.emit({ jobUuid: 'broken' });
    await vi.advanceTimersByTimeAsync(2000);
    expect(loader.isIndicatorShow).toBe(false);
    expect(goRoute).not.toHaveBeenCalled();

    const answer = http.answers['jobs/timeline/j1'];
    // The good answer is taken out for the first try and put back before the clock moves on, so
    // only a later try can find the job. The page must then open exactly once.
    http.answers['jobs/timeline/j1'] = { status: 503 };
    socket.envAddonsAdded.emit({ jobUuid: 'j1' });
    await vi.advanceTimersByTimeAsync(2000);
    http.answers['jobs/timeline/j1'] = answer;
    await vi.advanceTimersByTimeAsync(2000);
    expect(goRoute).toHaveBeenCalledExactlyOnceWith(['consumer-addons-paid']);
    expect(service.selectWiteItemsJob?.uuid).toBe('j1');
    vi.useRealTimers();
  });

  it('loads the creation data in spite of a broken shop logo', async () => {
    const logos = ['data:image/png;base64,AA', 'https://media/good.png', 'https://media/broken.png'];
    const { service, get } = create({
      'jobs/create': { storeManagements: logos.map((logoBase64) => ({ logoBase64 })), receiptTypes: [{ id: 1 }] },
    });
    const media = get(MediaService);
    // The mock would answer "data:good" for the embedded logo as well. That the first logo comes
    // back unchanged therefore shows that it was never fetched. The broken one becomes null and
    // doesn't fail the whole load.
    vi.spyOn(media, 'transportWeb').mockImplementation(async (url) => {
      if (url?.includes('broken')) throw new Error('not found');
      return 'data:good';
    });
    const { storeManagements } = await service.getJobCreationData();
    expect(storeManagements.map((store) => store.logoBase64)).toEqual([logos[0], 'data:good', null]);
    expect(media.receiptTypes).toEqual([{ id: 1 }]);
  });

  it('asks for the reference data until the needed list is there, and takes missing lists for empty ones', async () => {
    const answers = [null, { jobWasteBag: [{ id: 1 }] }];
    const { service } = create({});
    // The method is protected, so the cast is needed to spy on it.
    const request = vi.spyOn(service as never as { requestCreationData(): Promise<unknown> }, 'requestCreationData');
    // The first request fails and gives undefined. The second answers null, which is returned as
    // empty lists but doesn't count as having the bags. The third brings them, and the fourth call
    // is served without a request, hence three in all.
    request.mockRejectedValueOnce(undefined).mockImplementation(async () => answers.shift());
    expect(await service.ensureCreationData('jobWasteBag')).toBeUndefined();
    expect((await service.ensureCreationData('jobWasteBag'))?.jobWasteBag).toEqual([]);
    await service.ensureCreationData('jobWasteBag');
    expect(await service.ensureCreationData('jobWasteBag')).toMatchObject({
      jobWasteBag: [{ id: 1 }],
      storeManagements: [],
    });
    expect(request).toHaveBeenCalledTimes(3);
  });

  describe('retail routes', () => {
    const loads = 'auth-driver/pro-client/loads';
    const stock = { id: 1, isVirtual: false };

    // The load with status 10 is left out, so loads 1 and 3 remain. Load 3 is the started one, and
    // the path names its place in the list, 1, and not its id. The status name is found although
    // the id is asked for as text.
    it('opens the started load with its stops', async () => {
      const { service, goRoute } = create({
        [loads]: { data: [10, 1, 3].map((statusId) => ({ id: statusId, statusId })) },
        [`${loads}/3`]: {
          data: { way_points: [{ id: 5, statusId: 1 }] },
          wayPointStatuses: [{ id: 10, name: 'Done' }],
        },
      });
      expect(await service.goToRoute()).toBe(true);
      expect(service.pylo_loads.map((load) => load.id)).toEqual([1, 3]);
      expect(service.pylo_loads[1].way_points).toHaveLength(1);
      expect(service.getPyloWpNameStatus('10')).toBe('Done');
      const path = ['driver_schedule_way_points_page', 1];
      expect(goRoute).toHaveBeenCalledWith(path, null, false, { type: 'wpsList' });
    });

    it('opens no route over a page that came while the loads were awaited', async () => {
      const { service, goRoute } = create({ [loads]: { data: [{ id: 1, statusId: 1, stock }] } });
      let hasStayed = true;
      // The callback still says true when the call begins and false once the loads arrive. The
      // test passes only if it is asked after the wait.
      const opened = service.goToRoute(() => hasStayed);
      hasStayed = false;
      expect(await opened).toBe(false);
      expect(goRoute).not.toHaveBeenCalled();
    });

    // The last row has a real stock too, but a started load goes before the choice, and without
    // stops it has nothing to open. The loading indicator must be gone in each case, also when no
    // page opens.
    it.each([
      ['a real stock', { data: [{ id: 1, statusId: 1, stock }] }, true],
      ['virtual stocks only', { data: [{ id: 1, statusId: 1, stock: { ...stock, isVirtual: true } }] }, false],
      ['no loads', { data: [] }, false],
      ['a started load without stops', { data: [{ id: 1, statusId: 2, stock }] }, false],
    ])('offers the choice of loads only for a real stock: %s', async (_, answer, expected) => {
      const { service, goRoute, get } = create({ [loads]: answer });
      expect(await service.goToRoute()).toBe(expected);
      expect(goRoute).toHaveBeenCalledTimes(expected ? 1 : 0);
      expect(get(LoadingIndicatorService).isIndicatorShow).toBe(false);
    });

    // An empty list means that nothing is left to do, so the load closes. Null means that the
    // stops are unknown, and then it must stay open.
    it.each([
      ['all stops done', [{ statusId: 10 }], true],
      ['no stops', [], true],
      ['an open stop', [{ statusId: 10 }, { statusId: 2 }], false],
      ['stops never loaded', null, false],
    ])('closes a load with %s: %s', async (_, way_points, closes) => {
      const { service, http } = create();
      service.pylo_loads = [RouteLoad.of({ id: 4, statusId: 3, way_points })];
      expect(await service.checkCompletedLoad(0)).toBe(closes);
      // Closing sends exactly one request, with status 10 and no stop reason; a load that stays
      // open sends none.
      expect(http.sent.map(({ body }) => body)).toEqual(closes ? ['{"statusId":10,"stopReason":null}'] : []);
      expect(service.pylo_loads).toHaveLength(closes ? 0 : 1);
    });

    it('lists no bag again that was scanned, though the back end knows nothing of it', () => {
      const { service } = create();
      // A bag's id is its place in the list, so the bags of two calls match by position.
      const stop = (...statuses: number[]) => ({
        id: 5,
        stock: { bags: statuses.map((statusId, id) => ({ id, statusId })) },
      });
      service.pylo_loads = [RouteLoad.of({ id: 4, statusId: 1, way_points: [stop(50, 10)] })];
      // Bag 0 was scanned here and keeps its 50 although the answer says 10. Bag 1 stays at 10,
      // and bag 2, new in the answer, is added.
      service.applyLoadDetail(4, { data: { way_points: [stop(10, 10, 10)] } });
      expect(service.pylo_loads[0].way_points![0].stock!.bags.map(({ statusId }) => statusId)).toEqual([50, 10, 10]);
    });

    // The refusal must reach the caller, and the load must stay in the list with its old status 3,
    // so that closing can be tried again.
    it('keeps a load whose closing was refused', async () => {
      const { service } = create({ [`${loads}/4`]: null });
      service.pylo_loads = [RouteLoad.of({ id: 4, statusId: 3, way_points: [] })];
      await expect(service.checkCompletedLoad(0)).rejects.toEqual({ status: 422 });
      expect(service.pylo_loads[0].statusId).toBe(3);
    });
  });

  it('keeps nothing of a user who has signed out', () => {
    const { service, get } = create();
    service.jobs = [new Job(job({}))];
    service.selectTimelineJob = service.jobs[0];
    service.selectJobForm.controls.description.setValue('Sofa');
    service.selectItemsFormNew = [{ id: null, quantity: 1, weight: 1, length: 1, width: 1, height: 1 }];
    get(SessionService).envSessionWiped.emit();
    expect(service).toMatchObject({ jobs: [], selectTimelineJob: undefined, selectItemsFormNew: [] });
    // The form is read from the service again, so the check holds whether it was reset or
    // replaced. Null is the description's starting value in `createJobForm`.
    expect(service.selectJobForm.value.description).toBeNull();
  });
});
