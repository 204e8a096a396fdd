import { filter, fromEvent, map, Observable, switchMap, take } from 'rxjs';

const EDGE_PX = 24;
const WAY_PX = 80;

/** Emits when a finger that came down at the left edge of the screen has drawn to the right. */
export function edgeSwipes(area: HTMLElement): Observable<void> {
  return fromEvent<TouchEvent>(area, 'touchstart', { passive: true }).pipe(
    // Each touch ends the wait for the one before: one that the system has cancelled has no end of its own.
    switchMap(({ touches: [{ clientX, clientY }, second] }) =>
      fromEvent<TouchEvent>(area, 'touchend').pipe(
        take(1),
        filter(() => !second && clientX < EDGE_PX),
        filter(
          ({ changedTouches: [end] }) => end.clientX - clientX > WAY_PX && Math.abs(end.clientY - clientY) < WAY_PX,
        ),
      ),
    ),
    map(() => undefined),
  );
}
