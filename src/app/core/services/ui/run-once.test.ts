/*
 * Tests runOnce together with the real LoadingIndicatorService, whose holds decide whether the
 * loader stays. start() builds a core and a guard of its own for each test, so no running action
 * carries over. Time is faked: isShownAfter moves the clock on and then reads the loader, so its
 * calls add up and their order matters.
 */
import { wait } from '@platform/time';
import { fakeCore, toastTexts } from '@testing/fakes';
import { AuthToken } from '../../models/auth-token';
import { HttpService } from '../session/http.service';
import { SessionService } from '../session/session.service';
import { UserService } from '../session/user.service';
import { AppService } from './app.service';
import { LoadingIndicatorService } from './loading-indicator.service';
import { runOnce } from './run-once';

function start() {
  const core = fakeCore({ answers: { busy: { status: 429 }, logout: () => wait(5000).then(() => ({})) } });
  const loader = core.get(LoadingIndicatorService);
  const isShownAfter = async (ms: number) => {
    await vi.advanceTimersByTimeAsync(ms);
    return loader.isIndicatorShow;
  };
  return { ...core, loader, isShownAfter, app: core.get(AppService), once: runOnce(loader) };
}

describe('runOnce', () => {
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  it('runs one action at a time, and takes the next one also after a failure', async () => {
    const { once, loader } = start();
    // A plain object, not an Error, so runOnce takes it as already told and resolves with
    // undefined. The second call gives undefined as well, but because the first is still running.
    const pay = vi.fn(async () => Promise.reject({ message: 'Declined' }));
    expect(await Promise.all([once(pay), once(pay)])).toEqual([undefined, undefined]);
    expect(pay).toHaveBeenCalledTimes(1);
    expect(await once(async () => loader.isIndicatorShow)).toBe(true);
    expect(toastTexts()).toEqual([]);
    await expect(once(async () => Promise.reject(new Error('fault')))).rejects.toThrow('fault');
    // An Error is passed on and also told. The toast has the fallback text because error() is
    // called without an argument.
    expect([loader.isIndicatorShow, toastTexts()]).toEqual([false, ['Http Error Response']]);
  });

  it.each(['envCloseWarningNetworkMonitoring', 'envCloseWarning5xEerror'] as const)(
    'brings the loader back when the action goes on after %s',
    async (closed) => {
      const { once, loader, app, isShownAfter } = start();
      void once(() => wait(1000));
      // Stands for a warning that takes the loader away: the flag drops, but the action's hold
      // stays in the set.
      loader.hideLoader();
      app[closed].emit();
      // The service shows the loader again through delay(0), so 1 ms is enough. After 1001 ms the
      // action has ended and released its hold.
      expect([await isShownAfter(1), await isShownAfter(1000)]).toEqual([true, false]);
      // With no hold left, the same event is filtered out and the loader stays hidden.
      app[closed].emit();
      expect(await isShownAfter(1)).toBe(false);
    },
  );

  it('keeps its loader when another call fails', async () => {
    const { once, get, isShownAfter } = start();
    void once(() => wait(1000));
    get(HttpService)
      .get('busy')
      .catch(() => {});
    // The failing call ends well within the first 900 ms, yet the hold keeps the loader up until
    // the action is done at 900 + 100 = 1000 ms.
    expect([await isShownAfter(900), await isShownAfter(100)]).toEqual([true, false]);
  });

  it.each([
    ['leaves the loader that the next page', true],
    ['hides the loader that its own page', false],
  ])('%s has asked for', async (_, isNextPage) => {
    const { once, loader, app } = start();
    await once(async () => {
      if (isNextPage) await app.goRoute(['next']);
      // After goRoute the top page differs from the one stored in the hold, so showLoader marks
      // the hold as taken over and its release hides nothing. On the same page the release hides
      // the loader.
      loader.showLoader();
    });
    expect(loader.isIndicatorShow).toBe(isNextPage);
    loader.hideLoader();
  });

  it('leaves the loader of the log-out, as everybody does', async () => {
    const { once, loader, get, isShownAfter } = start();
    const session = get(SessionService);
    get(UserService);
    session.saveToken(new AuthToken({ access_token: 'a', expires_in: 3600 }));
    await once(async () => session.envClearSession.emit());
    // Has no effect while isLoggingOut is set. The log-out call takes 5000 ms, so the loader is
    // still up at 4000 and gone at 5000.
    loader.hideLoader();
    expect([await isShownAfter(4000), await isShownAfter(1000)]).toEqual([true, false]);
  });
});
