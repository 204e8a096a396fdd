import {
  ApplicationRef,
  ChangeDetectionStrategy,
  ChangeDetectorRef,
  Component,
  ComponentRef,
  createComponent,
  ElementRef,
  EnvironmentInjector,
  ErrorHandler,
  Injectable,
  InjectionToken,
  Injector,
  NgZone,
  ProviderToken,
  Type,
} from '@angular/core';
import { Subject } from 'rxjs';
import { Layers } from './layers';

export interface PageGuard {
  canActivate(): Promise<boolean>;
}

/** A row of the route table. `load` brings the screen's code when it is first needed. */
export interface PageRoute {
  path: string;
  component?: Type<unknown>;
  load?: () => Promise<Type<unknown>>;
  /** The users on whose main road it lies: for them its code is loaded ahead. A guest is not signed in. */
  ahead?: readonly ('guest' | 'consumer' | 'driver')[];
  data?: Readonly<Record<string, unknown>>;
  canActivate?: ProviderToken<PageGuard>;
}

export const PAGE_ROUTES = new InjectionToken<readonly PageRoute[]>('page routes');

export type Query = Readonly<Record<string, unknown>>;

export interface GoOptions {
  animation?: string | null;
  /** `'aboveWork'` leaves the topmost page that holds work, and all beneath it. */
  clearHistory?: boolean | 'aboveWork';
  query?: Query;
}

/** What a page, and everything inside it, can know of its place in the stack. */
export class PageContext {
  /** Emits each time the page stands fully on screen: when it opens and when the user comes back to it. */
  readonly entered = new Subject<void>();
  /** Emits when another page covers this one, and before it is destroyed. */
  readonly left = new Subject<void>();
  /** The phone's back key, while this page is on top, isn't held, and has no dialog or layer over it. */
  readonly backPressed = new Subject<void>();
  readonly destroyed = new Subject<void>();
  readonly layers = new Layers();
  /** Whether something that was entered would be lost with the page. A page that can tell sets its own. */
  holdsWork = (): boolean => false;
  private holds = false;

  constructor(
    readonly path: string,
    readonly params: Readonly<Record<string, string>>,
    readonly query: Query,
    readonly data: Readonly<Record<string, unknown>>,
    private readonly isTop: (page: PageContext) => boolean,
  ) {}

  get inView(): boolean {
    return this.isTop(this);
  }

  get isHeld(): boolean {
    return this.holds;
  }

  /**
   * For posting and paying: until the action has ended, neither the back key nor the swipe leaves the page, and a
   * second call does nothing. Dialogs and layers that the action opens close as ever.
   */
  async hold<T>(action: () => Promise<T>): Promise<T | undefined> {
    if (this.holds) return undefined;
    this.holds = true;
    try {
      return await action();
    } finally {
      this.holds = false;
    }
  }
}

interface Entry {
  context: PageContext;
  component: ComponentRef<unknown>;
  element: HTMLElement;
  animation?: string | null;
  focus?: HTMLElement | null;
  places?: readonly Place[];
}

/** How far a part of a page is scrolled. */
interface Place {
  part: Element;
  top: number;
  left: number;
}

class Level {
  tail: Promise<unknown> = Promise.resolve();
  decision: Promise<unknown> = Promise.resolve();
}

const SLIDE_MS = 200;
/** A guard that never answers would lock the app on an empty screen. */
export const GUARD_TIMEOUT_MS = 60000;

@Injectable({ providedIn: 'root' })
export class PageStack {
  /** Emits when a fresh page stands. */
  readonly opened = new Subject<void>();
  /** Set while the loader is up, and ends with it: no page below can take the focus. */
  busy?: Promise<void>;
  private host: HTMLElement | null = null;
  private readonly entries: Entry[] = [];
  /** The paths of the navigations that have not ended yet. */
  private readonly coming: string[] = [];
  private level = new Level();

  constructor(
    private readonly app: ApplicationRef,
    private readonly environment: EnvironmentInjector,
    private readonly injector: Injector,
    private readonly zone: NgZone,
    private readonly errors: ErrorHandler,
  ) {}

  get current(): PageContext | undefined {
    return this.entries.at(-1)?.context;
  }

  /** The page that the one on top goes back to. */
  get previous(): PageContext | undefined {
    return this.entries.at(-2)?.context;
  }

  get size(): number {
    return this.entries.length;
  }

  get holdsWork(): boolean {
    return this.entries.some(({ context }) => context.holdsWork());
  }

