/*
 * Follows a delivery from the ID check through the signature to the report, and the other way out,
 * a missed delivery. The screens start at the last open stop of one load, so a successful report
 * also leads to the closing of that load. Back-end answers are set by path, and the tests count
 * the requests to see that a lost answer or a failed closing causes no double report. What
 * survives an end of the app is tested by carrying the stored work over to newly opened screens.
 */
import { RouteLoad } from '@core/models';
import { JobService } from '@core/services/jobs/job.service';
import { WebSocketService } from '@core/services/live/web-socket.service';
import { MediaService } from '@core/services/media/media.service';
import { FeedbackNotifier } from '@core/services/ui/feedback-notifier';
import { Lifecycle } from '@platform/lifecycle';
import { SignaturePadComponent, type Strokes } from '@platform/signature-pad.component';
import { toastTexts } from '@testing/fakes';
import { openScreen, type ScreenOptions } from '@testing/open-screen';
import { DriverScheduledCustomerWpStatusComponent } from './driver-scheduled-customer-wp-status/driver-scheduled-customer-wp-status.component';
import { PyloSighComfirmScheduledCustomerModalComponent } from './pylo-sigh-comfirm-scheduled-customer-modal/pylo-sigh-comfirm-scheduled-customer-modal.component';
import { PyloSkippedScheduledCustomerModalComponent } from './pylo-skipped-scheduled-customer-modal/pylo-skipped-scheduled-customer-modal.component';
import { PyloSuccessWpStep1PageComponent } from './pylo-success-wp-step1-page/pylo-success-wp-step1-page.component';

/**
 * Already done with status 10, so the stop beside it is the last open one. It takes index 0, which
 * is why the pages are opened with wpKey 1.
 */
const stockStop = { id: 70, statusId: 10, stock: { id: 1 } };
/**
 * Months count from 0 in a Date, so 5 is June and the report carries 2060-06-30.
 */
const idCheck = { verificationDocTypeId: 3, verificationDocExpiry: new Date(2060, 5, 30) };

/**
 * Serves both as the load the app holds and as the back end's answer, so the two differ in nothing
 * but the stop passed in.
 */
const detail = (stop: object) => ({ id: 7, statusId: 3, way_points: [stockStop, stop] });
const stopOf = (customer: object) => ({ id: 71, statusId: 1, quillet_order: { id: 5, pro_user: customer } });

/** At the last open stop of the only load. */
function atLastStop(stop: object = stopOf({ firstName: 'Mia', lastName: 'Stone' })): ScreenOptions {
  return {
    params: { loadKey: '0', wpKey: '1' },
    // The ID check is put in place as if the page before had done it, so the signing page can be
    // opened directly. The ID page, in contrast, has to throw it away.
    before: ({ get }) => {
      get(JobService).pylo_loads = [RouteLoad.of(detail(stop))];
      get(JobService).pyloTmpConfirmDelivery = idCheck;
    },
  };
}

interface Screen {
  element: HTMLElement;
  settle(ms?: number): Promise<void>;
}

/**
 * A missing element makes the click throw, so a wrong label fails the test at once. The words are
 * matched with their case: CONFIRM and Confirm are different buttons.
 */
async function click({ element, settle }: Screen, selector: string, words: string): Promise<void> {
  [...element.querySelectorAll<HTMLElement>(selector)].find(({ textContent }) => textContent.includes(words))!.click();
  await settle();
}

/**
 * The button in the foot only opens a question; the report starts with the button in the message.
 */
async function confirmTwice(screen: Screen): Promise<void> {
  await click(screen, '.foot button', 'CONFIRM');
  await click(screen, 'h-message-modal button', 'Confirm');
}

/** The next report of the stop gets no answer, and `now` is what the back end has of it afterwards. */
function loseAnswer({ http }: Pick<Awaited<ReturnType<typeof openScreen>>, 'http'>, now: object): void {
  let isLost = true;
  // Reading the load gives the state in `now`, by which the page can tell whether its report
  // arrived. Other methods, such as the closing PUT, simply succeed.
  http.answers = {
    'way-point/71': () => {
      // Read before the flag is turned: the first report gets 504, later ones 200.
      const status = isLost ? 504 : 200;
      isLost = false;
      return { status };
    },
    'loads/7': ({ method }) => (method === 'GET' ? { json: { data: detail(now) } } : {}),
  };
}

