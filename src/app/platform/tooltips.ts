import { timer } from 'rxjs';

export interface TooltipLook {
  color: string;
  background: string;
  width?: number;
  duration?: number;
}

let endLast = () => {};

export function endTooltip(): void {
  endLast();
}

/**
 * Points at a field with a short text above it, or below where there is no room. Resolves when it is gone: after its
 * time, with a tap, when the next one comes, or when the field leaves the screen.
 */
export function showTooltip(field: HTMLElement, text: string, look: TooltipLook): Promise<void> {
  endLast();
  const tooltip = document.createElement('div');
  tooltip.className = 'tooltip';
  tooltip.popover = 'manual';
  tooltip.setAttribute('role', 'alert');
  tooltip.textContent = text;
  tooltip.style.color = look.color;
  tooltip.style.setProperty('--tooltip-ground', look.background);
  if (look.width) tooltip.style.width = `${look.width}px`;
  document.body.append(tooltip);
  tooltip.showPopover?.();
  place(tooltip, field);

  return new Promise((resolve) => {
    const follow = () => (field.getClientRects().length ? place(tooltip, field) : end());
    // Also tells when the field is hidden or removed, as it is when another page comes.
    const size = globalThis.ResizeObserver && new ResizeObserver(follow);
    addEventListener('scroll', follow, true);
    addEventListener('resize', follow);
    const end = () => {
      removeEventListener('scroll', follow, true);
      removeEventListener('resize', follow);
      size?.disconnect();
      ended.unsubscribe();
      tooltip.remove();
      resolve();
    };
    endLast = end;
    tooltip.addEventListener('click', end);
    // A box that has just been ticked needs no warning.
    if (field.querySelector('[role="checkbox"], [type="checkbox"]'))
      field.addEventListener('click', end, { once: true });
    const ended = timer(look.duration ?? 4000).subscribe(end);
    size?.observe(field);
  });
}

function place(tooltip: HTMLElement, field: HTMLElement): void {
  const at = field.getBoundingClientRect();
  const size = tooltip.getBoundingClientRect();
  const above = at.top - size.height - 10;
  const left = Math.min(Math.max(at.left + at.width / 2 - size.width / 2, 8), innerWidth - size.width - 8);
  tooltip.classList.toggle('tooltip-below', above < 8);
  tooltip.style.top = `${above < 8 ? at.bottom + 10 : above}px`;
  tooltip.style.left = `${left}px`;
  tooltip.style.setProperty('--arrow', `${Math.min(Math.max(at.left + at.width / 2 - left, 16), size.width - 16)}px`);
}
