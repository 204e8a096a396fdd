/*
 * Drives `UserService` through log-out, sign-up, profile reload and the notice of new terms, with
 * the real `SessionService` and `AppService` on top of fake HTTP and storage. `start` puts a
 * signed-in driver in place; the tests then hold back, fail or reorder answers and count the
 * requests per address. Time is faked, so promises and waits move on only when a test advances the
 * clock.
 */
import type { HttpRequest } from '@platform/http';
import { fakeCore, FakeCoreOptions } from '@testing/fakes';
import { AuthToken } from '../../models/auth-token';
import { User } from '../../models/user';
import { AppService } from '../ui/app.service';
import { SessionService } from './session.service';
import { UserService } from './user.service';

const token = { token_type: 'Bearer', access_token: 'b' };
const ACCEPT = 'accerp-new-terms-driver';

function start(options: FakeCoreOptions = {}) {
  const core = fakeCore(options);
  const app = core.get(AppService);
  const session = core.get(SessionService);
  const user = core.get(UserService);
  session.saveToken(new AuthToken({ token_type: 'Bearer', access_token: 'a', expires_in: 3600 }));
  // The `driver` record matters: without one the user isn't asked for new terms.
  void session.saveCurrentUser(new User({ uuid: 'u1', driver: { ssn: '1' } }));
  return { ...core, app, session, user };
}

describe('UserService', () => {
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  it('logs out once, with the token still held, and leaves nothing of the user', async () => {
    let answer = (_: object) => {};
    // `answer` is set when the log-out request goes out, so it may be called only after the timers
    // have been advanced.
    const late = () => new Promise<object>((resolve) => (answer = resolve));
    const { session, user, http, storage, visited } = start({
      answers: { logout: late },
      stored: { hardwareUuid: 'p' },
    });
    user.signName = 'Ann';
    session.envClearSession.emit();
    // The first event has set `isLoggingOut` and waits for its answer, so this one must return
    // without a second request.
    session.envClearSession.emit();
    await vi.advanceTimersByTimeAsync(0);
    expect(http.to('logout').map(({ headers }) => headers!['Authorization'])).toEqual(['Bearer a']);
    expect(session.token).toBeDefined();

    // A log-out without an answer must still wipe the session; only status 406 is treated
    // differently, and that wipes it too.
    answer(new Error('silent server'));
    await vi.advanceTimersByTimeAsync(0);
    expect([session.token, session.currentUser, user.signName]).toEqual([undefined, undefined, null]);
    expect(['token', 'currentUser', 'hardwareUuid'].map((key) => storage.get(key))).toEqual([null, null, null]);
    expect(visited).toEqual(['']);
    // Now the missing token stops the log-out, as `isLoggingOut` is false again.
    session.envClearSession.emit();
    await vi.advanceTimersByTimeAsync(0);
    expect(http.to('logout')).toHaveLength(1);
  });

  it.each([
    ['takes the account that is there', 'consumer', { json: { uuid: 'u2', token } }, 'u2', 1],
    ['takes no customer for a driver', 'driver', { json: { uuid: 'u2', token } }, 'new', 2],
    ['signs up when there is none', 'consumer', { status: 401 }, 'new', 2],
  ] as const)('%s after a sign-up whose answer was lost', async (_, kind, login, uuid, signUps) => {
    const { app, user, http } = start({ answers: { login, [kind]: new Error('cut') } });
    const body = { email: 'ann@vendaro.test', password: 'vendaro1' };
    const signUp = () => (kind === 'driver' ? user.goRegisterDriver(body) : user.getRegisterConsumer(body));
    void signUp().catch(() => {});
    await vi.advanceTimersByTimeAsync(0);
    app.envCloseWarningTimeout.emit();
    // The first sign-up has to reject before the second begins, because only then is its e-mail
    // address noted in `lostSignUps`.
    await vi.advanceTimersByTimeAsync(0);
    // From here on a sign-up yields 'new' and a sign-in 'u2', so the uuid tells which way the
    // second try went. The customer's record has no `driver`, which sends a driver on to a second
    // sign-up.
    http.answers[kind] = { json: { uuid: 'new', token } };
    expect(await signUp()).toMatchObject({ uuid });
    expect([http.to('login').length, http.to(kind).length]).toEqual([1, signUps]);
  });

  it('keeps the newer profile when an older answer comes after it', async () => {
    const answers: ((answer: object) => void)[] = [];
    const { session, user } = start({
      answers: { 'main/user': () => new Promise<object>((resolve) => answers.push(resolve)) },
    });
    const [slow, quick] = [user.reloadProfile(), user.reloadProfile()];
    await vi.advanceTimersByTimeAsync(0);
    answers[1]({ json: { uuid: 'u1', firstName: 'Saved' } });
    await quick;
    // This answer belongs to turn 1, while turn 2 is already kept. `getProfileUser` hands out the
    // kept profile instead, so the slow reload saves 'Saved' once more.
    answers[0]({ json: { uuid: 'u1', firstName: 'Former' } });
    await slow;
    expect(session.currentUser?.firstName).toBe('Saved');
  });

  it.each([
    { status: 200, asksAgain: false },
    { status: 401, asksAgain: false },
    { status: 500, asksAgain: true },
  ])('asks for the new terms once, and again after a refused acceptance ($status)', async ({ status, asksAgain }) => {
    const answers = {
      // Refuses just the first token: a 401 is repeated with the renewed 'Bearer b' and then gets
      // 200, which makes 2 requests and an accepted notice.
      [ACCEPT]: ({ headers }: HttpRequest) => ({ status: headers!['Authorization'] === 'Bearer a' ? status : 200 }),
      'refresh-access-token': { json: { token } },
      user: { json: { uuid: 'u1', driver: {} } },
    };
    const { app, user, http } = start({ answers });
    const opened = vi.fn();
    app.envOpenAccerpNewTermsDriver.subscribe(opened);
    void user.goAccerpNewTermsDriver();
    // Half of the one-second wait before the notice opens; the second call falls into it and must
    // find the mark already set.
    await vi.advanceTimersByTimeAsync(500);
    void user.goAccerpNewTermsDriver();
    await vi.advanceTimersByTimeAsync(2000);
    expect(opened).toHaveBeenCalledTimes(1);

    app.envCloseAccerpNewTermsDriver.emit('AcceptedTerms');
    await vi.advanceTimersByTimeAsync(0);
    expect(http.to(ACCEPT)).toHaveLength(status === 401 ? 2 : 1);
    // After a 500 the stored acceptance has been removed, so the notice opens again. In the other
    // cases it is still stored and keeps the notice shut, although the reloaded user has a
    // `driver`.
    void user.goAccerpNewTermsDriver();
    await vi.advanceTimersByTimeAsync(2000);
    expect(opened).toHaveBeenCalledTimes(asksAgain ? 2 : 1);
  });
});
