import { FormControl, Validators } from '@angular/forms';

/** The rule of the forms, for a text that stands in none. */
export function isEmail(text: string): boolean {
  return !!text && !Validators.email(new FormControl(text));
}
