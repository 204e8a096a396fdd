/*
 * Splits a form value in inches over two text boxes and joins them again on typing. `boxes` holds
 * the texts in the order feet, inches, on which both directions rely.
 */
import { ChangeDetectionStrategy, Component, EventEmitter, Input, Output } from '@angular/core';
import { FormWidget } from '@shared/form-widget';
import { cssSize, Size } from '@shared/sizes';
import { digitsNumber, keepOnly } from '@shared/typed-text';

/** A length in feet and inches; the form gets inches. */
@Component({
  selector: 'h-input-feet-inch',
  templateUrl: './h-input-feet-inch.component.html',
  styleUrl: './h-input-feet-inch.component.scss',
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class HInputFeetInchComponent extends FormWidget<number> {
  @Input() label = '';
  @Input() widthLabelCont: Size = '';
  @Output() readonly textChange = new EventEmitter<void>();

  boxes = [
    { unit: 'Feet', text: '' },
    { unit: 'Inch', text: '' },
  ];
  protected readonly cssSize = cssSize;
  private isWritten = false;

  /**
   * 30 becomes 2 feet and 30 - 24 = 6 inches. A zero part shows as an empty box, and so does a
   * value that isn't a number.
   */
  writeValue(value: unknown): void {
    const total = Number(value) || 0;
    const feet = Math.trunc(total / 12);
    this.boxes[0].text = String(feet || '');
    this.boxes[1].text = String(total - feet * 12 || '');
    this.isWritten = true;
  }

  onText(box: { text: string }, field: HTMLInputElement): void {
    box.text = keepOnly(field, /\D/g);
    // Nothing is reported before the form has written its first value.
    if (!this.isWritten) return;
    const [feet, inches] = this.boxes.map(({ text }) => digitsNumber(text));
    this.report(feet * 12 + inches);
    this.textChange.emit();
  }
}