let warnings: string[];
beforeEach(() => {
  // The spies push to the variable, not to a fixed array, so a new array per test is enough to
  // start empty.
  warnings = [];
  vi.spyOn(FeedbackNotifier.prototype, 'warningTextField').mockImplementation(
    async (_, text) => void warnings.push(text),
  );
  // The prefix keeps the two kinds of warning apart in the one list, which also shows their order.
  vi.spyOn(FeedbackNotifier.prototype, 'warningYellowTextField').mockImplementation(
    async (_, text) => void warnings.push(`yellow: ${text}`),
  );
});
// The spies sit on prototypes shared by the screens and would otherwise last into the next test.
afterEach(() => vi.restoreAllMocks());

describe('ID check', () => {
  function openOn(day: string) {
    // A date with a time but no zone is read as local time, so the page sees the intended day
    // wherever the test runs.
    vi.useFakeTimers({ now: new Date(`${day}T09:00`) });
    return openScreen(PyloSuccessWpStep1PageComponent, atLastStop());
  }

  // The cut-off is today less 21 years, less one day. 2029-03-01 gives 2008-03-01 and then
  // February 29. 2028-02-29 has no counterpart in 2007, where it rolls over to March 1, and so
  // ends at February 28.
  it.each([
    ['2027-03-15', '3 14 2006', 'Tuesday March 14 2006'],
    ['2029-03-01', '2 29 2008', 'Friday February 29 2008'],
    ['2027-03-01', '2 28 2006', 'Tuesday February 28 2006'],
    ['2028-02-29', '2 28 2007', 'Wednesday February 28 2007'],
    ['2027-01-01', '12 31 2005', 'Saturday December 31 2005'],
  ])('on %s the cut-off is %s', async (today, numbers, words) => {
    const { element } = await openOn(today);
    expect([...element.querySelectorAll('.numbers b')].map(({ textContent }) => textContent).join(' ')).toBe(numbers);
    expect(element.textContent).toContain(words);
  });

  it("asks for one entry after the other, refuses an ID that ends today, and hands on nothing of the last recipient's", async () => {
    const screen = await openOn('2027-03-15');
    const { page } = screen;
    // One step mends what the last Confirm complained of, so four taps give four different
    // warnings in a fixed order. An expiry on March 15, the current day, is refused; March 16
    // passes.
    for (const enter of [
      () => {},
      () => (page.dateThatIdentificationExpires = new Date(2027, 2, 15)),
      () => (page.dateThatIdentificationExpires = new Date(2027, 2, 16)),
      () => page.onDatePickerDoneGender({ value: 'Military ID' }),
    ]) {
      enter();
      await screen.tap('Confirm');
    }
    expect(warnings).toEqual([
      'Please select identification expiry date',
      'This identification date has been expired',
      'Please select ID type',
      'yellow: Please check identification',
    ]);
    // The earlier recipient's ID check was there before the page opened. Null shows that it is
    // gone and that the refused taps have stored nothing in its place.
    expect(screen.get(JobService).pyloTmpConfirmDelivery).toBeNull();

    await click(screen, 'accept-row', 'IDENTIFICATION CHECKED');
    await screen.tap('Confirm');
    expect(screen.get(JobService).pyloTmpConfirmDelivery).toEqual({
      verificationDocTypeId: 4,
      verificationDocExpiry: new Date(2027, 2, 16),
    });
    expect(screen.visited).toEqual(['driver-pylo-sigh-comfirm-scheduled-customer-modal/0/1']);
  });
});

