import { ChangeDetectionStrategy, Component } from '@angular/core';
import { FormWidget } from '@shared/form-widget';

/** A question at the left and its switch at the right, as a form control. The whole row is the target. */
@Component({
  selector: 'switch-row',
  template: `
    <button type="button" role="switch" [attr.aria-checked]="isOn" [disabled]="disabled" (click)="flip()">
      <span><ng-content /></span>
      <span class="track" [class.on]="isOn"></span>
    </button>
  `,
  styleUrl: './switch-row.component.scss',
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class SwitchRowComponent extends FormWidget<boolean> {
  protected isOn = false;

  writeValue(value: unknown): void {
    this.isOn = !!value;
  }

  protected flip(): void {
    this.isOn = !this.isOn;
    this.touch();
    this.report(this.isOn);
  }
}
