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
} from 'rxjs';
import type { PageContext } from '@platform/page-stack';

const PAUSE_MS = 2000;

/** Runs a cycle at once, and again 2 s after each end, failed or not. It rests while the page is covered. */
export function pagePoll<T>(page: PageContext, cycle: () => Observable<T> | Promise<T>): Observable<T> {
  const cycles = defer(cycle).pipe(
    catchError(() => EMPTY),
    repeat({ delay: PAUSE_MS }),
  );
  return merge(page.entered.pipe(map(() => true)), page.left.pipe(map(() => false))).pipe(
    startWith(page.inView),
    distinctUntilChanged(),
    switchMap((isSeen) => (isSeen ? cycles : EMPTY)),
  );
}
