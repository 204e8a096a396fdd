/*
 * Checks the customer's tab bar, and through it the shared TabBar logic: which button is marked,
 * and whether opening a tab clears the history. Navigation is replaced by a spy, so a tap changes
 * only the mark and leaves a call to inspect.
 */
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { fakeCore } from '@testing/fakes';
import { AppService } from '@core/services/ui/app.service';
import { PageContext } from '@platform/page-stack';
import { HTabComponent } from './h-tab.component';

describe('tab bar', () => {
  it('marks the tapped button, and the own one of its page when the user comes back', () => {
    // Stands in for the page; its left event is what makes the bar return to its own button.
    const page = { left: new Subject<void>() };
    const { get } = fakeCore({ providers: [{ provide: PageContext, useValue: page }] });
    const goRoute = vi.spyOn(get(AppService), 'goRoute').mockResolvedValue(true);
    const fixture = TestBed.createComponent(HTabComponent);
    fixture.componentRef.setInput('tabSelectedIndex', 2);
    const marked = () => {
      fixture.detectChanges();
      return fixture.nativeElement.querySelector('[aria-current]')?.textContent;
    };
    expect(marked()).toBe('History');

    fixture.nativeElement.querySelector('button').click();
    // Create asks for a cleared history from any tab, here from 2, because its button sets
    // clearHistory.
    expect(goRoute).toHaveBeenCalledWith(['discounts_consumer_create_job'], null, true);
    expect(marked()).toBe('Create');
    // The bar resets as the page is left, so the right button is already marked when the user
    // returns.
    page.left.next();
    expect(marked()).toBe('History');
  });

  // From Account (3) to Home (1) the flag is undefined, not false, since the button has no
  // clearHistory. Tapping the page's own tab gives true.
  it.each([
    [3, 1, undefined],
    [1, 1, true],
    [2, 2, true],
    [3, 3, true],
  ])('on tab %i opens tab %i with the history cleared: %s', (own, tapped, clearHistory) => {
    const goRoute = vi.spyOn(fakeCore().get(AppService), 'goRoute').mockResolvedValue(true);
    const fixture = TestBed.createComponent(HTabComponent);
    fixture.componentRef.setInput('tabSelectedIndex', own);
    fixture.detectChanges();
    // Works because the buttons are rendered in the order of their indexes.
    fixture.nativeElement.querySelectorAll('button')[tapped].click();
    expect(goRoute.mock.calls[0][2]).toBe(clearHistory);
  });
});
