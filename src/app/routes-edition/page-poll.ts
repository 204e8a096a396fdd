import {
  catchError,
  defer,
  distinctUntilChanged,
  EMPTY,
  map,
  merge,
  Observable,
  repeat,
  startWith,
  switchMap,
  timer,
} from 'rxjs';
import type { PageContext } from '@platform/page-stack';

const PAUSE_MS = 2000;

/** Runs a cycle again 2 s after each end, failed or not. It rests while the page is covered, and goes on at once. */
export function pagePoll<T>(page: PageContext, cycle: () => Observable<T> | Promise<T>, firstDelay = 0): Observable<T> {
  const cycles = defer(cycle).pipe(
    catchError(() => EMPTY),
    repeat({ delay: PAUSE_MS }),
  );
  return merge(page.entered.pipe(map(() => true)), page.left.pipe(map(() => false))).pipe(
    startWith(page.inView),
    distinctUntilChanged(),
    switchMap((isSeen, index) => {
      if (!isSeen) return EMPTY;
      return firstDelay && !index ? timer(firstDelay).pipe(switchMap(() => cycles)) : cycles;
    }),
  );
}
