import { Directive, Optional, Self } from '@angular/core';
import { ControlValueAccessor, NgControl } from '@angular/forms';

/**
 * What every widget needs that stands on a form control or a two-way binding. The attribute lets a field warning find
 * it, also where the name is bound.
 */
@Directive({ host: { '[attr.formcontrolname]': 'control?.name' } })
export abstract class FormWidget<T> implements ControlValueAccessor {
  disabled = false;
  protected report: (value: T) => void = () => {};
  protected touch: () => void = () => {};

  constructor(@Self() @Optional() protected readonly control: NgControl | null) {
    if (control) control.valueAccessor = this;
  }

  abstract writeValue(value: unknown): void;

  registerOnChange(report: (value: T) => void): void {
    this.report = report;
  }

  registerOnTouched(touch: () => void): void {
    this.touch = touch;
  }

  setDisabledState(disabled: boolean): void {
    this.disabled = disabled;
  }
}
