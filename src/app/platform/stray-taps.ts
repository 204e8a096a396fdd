import { timer } from 'rxjs';

const LAYERS = 'dialog, [role=dialog], .page, .toasts';
const CONTROLS = 'button, a, input, select, textarea, summary, [role=button]';
const DOUBLE_TAP_MS = 350;
/** How far apart the two taps may be; a tap elsewhere is meant. */
const DOUBLE_TAP_PX = 50;
/** So near to one another that no control between them is missed. */
const AROUND_THE_FINGER = [-50, -25, 0, 25, 50].flatMap((x) =>
  [-50, -25, 0, 25, 50].filter((y) => Math.hypot(x, y) <= DOUBLE_TAP_PX).map((y) => [x, y]),
);
/** A button shrinks a little under the finger. */
const SAME_PLACE_PX = 10;
const JUST_CAME = 'data-just-came';
const REST_MS = 1000;

interface Look {
  words: string;
  x: number;
  y: number;
}

/** When a finger was last lifted. A tap on the loader counts, too, of which an iPhone tells no click; a scroll doesn't. */
let liftedAt = -Infinity;

/**
 * For what replaces the step that the user was at, where a tap can't be taken back: its buttons are pale and take none
 * until the finger has rested for a second, since that may still tap for the old step.
 */
export function waitForRest(element: HTMLElement): void {
  const rested = performance.now() - liftedAt;
  // Tests start the clock anew, which leaves the last tap in the future.
  const isBusy = rested >= 0 && rested < REST_MS;
  element.toggleAttribute(JUST_CAME, isBusy);
  if (isBusy) timer(REST_MS - rested).subscribe(() => waitForRest(element));
}

/** The same for what comes by itself: the finger may be busy on the keyboard, of which a page hears nothing. */
export function comeUnasked(element: HTMLElement): void {
  liftedAt = performance.now();
  waitForRest(element);
}

/**
 * A tap often brings something new. The second half of a double tap then falls on whatever has come up under the finger,
 * and must press nothing there. What lay there before can be pressed as fast as one likes.
 */
export function dropStrayTaps(): void {
  /** What lay around the finger at the last tap. Weak, or it would keep a closed page in memory. */
  let seen = new WeakMap<Element, Look>();
  let pressed = new WeakSet<Element>();
  let last = { timeStamp: -Infinity, clientX: 0, clientY: 0, area: new DOMRect() };
  let pointerType = '';

  const isStray = (event: PointerEvent): boolean => {
    const target = event.target as Element;
    if (target.closest(`[${JUST_CAME}]`)) return true;

    // Not every phone counts the taps, so that for fingers the time tells, too.
    const isQuick = pointerType !== 'mouse' && event.timeStamp - last.timeStamp < DOUBLE_TAP_MS;
    const isNear = Math.hypot(event.clientX - last.clientX, event.clientY - last.clientY) < DOUBLE_TAP_PX;
    if (event.detail === 1 && !(isQuick && isNear)) return false;
    const control = controlOf(target);
    if (!looksAlike(seen.get(control), lookOf(control))) return true;
    // It may have reached under what was pressed, and is laid bare now.
    return !pressed.has(control) && isWithin(last.area, event);
  };
  const onClick = (event: PointerEvent) => {
    if (!event.detail) return; // a key, a screen reader or a label
    if (isStray(event)) {
      event.preventDefault();
      event.stopImmediatePropagation();
      // A finger that goes on hammering still taps for the old.
      last.timeStamp = event.timeStamp;
      return;
    }
    const { timeStamp, clientX, clientY } = event;
    const control = controlOf(event.target as Element);
    const area = control.matches(CONTROLS) ? control.getBoundingClientRect() : new DOMRect();
    last = { timeStamp, clientX, clientY, area };
    pressed = new WeakSet([control]);
    seen = new WeakMap();
    for (const [x, y] of AROUND_THE_FINGER) {
      const hit = document.elementFromPoint(clientX + x, clientY + y);
      if (hit) seen.set(controlOf(hit), lookOf(controlOf(hit)));
    }
  };
  // Some iPhones call a finger's click that of a mouse.
  document.addEventListener('pointerdown', (event) => (pointerType = event.pointerType), { capture: true });
  document.addEventListener('pointerup', () => (liftedAt = performance.now()), { capture: true });
  document.addEventListener('click', onClick as EventListener, { capture: true });
}

/** A label passes its click on to its field, which is one tap. Beside all controls the page or dialog itself counts. */
function controlOf(element: Element): Element {
  return element.closest('label')?.control ?? element.closest(CONTROLS) ?? element.closest(LAYERS) ?? document.body;
}

function lookOf(element: Element): Look {
  if (!element.matches(CONTROLS)) return { words: '', x: 0, y: 0 };
  const { x, y } = element.getBoundingClientRect();
  return { words: element.textContent + (element.getAttribute('aria-label') ?? ''), x, y };
}

function isWithin({ left, right, top, bottom }: DOMRect, { clientX, clientY }: PointerEvent): boolean {
  return clientX >= left && clientX <= right && clientY >= top && clientY <= bottom;
}

function looksAlike(one: Look | undefined, other: Look): boolean {
  return one?.words === other.words && Math.hypot(one.x - other.x, one.y - other.y) < SAME_PLACE_PX;
}
