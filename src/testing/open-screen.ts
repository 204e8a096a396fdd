import { ApplicationRef, ChangeDetectionStrategy, Component, getDebugNode, Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { type Json, User } from '@core/models';
import { AuthToken } from '@core/models/auth-token';
import { DriverService } from '@core/services/drivers/driver.service';
import { LoginType, SessionService } from '@core/services/session/session.service';
import { AppService } from '@core/services/ui/app.service';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { Lifecycle } from '@platform/lifecycle';
import { PAGE_ROUTES, PageOutlet, PageRoute, PageStack, Query } from '@platform/page-stack';
import { findButton } from './buttons';
import { fakeCore, FakeCoreOptions } from './fakes';
import { watchListeners } from './listeners';
import { openScreens } from './open-screens';

export interface ScreenOptions extends FakeCoreOptions {
  /** The profile of who is signed in, as the back end sends it. Null for nobody. */
  user?: Json | null;
  role?: LoginType;
  /** The page's path without its parameters, for a page that reads it. */
  path?: string;
  params?: Record<string, string>;
  query?: Query;
  data?: PageRoute['data'];
  /** Fills the services as the page before would have done. */
  before?: (core: ReturnType<typeof fakeCore>) => unknown;
}

/** Longer than anything that the core waits for once, such as the end of a toast. */
const AFTERMATH_MS = 10000;

@Component({ selector: 'other-page', template: '', changeDetection: ChangeDetectionStrategy.Eager })
class OtherPage {}

const otherPages = ['', ':a', ':a/:b', ':a/:b/:c', ':a/:b/:c/:d', ':a/:b/:c/:d/:e'].map((path) => ({
  path,
  component: OtherPage,
}));

/**
 * A page on the real page stack, over an empty one; every page that it opens is an empty one too. Time stands still
 * but for `settle`. The page is closed with the test at the latest, and must leave no timer and no listener behind.
 */
export async function openScreen<T>(type: Type<T>, options: ScreenOptions = {}) {
  const { user = { uuid: 'me' }, role = 'consumer', path = 'screen', params = {}, query, data } = options;
  const route = { path: [path, ...Object.keys(params).map((name) => `:${name}`)].join('/'), component: type, data };
  if (!vi.isFakeTimers()) vi.useFakeTimers();
  const core = fakeCore({
    ...options,
    stored: { ...(user && { typeLogin: role }), ...options.stored },
    providers: [PageStack, { provide: PAGE_ROUTES, useValue: [route, ...otherPages] }, ...(options.providers ?? [])],
  });
  const { get, http, visited } = core;
  const pages = get(PageStack);
  const go = pages.go.bind(pages);
  pages.go = (commands, how) => {
    visited.push(commands.join('/'));
    return go(commands, how);
  };
  const session = get(SessionService);
  await session.runLoadStorage();
  if (user) {
    session.saveToken(new AuthToken({ token_type: 'Bearer', access_token: 'token', expires_in: 86400 }));
    await session.saveCurrentUser(new User(user));
  }
  await options.before?.(core);
  const outlet: HTMLElement = TestBed.createComponent(PageOutlet).nativeElement;
  await go(['']);

  // What the test itself subscribes to, between these steps, is not the page's.
  let steps = 0;
  const listeners = watchListeners(() => steps > 0);
  const step = async (action: () => unknown, ms = 0) => {
    steps++;
    try {
      await action();
      await vi.advanceTimersByTimeAsync(ms);
      get(ApplicationRef).tick();
    } finally {
      steps--;
    }
  };

  let isClosed = false;
  const close = async () => {
    if (isClosed) return;
    isClosed = true;
    try {
      await step(() => go([''], { clearHistory: true }));
      await endWarnings(get(AppService));
      // A driver's position reports are no page's.
      if (role === 'driver') await step(() => get(DriverService).clearWatchLocation());
      const [sent, opened] = [http.sent.length, visited.length];
      await vi.advanceTimersByTimeAsync(AFTERMATH_MS);
      const left = [
        ...listeners.left().map((event) => `a listener of ${event}`),
        ...(vi.getTimerCount() ? ['a timer'] : []),
        ...http.sent.slice(sent).map(({ url }) => `a late request to ${url}`),
        ...visited.slice(opened).map((page) => `a late navigation to ${page}`),
      ];
      if (left.length) throw new Error(`The closed page has left ${left.join(', ')}.`);
    } finally {
      listeners.stop();
      get(LoadingIndicatorService).hideLoader();
      vi.useRealTimers();
    }
  };
  // A test file's own afterEach may have put the real timers back by then.
  openScreens.push(() => {
    if (!isClosed && !vi.isFakeTimers()) vi.useFakeTimers();
    return close();
  });

  let element!: HTMLElement;
  let page!: T;
  await step(async () => {
    await go([path, ...Object.values(params)], { query });
    element = outlet.children[1] as HTMLElement;
    page = getDebugNode(element)!.componentInstance;
  });

  return {
    ...core,
    page,
    element,
    close,
    button: (words: string) => findButton(element, words),
    tap: (words: string) => step(() => findButton(element, words).click()),
    /** Lets answers come and time pass, and draws. */
    settle: (ms = 0) => step(() => {}, ms),
    cover: () => step(() => go(['cover'])),
    /** Closes the page on top. */
    uncover: () => step(() => pages.back()),
    pressBack: () => step(() => get(Lifecycle).backKey.next()),
    isOpen: () => element.isConnected,
    hasLoader: () => get(LoadingIndicatorService).isIndicatorShow,
  };
}

/** Nobody draws the warnings here, and calls wait for their end. */
async function endWarnings(app: AppService): Promise<void> {
  const ends = [
    app.envCloseWarningNetworkMonitoring,
    app.envCloseWarningTimeout,
    app.envCloseWarning5xEerror,
    app.envCloseSessionDeleted,
  ];
  // They wait in line, in any order.
  for (const end of ends.flatMap(() => ends)) {
    end.emit();
    await vi.advanceTimersByTimeAsync(0);
  }
}
