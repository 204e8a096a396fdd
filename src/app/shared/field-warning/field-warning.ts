import { AbstractControl } from '@angular/forms';
import { FeedbackNotifier } from '@core/services/ui/feedback-notifier';

const SPACE_ABOVE = 50;

export interface FormCheck {
  /** The element to point at, or a control's name: found by `data-field`, else by `formControlName`. */
  at: HTMLElement | string | null | undefined;
  fails: boolean;
  text: string;
  yellow?: boolean;
}

/** Scrolls so that the field stands a little below the top of what scrolls it. */
export function scrollToField(field: HTMLElement, above = SPACE_ABOVE): void {
  const view = scrollingParent(field);
  if (view) view.scrollTop += field.getBoundingClientRect().top - view.getBoundingClientRect().top - above;
}

/** Brings a field into view and points at it with a tooltip. Resolves when the tooltip has had its time. */
export async function warnField(
  field: HTMLElement | null | undefined,
  text: string,
  { above = SPACE_ABOVE, yellow = false } = {},
): Promise<void> {
  if (!field) return;
  scrollToField(field, above);
  const notifier = new FeedbackNotifier();
  await (yellow ? notifier.warningYellowTextField(field, text) : notifier.warningTextField(field, text));
}

/** True when all checks pass. Else the first that fails is brought `above` pixels below the top and told. */
export function checkForm(page: HTMLElement, checks: readonly FormCheck[], above = SPACE_ABOVE): boolean {
  const failed = checks.find(({ fails }) => fails);
  if (!failed) return true;
  const { at, text, yellow } = failed;
  void warnField(typeof at === 'string' ? fieldOf(page, at) : at, text, { above, yellow });
  return false;
}

/** Points at the first invalid control, in the order of `texts`, and tells whether there was one. */
export function warnFirstInvalid(
  page: HTMLElement,
  form: AbstractControl,
  texts: Record<string, string>,
  above = SPACE_ABOVE,
): boolean {
  const checks = Object.entries(texts).map(([at, text]) => ({ at, fails: !!form.get(at)?.invalid, text }));
  return !checkForm(page, checks, above);
}

function fieldOf(page: HTMLElement, name: string): HTMLElement | null {
  return page.querySelector(`[data-field="${name}"]`) ?? page.querySelector(`[formcontrolname="${name}"]`);
}

function scrollingParent(field: HTMLElement): HTMLElement | null {
  let view = field.parentElement;
  while (view && !/auto|scroll/.test(getComputedStyle(view).overflowY)) view = view.parentElement;
  return view;
}
