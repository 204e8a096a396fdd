/*
 * Drives the scan page through a faked scanner and faked HTTP answers, and judges it by its words,
 * its requests and the pages it opens. The load handed to start is the one the page changes, so
 * the cases read bag and stop statuses from it afterwards. To change the route meanwhile, a case
 * swaps the answer for 'loads/7'; where no refused request leads to a reload, it also emits the
 * update event.
 */
import { RouteLoad, StockBag } from '@core/models';
import { JobService } from '@core/services/jobs/job.service';
import { WebSocketService } from '@core/services/live/web-socket.service';
import { FeedbackNotifier } from '@core/services/ui/feedback-notifier';
import { BarcodeScanner, type BarcodeScannerOptions, ScanAborted } from '@platform/barcode';
import { toastTexts } from '@testing/fakes';
import { openScreen } from '@testing/open-screen';
import { PyloCheckBagPageComponent } from './pylo-check-bag-page.component';

/**
 * The last four characters are the same for each bag, so only the last six tell them apart.
 */
const bag = (id: number, last: string, statusId = 10) => ({ id, statusId, barcode6Last: last, barcode4Last: '4512' });
/**
 * A statusId in `more` is the order's own; that of the stop stays 1.
 */
const order = (id: number, more: object) => ({ id, statusId: 1, quillet_order: { barcode: `VND88010${id}`, ...more } });
/**
 * The index in way_points is the wpKey: 0 the stock stop, 1 the will-call order, 2 a return. With
 * bagStatus 10 both bags are still to scan, with 50 neither.
 */
const loadOf = (statusId = 1, bagStatus = 10) =>
  RouteLoad.of({
    id: 7,
    statusId,
    way_points: [
      { id: 9, statusId: 1, stock: { bags: [bag(1, '104512', bagStatus), bag(2, '274512', bagStatus)] } },
      order(1, { willcall: true }),
      order(2, { returnToStock: true, statusId: 181 }),
      order(3, {}),
    ],
  });
const [ok, failure] = [{ json: { status: 'ok' } }, { status: 422, json: { message: 'No' } }];

/**
 * A wpKey of -1 points at no stop, which puts the page into its return mode. The closings answer
 * 'way-point/2' in turn, and once they are used up the answer is ok.
 */
async function start(wpKey: number, { load = loadOf(), check = ok as object, closings = [] as object[] } = {}) {
  let seen: string | Error;
  const scanner = {
    async scan({ closeCallback }: BarcodeScannerOptions) {
      closeCallback?.();
      if (seen instanceof Error) throw seen;
      return { text: seen };
    },
  };
  const screen = await openScreen(PyloCheckBagPageComponent, {
    params: { loadKey: '0', wpKey: String(wpKey) },
    providers: [{ provide: BarcodeScanner, useValue: scanner }],
    answers: {
      chats: { json: [] },
      'check-bag': check,
      'check-order': check,
      'way-point/2': () => closings.shift() ?? ok,
      'way-point/9': ok,
      'loads/7': ok,
    },
    // The page reads its load while it is being constructed, so the load has to be there before.
    before: ({ get }) => (get(JobService).pylo_loads = [load]),
  });
  return {
    ...screen,
    load,
    words: () => screen.element.textContent,
    sent: () => screen.http.sent.flatMap(({ url }) => url.split('loads/')[1] ?? []),
    scan(text: string | Error) {
      // The scanner reads this only when it is called, so it is set before the tap.
      seen = text;
      return screen.tap('START SCANNING');
    },
  };
}