  attach(host: HTMLElement): void {
    this.host = host;
  }

  /** Opens a fresh page. False when the page's guard sent the user elsewhere. */
  go(commands: readonly unknown[], options: GoOptions = {}): Promise<boolean> {
    const path = commands
      .map((part) => String(part))
      .join('/')
      .replace(/^\/+/, '');
    this.coming.push(path);
    return this.run(() => this.forward(path, options).finally(() => this.coming.splice(this.coming.indexOf(path), 1)));
  }

  /** Whether a page of this path lies in the stack or is on its way there. */
  has(path: string): boolean {
    return this.coming.includes(path) || this.entries.some(({ context }) => context.path === path);
  }

  back(): Promise<boolean> {
    return this.run(() => this.backward());
  }

  private run<T>(work: () => Promise<T>): Promise<T> {
    const level = this.level;
    const result = level.tail.then(() => this.zone.run(work)).finally(() => level.decision);
    level.tail = result.catch(() => {});
    return result;
  }

  /** While a guard decides, navigations go to an inner chain of their own: a guard that navigates would else wait for itself. */
  private decide(guard: () => Promise<boolean>): Promise<boolean> {
    const outer = this.level;
    const inner = (this.level = new Level());
    const answer = within(guard(), GUARD_TIMEOUT_MS, true);
    outer.decision = answer
      .catch(() => {})
      .then(() => {
        this.level = outer;
        return inner.tail;
      });
    return answer;
  }

  private async forward(path: string, options: GoOptions): Promise<boolean> {
    const { route, params } = this.find(path);
    const asking = this.entries.at(-1);
    const focus = focusWithin(asking?.element);
    // Before the page is inert: after that, to read them costs a layout.
    const places = placesWithin(asking?.element);
    // A second tap, while the page is still coming, would open a second one.
    if (asking) asking.element.inert = true;
    const type = await this.admit(route).finally(() => {
      if (asking && asking === this.entries.at(-1)) asking.element.inert = false;
    });
    if (!type) return false;

    const old = this.entries.at(-1);
    const oldFocus = old === asking ? focus : focusWithin(old?.element);
    const entry = this.open(type, new PageContext(path, params, options.query ?? {}, route.data ?? {}, this.isTop));
    entry.animation = options.animation;
    if (old) {
      old.focus = oldFocus;
      old.places = old === asking ? places : [];
      old.element.inert = true;
      this.safely(() => old.context.left.next());
      await animate(entry, 'normal');
    }
    const { clearHistory } = options;
    if (clearHistory) {
      const older = this.entries.slice(0, -1);
      const stays = ({ context }: Entry) => clearHistory === 'aboveWork' && context.holdsWork();
      const left = older.findLastIndex(stays) + 1;
      for (const other of this.entries.splice(left, older.length - left)) this.destroy(other);
    }
    if (old && this.entries.includes(old)) this.cover(old);
    // To move the focus costs a layout, and before the first page there is nothing to take it from.
    if (old) this.focusOn(entry);
    this.enter(entry);
    this.opened.next();
    return true;
  }

  /** The page's class, or null when its guard has sent the user elsewhere. */
  private async admit({ canActivate, component, load }: PageRoute): Promise<Type<unknown> | null> {
    if (canActivate) {
      const guard = this.injector.get(canActivate);
      if (!(await this.decide(async () => guard.canActivate()))) return null;
    }
    return component ?? load!();
  }

  private async backward(): Promise<boolean> {
    const below = this.entries.at(-2);
    if (!below) return false;
    const top = this.entries.pop()!;
    top.element.inert = true;
    this.safely(() => top.context.left.next());
    below.element.style.display = '';
    // Safari has lost some. What the page scrolls to by itself, from here on, wins.
    for (const { part, top, left } of below.places ?? []) Object.assign(part, { scrollTop: top, scrollLeft: left });
    changeDetector(below).reattach();
    this.safely(() => below.component.changeDetectorRef.detectChanges());
    await animate(top, 'reverse');
    this.destroy(top);
    below.element.inert = false;
    this.focusOn(below);
    this.enter(below);
    return true;
  }

  private readonly isTop = (page: PageContext): boolean => this.current === page;

