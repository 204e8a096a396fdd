/*
 * Runs `DriverService` and `SessionService` on a fake core, with location, battery and screen lock
 * replaced, and judges them mostly by the requests that reach the fake HTTP. The first group
 * drives the chain of location reports with fake timers: a test signs in, starts the chain, moves
 * the clock and counts reports. The second group uses real timers and covers the vehicle lists and
 * the consent form. `start()` builds a new core for each case, and nobody is signed in until
 * `signIn()` is called or a stored token is read.
 */
import { fakeCore, FakeCoreOptions } from '@testing/fakes';
import { Battery } from '@platform/battery';
import type { HttpRequest } from '@platform/http';
import { KeepAwake } from '@platform/keep-awake';
import { blankPosition, GeoLocation, GeoPosition } from '@platform/location';
import { User } from '../../models';
import { AuthToken } from '../../models/auth-token';
import { AppService } from '../ui/app.service';
import { consentForm } from './consent-form';
import { DriverService } from './driver.service';
import { SystemPermissionsService } from '../media/system-permissions.service';
import { SessionService } from '../session/session.service';

/**
 * Neither path contains the other, so the counts for the two back ends don't mix.
 */
const REPORT = 'main/auth-driver/report-live-location';
const ROUTE_REPORT = 'route/auth-driver/report-live-location';
/**
 * Has more decimals than a report keeps, so that the rounding shows: 40.712345 is sent as 40.7123.
 */
const here: GeoPosition = { ...blankPosition(), latitude: 40.712345, longitude: -74.005971, timestamp: 1000 };

/**
 * Refuses the token "a" that `signIn()` saves and accepts only the "b" that `renewed` hands out,
 * as if "a" had expired before its time.
 */
const onlyFresh = ({ headers }: HttpRequest) => ({ status: headers!['Authorization'] === 'Bearer b' ? 200 : 401 });
const renewed = { json: { token: { token_type: 'Bearer', access_token: 'b', expires_in: 3600 } } };

/**
 * With `expires_in` 0 the token is out of date from the start, so a refresh has to come before the
 * first report.
 */
function start(options: FakeCoreOptions = {}, { isPylo = false, expires_in = 3600 } = {}) {
  const location = {
    isEnabled: vi.fn(async () => true),
    turnOn: vi.fn(async () => {}),
    current: vi.fn(async () => ({ ...here })),
  };
  const keepAwake = { on: vi.fn(), off: vi.fn() };
  // The order matters: `stored` and `providers` come after the spread and replace those of
  // `options`. A test can still override `typeLogin`, but providers passed in `options` are
  // dropped.
  const core = fakeCore({
    ...options,
    stored: { typeLogin: 'driver', ...options.stored },
    providers: [
      { provide: GeoLocation, useValue: location },
      { provide: SystemPermissionsService, useValue: { initPermissionLocation: async () => true } },
      { provide: Battery, useValue: { read: async () => ({ level: 80.4, isPlugged: false }) } },
      { provide: KeepAwake, useValue: keepAwake },
    ],
  });
  const session = core.get(SessionService);
  const driver = core.get(DriverService);
  const signIn = () => {
    session.saveToken(new AuthToken({ token_type: 'Bearer', access_token: 'a', refresh_token: 'r', expires_in }));
    session.currentUser = new User({ uuid: 'u', driver: { isPylo } });
  };
  return { ...core, location, keepAwake, session, driver, signIn };
}

const body = (request: { body?: unknown }) => JSON.parse(String(request.body));
/**
 * The async variant also lets promises settle between timers, so `pass(0)` is enough for a first
 * report to go out.
 */
const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms);