describe("recipient's signature", () => {
  // Opens the signing page with a stubbed pad and the three statements ticked, so what remains is
  // the name and the confirmation. A test that needs an open statement unticks one.
  async function openSigned(customer?: object, extent = 100) {
    // The cases below treat 100 as a signature and 20 as a mere touch.
    vi.spyOn(SignaturePadComponent.prototype, 'extent', 'get').mockReturnValue(extent);
    vi.spyOn(SignaturePadComponent.prototype, 'picture').mockReturnValue(document.createElement('canvas'));
    // The path returned here has to turn up as itemCompleatedImage in the report; the spy also
    // shows how often the picture was stored.
    const upload = vi.spyOn(MediaService.prototype, 'dataPyloUploadImage').mockResolvedValue({ path: 'sign.jpeg' });
    // Without a customer the argument is undefined, so atLastStop falls back to its own stop, Mia
    // Stone.
    const screen = await openScreen(
      PyloSighComfirmScheduledCustomerModalComponent,
      atLastStop(customer && stopOf(customer)),
    );
    for (const words of ['21 years', 'age verified', 'accepting']) await click(screen, 'accept-row', words);
    return { ...screen, upload };
  }

  it('wants two words for a name, also of a customer without a last name, and sends them as typed', async () => {
    const screen = await openSigned({ firstName: 'Mia' });
    expect(screen.page.name).toBe('Mia');
    await screen.tap('CONFIRM');
    // Spaces around a single word don't make it two, so this is refused like the bare first name.
    screen.page.name = ' Mia ';
    await screen.tap('CONFIRM');
    expect(warnings).toEqual(['Please enter name', 'Please enter name']);

    screen.page.name = 'Mia Stone ';
    await confirmTwice(screen);
    // The trailing space typed into the name is kept, and the expiry goes out as a plain day
    // without a time.
    expect(JSON.parse(screen.http.to('way-point/71')[0].body as string)).toEqual({
      statusId: 10,
      missedReasonId: null,
      missedReasonOther: null,
      itemCompleatedName: 'Mia Stone ',
      itemCompleatedImage: 'sign.jpeg',
      skipped: false,
      completedNotes: null,
      verificationDocTypeId: 3,
      verificationDocExpiry: '2060-06-30',
    });
  });

  // The signature is kept in one case only: large enough, not cleared and not yet reported. The
  // other rows break one of these conditions each.
  it.each([
    ['is there again', 100, () => {}, true],
    ['is asked for if the pad was only touched', 20, () => {}, false],
    ['is asked for if it was cleared', 100, (screen: Screen) => click(screen, 'button', 'Clear'), false],
    ['is asked for if it was reported', 100, confirmTwice, false],
  ])('after an end of the app %s', async (_, extent, finish, isKept) => {
    const strokes: Strokes = [[[1, 2]]];
    const restore = vi.spyOn(SignaturePadComponent.prototype, 'restore').mockReturnValue();
    vi.spyOn(SignaturePadComponent.prototype, 'strokes', 'get').mockReturnValue(strokes);
    const signed = await openSigned(undefined, extent);
    // Nothing is really drawn on the stubbed pad, so the page is told by hand that a stroke has
    // ended.
    signed.page.onDrawn();
    signed.page.name = 'Max Stone';
    await signed.settle();
    await finish(signed);
    // Stands for the app being put into the background. The stored work is read after this and
    // before the screen closes, and it is the one thing handed to the new screens.
    signed.get(Lifecycle).suspended.next();
    const stored = { unsentWork: signed.storage.get('unsentWork')! };
    await signed.close();

    const stop = await openScreen(DriverScheduledCustomerWpStatusComponent, { ...atLastStop(), stored });
    await stop.tap('MAKE DELIVERY');
    // A kept signature brings its ID check with it, so the stop page goes straight to signing.
    // Otherwise the recipient starts again at the ID check.
    const next = isKept ? 'driver-pylo-sigh-comfirm-scheduled-customer-modal' : 'pylo-success-wp-step1-page';
    expect(stop.visited).toEqual([`${next}/0/1`]);
    await stop.close();

    const { page } = await openScreen(PyloSighComfirmScheduledCustomerModalComponent, { ...atLastStop(), stored });
    // When nothing is kept, the name falls back to the customer's and the statement is unticked
    // again.
    expect([page.name, page.hasAcceptedCheck3]).toEqual(isKept ? ['Max Stone', true] : ['Mia Stone', false]);
    expect(restore.mock.calls).toEqual(isKept ? [[strokes]] : []);
  });

  it('survives the loss of the load, which may be given back', async () => {
    const strokes: Strokes = [[[1, 2]]];
    vi.spyOn(SignaturePadComponent.prototype, 'strokes', 'get').mockReturnValue(strokes);
    const screen = await openSigned();
    screen.page.onDrawn();
    // The news makes the app read the load again, and the 403 tells that it belongs to someone
    // else now. The confirmation must then store no picture, yet the strokes have to stay in case
    // the load comes back.
    screen.http.answers = { 'loads/7': { status: 403, json: { message: 'Forbidden' } } };
    screen.get(WebSocketService).envPyloLoadUpdate.emit({});
    await confirmTwice(screen);
    expect(toastTexts()).toEqual(['You are no longer assigned to this load.']);
    expect([screen.upload.mock.calls, screen.visited]).toEqual([[], ['driver_status']]);
    expect(screen.page['place'].signed?.strokes).toBe(strokes);
  });

  // With a statement open the first tap gives a warning. With the statements ticked but no ID
  // check the second gives neither a warning nor a question, hence one warning in total.
  it('asks nothing while a statement is open or no ID was checked', async () => {
    const screen = await openSigned();
    await click(screen, 'accept-row', 'age verified');
    await screen.tap('CONFIRM');
    await click(screen, 'accept-row', 'age verified');
    screen.get(JobService).pyloTmpConfirmDelivery = null;
    await screen.tap('CONFIRM');
    expect(warnings).toEqual(['Please click checkbox.']);
    expect(screen.element.querySelector('h-message-modal')).toBeNull();
  });

  // The back end's status decides. With 10 the lost report had arrived and the second confirmation
  // goes on to the closing; with 1 it is sent again. The picture is stored once in both cases.
  it.each([
    ['arrived', 10, 1],
    ['never arrived', 1, 2],
  ])('is stored once when the answer was lost, and reported again only if it %s', async (_, statusId, reports) => {
    const screen = await openSigned();
    loseAnswer(screen, { id: 71, statusId });
    await confirmTwice(screen);
    await confirmTwice(screen);
    expect([screen.upload.mock.calls.length, screen.http.to('way-point/71').length]).toEqual([1, reports]);
    expect(screen.visited).toEqual(['driver_status']);
  });

  it('after a failed closing of the load sends only the closing again', async () => {
    const screen = await openSigned();
    // The report of the stop succeeds and only the closing fails, so the driver stays on the page
    // and can confirm again.
    screen.http.answers['loads/7'] = { status: 422, json: { message: 'Not now' } };
    await confirmTwice(screen);
    expect(screen.visited).toEqual([]);

    screen.http.answers['loads/7'] = {};
    await confirmTwice(screen);
    expect(screen.upload).toHaveBeenCalledOnce();
    expect(screen.http.to('way-point/71')).toHaveLength(1);
    // The path alone would also count reads of the load, so the closings are picked out by their
    // method.
    expect(screen.http.to('loads/7').filter(({ method }) => method === 'PUT')).toHaveLength(2);
    expect(screen.visited).toEqual(['driver_status']);
  });

  it('only closes the load when the page is opened anew for a stop that is done', async () => {
    const screen = await openSigned();
    // Marks the stop as done in the held load without this page having reported it. The
    // confirmation must then skip both picture and report.
    screen.get(JobService).pylo_loads[0].way_points![1].statusId = 10;
    await confirmTwice(screen);
    expect(screen.upload).not.toHaveBeenCalled();
    expect(screen.http.to('way-point/71')).toEqual([]);
    expect(screen.visited).toEqual(['driver_status']);
  });
});

