/*
 * Runs the start guard and the driver check against a faked core and compares the pages visited,
 * notices, events and requests with what each stored session should lead to. A local helper builds
 * the core from stored strings, a profile and two job counts, and creates the load service so that
 * its subscription to saved users is in place. The clock is fake, so nothing that waits on a timer
 * happens until a test advances it. Tests that start from storage go through canActivate; the
 * others put a user into the session and call the check directly.
 */
import { wait } from '@platform/time';
import { FakeAnswer, fakeCore, toastTexts } from '@testing/fakes';
import { AuthToken } from '../../models/auth-token';
import { User } from '../../models/user';
import { AppService } from '../ui/app.service';
import { DriverService } from '../drivers/driver.service';
import { FirebaseService } from '../live/firebase.service';
import { JobService } from '../jobs/job.service';
import { LoadingIndicatorService } from '../ui/loading-indicator.service';
import { LoadService } from './load.service';
import { SessionService } from './session.service';
import { WebSocketService } from '../live/web-socket.service';

const token = JSON.stringify(new AuthToken({ token_type: 'Bearer', access_token: 'a', expires_in: 3600 }));
const consumer = { uuid: 'u1', firstName: 'Ann' };
/**
 * Passes the driver check: turnAcceptedTerms is 1, so lacksConsent does look at the address, its
 * id and the signature, and finds all of them. Dropping one here would send most driver cases to
 * the vehicle editor.
 */
const complete = {
  ...consumer,
  shippingAddress: { id: 1 },
  shippingAddressId: 1,
  isAccerpNewTermsDriver: true,
  driver: { driverConsentSign: 'sign.png', turnAcceptedTerms: 1 },
};
/**
 * The codes keep the order they are given in, so a case can list a lesser lack before a graver one
 * and show that the service's own order decides.
 */
const lacking = (...ids: number[]) => ({
  ...complete,
  driver: {
    ...complete.driver,
    isNotCompleatedProfile: ['No name.', 'No phone.'],
    isNotCompleatedProfileCodes: ids.map((id) => ({ id, name: `code ${id}` })),
  },
});

/**
 * The profile is only what the back end answers. It isn't the signed-in user until a test stores
 * it as currentUser, assigns it to the session or has it reloaded.
 */
function start(stored: Record<string, string>, profile: object, customerActiveJobs = 0, driverActiveJobs = 0) {
  const answers = {
    'active-job-counts': { json: { customerActiveJobs, driverActiveJobs } },
    'GET http://localhost:3000/api/main/user': { json: { data: profile } },
  };
  // False means no route was opened, so goToWork goes on to count the jobs.
  const jobs = { goToRoute: vi.fn(async () => false) };
  const driver = { enterDriverSide: vi.fn() };
  const socket = { init: vi.fn() };
  const core = fakeCore({
    stored,
    answers,
    providers: [
      { provide: DriverService, useValue: driver },
      { provide: FirebaseService, useValue: { init: () => {} } },
      { provide: WebSocketService, useValue: socket },
      { provide: JobService, useValue: jobs },
    ],
  });
  const app = core.get(AppService);
  const events: string[] = [];
  app.envOpenModerateInformation.subscribe(() => events.push('validated'));
  app.envOpenTurnProgessModalDriver.subscribe(() => events.push('screening'));
  app.envOpenAccerpNewTermsDriver.subscribe(() => events.push('terms'));
  return { ...core, app, events, jobs, driver, socket, load: core.get(LoadService) };
}

