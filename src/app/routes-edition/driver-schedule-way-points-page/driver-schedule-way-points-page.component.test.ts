/*
 * Runs the page of deliveries and loads against made-up server answers, positions and live
 * updates. `start` opens it with one load already held and returns helpers that tap, send an
 * update and read the cards and the requests. A test then swaps `http.answers`, lets time pass
 * with `settle`, and compares the routes visited and the bodies sent. The delays matter: a wait
 * shorter than an answer's delay leaves that answer under way, which is what several tests are
 * about.
 */
import { RouteLoad } from '@core/models';
import { JobService } from '@core/services/jobs/job.service';
import { WebSocketService } from '@core/services/live/web-socket.service';
import { AppService } from '@core/services/ui/app.service';
import { wait } from '@platform/time';
import { toastTexts } from '@testing/fakes';
import { openScreen, type ScreenOptions } from '@testing/open-screen';
import { DriverScheduleWayPointsPageComponent } from './driver-schedule-way-points-page.component';

const STOP_PAGE = 'driver-scheduled-customer-wp-status';
const stock = { id: 'stock', statusId: 10, stock: { id: 1 } };
/**
 * The id doubles as the customer's first name, so that a card can be told by its letter. `more`
 * comes last and may replace the status; `order` goes into the order.
 */
const stop = (id: string, more = {}, order = {}) => ({
  id,
  orderId: 1,
  statusId: 1,
  quillet_order: { pro_user: { firstName: id }, ...order },
  ...more,
});
/**
 * The stock always comes first, so customers' stops begin at index 1. The id is always 4, which is
 * why the answers are kept under `loads/4`.
 */
const load = (statusId: number, ...stops: object[]) => ({ id: 4, statusId, way_points: [stock, ...stops] });
/**
 * The delay begins with each request, not when the answer is set up.
 */
const after = (ms: number, data: unknown) => () => wait(ms).then(() => ({ json: { data } }));

async function start(
  held: object,
  { key = '0', type = 'wpsList', answers = {} as ScreenOptions['answers'], warned = () => {} } = {},
) {
  const screen = await openScreen(DriverScheduleWayPointsPageComponent, {
    params: { key },
    query: { type },
    answers,
    // Runs before the page is there: it needs its load from the start, and a warning given while
    // it opens must be caught, too.
    before: ({ get }) => {
      get(JobService).pylo_loads = [RouteLoad.of(held)];
      get(AppService).envOpenWarning5xEerror.subscribe(warned);
    },
  });
  // The position takes 500 ms, as long as `tapCard` waits by default. With a shorter wait the tap
  // is still under way when the test goes on.
  const position = { latitude: 33, longitude: -112 } as never;
  const cards = () => [...screen.element.querySelectorAll<HTMLElement>('button.row')];
  return {
    ...screen,
    locate: vi.spyOn(screen.get(AppService), 'getLocation').mockImplementation(() => wait(500).then(() => position)),
    // Joins the bold parts of each card, so a name and its mark read as one, such as "C MISSED".
    names: () => cards().map((card) => [...card.querySelectorAll('b')].map((b) => b.textContent).join(' ')),
    puts: () => screen.http.sent.filter(({ method }) => method === 'PUT').map(({ body }) => JSON.parse(`${body}`)),
    hasGpsDialog: () => screen.element.textContent.includes('GPS ERROR'),
    tapCard(index: number, ms = 500) {
      cards()[index].click();
      return screen.settle(ms);
    },
    // Sends an update without content. The page has to fetch the load itself to learn what is new.
    frame(ms = 0) {
      screen.get(WebSocketService).envPyloLoadUpdate.emit({});
      return screen.settle(ms);
    },
  };
}