describe('missed delivery', () => {
  // Status 9 is what a missed report sends, and the count of attempts is what tells one visit from
  // the next.
  const tried = (statusId: number, notDeliveredAttempts: number) => ({
    id: 71,
    statusId,
    quillet_order: { id: 5, notDeliveredAttempts },
  });

  // At a second visit the status is 9 before and after, so only the count shows whether the report
  // arrived: 1 to 2 means it did, 1 to 1 means it has to be sent again. A stop found at 10 needs
  // no further report, although its count hasn't moved.
  it.each([
    ['has arrived', tried(1, 0), tried(9, 1), 1],
    ['never arrived', tried(1, 0), tried(1, 0), 2],
    ['has arrived, at a second visit', tried(9, 1), tried(9, 2), 1],
    ['never arrived, at a second visit', tried(9, 1), tried(9, 1), 2],
    ['came when the stop was done', tried(1, 0), tried(10, 0), 1],
  ])('is told once when the answer was lost and the report %s', async (_, found, now, reports) => {
    const screen = await openScreen(PyloSkippedScheduledCustomerModalComponent, atLastStop(found));
    loseAnswer(screen, now);
    await click(screen, 'accept-row', 'Refused');
    await confirmTwice(screen);
    await confirmTwice(screen);
    expect(screen.http.to('way-point/71')).toHaveLength(reports);
    expect(screen.visited).toHaveLength(1);
  });

  it("takes the stop's status in the answer for that of no load", async () => {
    const screen = await openScreen(PyloSkippedScheduledCustomerModalComponent, atLastStop());
    // The answer here is a bare stop, without way_points. Its 9 must not be written to the load,
    // which stays at 3.
    screen.http.answers['way-point/71'] = { json: { data: { id: 71, statusId: 9 } } };
    await click(screen, 'accept-row', 'Refused');
    await confirmTwice(screen);
    expect(screen.get(JobService).pylo_loads[0].statusId).toBe(3);
  });

  it('does not open a stop again that was finished elsewhere, as news has told', async () => {
    const screen = await openScreen(PyloSkippedScheduledCustomerModalComponent, atLastStop());
    screen.http.answers['loads/7'] = { json: { data: detail({ id: 71, statusId: 10 }) } };
    // The news arrives after the page was opened, so the decision has to rest on the refreshed
    // stop. It is done, so nothing is reported and the driver goes on as after a finished load.
    screen.get(WebSocketService).envPyloLoadUpdate.emit({});
    await click(screen, 'accept-row', 'Refused');
    await confirmTwice(screen);
    expect([screen.http.to('way-point/71'), screen.visited]).toEqual([[], ['driver_status']]);
  });

  // The last tap decides, and a second tap on the same reason leaves it chosen: Refused twice
  // still sends 4.
  it.each([
    [['Refused', 'No Adult Present'], 2],
    [['No Such Person'], 3],
    [['Refused', 'Refused'], 4],
    [['Non Deliver'], 1],
  ])('after taps on %j sends reason %i and leaves the load open', async (taps, missedReasonId) => {
    const screen = await openScreen(PyloSkippedScheduledCustomerModalComponent, atLastStop());
    // This answer has the shape of a load, with its stops, and the held stop has to take over
    // status 9 from it.
    screen.http.answers['way-point/71'] = { json: { data: { way_points: [stockStop, { id: 71, statusId: 9 }] } } };
    await screen.tap('CONFIRM');
    expect(warnings).toEqual(['Please check reason.']);

    for (const reason of taps) await click(screen, 'accept-row', reason);
    expect(screen.element.querySelectorAll('[aria-checked="true"]')).toHaveLength(1);
    await confirmTwice(screen);
    expect(JSON.parse(screen.http.to('way-point/71')[0].body as string)).toMatchObject({ statusId: 9, missedReasonId });
    expect(screen.get(JobService).pylo_loads[0].way_points![1].statusId).toBe(9);
    // A missed stop remains open, so the way leads back to the list of load 0 and not to
    // driver_status.
    expect(screen.visited).toEqual(['driver_schedule_way_points_page/0']);
  });
});
