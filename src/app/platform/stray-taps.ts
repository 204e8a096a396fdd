const LAYERS = 'dialog, [role=dialog], .page';
const DOUBLE_TAP_MS = 350;

/**
 * A tap often brings or closes a page or a dialog. The second half of a double tap then falls on whatever has come up
 * under the finger, and must press nothing there.
 */
export function dropStrayTaps(): void {
  let layer: Element | null = null;
  let at = -Infinity;
  const onClick = (event: PointerEvent) => {
    const hit = (event.target as Element).closest(LAYERS);
    // Not every phone counts the taps, so that for fingers the time tells, too.
    const isQuick = event.detail === 1 && event.pointerType !== 'mouse' && event.timeStamp - at < DOUBLE_TAP_MS;
    if (hit !== layer && (event.detail > 1 || isQuick)) {
      event.preventDefault();
      event.stopImmediatePropagation();
      return;
    }
    layer = hit;
    at = event.timeStamp;
  };
  document.addEventListener('click', onClick as EventListener, { capture: true });
}
