import { ChangeDetectionStrategy, Component, EventEmitter, Input, OnInit, Output } from '@angular/core';
import { FormWidget } from '../form-widget';

/**
 * Stands in a `<label>` with its text, or gets the text as `label`. A row that changes the value itself (`disableTab`)
 * must be no `<label>`: that would pass each tap on to the box, and the row would hear it twice.
 */
@Component({
  selector: 'h-check-box',
  templateUrl: './h-check-box.component.html',
  styleUrl: './h-check-box.component.scss',
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class HCheckBoxComponent extends FormWidget<boolean> implements OnInit {
  @Input() type: 'circle-default' | 'square' | 'square-grey' | 'square-blue' | 'big-green' | (string & {}) =
    'circle-default';
  @Input() disableTab = false;
  @Input() isChecked?: boolean;
  @Input() width = 25;
  @Input() label = '';
  /** The id of the words that name the box. */
  @Input() labelledBy = '';
  @Output() readonly envOnTap = new EventEmitter<boolean>();

  value = false;
  height = 25;
  iconHeight = 12.5;

  ngOnInit(): void {
    if (this.isChecked) this.value = true;
    if (this.width) this.height = Number(this.width);
    this.iconHeight = this.height / 2;
  }

  writeValue(value: unknown): void {
    this.value = !!value;
  }

  onTap(): void {
    if (this.disableTab || this.disabled) return;
    this.value = !this.value;
    this.report(this.value);
    this.envOnTap.emit(this.value);
  }
}
