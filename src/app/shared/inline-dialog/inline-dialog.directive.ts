import { CdkTrapFocus } from '@angular/cdk/a11y';
import { Directive, EventEmitter, Output } from '@angular/core';

/**
 * The layer of a dialog that a screen draws over itself. It takes the focus of a tap beside its buttons: the page below
 * would else get it, and with it the keys.
 */
@Directive({
  selector: '[inlineDialog]',
  hostDirectives: [CdkTrapFocus],
  host: {
    role: 'dialog',
    'aria-modal': 'true',
    tabindex: '-1',
    style: 'outline: none',
    '(keydown.escape)': '$event.preventDefault(); dismissed.emit()',
  },
})
export class InlineDialogDirective {
  @Output() readonly dismissed = new EventEmitter<void>();

  constructor(trap: CdkTrapFocus) {
    trap.autoCapture = true;
  }
}
