import { ChangeDetectionStrategy, Component, Input } from '@angular/core';
import { shortDay } from '@core/models/dates';
import { PickField } from '@shared/pick-field';

/** Its control holds the start of a day on this phone. */
@Component({
  selector: 'expiry-field',
  templateUrl: './pick-field.html',
  styleUrl: './pick-field.scss',
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class ExpiryFieldComponent extends PickField<Date> {
  /** The wheel starts on this day, whatever the field holds, and offers no earlier one. Today unless given. */
  @Input() minDate?: Date;

  protected get text(): string {
    return this.value ? shortDay(this.value) : '';
  }

  protected async pick(): Promise<Date | undefined> {
    const answer = await this.openWheel({ selectPickBottomType: 'date-original', minDate: this.minDate ?? new Date() });
    const day = answer?.dateOriginal;
    return day && new Date(day.year, day.month - 1, day.dey);
  }
}
