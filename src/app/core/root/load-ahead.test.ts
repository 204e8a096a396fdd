/*
 * Checks which routes `LoadAhead` loads for a guest, a consumer and a driver, and that a failed
 * load ends the loading. `setUp` replaces the routes and the storage, and `loaded()` reads the
 * outcome from the `component` that `LoadAhead` sets on a route once its code is there.
 */
import { TestBed } from '@angular/core/testing';
import { PAGE_ROUTES, PageRoute, PageStack } from '@platform/page-stack';
import { SecureStorage } from '@platform/storage';
import { wait } from '@platform/time';
import { LoadAhead } from './load-ahead';

class Screen {}

function setUp(stored: Record<string, string>) {
  // The mark also gives the path: `['consumer', 'driver']` becomes "consumer,driver". The route
  // without a mark must stay unloaded for everybody.
  const marks: PageRoute['ahead'][] = [['guest'], ['consumer'], ['consumer', 'driver'], ['driver'], undefined];
  const routes = marks.map((ahead): PageRoute => ({ path: String(ahead), ahead, load: async () => Screen }));
  Object.defineProperty(document, 'fonts', { configurable: true, value: { load: async () => [] } });
  TestBed.configureTestingModule({
    providers: [
      { provide: PAGE_ROUTES, useValue: routes },
      { provide: SecureStorage, useValue: { get: (key: string) => stored[key] ?? null } },
    ],
  });
  return { routes, loaded: () => routes.filter(({ component }) => component).map(({ path }) => path) };
}

describe('LoadAhead', () => {
  it.each<[Record<string, string>, string[]]>([
    [{}, ['guest']],
    [{ token: 't' }, []],
    [{ token: 't', typeLogin: 'consumer' }, ['consumer', 'consumer,driver']],
    [{ token: 't', typeLogin: 'driver' }, ['consumer,driver', 'driver']],
  ])('with %j stored loads %j', async (stored, paths) => {
    const { loaded } = setUp(stored);
    await TestBed.inject(LoadAhead).start();
    expect(loaded()).toEqual(paths);
  });

  it('asks for nothing more after a failure', async () => {
    const { routes, loaded } = setUp({ token: 't', typeLogin: 'consumer' });
    const load = (routes[1].load = vi.fn(() => Promise.reject(new Error('no connection'))));
    await expect(TestBed.inject(LoadAhead).start()).rejects.toThrow();
    // An opened page calls `goOn()` again, but that chains onto the rejected promise, so
    // `loadMissing()` doesn't run and `load` keeps its one call.
    TestBed.inject(PageStack).opened.next();
    await wait(100);
    expect(load).toHaveBeenCalledOnce();
    expect(loaded()).toEqual([]);
  });
});
