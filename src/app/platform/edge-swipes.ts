import { filter, fromEvent, map, Observable, switchMap, take } from 'rxjs';

const EDGE_PX = 24;
const WAY_PX = 80;

/** Emits when a finger that came down at the left edge of the screen has drawn to the right. */
export function edgeSwipes(area: HTMLElement): Observable<void> {
  return fromEvent<TouchEvent>(area, 'touchstart', { passive: true }).pipe(
    filter(({ touches }) => touches.length === 1 && touches[0].clientX < EDGE_PX),
    switchMap(({ touches: [{ clientX, clientY }] }) =>
      fromEvent<TouchEvent>(area, 'touchend').pipe(
        take(1),
        filter(
          ({ changedTouches: [end] }) => end.clientX - clientX > WAY_PX && Math.abs(end.clientY - clientY) < WAY_PX,
        ),
      ),
    ),
    map(() => undefined),
  );
}
