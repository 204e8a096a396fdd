import { timer } from 'rxjs';

export interface Toast {
  kind: 'error' | 'info' | 'success' | 'warning';
  message: string;
  background?: string;
  duration?: number;
  onTap?: () => void;
}

let shelf: HTMLElement | null = null;

/** Shows a short message at the top of the screen, above dialogs too, without taking touches from what lies below. */
export function showToast({ kind, message, background, duration = 5000, onTap }: Toast): void {
  shelf ??= document.createElement('div');
  shelf.className = 'toasts';
  shelf.popover = 'manual';
  shelf.setAttribute('aria-live', kind === 'error' ? 'assertive' : 'polite');
  if (!shelf.isConnected) document.body.append(shelf);
  // Shown anew each time: the last one shown lies on top.
  if (shelf.matches(':popover-open')) shelf.hidePopover();
  shelf.showPopover?.();

  const toast = document.createElement('button');
  toast.type = 'button';
  toast.className = `toast toast-${kind}`;
  toast.textContent = message;
  if (background) toast.style.background = background;
  const remove = () => {
    toast.remove();
    if (shelf && !shelf.childElementCount) shelf.remove();
  };
  toast.addEventListener('click', () => {
    remove();
    onTap?.();
  });
  shelf.append(toast);
  timer(duration).subscribe(remove);
}
