/*
 * Checks how `RoutePlace` keeps hold of its load and stop while the lists behind the path's keys
 * change, and where it leads once the work is done, refused or called off. `start` puts loads into
 * `JobService`, opens a bare page that owns a `RoutePlace`, and hands back the requests sent and
 * the paths visited. News only marks records as old; the new state waits in `http.answers` until
 * the code under test asks for it.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { RouteLoad } from '@core/models';
import { JobService } from '@core/services/jobs/job.service';
import { WebSocketService } from '@core/services/live/web-socket.service';
import { UserService } from '@core/services/session/user.service';
import { AppService } from '@core/services/ui/app.service';
import { toastTexts } from '@testing/fakes';
import { openScreen } from '@testing/open-screen';
import { RoutePlace } from './route-place';

@Component({ selector: 'stop-page', template: '', changeDetection: ChangeDetectionStrategy.Eager })
class StopPage {
  static newest: StopPage;
  /**
   * Built as a field, since `RoutePlace` calls `inject` and so needs the injection context of a
   * component being created.
   */
  readonly place = new RoutePlace();

  constructor() {
    StopPage.newest = this;
  }
}

const other = { id: 3, statusId: 1 };
/**
 * Status 10 is done and 1 still to do, so in `own(stock, mia)` only the stop at key 1 is open.
 */
const stock = { id: 1, statusId: 10, stock: { id: 1 } };
const own = (...stops: object[]) => ({ id: 4, statusId: 3, way_points: stops });
const mia = { id: 2, statusId: 1 };

async function start(loads: object[], loadKey = '0', wpKey = '1') {
  const screen = await openScreen(StopPage, {
    params: { loadKey, wpKey },
    // The loads must be there before the page is built, because the constructor of `RoutePlace`
    // resolves the keys at once.
    before: ({ get }) => (get(JobService).pylo_loads = loads.map((json) => RouteLoad.of(json))),
  });
  // Keeps what follows `loads/`: `4/way-point/2` is a report on stop 2 of load 4, and `4` a change
  // of the load itself.
  const puts = () => screen.http.sent.filter(({ method }) => method === 'PUT').map(({ url }) => url.split('loads/')[1]);
  return { ...screen, puts, place: screen.page.place, jobs: screen.get(JobService) };
}