describe('live location', () => {
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  it('is reported ten seconds after each report, until stopped, in one chain', async () => {
    const { http, driver, signIn } = start();
    signIn();
    void driver.initWatchLocation();
    // A second chain would double the count below, which must be 1 at once and 3 after twenty
    // seconds: at 0, 10 and 20.
    void driver.initWatchLocation();
    await pass(0);
    expect(http.to(REPORT)).toHaveLength(1);
    expect(body(http.to(REPORT)[0])).toMatchObject({ latitude: 40.7123, longitude: -74.006, batery: 80, gpsOn: 1 });
    await pass(20000);
    expect(http.to(REPORT)).toHaveLength(3);
    driver.clearWatchLocation();
    await pass(60000);
    expect(http.to(REPORT)).toHaveLength(3);
  });

  it("rests on the customer's side, and goes on at the driver's", async () => {
    const { http, driver, location, session, signIn } = start();
    signIn();
    void driver.initWatchLocation();
    await pass(0);
    await session.saveTypeLogin('consumer');
    await pass(30000);
    // The position isn't even read on the customer's side: the one call is from before the change.
    expect(location.current).toHaveBeenCalledOnce();
    driver.enterDriverSide();
    await pass(0);
    expect(http.to(REPORT)).toHaveLength(2);
  });

  it('begins, with a screen that stays awake, on any way to the driver’s side, and a second one asks no more', async () => {
    const { driver, location, keepAwake, storage } = start({ stored: { typeLogin: 'consumer' } });
    location.isEnabled.mockResolvedValue(false);
    location.turnOn.mockRejectedValue(new Error('No'));
    driver.enterDriverSide();
    await pass(0);
    driver.enterDriverSide();
    await pass(0);
    expect(storage.get('typeLogin')).toBe('driver');
    expect(keepAwake.on).toHaveBeenCalled();
    expect(location.turnOn).toHaveBeenCalledOnce();

    // Going back to the start menu lets the screen sleep and forgets the refusal, so the next
    // entry asks for location a second time.
    await driver.goStartMenu();
    expect(keepAwake.off).toHaveBeenCalledOnce();
    driver.enterDriverSide();
    await pass(0);
    expect(location.turnOn).toHaveBeenCalledTimes(2);
  });

  it('goes on without a position when location is turned off, and asks for it once', async () => {
    const { http, driver, location, signIn } = start();
    signIn();
    void driver.initWatchLocation();
    await pass(0);
    location.isEnabled.mockResolvedValue(false);
    location.turnOn.mockRejectedValue(new Error('No'));
    await pass(30000);
    expect(location.turnOn).toHaveBeenCalledOnce();
    location.isEnabled.mockResolvedValue(true);
    await pass(10000);
    // One report at 0 s with location on, three at 10, 20 and 30 s without it, and one at 40 s
    // with it again.
    expect(http.to(REPORT).map((request) => body(request).gpsOn)).toEqual([1, 0, 0, 0, 1]);
  });

  it.each([
    ['a phone', new Error('No satellites')],
    ['a browser', { code: 2, message: 'No satellites' }],
  ])('tells why %s has no position', async (_, failure) => {
    const { http, driver, location, signIn } = start();
    signIn();
    location.current.mockRejectedValue(failure);
    void driver.initWatchLocation();
    await pass(0);
    // `gpsOn` stays 1 because location is enabled and only the reading failed; latitude 0 comes
    // from the blank position. The plain object is no `Error`, yet its message has to arrive too.
    expect(body(http.to(REPORT)[0])).toMatchObject({ latitude: 0, gpsOn: 1, gpsErrors: ['No satellites'] });
  });

  it('goes to the routes first, for those who drive them', async () => {
    const { http, driver, signIn } = start({}, { isPylo: true });
    signIn();
    void driver.initWatchLocation();
    await pass(0);
    // The order of `sent` is the order of sending, so this proves that the route back end is
    // served first.
    const reports = http.sent.filter(({ method }) => method === 'PUT').map(({ url }) => url);
    expect(reports).toEqual([expect.stringMatching(ROUTE_REPORT), expect.stringMatching(REPORT)]);
    // The position's timestamp of 1000 ms, as ISO text.
    expect(body(http.to(ROUTE_REPORT)[0]).timestamp).toBe('1970-01-01T00:00:01.000Z');
  });

  it.each([
    ['a consumer', { stored: { typeLogin: 'consumer' } }, 0],
    ['an ended session', { answers: { [REPORT]: { status: 401 }, 'refresh-access-token': { status: 401 } } }, 1],
    ['a token that has expired early', { answers: { [REPORT]: onlyFresh, 'refresh-access-token': renewed } }, 5],
    ['a token that cannot be renewed now', { answers: { [REPORT]: onlyFresh, 'refresh-access-token': {} } }, 4],
    ['an outdated app', { answers: { [REPORT]: { status: 406 } } }, 1],
    ['a server in trouble', { answers: { [REPORT]: { status: 500 } } }, 4],
    ['a server that is not there', { answers: { [REPORT]: new Error('Gone') } }, 4],
  ])('with %s', async (_, options, reports) => {
    const { http, driver, signIn } = start(options as FakeCoreOptions);
    signIn();
    void driver.initWatchLocation();
    // Covers the ticks at 0, 10, 20 and 30 s, hence 4 reports where the chain survives and 1 where
    // the first answer ends it. The token that expired early makes 5: the refused report is sent
    // again with the new token.
    await pass(35000);
    expect(http.to(REPORT)).toHaveLength(reports);
  });

  it('outlives a refresh that fails, and waits without asking while there is no connection', async () => {
    const answers = { 'refresh-access-token': { status: 500 } as object };
    const { http, driver, get, signIn } = start({ answers }, { expires_in: 0 });
    signIn();
    const warning = vi.spyOn(get(AppService), 'goWarning5xEerror');
    get(AppService).idConnectionType = 0;
    void driver.initWatchLocation();
    await pass(15000);
    // Without a connection not even the refresh is tried, though the token is out of date.
    expect(http.sent).toEqual([]);
    get(AppService).idConnectionType = 1;
    await pass(10000);
    // The refresh fails with a 500, which must neither show the warning nor end the chain: the
    // next tick renews the token and reports.
    expect(http.to('refresh-access-token')).toHaveLength(1);
    expect(warning).not.toHaveBeenCalled();
    http.answers['refresh-access-token'] = { json: { token: { access_token: 'b', expires_in: 3600 } } };
    await pass(10000);
    expect(http.to(REPORT)).toHaveLength(1);
  });

  it('ends when the refresh says that the app is outdated', async () => {
    const { http, signIn, driver } = start({ answers: { 'refresh-access-token': { status: 406 } } }, { expires_in: 0 });
    signIn();
    void driver.initWatchLocation();
    await pass(35000);
    // A single request in 35 seconds: no report follows the 406, and the refresh isn't repeated.
    expect(http.sent.map(({ url }) => url.split('/').at(-1))).toEqual(['refresh-access-token']);
  });

  it('begins after a refusal once the location is allowed elsewhere, and asks no more for it', async () => {
    const { http, driver, location, signIn } = start();
    signIn();
    location.isEnabled.mockResolvedValue(false);
    location.turnOn.mockRejectedValue(new Error('No'));
    driver.enterDriverSide();
    await pass(25000);
    // The refusal stops the reports but not the checking, so permission given elsewhere is noticed
    // within ten seconds without another question.
    expect(http.to(REPORT)).toEqual([]);
    location.isEnabled.mockResolvedValue(true);
    await pass(10000);
    expect(http.to(REPORT)).toHaveLength(1);
    expect(location.turnOn).toHaveBeenCalledOnce();
  });

  it('lets a position that comes after the end of the session go', async () => {
    const { driver, location, session, keepAwake, signIn } = start();
    signIn();
    let answer = (_position: GeoPosition) => {};
    // Keeps the position pending, so that the session can end while the chain waits for it;
    // `answer` delivers it later.
    location.current.mockReturnValue(new Promise((resolve) => (answer = resolve)));
    void driver.initWatchLocation();
    await pass(0);
    driver.registrationSign = 'sign.jpeg';
    session.removeSession();
    answer({ ...here });
    await pass(20000);
    // The late position must not be stored for a session that is gone. The end of the session also
    // clears the signature and lets the screen sleep.
    expect(session.curentDriverLocation).toBeNull();
    expect(driver.registrationSign).toBe('');
    expect(keepAwake.off).toHaveBeenCalled();
  });
});

