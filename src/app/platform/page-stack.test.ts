/*
 * Tests the page stack with real components in a real outlet. Every test begins with an empty
 * stack and its own guard, whose answer it can replace. Pages enter themselves in a shared set
 * while they live, so its size shows what was not destroyed, while the host's children and text
 * show what is in the document, covered pages included.
 */
import { ApplicationRef, ChangeDetectionStrategy, Component, DestroyRef, ErrorHandler, inject } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { GUARD_TIMEOUT_MS, PAGE_ROUTES, PageContext, PageGuard, PageOutlet, PageRoute, PageStack } from './page-stack';

const alive = new Set<string>();

@Component({
  selector: 'form-page',
  template: '<input aria-label="name" /><p [scrollTop]="page.params[\'top\']">{{ page.params["id"] }}</p>',
  changeDetection: ChangeDetectionStrategy.Eager,
})
class FormPage {
  /**
   * A new id for each instance, so that two pages of the same path count as two.
   */
  readonly id = crypto.randomUUID();
  constructor(readonly page: PageContext) {
    alive.add(this.id);
    inject(DestroyRef).onDestroy(() => alive.delete(this.id));
  }
}

@Component({ selector: 'broken-page', template: '', changeDetection: ChangeDetectionStrategy.Eager })
class BrokenPage {
  constructor() {
    throw new Error('broken constructor');
  }
}

@Component({
  selector: 'broken-view-page',
  template: '{{ nothing.here }}',
  changeDetection: ChangeDetectionStrategy.Eager,
})
class BrokenViewPage {
  /**
   * The template throws on null at the first change detection, when the element is already in the
   * host, so a failed opening has to take it out again.
   */
  nothing = null as unknown as { here: string };
}

class Guard implements PageGuard {
  /**
   * Lets the page open unless a test puts in a guard that refuses, navigates, rejects or never
   * answers.
   */
  decide: () => Promise<boolean> = async () => true;
  canActivate(): Promise<boolean> {
    return this.decide();
  }
}

const routes: PageRoute[] = [
  { path: '', component: FormPage, canActivate: Guard },
  { path: 'plain', component: FormPage, data: { type: 'x' } },
  { path: 'item/:id', load: async () => FormPage },
  { path: 'broken', component: BrokenPage },
  { path: 'broken-view', component: BrokenViewPage },
  { path: 'unreachable', load: () => Promise.reject(new Error('no connection')) },
];

