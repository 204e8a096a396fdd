import { ChangeDetectionStrategy, Component, Input } from '@angular/core';
import { SelectedModalOption } from '@core/models/dialogs';
import { PickField } from '@shared/pick-field';

/** Its control holds the value of one of the options. */
@Component({
  selector: 'wheel-field',
  templateUrl: './pick-field.html',
  styleUrl: './pick-field.scss',
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class WheelFieldComponent extends PickField<unknown> {
  @Input() options: readonly SelectedModalOption[] = [];
  /** Asked at a tap while there are no options, as after a failed load. */
  @Input() loadOptions?: () => Promise<readonly SelectedModalOption[]>;
  /** Shown for a value that isn't on offer. */
  @Input() otherText?: string | null;

  protected get text(): string {
    return this.options.find(({ value }) => value === this.value)?.text ?? this.otherText ?? '';
  }

  protected async pick(): Promise<unknown> {
    const options = this.options.length ? this.options : await this.loadOptions?.();
    if (!options?.length) return undefined;
    const row = options.findIndex(({ value }) => value === this.value);
    const answer = await this.openWheel({ items: options.map(({ text }) => text), selectedIndex: Math.max(row, 0) });
    return answer && options[answer.selectDatePickIndex].value;
  }
}
