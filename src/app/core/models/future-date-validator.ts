import type { ValidatorFn } from '@angular/forms';

/** Refuses a date that is not in the future; the date stands in the named control of the same form group. */
export function futureDateValidator(controlName: string): ValidatorFn {
  return (control) => {
    const date: unknown = controlName ? control.parent?.get(controlName)?.value : null;
    const isPast = Boolean(date) && new Date(date as string).getTime() <= Date.now();
    return isPast ? { validateMomentMinCurrent: { valid: false } } : null;
  };
}
