import { ChangeDetectionStrategy, Component } from '@angular/core';
import { ControlContainer, FormGroupDirective, ReactiveFormsModule } from '@angular/forms';
import { HInputComponent } from '../h-input/h-input.component';

/** The first fields of a sign-up, for a `.fields` card in a form with `accountControls`. */
@Component({
  selector: 'account-fields',
  templateUrl: './account-fields.component.html',
  styles: `
    :host {
      display: contents;
      --hint-size: min(var(--text-14), 3.6vw); /* the longest hint fits into its field */
    }
  `,
  viewProviders: [{ provide: ControlContainer, useExisting: FormGroupDirective }],
  imports: [ReactiveFormsModule, HInputComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class AccountFieldsComponent {}