describe('LoadService', () => {
  beforeEach(() => void vi.useFakeTimers());
  // Leftover timers run out while the clock is still fake, so a delayed navigation from one test
  // can't reach into the next.
  afterEach(async () => {
    await vi.advanceTimersByTimeAsync(10000);
    vi.useRealTimers();
  });

  // Signed, but the back end hasn't been told: the start goes on as usual and only reports it.
  // Without the signature, as in the next constant, the start stops at the notice and the start
  // menu.
  const approved = { ...complete, driver: { ...complete.driver, validationForSupportDone: true } };
  const announced = { ...approved, driver: { ...approved.driver, driverConsentSign: null } };
  interface Start {
    user?: object;
    counts?: [number, number];
    [key: string]: unknown;
  }
  // Each row holds a name, the stored state, the guard's answer and the pages visited. With counts
  // [2, 3] the customer's jobs win and tab_home opens; with [0, 2] the driver branch compares 2
  // with a threshold of 0 and opens the schedule.
  it.each<[string, Start, boolean, string[]]>([
    ['nobody', {}, true, []],
    ['an open phone confirmation', { phoneConfirmation: '4155550100' }, false, ['phone-confirmation-code-send']],
    ['a token without a user', { token }, true, []],
    ['a customer', { token, typeLogin: 'consumer', user: consumer }, false, ['tab_home']],
    ['a driver', { token, typeLogin: 'driver', user: complete }, false, ['driver_status']],
    ['a driver just validated', { token, typeLogin: 'driver', user: announced }, false, ['start-menu']],
    ['a driver who has long seen that', { token, typeLogin: 'driver', user: approved }, false, ['driver_status']],
    ['no role, jobs on both sides', { token, user: complete, counts: [2, 3] }, false, ['tab_home']],
    ['no role, two jobs to drive', { token, user: complete, counts: [0, 2] }, false, ['driver_schedule_page']],
    ['no role, no jobs', { token, user: complete, counts: [0, 0] }, false, ['start-menu']],
  ])('starts with %s', async (_, { user, counts = [0, 0], ...stored }, answer, visited) => {
    if (user) stored['currentUser'] = JSON.stringify(new User(user));
    const core = start(stored as Record<string, string>, user ?? {}, ...counts);
    expect(await core.load.canActivate()).toBe(answer);
    // goDriverStatus navigates 100 ms after it is called, so the driver rows have visited nothing
    // yet when the guard answers.
    await vi.advanceTimersByTimeAsync(100);
    expect(core.visited).toEqual(visited);
    expect(core.socket.init).toHaveBeenCalledTimes(user ? 1 : 0);
    expect(core.driver.enterDriverSide.mock.calls.length > 0).toBe(!!visited[0]?.startsWith('driver'));
    // The first screen doesn't wait for the profile.
    expect(core.http.to('main/user')).toHaveLength(0);
    core.app.inEnvLoadApp();
    await vi.advanceTimersByTimeAsync(0);
    // No reload is due for the signed out, nor for the driver just validated, whose start returns
    // before it queues any work.
    expect(core.http.to('main/user')).toHaveLength(answer || !user || user === announced ? 0 : 1);
    expect(core.http.to('validation-for-support-sent-to-app')).toHaveLength(user === approved ? 1 : 0);
  });

  it.each<[string, Record<string, string>, FakeAnswer, string]>([
    ['a driver without a role to the start menu', {}, new Error('No answer'), 'start-menu'],
    ['a customer to the home', { typeLogin: 'consumer' }, { status: 503 }, 'tab_home'],
    ['to the sign-in page once the session has ended', {}, { status: 401 }, ''],
  ])('leads %s when neither the profile nor the jobs can be had', async (_, role, answer, path) => {
    const core = start({ token, ...role, currentUser: JSON.stringify(new User(complete)) }, complete);
    // The token refresh gets the same answer, so a 401 can't be cured by a new token and the
    // session really ends.
    core.http.answers = { 'main/user': answer, 'active-job-counts': answer, 'refresh-access-token': answer };
    core.app.inEnvLoadApp();
    // Kept as a promise, because the event below has to be emitted and the clock moved before the
    // result is awaited.
    const isSignedOut = core.load.canActivate();
    await vi.advanceTimersByTimeAsync(0);
    core.app.envCloseSessionDeleted.emit();
    await vi.advanceTimersByTimeAsync(3000);
    expect(core.visited).toEqual([path]);
    expect(await isSignedOut).toBe(!path);
    // A failed count must not store a guessed role, or the next start would skip the question.
    expect(core.storage.get('typeLogin')).toBe(role['typeLogin'] ?? null);
  });

  it('leaves the choice to a route driver without a role whose route cannot be had', async () => {
    const user = { ...complete, driver: { ...complete.driver, isPylo: true } };
    const core = start({ token, currentUser: JSON.stringify(new User(user)) }, user, 0, 1);
    // The rejection passes through goToWork and the check to ifPossible, which swallows it while
    // the session lasts; the start menu then opens instead.
    core.jobs.goToRoute.mockRejectedValue({});
    expect(await core.load.canActivate()).toBe(false);
    expect(core.visited).toEqual(['start-menu']);
  });

  it('shows the loader while the jobs have to tell the role', async () => {
    const core = start({ token, currentUser: JSON.stringify(new User(consumer)) }, consumer);
    core.http.answers = { 'active-job-counts': () => wait(1000).then(() => ({ json: { customerActiveJobs: 1 } })) };
    const loader = core.get(LoadingIndicatorService);
    void core.load.canActivate();
    await vi.advanceTimersByTimeAsync(900);
    expect(loader.isIndicatorShow).toBe(true);
    await vi.advanceTimersByTimeAsync(100);
    expect([loader.isIndicatorShow, core.visited]).toEqual([false, ['tab_home']]);
  });

  it('goes straight to the sign-in page when the driver check finds the session gone, however slow the log-out', async () => {
    const core = start({ token }, complete);
    const refused = { status: 401 };
    const logout = () => wait(2000).then(() => ({}));
    core.http.answers = { 'main/user': refused, 'refresh-access-token': refused, logout };
    await core.get(SessionService).runLoadStorage();
    // checkDriver rethrows after scheduling the start menu for 300 ms later. By then the log-out,
    // which takes 2000 ms, is still running, and hasSession has to hold the menu back.
    core.load.checkDriver().catch(() => {});
    await vi.advanceTimersByTimeAsync(0);
    core.app.envCloseSessionDeleted.emit();
    await vi.advanceTimersByTimeAsync(3000);
    expect(core.visited).toEqual(['']);
  });

  it('opens no sign-in page over the screen that asks for a newer app', async () => {
    const core = start({ token, currentUser: JSON.stringify(new User(consumer)) }, consumer);
    core.http.answers = { 'active-job-counts': { status: 406 } };
    expect(await core.load.canActivate()).toBe(false);
    expect(core.visited).toEqual(['new-app-version']);
  });

  const hub = 'driver_vehicle_editor_page_load';
  // Given 10004 and 10002, the check takes 10002, and the joined texts end in a space. Code 7 is
  // unknown, so the threshold is 1 and a single job leads to driver_status; with nothing lacking
  // it is 0 and the same job opens the schedule.
  it.each([
    ['the gravest lack', lacking(10004, 10002), 0, 'consumer_edit_profile_load', 'No name. No phone. '],
    ['a lack told by name', lacking(10001), 0, hub, 'code 10001'],
    ['unknown lacks and one job', lacking(7), 1, 'driver_status', undefined],
    ['nothing lacking and one job', complete, 1, 'driver_schedule_page', undefined],
    ['no shipping address', { ...complete, shippingAddressId: 0 }, 1, hub, 'The profile is not completely filled'],
  ])('sends a driver on: %s', async (_, user, jobs, path, notice) => {
    const core = start({ token }, user, 0, jobs);
    await core.get(SessionService).runLoadStorage();
    core.get(SessionService).currentUser = new User(user);
    await core.load.goCheckDriverErrorRegitry();
    await vi.advanceTimersByTimeAsync(100);
    expect(core.visited).toEqual([path]);
    expect(toastTexts()).toEqual(notice ? [notice] : []);
    // Only goToWork enters the driver side here, so a driver sent to complete the profile must not
    // have entered it.
    expect(core.driver.enterDriverSide).toHaveBeenCalledTimes(notice ? 0 : 1);
  });

  it('never leaves a driver at the sign-in page when the jobs cannot be counted', async () => {
    const core = start({ token }, complete);
    core.http.answers['active-job-counts'] = { status: 400, json: { message: 'No' } };
    await core.get(SessionService).runLoadStorage();
    core.get(SessionService).currentUser = new User(complete);
    await core.load.goCheckDriverErrorRegitry();
    expect(core.visited).toEqual(['start-menu']);
    // The second check begins at the start menu, which isn't among the pages that need a way on,
    // so it navigates nowhere.
    await core.load.goCheckDriverErrorRegitry();
    expect(core.visited).toEqual(['start-menu']);
  });

  it.each([
    ['the profile', 'GET http://localhost:3000/api/main/user'],
    ['the count of the jobs', 'active-job-counts'],
  ])('leaves a driver at the job that opened while %s was awaited', async (_, call) => {
    // The empty progress object keeps checkDriver from throwing; it also counts as unregistered,
    // which makes the check quiet.
    const user = { ...complete, driver: { ...complete.driver, registrationProcess: {} } };
    const core = start({ token }, user, 0, 5);
    await core.get(SessionService).runLoadStorage();
    const answer = core.http.answers[call];
    // The job page opens before the answer arrives. During the reload this turns the check into
    // checkOnly; during the count goToWork sees the changed page and returns.
    core.http.answers[call] = () => core.app.goRoute(['job']).then(() => answer as FakeAnswer);
    await core.load.checkDriver();
    await vi.advanceTimersByTimeAsync(2000);
    expect(core.visited).toEqual(['job']);
  });

  it('only tells of a changed screening', async () => {
    // Both the unaccepted terms and the five jobs would show if the check went on after the
    // screening event.
    const user = { ...complete, isAccerpNewTermsDriver: false };
    const core = start({ token }, user, 0, 5);
    core.get(SessionService).currentUser = new User({
      ...user,
      driver: { ...user.driver, turnAcceptedTerms: 0, validationForSupportDone: true },
    });
    await core.load.goCheckDriverErrorRegitry();
    await vi.advanceTimersByTimeAsync(2000);
    expect([core.events, core.visited]).toEqual([['screening'], []]);
  });

  it('checks a saved driver without moving them', async () => {
    const core = start({ token, typeLogin: 'driver' }, complete, 0, 5);
    // Saving triggers the check through the service's subscription, which nobody awaits, hence the
    // advance below. With checkOnly set a complete driver never reaches goToWork, so the five jobs
    // aren't even counted.
    await core.get(SessionService).saveCurrentUser(new User(complete), true);
    await vi.advanceTimersByTimeAsync(2000);
    expect([core.events, core.visited, core.http.to('active-job-counts').length]).toEqual([[], [], 0]);
  });
});
