/*
 * Runs the schedule page on canned answers and checks what the driver sees, which requests go out
 * and which pages open. Answers are keyed by a part of the address; a test swaps an entry of
 * `http.answers` midway, provokes a reload and settles before it looks again. Live events are
 * emitted on the services that the screen itself uses.
 */
import { JobDetailService } from '@core/services/jobs/job-detail.service';
import { JobService } from '@core/services/jobs/job.service';
import { FirebaseService } from '@core/services/live/firebase.service';
import { WebSocketService } from '@core/services/live/web-socket.service';
import { AppService } from '@core/services/ui/app.service';
import { wait } from '@platform/time';
import { openScreen, type ScreenOptions } from '@testing/open-screen';
import { DriverSchedulePageComponent } from './driver-schedule-page.component';

/**
 * One page of jobs, which is empty when no uuid is given. The uuid 'helped' belongs to another
 * driver than the user 'me', so that the user is only a helper there.
 */
const list = (...uuids: string[]) => ({
  json: {
    data: uuids.map((uuid) => ({ uuid, driverUuid: uuid === 'helped' ? 'other' : 'me' })),
    meta: { current_page: 1, last_page: 1 },
  },
});
const active = 'scheduled?page=1';
const offers = 'unassigned?page=1';

/**
 * A test's `answers` replace single entries of the defaults, but `options` is spread last: a
 * `user` given there replaces the verified driver as a whole.
 */
const openJobs = (answers: ScreenOptions['answers'], options: ScreenOptions = {}) =>
  openScreen(DriverSchedulePageComponent, {
    user: { uuid: 'me', driver: { isVerified: true } },
    answers: { [active]: list('own'), [offers]: list('offer'), ...answers },
    ...options,
  });

describe('DriverSchedulePageComponent', () => {
  it('says that there are no jobs only after an empty answer', async () => {
    // The refusal arrives after one second. Neither the waiting nor the failure may claim that
    // there are no jobs; only the successful empty list that follows may.
    const { element, http, page, settle } = await openJobs({
      [active]: () => wait(1000).then(() => ({ status: 422 })),
    });
    expect(element.querySelector('.empty')).toBeNull();
    await settle(1000);
    expect(element.querySelector('.empty')).toBeNull();
    http.answers[active] = list();
    page.goRefresh();
    await settle();
    expect(element.textContent).toContain('There are no matching jobs');
  });

  it.each(['refresh', 'return to the app'])('asks for no jobs until a %s finds the driver verified', async (way) => {
    const user = { uuid: 'me' };
    // The session's user and the profile answer both lack a driver, so reloading the profile at
    // the start changes nothing.
    const { element, http, get, page, settle } = await openJobs({ user: { json: user } }, { user });
    get(WebSocketService).envJobUnassigned.emit({ jobUuid: 'offer' });
    expect(element.textContent).toContain('We are currently reviewing');
    await settle();
    // Both list addresses contain 'page=1', so this one filter also proves that the offer event
    // above has fetched nothing.
    expect(http.to('page=1')).toEqual([]);

    http.answers['user'] = { json: { ...user, driver: { isVerified: true } } };
    if (way === 'refresh') page.goRefresh();
    else get(AppService).envApplicationResumeEvent.emit();
    await settle();
    expect([page.active.jobs.length, page.offers.jobs.length]).toEqual([1, 1]);
  });

  it('lets the jobs be used while the offers are on their way, and gives a helper no timeline', async () => {
    const { element, hasLoader, tap, get } = await openJobs({
      [active]: list('helped'),
      // The offers take three seconds, while the checks below run at once: a loader tied to the
      // offers would still be there.
      [offers]: () => wait(3000).then(() => list()),
    });
    expect(hasLoader()).toBe(false);
    expect(element.textContent).toContain('HELPER');
    await tap('JOB DETAILS');
    expect(get(JobDetailService).params).toEqual({ jobUuid: 'helped', type: 'driver', isDriverHelper: true });
  });

  it('keeps a notified offer through an empty list, and opens it once', async () => {
    // Set before the page is created, because the page reads the notification while its fields are
    // initialised.
    const before: ScreenOptions['before'] = ({ get }) =>
      (get(FirebaseService).driverSchedulePageData = { jobUuid: 'offer', tabId: 2 });
    const { http, get, settle, visited, uncover, page } = await openJobs({ [offers]: list() }, { before });
    expect(visited).toEqual([]);
    http.answers[offers] = list('offer');
    // This event reloads the offers, and now the list holds the named one. The refresh after
    // closing the detail must not open it again, hence the single entry in `visited`.
    get(WebSocketService).envJobAssigned.emit({ jobUuid: 'x' });
    await settle();
    await uncover();
    page.goRefresh();
    await settle();
    expect([visited, page.tabId]).toEqual([['job_detail_page'], 2]);
  });

  it('leaves a notification that wakes the app to the page that it opens', async () => {
    const { get, settle } = await openJobs({});
    // The page was created without a notification, so this one is not its own and has to stay for
    // the next page.
    get(FirebaseService).driverSchedulePageData = { jobUuid: 'offer', tabId: 2 };
    get(AppService).envApplicationResumeEvent.emit();
    await settle();
    expect(get(FirebaseService).driverSchedulePageData).not.toBeNull();
  });

  it('sends only the answer of a detail that it has opened, and leaves an emptied tab', async () => {
    const { get, http, tap, settle, uncover, page } = await openJobs({});
    // No detail has been opened yet, so this acceptance must send nothing. The single body with
    // `false` at the end proves it.
    get(JobService).envDriverTakeJob.emit('offer');
    await settle();
    await tap('AVAILABLE');
    await tap('JOB REVIEW');
    // From here the offers are empty, so the refresh after the rejection has to lead back to the
    // first tab.
    http.answers[offers] = list();
    get(JobService).envDriverRejectJob.emit('offer');
    await uncover();
    expect(http.to('reject-unassigned').map(({ body }) => body)).toEqual(['{"acceptStatus":false}']);
    expect(page.tabId).toBe(1);
  });
});
