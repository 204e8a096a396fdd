/*
 * Checks which event the bar raises for a tap at its right side and for the phone's back key, and
 * when the back key is ignored. `open` builds the bar with a fake page whose `backPressed` the
 * tests fire by hand, and collects the names of raised events in `raised`. Timers are faked
 * because an answered back key blocks further ones for a while.
 */
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { fakeCore } from '@testing/fakes';
import { AppService } from '@core/services/ui/app.service';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { PageContext } from '@platform/page-stack';
import { HActionBarComponent } from './h-action-bar.component';

const EVENTS = ['onTapPrev', 'onTapRefresh', 'onTapClose', 'onTapAdd', 'onTapWaze'] as const;

/**
 * The listeners are attached before the inputs are set and the first render, so an event raised
 * during start-up would be recorded too.
 */
function open(inputs: Record<string, unknown>) {
  const page = { backPressed: new Subject<void>(), inView: true };
  const { get } = fakeCore({ providers: [{ provide: PageContext, useValue: page }] });
  const fixture = TestBed.createComponent(HActionBarComponent);
  const raised: string[] = [];
  for (const name of EVENTS) fixture.componentInstance[name].subscribe(() => raised.push(name));
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
  fixture.detectChanges();
  return { page, raised, fixture, app: get(AppService), loader: get(LoadingIndicatorService) };
}

describe('action bar', () => {
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  // Columns are the inputs, the event for the tap and the event for the back key. The two follow
  // different orders: with add, close and refresh shown, the tap takes add, but the back key knows
  // just previous and close and so raises close.
  it.each([
    [{ prevHidden: false, closeHidden: false }, 'onTapClose', 'onTapPrev'],
    [{ closeHidden: false, refreshHidden: false }, 'onTapClose', 'onTapClose'],
    [{ addHidden: false, closeHidden: false, refreshHidden: false }, 'onTapAdd', 'onTapClose'],
    [{ wazeHidden: false, refreshHidden: false }, 'onTapRefresh', undefined],
    [{ wazeHidden: false }, 'onTapWaze', undefined],
    [{}, undefined, undefined],
  ])('with %j a tap at the right raises %s and the back key %s', (inputs, right, back) => {
    const { fixture, raised, page } = open({ type: 1, ...inputs });
    fixture.nativeElement.querySelector('.right').click();
    // `splice(0)` empties the list while reading it, so the second check sees nothing but what the
    // back key raised.
    expect(raised.splice(0)).toEqual(right ? [right] : []);
    page.backPressed.next();
    expect(raised).toEqual(back ? [back] : []);
  });

  it('answers the back key once a second, for all bars of the app together', () => {
    const { page, raised, app } = open({ type: 2, prevHidden: false });
    page.backPressed.next();
    page.backPressed.next();
    expect(raised).toHaveLength(1);
    vi.advanceTimersByTime(1000);
    page.backPressed.next();
    expect(raised).toHaveLength(2);
    // The third press was answered, and so it has set the guard again.
    expect(app.isPrewClicTimer).toBe(true);
  });

  // The last column tells how far the handler came. The busy layer and `disableBackButton` stop it
  // before the guard is set, but an open dialog stops it after, so that press still uses up the
  // interval.
  it.each([
    ['the busy layer is up', { isIndicatorShow: true }, {}, {}, false],
    ['a dialog is open', {}, { isModalShowed: true }, {}, true],
    ['the screen has switched it off', {}, {}, { disableBackButton: true }, false],
  ])('leaves the back key alone while %s', (_, loading, flags, inputs, isGuarded) => {
    const { page, raised, app, loader } = open({ type: 1, prevHidden: false, ...inputs });
    Object.assign(app, flags);
    Object.assign(loader, loading);
    page.backPressed.next();
    expect(raised).toEqual([]);
    expect(app.isPrewClicTimer).toBe(isGuarded);
  });
});