describe('PageStack', () => {
  let stack: PageStack;
  let guard: Guard;
  let host: HTMLElement;
  const paths = () => [...host.children].map((page) => page.tagName.toLowerCase());
  const visible = () => [...host.children].filter((page) => (page as HTMLElement).style.display !== 'none');

  beforeEach(() => {
    alive.clear();
    TestBed.configureTestingModule({
      providers: [
        { provide: PAGE_ROUTES, useValue: routes },
        { provide: Guard, useValue: (guard = new Guard()) },
        { provide: ErrorHandler, useValue: { handleError: () => {} } },
      ],
    });
    const outlet = TestBed.createComponent(PageOutlet);
    // Outside the document no element could take the focus, which the tests check.
    document.body.append((host = outlet.nativeElement));
    stack = TestBed.inject(PageStack);
  });
  afterEach(() => host.remove());

  it('opens a fresh page each time and comes back to the same one with its state', async () => {
    await stack.go(['item', 7], { query: { mode: 'a' } });
    const first = stack.current!;
    const input = host.querySelector('input')!;
    input.value = 'typed';
    input.focus();
    await stack.go(['item/8']);

    expect(stack.current!.params).toEqual({ id: '8' });
    // The covered page is hidden but still in the document, so its 7 stands before the 8 of the
    // new one.
    expect(host.textContent).toBe('78');
    expect([first.inView, visible().length, alive.size]).toEqual([false, 1, 2]);

    let entered = 0;
    first.entered.subscribe(() => entered++);
    expect(await stack.back()).toBe(true);
    expect([stack.current, entered, alive.size]).toEqual([first, 1, 1]);
    expect([host.querySelector('input')!.value, document.activeElement]).toEqual(['typed', input]);
    expect(first.query).toEqual({ mode: 'a' });
    expect(await stack.back()).toBe(false);
  });

  it('scrolls a page back to its place, unless the page wants another', async () => {
    await stack.go(['plain']);
    const page = stack.current!;
    const list = host.querySelector('p')!;
    const places: number[] = [];
    page.entered.subscribe(() => places.push(list.scrollTop));
    list.scrollTop = 220;
    // The first round wishes for nothing and gets the noted 220 back. In the second the page's own
    // binding writes 30 in the change detection that follows the restoring, and so wins.
    for (const wish of [{}, { top: 30 }]) {
      await stack.go(['item', 1]);
      list.scrollTop = 100; // as Safari does it
      Object.assign(page.params, wish);
      await stack.back();
    }
    expect(places).toEqual([220, 30]);
  });

  it.each([
    ['broken', 'broken constructor'],
    ['broken-view', "null (reading 'here')"],
    ['unreachable', 'no connection'],
    ['nowhere', 'There is no page "nowhere".'],
  ])('leaves the present page untouched when "%s" fails to open', async (path, message) => {
    await stack.go(['plain']);
    // History is cleared only after the new page stands. Were it done earlier, the failure would
    // leave the user with no page at all.
    await expect(stack.go([path], { clearHistory: true })).rejects.toThrow(message);
    expect([stack.size, stack.current!.path, paths(), alive.size]).toEqual([1, 'plain', ['form-page'], 1]);
    expect((host.firstElementChild as HTMLElement).inert).toBeFalsy();
    // A failed navigation must not block the chain: the next one still runs, and opens.
    expect(await stack.go(['item', 1])).toBe(true);
  });

  it('takes no further taps while a page is coming', async () => {
    await stack.go(['plain']);
    const page = host.firstElementChild as HTMLElement;
    // The guard answers with the page's inert flag, so the page opens only if the one below was
    // already locked while the guard decided.
    guard.decide = async () => page.inert;
    expect(await stack.go([''])).toBe(true);
    guard.decide = async () => false;
    await stack.back();
    await stack.go(['']);
    // After a refusal the page stays on top and must take taps again.
    expect([stack.current!.path, page.inert]).toEqual(['plain', false]);
  });

  it('runs navigations of one turn one after the other', async () => {
    const done = await Promise.all([
      stack.go(['item', 1]),
      stack.go(['plain']),
      stack.go(['item', 1]),
      stack.back(),
      stack.go(['item', 2], { clearHistory: true }),
      stack.go(['item', 2]),
    ]);
    expect(done).toEqual([true, true, true, true, true, true]);
    // The back call removes the second "item/1". Then "item/2" clears the two pages left and opens
    // again on top of itself, which makes two pages and the text "22".
    expect([stack.size, host.textContent, alive.size]).toEqual([2, '22', 2]);
  });

  it('lets a guard send the user elsewhere, and what waited comes after it', async () => {
    guard.decide = async () => {
      // Waiting here works because navigations made during a guard's decision go to an inner
      // chain; in the outer one this call would wait for the guard, and the guard for it.
      await stack.go(['plain'], { clearHistory: true });
      void stack.go(['item', 3]);
      return false;
    };
    const guarded = stack.go(['']);
    const later = stack.go(['item', 4]);
    expect([await guarded, await later]).toEqual([false, true]);
    // The plain page shows no text. Item 3, which the guard didn't wait for, still comes before
    // item 4, because the outer chain waits for the inner one to end.
    expect([stack.size, host.textContent]).toEqual([3, '34']);

    guard.decide = () => Promise.reject(new Error('guard'));
    await expect(stack.go([''])).rejects.toThrow('guard');
    expect(await stack.go(['plain'])).toBe(true);
  });

  it('opens the page when its guard never answers', async () => {
    vi.useFakeTimers();
    try {
      guard.decide = () => new Promise(() => {});
      const opened = stack.go(['']);
      // The guard's promise never settles, so only the time limit, which counts as a yes, can open
      // the page.
      await vi.advanceTimersByTimeAsync(GUARD_TIMEOUT_MS);
      expect(await opened).toBe(true);
    } finally {
      vi.useRealTimers();
    }
  });

  it('leaves nothing behind after fifty pages', async () => {
    // Taken before the first page opens, so that at the end just the view of the one remaining
    // page may be added.
    const { viewCount } = TestBed.inject(ApplicationRef);
    let destroyed = 0;
    for (let id = 0; id < 50; id++) {
      await stack.go(['item', id]);
      stack.current!.destroyed.subscribe(() => destroyed++);
    }
    await stack.go(['plain'], { clearHistory: true });
    expect([stack.size, host.children.length, alive.size, destroyed]).toEqual([1, 1, 1, 50]);
    expect(TestBed.inject(ApplicationRef).viewCount).toBe(viewCount + 1);
  });

  it('clears the history down to the topmost page that holds work', async () => {
    for (const id of [1, 2, 3, 4]) {
      await stack.go(['item', id]);
      // Odd ids hold work. Of 1 to 4 the topmost is 3, so opening 5 removes 4 and keeps 1, 2 and
      // 3; page 5 holds none and goes when 6 opens.
      stack.current!.holdsWork = () => id % 2 > 0;
    }
    for (const id of [5, 6]) await stack.go(['item', id], { clearHistory: 'aboveWork' });
    expect([host.textContent, visible().length, alive.size]).toEqual(['1236', 1, 4]);
    await stack.back();
    expect([host.textContent, visible().length]).toEqual(['123', 1]);
  });

  it('checks covered pages no more, and the page that comes back at once', async () => {
    await stack.go(['plain']);
    // The cast gets round the readonly type, so that the test can change what the template shows.
    const label = (stack.current as unknown as { params: { id: string } }).params;
    const app = TestBed.inject(ApplicationRef);
    await stack.go(['item', 1]);
    label.id = 'changed';
    app.tick();
    // Only the 1 of the top page shows: the tick passed over the covered page, whose text is still
    // empty.
    expect(host.textContent).toBe('1');
    await stack.back();
    expect(host.textContent).toBe('changed');
  });
});
