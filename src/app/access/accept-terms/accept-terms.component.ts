/*
 * Shows the agreement row as a form control with a boolean value. The form sets it through
 * writeValue, and a change of the box goes through onChange, which keeps the value and reports it.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { FormWidget } from '@shared/form-widget';
import { HCheckBoxComponent } from '@shared/h-check-box/h-check-box.component';

/** The agreement that a form asks for before it can be sent. The whole row is the box's target. */
@Component({
  selector: 'accept-terms',
  template: `
    <label class="card tick-row">
      <h-check-box [ngModel]="value" [ngModelOptions]="{ standalone: true }" (ngModelChange)="onChange($event)" />
      <span>
        <strong>Click Checkbox if you have read and agreed to the End User License Agreement</strong>
        By Signing in, I agree to the Terms of Use and Privacy Policy
      </span>
    </label>
  `,
  styleUrl: './accept-terms.component.scss',
  imports: [FormsModule, HCheckBoxComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class AcceptTermsComponent extends FormWidget<boolean> {
  value = false;

  /**
   * A form may write null, for instance on a reset; it becomes false, an empty box. Nothing is
   * reported from here, since the value came from the form.
   */
  writeValue(value: unknown): void {
    this.value = !!value;
  }

  onChange(value: boolean): void {
    this.value = value;
    this.report(value);
  }
}