describe('Deliveries', () => {
  // F has status 10 and gets no card. One failed attempt reads just "MISSED", while three add the
  // count. G is to go back to the stock and is listed only as the return.
  it('lists missed stops late, skipped ones last, and one card for all returns', async () => {
    const { names } = await start(
      load(
        3,
        stop('A'),
        stop('B', { skipped: true }),
        stop('C', { statusId: 9 }, { notDeliveredAttempts: 1 }),
        stop('D', { statusId: 9, skipped: true }, { notDeliveredAttempts: 3 }),
        stop('E'),
        stop('F', { statusId: 10 }),
        stop('G', { statusId: 9 }, { returnToStock: true }),
      ),
    );
    expect(names()).toEqual(['A', 'E', 'C MISSED', 'B', 'D MISSED - (3 try)', 'RETURN']);
  });

  // W is on call and is passed over. With the stock at 0 and W at 1, A has key 2; with W alone
  // nothing is left to deliver, and the return trip has key -1.
  it.each([
    ['the first card', [stop('W', {}, { willcall: true }), stop('A')], 2],
    ['the return trip', [stop('W', {}, { willcall: true })], -1],
  ])('starts the route once, with %s', async (_, stops, wpKey) => {
    const { tap, settle, uncover, tapCard, visited, puts } = await start(load(2, ...stops));
    await tap('START ROUTE');
    await settle(500);
    await uncover();
    await tapCard(0);
    expect(visited).toEqual([`${STOP_PAGE}/0/${wpKey}`, `${STOP_PAGE}/0/${wpKey}`]);
    // The card tapped afterwards opens the same page, but the status is sent only the first time.
    expect(puts()).toEqual([{ statusId: 3, stopReason: null }]);
  });

  // The tap waits 500 ms for the position, and the new load arrives after 100 ms. So A is tapped
  // at index 1 and may be at 2, done or gone by the time the page would open.
  it.each([
    ['has moved', [stop('B'), stop('A')], [`${STOP_PAGE}/0/2`]],
    ['is done', [stop('A', { statusId: 10 }), stop('B')], []],
    ['is gone', [stop('B')], []],
  ])('looks again at a stop that %s while the position was awaited', async (_, stops, expected) => {
    const { http, tapCard, frame, visited } = await start(load(3, stop('A'), stop('B')));
    http.answers = { 'loads/4': after(100, load(3, ...stops)) };
    await tapCard(0, 0);
    await frame(500);
    expect(visited).toEqual(expected);
  });

  // First the position comes and the server refuses with 422, then the position itself fails. Only
  // the second may bring up the dialog.
  it('blames the GPS only when no position came', async () => {
    const { http, tapCard, locate, hasGpsDialog, visited } = await start(load(1), { key: '-1', type: 'loadsList' });
    http.answers = { 'loads/4': { status: 422, json: { message: 'No' } } };
    await tapCard(0);
    expect(hasGpsDialog()).toBe(false);
    locate.mockRejectedValue(new Error('off'));
    await tapCard(0);
    expect([hasGpsDialog(), visited]).toEqual([true, []]);
  });

  // The first update's answer is still under way when the page is covered. The second update,
  // under cover, must cause no further request, so the count stays at 1.
  it('closes nothing and goes nowhere until it is back in view', async () => {
    const { http, frame, cover, uncover, settle, visited, puts } = await start(load(3, stop('A')));
    http.answers = { 'loads/4': after(100, load(3, stop('A', { statusId: 10 }))) };
    await frame();
    await cover();
    await frame(300);
    expect([http.to('loads/4').length, visited]).toEqual([1, []]);
    await uncover();
    await settle(300);
    expect([puts(), visited]).toEqual([[{ statusId: 10, stopReason: null }], ['driver_status']]);
  });

  // Here the load itself comes back with status 10, 100 ms after the request and thus under cover.
  // The page may leave only once it is seen again.
  it('leaves on its return a load that the office has closed, when the news came as it was being covered', async () => {
    const { http, frame, cover, uncover, settle, visited } = await start(load(3, stop('A')));
    http.answers = { 'loads/4': after(100, load(10, stop('A'))) };
    await frame();
    await cover();
    await settle(300);
    await uncover();
    await settle(300);
    expect(visited).toEqual(['driver_status']);
  });

  it('needs no line to leave a load of which it knows that it is closed', async () => {
    const { http, frame, cover, uncover, settle, visited } = await start(load(3, stop('A')));
    http.answers = { 'loads/4': after(100, load(10, stop('A'))) };
    await frame();
    await cover();
    await settle(300);
    // From here on the server knows nothing of the load, so the page must go by the answer it got
    // under cover.
    http.answers = { 'loads/4': { status: 404 } };
    await uncover();
    await settle(300);
    expect(visited).toEqual(['driver_status']);
  });

  // The held load has status 3. A 10 closes it and leads home; a 2 would be a step back and must
  // not bring the start button up again. Neither sends a status of its own.
  it.each([
    [10, ['driver_status']],
    [2, []],
  ])('takes the status %d from the office only if it is higher', async (statusId, expected) => {
    const { http, frame, visited, puts, element } = await start(load(3, stop('A')));
    http.answers = { 'loads/4': after(0, load(statusId, stop('A'))) };
    await frame(10);
    expect([visited, puts()]).toEqual([expected, []]);
    expect(element.textContent).not.toContain('START ROUTE');
  });

  it('closes a load that opens with all its stops done, and tries again when that fails', async () => {
    const done = load(3, stop('A', { statusId: 10 }));
    let closings = 0;
    const { settle, visited, puts } = await start(done, {
      answers: {
        'loads/4': ({ method }) => (method === 'GET' ? { json: { data: done } } : { status: closings++ ? 200 : 503 }),
      },
    });
    await settle(1000);
    expect([puts().length, visited]).toEqual([1, []]);
    await settle(2000);
    expect([puts().length, visited]).toEqual([2, ['driver_status']]);
  });

  // The customer's stop is done but the stock still has status 1, so it has to be closed before
  // the load can be.
  it("says nothing of it when the pick-up's own stop can't be closed by itself, and tries again", async () => {
    const held = { id: 4, statusId: 3, way_points: [{ ...stock, statusId: 1 }, stop('A', { statusId: 10 })] };
    const warned = vi.fn();
    const { http, settle, visited } = await start(held, {
      answers: { 'way-point/stock': { status: 503 }, 'loads/4': { json: { data: held } } },
      warned,
    });
    await settle(8000);
    // Three tries in 8 s fit waits of 2 s and then 4 s: at about 0, 2 and 6 s, with the next near
    // 14 s. The 30 s below leave room for that one.
    expect([http.to('way-point/stock').length, warned.mock.calls.length]).toEqual([3, 0]);
    http.answers = { 'loads/4': { json: { data: held } } };
    await settle(30_000);
    expect(visited).toEqual(['driver_status']);
  });

  it('keeps a delivered stop off the list when a slow answer still has it', async () => {
    const { http, get, frame, settle, names } = await start(load(3, stop('A'), stop('B')));
    const late = [load(3, stop('A'), stop('B')), load(3, stop('A', { statusId: 10 }), stop('B'))];
    // Taken from `late` at each request, so the first answer still has A open and the second has
    // it done. A is reported in between, while the first is on its way. That `late` ends empty
    // shows that both were asked for.
    http.answers = { 'loads/4': () => after(1000, late.shift())() };
    await frame();
    await get(JobService).setPyloDriverWayPointStaus(4, 1, {});
    await settle(3000);
    expect([names(), late]).toEqual([['B'], []]);
  });

  // A 404 means that the load is no longer this driver's. With load 5 left the way leads to the
  // list, which has key -1, otherwise home.
  it.each([
    ['the other loads', [{ id: 5, statusId: 1 }], 'driver_schedule_way_points_page/-1'],
    ['home', [], 'driver_status'],
  ])('leads from a load that was given to another driver to %s', async (_, others, path) => {
    const { http, get, tap, visited } = await start(load(3, stop('A')));
    get(JobService).pylo_loads.push(...others.map((json) => RouteLoad.of(json)));
    http.answers = { 'loads/4': { status: 404 } };
    await tap('Refresh');
    expect([toastTexts(), visited]).toEqual([['You are no longer assigned to this load.'], [path]]);
  });

  // The 503 at the start keeps the done load from being closed, so it is still held when the 404
  // comes. Unlike above, no toast may appear.
  it('says nothing of a done load that can no longer be read', async () => {
    const { http, frame, visited } = await start(load(3, stop('A', { statusId: 10 })), {
      answers: { 'loads/4': { status: 503 } },
    });
    http.answers = { 'loads/4': { status: 404 } };
    await frame(10);
    expect([toastTexts(), visited]).toEqual([[], ['driver_status']]);
  });

  // Both answers leave no load to show, but only the truly empty one leads home.
  it.each([
    ['no load', [], ['driver_status']],
    ['closed loads only', [load(10)], []],
  ])('empties the list of loads for an answer with %s', async (_, loads, expected) => {
    const { http, frame, visited, get } = await start(load(1), { key: '-1', type: 'loadsList' });
    http.answers = { loads: after(0, loads) };
    await frame(10);
    expect([get(JobService).pylo_loads, visited]).toEqual([[], expected]);
  });
});