  private find(path: string): { route: PageRoute; params: Record<string, string> } {
    const segments = path.split('/');
    for (const route of this.injector.get(PAGE_ROUTES)) {
      const pattern = route.path.split('/');
      if (pattern.length !== segments.length) continue;
      const params: Record<string, string> = {};
      const fits = pattern.every((part, i) => {
        if (!part.startsWith(':')) return part === segments[i];
        params[part.slice(1)] = segments[i];
        return segments[i] !== '';
      });
      if (fits) return { route, params };
    }
    throw new Error(`There is no page "${path}".`);
  }

  /** Either the page stands completely or nothing has changed. */
  private open(type: Type<unknown>, context: PageContext): Entry {
    const entry = { context } as Entry;
    this.entries.push(entry); // first, so that the page finds itself on top from its constructor on
    try {
      entry.component = createComponent(type, {
        environmentInjector: this.environment,
        elementInjector: Injector.create({
          parent: this.injector,
          providers: [{ provide: PageContext, useValue: context }],
        }),
      });
      entry.element = entry.component.location.nativeElement;
      entry.element.classList.add('page');
      entry.element.dataset['path'] = context.path;
      entry.element.tabIndex = -1;
      entry.element.role = 'group';
      this.host!.append(entry.element);
      this.app.attachView(entry.component.hostView);
      entry.component.changeDetectorRef.detectChanges();
      return entry;
    } catch (error) {
      this.entries.splice(this.entries.indexOf(entry), 1);
      this.destroy(entry);
      throw error;
    }
  }

  /** Covered pages keep their state and subscriptions, but cost no layout and can't break the page on top. */
  private cover(entry: Entry): void {
    entry.element.style.display = 'none';
    changeDetector(entry).detach();
  }

  private focusOn(entry: Entry): void {
    if (this.busy) {
      void this.busy.then(() => entry.context.inView && this.focusOn(entry));
      return;
    }
    const { element, focus } = entry;
    entry.focus = null;
    if (focus?.isConnected) focus.focus({ preventScroll: true });
    else if (!element.contains(document.activeElement)) {
      // A screen reader would else make up a name from whatever lies on the page.
      element.ariaLabel = element.querySelector('h1')?.textContent ?? document.title;
      element.focus({ preventScroll: true });
    }
  }

  private enter(entry: Entry): void {
    this.safely(() => entry.context.entered.next());
  }

  private destroy(entry: Entry): void {
    this.safely(() => entry.context.destroyed.next());
    this.safely(() => entry.component?.destroy());
    entry.element?.remove();
  }

  private safely(action: () => void): void {
    try {
      action();
    } catch (error) {
      this.errors.handleError(error);
    }
  }
}

/** The page's own one. Detaching the view from the application would take the page out of the document. */
function changeDetector({ component }: Entry): ChangeDetectorRef {
  return component.injector.get(ChangeDetectorRef);
}

function focusWithin(element?: HTMLElement): HTMLElement | null {
  const active = document.activeElement;
  return element && active instanceof HTMLElement && active !== element && element.contains(active) ? active : null;
}

function placesWithin(element?: HTMLElement): Place[] {
  return [...(element?.querySelectorAll('*') ?? [])]
    .map((part) => ({ part, top: part.scrollTop, left: part.scrollLeft }))
    .filter(({ top, left }) => top || left);
}

function within<T>(promise: Promise<T>, ms: number, otherwise: T): Promise<T> {
  return new Promise((resolve, reject) => {
    // eslint-disable-next-line no-restricted-globals -- cleared as soon as the promise settles
    const timer = setTimeout(() => resolve(otherwise), ms);
    promise.then(resolve, reject).finally(() => clearTimeout(timer));
  });
}

async function animate({ element, animation }: Entry, direction: 'normal' | 'reverse'): Promise<void> {
  if (animation !== 'slide' || !element.animate || matchMedia('(prefers-reduced-motion: reduce)').matches) return;
  const frames = [{ transform: 'translateX(100%)' }, { transform: 'none' }];
  // Without "both" a leaving page would flash up once more between its slide and its removal.
  const slide = element.animate(frames, { duration: SLIDE_MS, easing: 'ease-out', direction, fill: 'both' });
  await slide.finished.catch(() => {});
  if (direction === 'normal') slide.cancel();
}

/** The place where the stack puts its pages. */
@Component({
  selector: 'page-outlet',
  template: '',
  styles: ':host { position: absolute; inset: 0; overflow: hidden; }',
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class PageOutlet {
  constructor(element: ElementRef<HTMLElement>, stack: PageStack) {
    stack.attach(element.nativeElement);
  }
}