describe('the package scan', () => {
  afterEach(() => vi.restoreAllMocks());

  // BAG274512 ends like the second bag in six characters and marks that one alone; BAG994512
  // agrees in only four and matches no row. The last column holds the statuses of both bags
  // afterwards.
  it.each([
    ['accepted', 'BAG274512', ok, "YOU'RE GOOD to GO!", [10, 50]],
    ['accepted by a list', 'BAG104512', { json: ['ok'] }, "YOU'RE GOOD to GO!", [50, 10]],
    ['of no row', 'BAG994512', ok, 'NOT MATCHED!', [10, 10]],
    ['refused without words', 'BAG104512', { json: { status: 'error' } }, 'NOT MATCHED!', [10, 10]],
    ['whose check fails', 'BAG104512', failure, 'BARCODE: ******104512', [10, 10]],
  ])('answers a code %s', async (_, text, check, words, bags) => {
    const screen = await start(0, { check });
    await screen.scan(text);
    expect(screen.words()).toContain(words);
    expect(screen.load.way_points![0].stock!.bags.map(({ statusId }) => statusId)).toEqual(bags);
  });

  it.each([
    ['is left', new ScanAborted(), 0],
    ['has no camera', new Error('NotAllowedError'), 1],
  ])('keeps the list when the scanner %s', async (_, error, toasts) => {
    const toast = vi.spyOn(FeedbackNotifier.prototype, 'error').mockImplementation(() => undefined as never);
    const screen = await start(0);
    await screen.scan(error);
    expect(screen.words()).toContain('BARCODE: ******104512');
    expect(toast).toHaveBeenCalledTimes(toasts);
  });

  it("tells a refusal in the server's words, and keeps the row", async () => {
    const screen = await start(0, { check: { json: { status: 'error', message: 'Not yours' } } });
    await screen.scan('X104512');
    expect(screen.words()).toContain('Not yours');
    await screen.tap('BACK');
    expect(screen.words()).not.toContain('Not yours');
    expect(screen.words()).toContain('BARCODE: ******104512');
  });

  // The rows are made when the page opens, so the order stays listed even after the reload has
  // dropped its stop.
  it.each([
    ['', []],
    [' since the office has taken it off the route', [order(3, {})]],
  ])('goes on with a will-call order whose check was refused%s', async (_, way_points) => {
    const screen = await start(1, { check: failure });
    screen.http.answers['loads/7'] = { json: { data: { id: 7, statusId: 1, way_points } } };
    await screen.scan('VND880101');
    expect(screen.words()).toContain('BARCODE: ******880101');
    expect([screen.visited, toastTexts()]).toEqual([[], ['No']]);
  });

  it('takes a text once, also when another row ends alike', async () => {
    const load = loadOf();
    // Both rows now read ******104512. After the first is accepted the second still matches, so
    // only the remembered text can refuse the repeat.
    load.way_points![0].stock!.bags[1].barcode6Last = '104512';
    const screen = await start(0, { load });
    await screen.scan('BAG104512');
    await screen.tap('Scan next bar code');
    await screen.scan('BAG104512');
    expect(screen.words()).toContain('DO NOT TAKE THIS PACKAGE');
    expect(screen.sent()).toEqual(['7/check-bag']);
  });

  it('accepts a return only once its stop is closed, and checks no order with status 181', async () => {
    const screen = await start(-1, { load: loadOf(3), closings: [failure] });
    await screen.scan('VND880102');
    expect(screen.words()).toContain('There are 2 orders');
    await screen.scan('VND880102');
    expect(screen.words()).toContain("YOU'RE GOOD");
    // After the refusal it looks whether the route has changed.
    expect(screen.sent()).toEqual(['7/way-point/2', '7', '7/way-point/2']);
    expect(screen.load.way_points![2].statusId).toBe(10);
  });

  it('picks up no load before a bag that the store has packed meanwhile is scanned', async () => {
    const load = loadOf(1, 50);
    const screen = await start(0, { load });
    const [stock, ...orders] = loadOf(1, 50).way_points!;
    stock.stock!.bags.push(StockBag.of(bag(3, '994512')));
    screen.http.answers = { 'loads/7': { json: { data: { id: 7, statusId: 1, way_points: [stock, ...orders] } } } };
    // Makes the next tap fetch the load. Without the event no such request goes out, as the case
    // with status 3 below shows.
    screen.get(WebSocketService).envPyloLoadUpdate.emit({});
    await screen.tap('next step');
    await screen.uncover();
    await screen.tap('next step');
    expect(screen.visited).toEqual(['pylo-check-bag-page/0/0', 'pylo-check-bag-page/0/0']);
    // The reload has put the third bag into the load object given at the start, so the page sees
    // this change.
    load.way_points![0].stock!.bags[2].statusId = 50;
    await screen.uncover();
    await screen.tap('next step');
    expect(screen.visited[2]).toBe('pylo-check-willcall-page/0/1');
  });

  it('leaves a load that the office has closed meanwhile, though a will-call order is left', async () => {
    const screen = await start(0, { load: loadOf(1, 50) });
    screen.http.answers = { 'loads/7': { json: { data: { id: 7, statusId: 10 } } } };
    screen.get(WebSocketService).envPyloLoadUpdate.emit({});
    await screen.tap('next step');
    // The one request is the reload: a closed load gets no new status, and its stock stop isn't
    // closed.
    expect([screen.visited, screen.sent()]).toEqual([['driver_status'], ['7']]);
  });

  // From status 1 the load is first set to 2, then stop 9 is closed. Status 3 is already past
  // that, so only the stop is closed.
  it.each([
    [1, ['7', '7/way-point/9'], 2],
    [3, ['7/way-point/9'], 3],
  ])('picks up a load at status %i by "next step", back from the will-call scan', async (statusId, sent, after) => {
    const screen = await start(0, { load: loadOf(statusId, 50) });
    await screen.tap('next step');
    // Plays the will-call page finishing its order. Nothing is due then, and the same button picks
    // the load up.
    screen.load.way_points![1].statusId = 10;
    await screen.uncover();
    await screen.tap('next step');
    expect(screen.visited).toEqual(['pylo-check-willcall-page/0/1', 'driver_schedule_way_points_page/0']);
    expect([screen.sent(), screen.load.statusId]).toEqual([sent, after]);
  });
});