describe("a route page's load and stop", () => {
  it('are found again after reloads have moved them', async () => {
    const { place, jobs, puts, visited } = await start([other, own(stock, mia)], '1');
    // Load 4 moves from place 1 to 0, and later stop 2 from place 1 to 2; the ids stay, so the
    // paths follow.
    jobs.applyLoads([{ id: 4, statusId: 3 }, other]);
    await place.open('next');
    jobs.applyLoadDetail(4, { data: own(stock, { id: 9, statusId: 1 }, mia) });
    await place.open('next');
    await place.closeStop();
    expect([visited, puts()]).toEqual([['next/0/1', 'next/0/2'], ['4/way-point/2']]);
  });

  it('are those that were tapped, though a reload moves them while the page is coming', async () => {
    const { place, jobs, settle } = await start([own(stock, mia, other)]);
    void place.open('screen');
    // Place 1 of the path now holds stop 3. The new page gets stop 2 all the same, because `open`
    // passes the record along as the query's `stop`, which wins over the key.
    jobs.applyLoadDetail(4, { data: own(stock, other, mia) });
    await settle(1000);
    expect(StopPage.newest.place).not.toBe(place);
    expect(StopPage.newest.place.stop?.id).toBe(mia.id);
  });

  it.each([
    ['0', 'next/0/1'],
    ['1', 'next/0/2'],
  ])('are found again when the route is planned anew: stop %s', async (wpKey, path) => {
    const order = { ...mia, orderId: 8 };
    const { place, jobs, visited } = await start([own(stock, order)], '0', wpKey);
    // Both stops have new ids: the stock is found by being a stock, now at 1, and the parcel by
    // order 8, now at 2.
    jobs.applyLoadDetail(4, { data: own({ id: 21, statusId: 1 }, { ...stock, id: 22 }, { ...order, id: 23 }) });
    await place.open('next');
    expect(visited).toEqual([path]);
  });

  it.each([
    ['taken the stop off it', own(stock, { id: 9, statusId: 1 }), 'driver_schedule_way_points_page/0'],
    ['closed the load', { statusId: 10 }, 'driver_status'],
    [
      'called its parcel back',
      own(stock, { ...mia, quillet_order: { willcall: true } }),
      'driver_schedule_way_points_page/0',
    ],
  ])('lead on, with a word, once the office has %s', async (_, data, path) => {
    const { place, http, get, visited } = await start([own(stock, mia)]);
    http.answers = { 'loads/4': { json: { data } } };
    get(WebSocketService).envPyloLoadUpdate.emit({});
    // The first call reads the news, tells the driver and notes the stop as reported, so the
    // second returns at once and there is one toast.
    expect([await place.checkReported(), await place.checkReported()]).toEqual([true, true]);
    await place.handBack();
    expect([toastTexts(), visited]).toEqual([['This stop is no longer on your route.'], [path]]);
  });

  it('lead on when a report is refused since the stop is off the route, though no news has come', async () => {
    const { place, http, visited } = await start([own(stock, mia)]);
    http.answers = {
      'way-point/2': { status: 404 },
      'loads/4': { json: { data: own(stock, { id: 9, statusId: 1 }) } },
    };
    expect(await place.checkReported()).toBe(false);
    // The 404 puts the held load in doubt, so it is read again and the page led on before the
    // error reaches the caller.
    await place.closeStop().catch(() => {});
    expect(await place.checkReported()).toBe(true);
    expect([toastTexts(), visited]).toEqual([
      ['This stop is no longer on your route.'],
      ['driver_schedule_way_points_page/0'],
    ]);
  });

  it('say nothing of a stop while the stops are not loaded', async () => {
    const { place, jobs } = await start([own(stock, mia)]);
    // Without `way_points`, a stop that can't be found proves nothing and must not count as gone.
    jobs.pylo_loads = [RouteLoad.of({ id: 4, statusId: 3 })];
    expect([await place.checkReported(), toastTexts()]).toEqual([false, []]);
  });

  it('never turn into the return trip when the stop is gone', async () => {
    const { place, jobs, visited } = await start([own(stock, mia)]);
    jobs.applyLoadDetail(4, { data: own(stock) });
    // The stop last seen now has key -1, which in a path would mean the return trip, so `open`
    // goes to the list instead.
    await place.open('next');
    expect(visited).toEqual(['driver_schedule_way_points_page/0']);
  });

  it('lead home when the keys name nothing', async () => {
    expect((await start([other])).visited).toEqual(['driver_status']);
  });

  // What is still open after stop 2 decides: stop 9 of the same load, only load 3, or nothing.
  it.each([
    ['the stops', [own(stock, mia, { id: 9, statusId: 9 })], 'driver_schedule_way_points_page/0'],
    ['the loads', [own(stock, mia), other], 'driver_schedule_way_points_page/-1'],
    ['the home tab', [own(stock, mia)], 'driver_status'],
  ])('hand back to %s', async (_, loads, path) => {
    const { place, visited } = await start(loads);
    await place.closeStop();
    await place.handBack();
    expect(visited).toEqual([path]);
  });

  it('repeat only the closing that has failed', async () => {
    const { place, http, puts } = await start([own(stock, mia)]);
    const finish = () => place.closeStop().then(() => place.handBack());
    http.answers = { 'loads/4': { status: 422, json: { message: 'No' } } };
    await expect(finish()).rejects.not.toBeInstanceOf(Error);
    http.answers = {};
    // The report was accepted the first time, so `closeStop` sends nothing now and only the
    // closing goes out again.
    await finish();
    expect(puts()).toEqual(['4/way-point/2', '4', '4']);
  });

  it('lead on at the second try when the load was taken away before its closing', async () => {
    const { place, http, visited } = await start([own(stock, mia)]);
    await place.closeStop();
    http.answers = { 'loads/4': { status: 404 } };
    // The refusal makes the load be read again, and that 404 takes it off the list, silently since
    // its stops are all done. This try still rejects; the next finds no load and goes home.
    await expect(place.handBack()).rejects.toEqual({ status: 404 });
    await place.handBack();
    expect([toastTexts(), visited]).toEqual([[], ['driver_status']]);
  });

  it.each([
    ['scans what the office has added', { data: own(stock, { id: 9, statusId: 1 }, mia) }, 'pylo-check-bag-page/0/2'],
    ['scans what is known when nothing can be read', undefined, 'pylo-check-bag-page/0/1'],
    ['leaves a load that the office has closed', { data: { statusId: 10 } }, 'driver_status'],
  ])('after news: %s', async (_, json, path) => {
    const { place, http, get, visited } = await start([own(stock, mia)]);
    // With 503 the records held are used, so stop 2 stays at key 1; an answer with stop 9 before
    // it moves it to 2.
    http.answers = { 'loads/4': { status: json ? 200 : 503, json } };
    get(WebSocketService).envPyloLoadUpdate.emit({});
    await place.openScan();
    expect([visited, http.to('loads/4').length]).toEqual([[path], 1]);
  });

  it('leaves the sign-in page alone when the session turns out to have ended', async () => {
    const { place, http, get, visited } = await start([own(stock, mia)]);
    http.answers = { 'loads/4': { status: 401 }, 'refresh-access-token': { status: 401 } };
    get(UserService);
    get(WebSocketService).envPyloLoadUpdate.emit({});
    // Unlike a 503, this error is passed on by `catchUp`, so `openScan` rejects before it could
    // open the scan page over the sign-in page.
    const opening = place.openScan().catch(() => 'ended');
    await vi.advanceTimersByTimeAsync(0);
    get(AppService).envCloseSessionDeleted.emit();
    expect([await opening, visited]).toEqual(['ended', ['']]);
  });

  it.each([
    ['keeps a load open to which the office has added a stop', 1, ['4/way-point/2']],
    ['closes a load that is still done', 10, ['4/way-point/2', '4']],
  ])('after news: %s', async (_, statusId, expected) => {
    const { place, http, get, puts } = await start([own(stock, mia)]);
    await place.closeStop();
    const now = own(stock, { ...mia, statusId: 10 }, { id: 9, statusId, quillet_order: {} });
    http.answers = { 'loads/4': ({ method }) => (method === 'GET' ? { json: { data: now } } : {}) };
    get(WebSocketService).envPyloLoadUpdate.emit({});
    // No open stop is held any more, so `handBack` reads the news before closing: stop 9 with
    // status 1 prevents the closing, with 10 it doesn't.
    await place.handBack();
    expect(puts()).toEqual(expected);
  });

  it('close a stock stop that was left open, then the load, once for all who ask', async () => {
    const { place, jobs, puts } = await start([own({ ...stock, statusId: 1 }, { ...mia, statusId: 10 })]);
    // Both callers find the same stop left open, yet one report and one closing are expected, in
    // that order, not two of each.
    await Promise.all([jobs.checkCompletedLoad(0), place.handBack()]);
    expect(puts()).toEqual(['4/way-point/1', '4']);
  });
});
