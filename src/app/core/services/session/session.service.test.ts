/*
 * Runs `SessionService` on the fake core, whose storage, device and visited routes the tests set
 * up or read back. The cases follow a session from the load after a restart, over its start and
 * its end, to what is written to storage and which notices a driver gets. Several depend on order:
 * the load is awaited after the question that waits for it, and a notice is tapped before or after
 * the log-out. The last table checks when the background check may start.
 */
import { addDays } from 'date-fns';
import { fakeCore } from '@testing/fakes';
import { AuthToken } from '../../models/auth-token';
import { dayText } from '../../models/dates';
import { User } from '../../models/user';
import { AppService } from '../ui/app.service';
import { SessionService } from './session.service';

/**
 * Counted from today, so that the expiry cases don't go stale as the calendar moves on.
 */
const day = (days: number) => dayText(addDays(new Date(), days));
/**
 * Passes the check as it stands; a case overrides just the field that it is about.
 */
const licence = (more = {}) => ({
  type: 'normal',
  isCurrent: true,
  updated_at: '2026-01-02 00:00:00',
  number: 'N1',
  stateId: 5,
  class: 'C',
  expiryDate: day(30),
  licenseImages: ['front', 'back'],
  ...more,
});

describe('SessionService', () => {
  it('keeps the first expiry over a restart, and goes on after a damaged record', async () => {
    const token = new AuthToken({ access_token: 'a', expires_in: 3600 });
    // The token is read before the user, so the parse error of the user's record comes too late to
    // cost the token.
    const stored = { token: JSON.stringify(token), currentUser: '{damaged' };
    const session = fakeCore({ stored }).get(SessionService);
    // Asked before the load on purpose: the promise must stay open until `onLoadStorage` fires,
    // which it does after a damaged record too.
    const isAuthenticated = session.isAuthenticated();
    await session.runLoadStorage();
    expect(await isAuthenticated).toBe(true);
    expect(session.token).toEqual(token);
    expect(session.currentUser).toBeUndefined();
  });

  it.each([
    ['a held session', true, null],
    ['a registration under way', false, 'kept'],
  ])('starts a session over %s', (_, isHeld, left) => {
    const { get, storage } = fakeCore({ stored: { earlier: 'kept' } });
    const session = get(SessionService);
    const wiped = vi.fn();
    session.envSessionWiped.subscribe(wiped);
    if (isHeld) session.saveToken(new AuthToken({ access_token: 'first' }));
    // A held token makes this wipe the whole storage, 'earlier' included, before the new token is
    // written. Without one, what a registration has stored so far must stay.
    session.startSession(new AuthToken({ access_token: 'second' }));
    expect(wiped).toHaveBeenCalledTimes(isHeld ? 1 : 0);
    expect([storage.get('earlier'), JSON.parse(storage.get('token')!).access_token]).toEqual([left, 'second']);
  });

  it('stops watching the location services when the session ends', () => {
    const { get } = fakeCore();
    get(AppService).runGeolocationMon();
    get(SessionService).removeSession();
    expect(get(AppService).isRunGeolocationMon).toBe(false);
  });

  it.each([
    ['opens the jobs', false, ['driver_schedule_page']],
    ['does nothing after the log-out', true, ['']],
  ])('has a notice of an offer whose tap %s', async (_, logsOut, expected) => {
    const { get, visited } = fakeCore({ stored: { typeLogin: 'driver' } });
    const session = get(SessionService);
    const info = vi.spyOn(session.feedbackNotifier, 'info').mockImplementation(() => {});
    session.saveToken(new AuthToken({ access_token: 'a' }));
    session.envJobUnassigned.emit({ jobUuid: 'j1' });
    // `notifyDriver` reads the login type asynchronously, so the notice isn't there yet when
    // `emit` returns.
    await vi.waitFor(() => expect(info).toHaveBeenCalled());
    if (logsOut) session.removeSession();
    // The second argument of `info` is the tap. It checks the token when it is called, so after
    // the log-out the only visit is the '' of `removeSession`.
    info.mock.calls[0][1]!();
    expect(visited).toEqual(expected);
  });

  it.each([
    ['driver', ['You have new job', 'You have available job']],
    ['consumer', []],
  ])('tells a %s %j', async (typeLogin, notices) => {
    const session = fakeCore({ stored: { typeLogin } }).get(SessionService);
    const info = vi.spyOn(session.feedbackNotifier, 'info').mockImplementation(() => {});
    session.envDriverAssigned.emit({ jobUuid: 'j1' });
    session.envJobUnassigned.emit({ jobUuid: 'j1' });
    // A consumer gets no notice that could be waited for, so one timer turn lets both handlers
    // finish before the count.
    await new Promise((resolve) => setTimeout(resolve));
    expect(info.mock.calls.map(([message]) => message)).toEqual(notices);
  });

  it.each([
    { isAndroid: true, papers: true },
    { isAndroid: false, papers: false },
  ])('leaves identity papers to the keystore (phone: $isAndroid)', async ({ isAndroid, papers }) => {
    const { get, storage, device } = fakeCore();
    device.isAndroid = isAndroid;
    const licenses = [{ number: 'D-77', licenseImages: ['/media/front.jpg'] }];
    const driver = { ssn: '123-45-6789', zipcode: '94105', licenses, hasMilitaryIdImages: ['/media/id.jpg'] };
    await get(SessionService).saveCurrentUser(new User({ driver }));
    const text = storage.get('currentUser')!;
    const secrets = ['123-45-6789', 'D-77', 'front.jpg', 'id.jpg'];
    // 'D-77' and 'front.jpg' lie inside `licenses`, which is dropped as a whole. The zipcode stays
    // on either device, so leaving out the papers doesn't cost the rest of the record.
    expect(secrets.map((secret) => text.includes(secret))).toEqual(secrets.map(() => papers));
    expect(text).toContain('94105');
  });

  it.each([
    ['a good licence', true, {}],
    ['no identity number', false, { ssn: '' }],
    [
      'a newer licence with one picture',
      false,
      { licenses: [licence(), licence({ updated_at: '2026-02-01', licenseImages: ['front'] })] },
    ],
    ['a licence that ends today', false, { licenses: [licence({ expiryDate: day(0) })] }],
    [
      'an older one that has ended',
      true,
      { licenses: [licence({ updated_at: '2025-01-01', expiryDate: day(-9) }), licence()] },
    ],
    ['a commercial one not in use', true, { licenses: [licence(), { type: 'commercial', isCurrent: false }] }],
    ['a commercial one without number', false, { licenses: [licence(), licence({ type: 'commercial', number: '' })] }],
    ['a military flag without picture', false, { hasMilitaryId: 'yes' }],
  ])('tells whether the background check can start: %s', (_, expected, driver) => {
    const session = fakeCore().get(SessionService);
    // The case is spread last, so its `licenses` replace the good one instead of joining it. Of
    // two normal licences the later `updated_at` counts: '2026-02-01' with one picture fails
    // although the older one is complete.
    session.currentUser = new User({ driver: { ssn: '1', licenses: [licence()], ...driver } });
    expect(session.isValidBackgroundCheck()).toBe(expected);
  });
});
