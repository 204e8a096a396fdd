import { wait } from '@platform/time';
import { showToast } from '@platform/toasts';
import { showTooltip } from '@platform/tooltips';

const TOOLTIP_MS = 4000;

/** Short messages: toasts, and tooltips at form fields. Each user makes an own one. */
export class FeedbackNotifier {
  /** Shows what the back end or an exception says; takes whatever a failed call rejected with. */
  error(error?: unknown, onTap?: () => void): void {
    const message = errorMessage(error);
    console.warn(message);
    showToast({ kind: 'error', message, background: '#ff0000', onTap });
  }

  info(message: string, onTap?: () => void): void {
    showToast({ kind: 'info', message, duration: 5000, onTap });
  }

  success(message: string, onTap?: () => void): void {
    showToast({ kind: 'success', message, duration: 5000, onTap });
  }

  warning(message: string, onTap?: () => void): void {
    showToast({ kind: 'warning', message, onTap });
  }

  /** Resolves after 4 s, whether or not the user has put the tooltip away. */
  async warningTextField(field: HTMLElement, text: string, _flag = false, width?: number): Promise<void> {
    void showTooltip(field, text, { color: 'white', background: '#FF0000', width });
    await wait(TOOLTIP_MS);
  }

  async warningYellowTextField(field: HTMLElement, text: string, _flag = false, width?: number): Promise<void> {
    void showTooltip(field, text, { color: 'black', background: '#FFFF00', width });
    await wait(TOOLTIP_MS);
  }
}

export function errorMessage(error: unknown): string {
  const { message, error: text, errors } = (error ?? {}) as Record<string, unknown>;
  if (message) return String(message);
  if (text) return String(text);
  if (!errors) return 'Http Error Response';
  const fields = errors as Record<string, unknown>;
  if (fields['error']) return String(fields['error']);
  return Object.values(fields)
    .filter((value) => value)
    .map((value) => `${value} `)
    .join('');
}
