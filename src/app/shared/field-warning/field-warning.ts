import { AbstractControl } from '@angular/forms';
import { FeedbackNotifier } from '@core/services/ui/feedback-notifier';

const SPACE_ABOVE = 50;

/** Scrolls so that the field stands 50 below the top of what scrolls it. */
export function scrollToField(field: HTMLElement): void {
  const view = scrollingParent(field);
  if (view) view.scrollTop += field.getBoundingClientRect().top - view.getBoundingClientRect().top - SPACE_ABOVE;
}

/** Brings a field into view and points at it with a red tooltip. Resolves when the tooltip has had its time. */
export async function warnField(field: HTMLElement | null | undefined, text: string): Promise<void> {
  if (!field) return;
  scrollToField(field);
  await new FeedbackNotifier().warningTextField(field, text);
}

/**
 * Points at the first of the controls that fails, in the order of `texts`, and tells whether one did. A control's
 * field is found by its `formControlName`, or by `data-field` where another element should be pointed at.
 */
export function warnFirstInvalid(page: HTMLElement, form: AbstractControl, texts: Record<string, string>): boolean {
  const name = Object.keys(texts).find((control) => form.get(control)?.invalid);
  if (!name) return false;
  const field = page.querySelector<HTMLElement>(`[data-field="${name}"]`);
  void warnField(field ?? page.querySelector<HTMLElement>(`[formcontrolname="${name}"]`), texts[name]);
  return true;
}

function scrollingParent(field: HTMLElement): HTMLElement | null {
  let view = field.parentElement;
  while (view && !/auto|scroll/.test(getComputedStyle(view).overflowY)) view = view.parentElement;
  return view;
}
