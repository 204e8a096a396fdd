const LAYERS = 'dialog, [role=dialog], .page, .toasts';
const DOUBLE_TAP_MS = 350;
/** How far apart the two taps may be; a tap elsewhere is meant. */
const DOUBLE_TAP_PX = 50;

/**
 * A tap often brings or closes a page or a dialog. The second half of a double tap then falls on whatever has come up
 * under the finger, and must press nothing there.
 */
export function dropStrayTaps(): void {
  // Neither the layer nor the event is held: each would keep a closed page in memory.
  let layer: WeakRef<Element> | null = null;
  let last = { timeStamp: -Infinity, clientX: 0, clientY: 0 };
  const onClick = (event: PointerEvent) => {
    const hit = (event.target as Element).closest(LAYERS);
    // Not every phone counts the taps, so that for fingers the time tells, too.
    const isQuick = event.pointerType !== 'mouse' && event.timeStamp - last.timeStamp < DOUBLE_TAP_MS;
    const isNear = Math.hypot(event.clientX - last.clientX, event.clientY - last.clientY) < DOUBLE_TAP_PX;
    if (hit !== (layer && layer.deref()) && (event.detail > 1 || (event.detail === 1 && isQuick && isNear))) {
      event.preventDefault();
      event.stopImmediatePropagation();
      return;
    }
    layer = hit && new WeakRef(hit);
    last = { timeStamp: event.timeStamp, clientX: event.clientX, clientY: event.clientY };
  };
  document.addEventListener('click', onClick as EventListener, { capture: true });
}
