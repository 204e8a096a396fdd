import { DestroyRef, ErrorHandler, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { merge, Observable, Subscription, takeUntil } from 'rxjs';
import { PageContext } from '@platform/page-stack';
import { fateOf, HttpService } from '../session/http.service';
import { AppService } from '../ui/app.service';
import { FeedbackNotifier } from '../ui/feedback-notifier';
import { LoadingIndicatorService } from '../ui/loading-indicator.service';
import { WebSocketService } from './web-socket.service';

/** One load, as the page's functions see it. */
export interface LiveLoad {
  /** No load before it has succeeded. */
  readonly isFirst: boolean;
  /**
   * It only makes up for what was missed: under another page, without the socket, or while the app was away. A load
   * becomes one when its page is covered before the answer.
   */
  readonly isCatchUp: boolean;
  /** For a request after an `await` in `load`: makes it as quiet as the first one. */
  call<T>(ask: () => T): T;
  /** For a navigation or a dialog: now, or when the page is back in view, unless a newer answer has come by then. */
  whenInView(step: () => void): void;
}

export interface LiveSource<T> {
  load(load: LiveLoad): Promise<T>;
  /** Also comes while the page is covered, but never after its end. */
  show?(answer: T, load: LiveLoad): void;
  failed?(load: LiveLoad, error: unknown): void;
  /** The events that make what is shown old. */
  news?: readonly Observable<unknown>[];
}

/** Skipped: the page has ended, or is covered and will load on its return. Nobody is kept waiting for that. */
export type LoadResult = 'loaded' | 'failed' | 'skipped';

/** All that was asked for since the last load began. */
interface Wish {
  isQuiet: boolean;
  isCatchUp: boolean;
  hasLoader: boolean;
  /** The first one, or one that also stands for a load that nobody tapped for: what it was to bring is missing. */
  isOwed: boolean;
  waiting: ((result: LoadResult) => void)[];
}

/**
 * How a page follows live news: one load at a time, none while it is covered, and the first one and each quiet one
 * again until it succeeds.
 * Make it in a field or the constructor of the page or of a widget on it, with which it ends, and begin with `refresh`.
 */
export class LiveContent<T> {
  private readonly page = inject(PageContext);
  private readonly owner = inject(DestroyRef);
  private readonly app = inject(AppService);
  private readonly http = inject(HttpService);
  private readonly loader = inject(LoadingIndicatorService);
  private readonly errors = inject(ErrorHandler);

  private wish?: Wish;
  private running?: Wish;
  private hasLoaded = false;
  /** The last load failed, and its news is still missing. */
  private isBehind = false;
  private putOff: (() => void)[] = [];
  private releaseLoader?: () => void;
  private retry?: Subscription;
  private failures = 0;

  constructor(private readonly source: LiveSource<T>) {
    const on = (events: readonly Observable<unknown>[], react: () => unknown) =>
      merge(...events)
        .pipe(takeUntilDestroyed(this.owner))
        .subscribe(react);
    on(source.news ?? [], () => this.reload());
    on([inject(WebSocketService).envReopened, this.app.envApplicationResumeEvent], () => this.catchUp());
    on([this.page.left], () => {
      for (const wish of [this.wish, this.running]) if (wish) wish.isCatchUp = true;
      this.advance();
    });
    on([this.page.entered], () => (this.isBehind && !this.wish && !this.running ? this.catchUp() : this.advance()));
    this.owner.onDestroy(() => this.advance());
  }

  /** The first load, or one that the user asked for: its failure is told. Further tries are quiet. */
  refresh({ loader = true } = {}): Promise<LoadResult> {
    return this.ask({ isQuiet: false, isCatchUp: false, hasLoader: loader });
  }

  /** A load that nobody tapped for, as on news. */
  reload(): Promise<LoadResult> {
    return this.ask({ isQuiet: true, isCatchUp: !this.page.inView, hasLoader: false });
  }

  private get isSeen(): boolean {
    return this.page.inView && !this.owner.destroyed;
  }

  private catchUp(): Promise<LoadResult> {
    return this.ask({ isQuiet: true, isCatchUp: true, hasLoader: false });
  }

  private ask({ isQuiet, isCatchUp, hasLoader }: Omit<Wish, 'waiting' | 'isOwed'>): Promise<LoadResult> {
    const wish = (this.wish ??= { isQuiet, isCatchUp, hasLoader, isOwed: false, waiting: [] });
    // What the user asks for doesn't wait for a load that nobody sees, and whose answer would be older.
    if (!isQuiet && this.running?.isQuiet && this.isSeen) {
      wish.waiting.push(...this.running.waiting);
      wish.isOwed = true;
      this.running = undefined;
    }
    wish.isQuiet &&= isQuiet;
    wish.isCatchUp &&= isCatchUp;
    wish.hasLoader ||= hasLoader;
    wish.isOwed ||= isQuiet;
    return new Promise((resolve) => {
      wish.waiting.push(resolve);
      this.advance();
    });
  }

  /** Does what is due, after any change of the page, the wish or the load. */
  private advance(): void {
    if (this.isSeen && (this.running?.hasLoader || this.wish?.hasLoader)) {
      this.releaseLoader ??= this.loader.hold();
    } else {
      this.releaseLoader?.();
      this.releaseLoader = undefined;
    }
    if (!this.isSeen) {
      for (const resolve of this.wish?.waiting.splice(0) ?? []) resolve('skipped');
    } else if (!this.running) {
      if (this.wish) void this.run(this.wish);
      else for (const step of this.putOff.splice(0)) step();
    }
  }

  private async run(wish: Wish): Promise<void> {
    this.wish = undefined;
    this.running = wish;
    wish.isOwed ||= this.isBehind || !this.hasLoaded;
    this.retry?.unsubscribe();
    const load: LiveLoad = {
      isFirst: !this.hasLoaded,
      get isCatchUp() {
        return wish.isCatchUp;
      },
      call: (ask) => (wish.isQuiet ? this.http.quietly(ask) : ask()),
      whenInView: (step) => (this.isSeen ? step() : void this.putOff.push(step)),
    };
    let result: LoadResult = 'skipped';
    try {
      const answer = await load.call(() => this.source.load(load));
      if (this.owner.destroyed || this.running !== wish) return;
      this.putOff = [];
      this.source.show?.(answer, load);
      this.hasLoaded = true;
      this.failures = 0;
      result = 'loaded';
    } catch (error) {
      if (this.owner.destroyed || this.running !== wish) return;
      result = 'failed';
      if (wish.isOwed) this.tryAgain(wish, error);
      // The client has dealt with a failed request; an `Error` is a fault of the app.
      if (error instanceof Error) {
        this.errors.handleError(error);
        if (!wish.isQuiet) new FeedbackNotifier().error();
      }
      // Nothing but an earlier failure has put off a step yet.
      if (load.isFirst) this.putOff = [];
      this.source.failed?.(load, error);
    } finally {
      if (this.running === wish) {
        this.isBehind = result === 'failed' && wish.isOwed;
        this.running = undefined;
        for (const resolve of wish.waiting) resolve(result);
        this.advance();
      }
    }
  }

  /** No further news may come. A refusal or a fault of the app would only repeat itself. */
  private tryAgain({ isCatchUp }: Wish, error: unknown): void {
    if (error instanceof Error || fateOf(error) === 'refused') return;
    this.retry = this.app
      .nextTry(this.failures++)
      .pipe(takeUntil(this.page.left), takeUntilDestroyed(this.owner))
      .subscribe(() => this.ask({ isQuiet: true, isCatchUp, hasLoader: false }));
  }
}
