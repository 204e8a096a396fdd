import { timer } from 'rxjs';

export interface Toast {
  kind: 'error' | 'info' | 'success' | 'warning';
  message: string;
  background?: string;
  duration?: number;
  onTap?: () => void;
}

const MAX_TOASTS = 3;
const MAX_CHARACTERS = 300;

let shelf: HTMLElement | null = null;

/** Shows a short message at the top of the screen, above dialogs too, without taking touches from what lies below. */
export function showToast({ kind, message, background, duration = 5000, onTap }: Toast): void {
  shelf ??= document.createElement('div');
  shelf.className = 'toasts';
  shelf.popover = 'manual';
  shelf.setAttribute('aria-live', kind === 'error' ? 'assertive' : 'polite');

  const toast = document.createElement('button');
  toast.type = 'button';
  toast.className = `toast toast-${kind}`;
  toast.textContent = message.length > MAX_CHARACTERS ? `${message.slice(0, MAX_CHARACTERS - 1)}…` : message;
  if (background) toast.style.background = background;
  const remove = () => {
    toast.remove();
    if (shelf && !shelf.childElementCount) shelf.remove();
  };
  // The focus stays in the field or dialog that has it.
  toast.addEventListener('mousedown', (event) => event.preventDefault());
  toast.addEventListener('click', () => {
    remove();
    onTap?.();
  });
  shelf.append(toast);
  if (shelf.childElementCount > MAX_TOASTS) shelf.firstElementChild!.remove();
  raiseToasts();
  timer(duration).subscribe(remove);
}

/** Puts the toasts on top. Over a dialog they must lie inside it: all else is inert, and a tap would fall through. */
export function raiseToasts(): void {
  if (!shelf?.childElementCount) return;
  const parent = [...document.querySelectorAll('dialog[open]')].at(-1) ?? document.body;
  if (shelf.parentElement !== parent) parent.append(shelf);
  // Shown anew each time: the last one shown lies on top.
  if (shelf.matches(':popover-open')) shelf.hidePopover();
  shelf.showPopover?.();
}