describe('DriverService', () => {
  it('loads the vehicle lists only for a driver who is signed in', async () => {
    // Expires a minute from now, so the stored token is still good and no refresh adds to the
    // count.
    const token = JSON.stringify({ access_token: 'a', expires_in_data: new Date(Date.now() + 60000) });
    for (const [stored, calls] of [
      [{ token }, 2],
      [{}, 0],
    ] as const) {
      const { http, session } = start({ stored });
      await new Promise((resolve) => setTimeout(resolve));
      // Building the services sends nothing; the two calls come only after `runLoadStorage()` has
      // read the token.
      expect(http.sent).toEqual([]);
      await session.runLoadStorage();
      await new Promise((resolve) => setTimeout(resolve));
      expect(http.sent).toHaveLength(calls);
    }
  });

  it('makes a record of each box of the consent form', () => {
    const form = consentForm({
      disclosures: [
        { key: 'welcome', checkboxes: ['I do not have a middle name', 'I have read this'] },
        { key: 'summary_of_state_rights', checkboxes: ['I want to receive a copy of my Background Report'] },
        { key: 'news', checkboxes: ['Send me news'] },
      ],
    });
    const boxes = form!.disclosures.flatMap(({ checkboxes }) => checkboxes);
    expect(boxes.map(({ mandatory, nameValue, type }) => [mandatory, nameValue, type])).toEqual([
      [false, 'no_middle_name', 'boolean'],
      [true, 'welcome', 'timestamps'],
      [false, null, 'boolean'],
      [true, undefined, undefined],
    ]);
  });
});
