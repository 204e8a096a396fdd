import { Directive } from '@angular/core';
import { HButtonComponent } from '../h-button/h-button.component';

/** The look that the buttons of all dialogs share. */
@Directive({ selector: 'h-button[dialogButton]' })
export class DialogButtonDirective {
  constructor(button: HButtonComponent) {
    const look = { type: 'card_job', height: 50, borderRadius: 30, styleBorder: 'white', vFontSize: 16 };
    Object.assign(button, look satisfies Partial<HButtonComponent>);
  }
}
