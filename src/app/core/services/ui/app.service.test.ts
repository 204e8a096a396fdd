/*
 * Drives a real AppService on top of a fake core and checks what reaches the outside: emitted
 * events, flags, visited pages and settled promises. Each test calls `start` for a service of its
 * own, feeds it through the lifecycle subjects, the fake location or the service's emitters, and
 * often reads the outcome from the array that `record` fills. The clock is faked throughout, so
 * nothing that hangs on a timer happens until a test advances it. Where promises are involved,
 * advancing by 0 ms lets their callbacks run first.
 */
import { Observable, Subject } from 'rxjs';
import { fakeCore, FakeCoreOptions } from '@testing/fakes';
import { Dialogs } from '@platform/dialogs';
import { Lifecycle } from '@platform/lifecycle';
import { LoaderOverlay } from '@platform/loader';
import { GeoLocation } from '@platform/location';
import { Layers } from '@platform/layers';
import { PageContext, PageStack } from '@platform/page-stack';
import { AppService } from './app.service';

/**
 * Both numbers must differ from zero, because `getLocation` rejects a position in which either one
 * is 0.
 */
const here = { latitude: 37.7, longitude: -122.4 };

/**
 * The service subscribes to the three lifecycle subjects in its constructor, so they have to be
 * provided before `core.get` creates it. A test's own providers go last in the list, behind the
 * two made here.
 */
function start({ providers = [], ...options }: FakeCoreOptions = {}) {
  const lifecycle = { backKey: new Subject<void>(), suspended: new Subject<void>(), resumed: new Subject<void>() };
  // `isEnabled` reads `location.on` at the time of the call, and `Object.assign` below returns
  // this same object. Setting `gps.on` in a test therefore changes what the service sees.
  const location = { on: true, isEnabled: async () => location.on, authorize: vi.fn(async () => {}) };
  const gps = Object.assign(location, { turnOn: vi.fn(async () => {}), current: vi.fn(async () => here) });
  const core = fakeCore({
    ...options,
    providers: [{ provide: Lifecycle, useValue: lifecycle }, { provide: GeoLocation, useValue: gps }, ...providers],
  });
  return { ...core, lifecycle, gps, app: core.get(AppService) };
}

/** Writes down what happens, under short names. */
function record(events: Record<string, Observable<unknown>>): string[] {
  // The array is returned live and keeps growing. Tests that check in stages empty it with
  // `splice(0)`, so each check sees only what is new.
  const log: string[] = [];
  for (const [name, event] of Object.entries(events)) event.subscribe(() => log.push(name));
  return log;
}

