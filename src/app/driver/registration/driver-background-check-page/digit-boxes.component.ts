/*
 * Lets a number be typed in several short inputs and hands it to the form as a list of strings,
 * one for each box. `writeValue` brings the list in; `onText` reports a new one at each input and
 * moves the focus on.
 */
import { ChangeDetectionStrategy, Component, ElementRef, Input, QueryList, ViewChildren } from '@angular/core';
import { FormWidget } from '@shared/form-widget';
import { keepOnly } from '@shared/typed-text';

/** A number in boxes with dashes between them. Its parts stay text, for their leading zeros. */
@Component({
  selector: 'digit-boxes',
  template: `
    @for (size of sizes; track $index) {
      @if (!$first) {
        <span class="dash" aria-hidden="true"></span>
      }
      @if (isReadOnly) {
        <span class="fixed">{{ parts[$index] || hint(size) }}</span>
      } @else {
        <input
          #box
          inputmode="numeric"
          autocomplete="off"
          [attr.aria-label]="label + ', part ' + ($index + 1) + ' of ' + $count"
          [maxLength]="size"
          [placeholder]="hint(size)"
          [style.--digits]="size"
          [value]="parts[$index] || ''"
          (focus)="box.select()"
          (input)="onText($index, box)"
        />
      }
    }
  `,
  styleUrl: './digit-boxes.component.scss',
  host: { role: 'group', '[attr.aria-label]': 'label' },
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class DigitBoxesComponent extends FormWidget<readonly string[]> {
  @Input({ required: true }) label = '';
  /** How many digits each box takes. */
  @Input({ required: true }) sizes: readonly number[] = [];
  @Input() isReadOnly = false;
  @ViewChildren('box') private boxes!: QueryList<ElementRef<HTMLInputElement>>;

  protected parts: readonly string[] = [];

  /**
   * A missing or empty entry shows as the hint of X's.
   */
  writeValue(parts: unknown): void {
    this.parts = parts as readonly string[];
  }

  protected hint(size: number): string {
    return 'X'.repeat(size);
  }

  protected onText(index: number, box: HTMLInputElement): void {
    const digits = keepOnly(box, /\D/g);
    // Built from `sizes`, the list has full length even after a single entry: with sizes 3, 2, 4
    // and "12" typed in the second box, the form gets "", "12", "". A new array leaves the one the
    // form holds untouched.
    this.parts = this.sizes.map((_, i) => (i === index ? digits : (this.parts[i] ?? '')));
    this.report(this.parts);
    // After the last box `get` returns undefined, and the focus stays.
    if (digits.length === this.sizes[index]) this.boxes.get(index + 1)?.nativeElement.focus();
  }
}
