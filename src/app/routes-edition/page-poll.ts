import { inject } from '@angular/core';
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
import { AppService } from '@core/services/ui/app.service';
import { GeoLocation, type GeoPosition } from '@platform/location';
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

/**
 * For a field: what a poll reads the position with. While location is off it reads nothing, since each reading makes
 * the system ask to turn it on; the driver can be asked once.
 */
export function positionReader({ asksOnce = false } = {}): () => Promise<GeoPosition | null | undefined> {
  const app = inject(AppService);
  const location = inject(GeoLocation);
  let mayAsk = asksOnce;
  return async () => {
    if (await location.isEnabled()) return app.getLocation();
    if (!mayAsk) return undefined;
    mayAsk = false;
    return app.getLocateMe();
  };
}