describe('AppService', () => {
  // The fake clock has to be in place before `start`, since the constructor already sets a timer
  // for the launch event.
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  describe('warnings', () => {
    it('come one after another, and everybody who asked for one gets its end', async () => {
      const { app, network } = start();
      const log = record({
        loggedOff: app.envOpenSessionDeleted,
        timeout: app.envOpenWarningTimeout,
        network: app.envWarningNetworkMonitoring,
      });
      // Logs only when the promise of this one request resolves, so two requests for the same
      // warning leave two "after" entries.
      const ask = (name: string, asked: Promise<void>) => void asked.then(() => log.push(`after ${name}`));
      ask('loggedOff', app.goWarningSessionDeleted());
      ask('timeout', app.goWarningTimeout());
      // Losing the line makes the service ask for the network warning itself. Nobody here holds
      // that promise, which is why no "after network" ever shows up in the log.
      network.changes.next('none');
      ask('timeout', app.goWarningTimeout());
      ask('loggedOff', app.goWarningSessionDeleted());
      await vi.advanceTimersByTimeAsync(0);
      expect(log.splice(0)).toEqual(['loggedOff']);
      // The timeout warning is still waiting behind the first one, yet its flag is already true:
      // the flag covers the wait as well as the time on screen.
      expect([app.isOpenWarningTimeout, app.isOpenWarning5xEerror]).toEqual([true, false]);

      app.envCloseSessionDeleted.emit();
      await vi.advanceTimersByTimeAsync(0);
      // Sorted, because the order between the two askers being told and the next warning opening
      // is not what is checked. One closing answers both askers, and the repeated request opens no
      // second warning.
      expect(log.splice(0).sort()).toEqual(['after loggedOff', 'after loggedOff', 'timeout']);

      app.envCloseWarningTimeout.emit();
      await vi.advanceTimersByTimeAsync(0);
      expect(log.splice(0).sort()).toEqual(['after timeout', 'after timeout', 'network']);
      expect([app.isOpenWarningTimeout, app.isOpenWarningNetworkMonitoring]).toEqual([false, true]);

      app.envCloseWarningNetworkMonitoring.emit();
      // Asked again after its earlier showing has ended, the timeout warning opens anew; only
      // requests for one that is waiting or open are joined.
      ask('timeout', app.goWarningTimeout());
      await vi.advanceTimersByTimeAsync(0);
      expect(log).toEqual(['timeout']);
    });

    it('are refused once the app is outdated, also those that wait', async () => {
      const { app } = start();
      const log = record({ timeout: app.envOpenWarningTimeout });
      void app.goWarning5xEerror();
      // The `catch` is attached at once, so the later rejection is handled. This warning waits
      // because the server error warning was asked for first.
      const waiting = app.goWarningTimeout().catch(() => 'refused');
      // Must come before the closing below: the queue looks at `isNewAppVersion` through a
      // callback, and by the time it moves on the flag has to be set.
      app.envPublishNewVersionApp.emit();
      app.envCloseWarning5xEerror.emit();
      expect(await waiting).toBe('refused');
      await expect(app.goWarningNetworkMonitoring()).rejects.toBeUndefined();
      expect(log).toEqual([]);
    });
  });

  it('goes nowhere any more once the app is outdated', async () => {
    const { app, visited } = start();
    app.envPublishNewVersionApp.emit();
    // The second event finds the flag set and returns early, so the version page is visited once.
    // The service opens that page through the page stack directly, as `goRoute` would already
    // refuse.
    app.envPublishNewVersionApp.emit();
    expect(await app.goRoute(['tab_home'])).toBeUndefined();
    expect(visited).toEqual(['new-app-version']);
  });

  it('tells once that the first main screen stands', () => {
    const { app } = start();
    const log = record({ loaded: app.envLoadApp });
    app.inEnvLoadApp();
    // The service's own subscriber to `envLoadApp` set `isLoadApp` during the first call, and that
    // stops this one.
    app.inEnvLoadApp();
    expect(log).toEqual(['loaded']);
  });

  it.each([
    { dialogBefore: false, flagsInside: [true, false], flagsAfter: [false, false] },
    { dialogBefore: true, flagsInside: [true, true], flagsAfter: [true, false] },
  ])('counts the full-screen map as a dialog (over another: $dialogBefore)', async (row) => {
    const { app } = start();
    const flags = () => [app.isModalShowed, app.isModalFromModalShowed];
    if (row.dialogBefore) app.markModal();
    // Each event flips full screen, whatever value it carries. With a dialog marked before, the
    // flags go from true, false to true, true, and the second flip leaves true, false because the
    // dialog's mark remains.
    app.envFullScreanMap.emit();
    expect([app.isFullScreanMap, ...flags()]).toEqual([true, ...row.flagsInside]);
    app.envFullScreanMap.emit(true);
    expect([app.isFullScreanMap, ...flags()]).toEqual([false, ...row.flagsAfter]);
  });

  it('holds the guard against double presses for a second after the last one', async () => {
    const { app } = start();
    app.isPrewClicTimer = true;
    await vi.advanceTimersByTimeAsync(600);
    // Setting the guard again drops the running timer and starts a new one at 600 ms. At 1200 ms
    // the first would have run out, but the guard holds until 1600 ms.
    app.isPrewClicTimer = true;
    await vi.advanceTimersByTimeAsync(600);
    expect(app.isPrewClicTimer).toBe(true);
    await vi.advanceTimersByTimeAsync(400);
    expect(app.isPrewClicTimer).toBe(false);
  });

  it.each<
    [string, { isShown?: boolean; closesItself?: boolean; isHeld?: boolean; layered?: string[] }, number, string[]]
  >([
    ['nothing but wait under the loader', { isShown: true, layered: ['page'] }, 0, []],
    ['reach the page', {}, 0, ['event', 'page']],
    ['close the dialog on top', { layered: ['page'] }, 2, ['event', 'dialog']],
    ['spare what lies below a dialog that has closed itself', { closesItself: true }, 2, ['event']],
    ['close the layer of the page, and nothing else', { layered: ['page'] }, 0, ['layer of page']],
    ['close the layer of a dialog first', { layered: ['page', 'dialog'] }, 1, ['layer of dialog']],
    ['do nothing on a held page', { isHeld: true }, 0, []],
    ['close a dialog over a held page', { isHeld: true }, 1, ['event', 'dialog']],
  ])(
    'lets the back key %s',
    (_, { isShown = false, closesItself = false, isHeld = false, layered = [] }, size, expected) => {
      const log: string[] = [];
      // Gives the named owner one layer or none. With a dialog open the service looks only at the
      // dialogs' layers, so a layer of the page beneath stays untouched.
      const layersOf = (owner: string) => {
        const layers = new Layers();
        if (layered.includes(owner)) layers.add(() => log.push(`layer of ${owner}`));
        return layers;
      };
      const dialogs = { size, layers: layersOf('dialog'), back: () => log.push('dialog') };
      const page = { path: 'news', isHeld, layers: layersOf('page'), backPressed: { next: () => log.push('page') } };
      const { app, lifecycle } = start({
        providers: [
          { provide: LoaderOverlay, useValue: { isShown } },
          { provide: Dialogs, useValue: dialogs },
          { provide: PageStack, useValue: { current: page } },
        ],
      });
      // Emitting is synchronous, so this runs before the service compares the number of dialogs.
      // If the number has dropped from 2 to 1 by then, `back` is not called and the lower dialog
      // stays.
      app.envBackButtonTapped.subscribe(() => {
        log.push('event');
        if (closesItself) dialogs.size--;
      });
      lifecycle.backKey.next();
      expect(log).toEqual(expected);
    },
  );

  it.each([
    ['a dialog', (dialogs: { size: number }) => dialogs.size--],
    ['a dialog that listens to the event', () => {}, true],
  ])('drops what is pressed within a second after %s has closed', async (_, back, closesItself = false) => {
    // There is no `layers` here, so the service goes straight on to the dialog itself. In the
    // second row `back` does nothing and the listener below lowers the size instead.
    const dialogs = { size: 1, back: () => back(dialogs) };
    const next = vi.fn();
    const pages = { current: { path: 'news', layers: new Layers(), backPressed: { next } } };
    const { app, lifecycle } = start({
      providers: [
        { provide: Dialogs, useValue: dialogs },
        { provide: PageStack, useValue: pages },
      ],
    });
    app.envBackButtonTapped.subscribe(() => closesItself && dialogs.size--);
    lifecycle.backKey.next();
    expect(dialogs.size).toBe(0);
    await vi.advanceTimersByTimeAsync(900);
    // Falls at 900 ms, inside the guard, and is dropped without renewing it. That is why the press
    // at 1000 ms gets through to the page.
    lifecycle.backKey.next();
    expect(next).not.toHaveBeenCalled();
    await vi.advanceTimersByTimeAsync(100);
    lifecycle.backKey.next();
    expect(next).toHaveBeenCalledOnce();
  });

  it('takes no edge swipe while the page is held or has a layer, and the next one after that', async () => {
    const page = new PageContext('pay', {}, {}, {}, () => true);
    const { app, device } = start({ providers: [{ provide: PageStack, useValue: { current: page } }] });
    device.isIos = true;
    const view = document.createElement('div');
    const left = vi.fn();
    // The promise settles with the first swipe that is let through, so swipes on a busy page have
    // to be filtered out beforehand and not use it up. `isIos` is read in this call and must be
    // set earlier.
    void app.envSwipeBackIos(view).then(left);
    const swipe = async () => {
      view.dispatchEvent(Object.assign(new Event('touchstart'), { touches: [{ clientX: 5, clientY: 300 }] }));
      view.dispatchEvent(Object.assign(new Event('touchend'), { changedTouches: [{ clientX: 200, clientY: 300 }] }));
      await vi.advanceTimersByTimeAsync(0);
    };

    await page.hold(async () => {
      // A second hold during the first resolves with undefined and does not run its callback.
      expect(await page.hold(async () => 'paid twice')).toBeUndefined();
      await swipe();
    });
    // A failed action passes its error on and still releases the page; otherwise the last swipe
    // below would not count.
    await expect(page.hold(() => Promise.reject(new Error('declined')))).rejects.toThrow('declined');
    const remove = page.layers.add(() => {});
    await swipe();
    expect(left).not.toHaveBeenCalled();
    remove();
    await swipe();
    expect(left).toHaveBeenCalled();
  });

  describe('location', () => {
    it('takes a position without coordinates for none', async () => {
      const { app, gps } = start();
      expect(await app.getLocation()).toEqual(here);
      // One zero coordinate is enough for a rejection. The reason is a plain string, not an Error,
      // hence `toBe`.
      gps.current.mockResolvedValue({ latitude: 0, longitude: 8 });
      await expect(app.getLocation()).rejects.toBe('Renurn GenericGeoLocation is undefine');
    });

    it.each([
      ['turned on', async (gps: { on: boolean }) => void (gps.on = true), here],
      ['left off', async () => {}, undefined],
      ['refused', () => Promise.reject(new Error('no')), null],
    ])('is asked for when it is off: %s', async (_, answer, expected) => {
      const { app, gps } = start();
      gps.on = false;
      gps.turnOn.mockImplementation(() => answer(gps));
      // The results differ on purpose: undefined when the services are still off after asking,
      // null when asking itself fails. `authorize` runs before `turnOn`, so it is called once in
      // every row.
      expect(await app.getLocateMe()).toEqual(expected);
      expect(gps.authorize).toHaveBeenCalledTimes(1);
    });

    it('is watched once a second, by one watch, and not in the background', async () => {
      const { app, lifecycle } = start();
      const log = record({ told: app.envGeolocationMon });
      const toldIn = async (ms: number) => {
        await vi.advanceTimersByTimeAsync(ms);
        return log.splice(0).length;
      };
      app.runGeolocationMon();
      app.runGeolocationMon();
      // Ticks at 0, 1000 and 2000 ms make three; two watches side by side would make six.
      expect(await toldIn(2000)).toBe(3);
      lifecycle.suspended.next();
      expect(await toldIn(2000)).toBe(0);
      lifecycle.resumed.next();
      // The timer kept running in the background with its ticks filtered out. Resuming adds no
      // tick of its own, so only those at 5000 and 6000 ms count.
      expect(await toldIn(2000)).toBe(2);
      app.stopGeolocationMon();
      expect(await toldIn(2000)).toBe(0);
    });
  });

  it('knows the swipe back from the edge of an iPhone', async () => {
    const { app, device } = start();
    device.isIos = true;
    const view = document.createElement('div');
    const touch = (type: string, clientX: number, clientY = 300) => {
      const touches = [{ clientX, clientY }];
      view.dispatchEvent(Object.assign(new Event(type), { touches, changedTouches: touches }));
    };
    const swiped = vi.fn();
    void app.envSwipeBackIos(view).then(swiped);
    // Returns the total number of calls so far, not those of this swipe alone.
    const swipe = async (from: number, to: number, down = 0) => {
      touch('touchstart', from);
      touch('touchend', to, 300 + down);
      await vi.advanceTimersByTimeAsync(0);
      return swiped.mock.calls.length;
    };
    // None of these counts: the first starts too far from the edge, the second is too short, and
    // the third goes 200 down against 195 across.
    expect([await swipe(60, 300), await swipe(5, 40), await swipe(5, 200, 200)]).toEqual([0, 0, 0]);
    touch('touchstart', 5);
    // The cancelled start at 5 must be forgotten, or the touch ending at 200 could pass for a
    // swipe from the edge.
    touch('touchcancel', 5);
    expect(await swipe(200, 200), 'a tap after a touch that the system has cancelled').toBe(0);
    expect(await swipe(5, 200)).toBe(1);
    // Still 1, because one call of `envSwipeBackIos` answers one swipe; whoever wants the next has
    // to call it again.
    expect(await swipe(5, 200)).toBe(1);
  });

  // All but the digits is removed before conversion. No digits and only zeros both come to 0,
  // which is returned as null.
  it.each([
    ['(415) 555-0100', 4155550100],
    ['none', null],
    ['000', null],
    [undefined, null],
  ])('reads the digits of %s', (text, number) => expect(start().app.onlyNumber(text)).toBe(number));
});
