/*
 * Shows the loader over a page with a focused button, and follows focus, `ariaHidden` and `inert`
 * on a faked clock. The loader searches the whole document, so the page has to be attached to the
 * body. Each test ends by hiding the loader and removing the page.
 */
import { TestBed } from '@angular/core/testing';
import { LoaderOverlay } from './loader';

function setUp(more = '') {
  const ground = document.createElement('div');
  ground.innerHTML = `<ns-app><button>Pay</button></ns-app>${more}`;
  document.body.append(ground);
  const loader = TestBed.inject(LoaderOverlay);
  onTestFinished(() => {
    loader.hide();
    ground.remove();
  });
  const find = (selector: string) => ground.querySelector<HTMLElement>(selector)!;
  // `show` takes the focus only from within what it blocks, so the button must have it first.
  find('button').focus();
  return { loader, ground, find };
}

describe('the loader', () => {
  beforeEach(() => void vi.useFakeTimers());

  // The app turns inert after 300 ms: at 50 that is still to come when the loader hides, at 1000
  // it has happened.
  it.each([50, 1000])('takes the focus from the pressed button, and gives all back after %i ms', (ms) => {
    const { loader, find } = setUp();
    loader.show('Wait');
    expect([document.activeElement, find('ns-app').ariaHidden]).toEqual([document.body, 'true']);
    vi.advanceTimersByTime(ms);
    expect(!!find('ns-app').inert).toBe(ms === 1000);
    loader.hide();
    vi.advanceTimersByTime(1000);
    expect([document.activeElement, find('ns-app').ariaHidden, find('ns-app').inert]).toEqual([
      find('button'),
      null,
      false,
    ]);
  });

  it('blocks a dialog beneath it at once', () => {
    const { loader, find } = setUp('<dialog class="modal" open></dialog>');
    loader.show('Wait');
    expect(find('dialog').inert).toBe(true);
  });

  it('leaves the focus to a dialog that opens over it', () => {
    const { loader, ground, find } = setUp();
    loader.show('Wait');
    // `show` has already gathered what to block, so this dialog is not among it and keeps its
    // focus when the timer fires.
    ground.insertAdjacentHTML('beforeend', '<dialog class="modal" open><input /></dialog>');
    find('input').focus();
    vi.advanceTimersByTime(1000);
    expect([document.activeElement, !!find('dialog').inert]).toEqual([find('input'), false]);
  });
});
