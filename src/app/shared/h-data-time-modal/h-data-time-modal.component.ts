/*
 * Shows one of several pickers, chosen by `type`, and turns the wheel positions into an answer
 * when DONE is tapped. Input changes set the starting row or date; `answer` later reads the same
 * row and date fields, so they are the single record of what is picked. Unknown types produce no
 * answer and emit nothing.
 */
import {
  ChangeDetectionStrategy,
  Component,
  EventEmitter,
  Input,
  OnChanges,
  Output,
  SimpleChanges,
} from '@angular/core';
import { cssSize, Size } from '../sizes';
import { InlineDialogDirective } from '../inline-dialog/inline-dialog.directive';
import { PickerPanelComponent } from '../picker-panel/picker-panel.component';
import { DateWheelComponent } from '../wheel/date-wheel.component';
import { WheelComponent } from '../wheel/wheel.component';

export interface PickOption {
  text: string;
  value: unknown;
}

export interface MonthAnswer {
  month: string;
  year: string;
}

export interface BirthAnswer {
  dey: number;
  month: number;
  year: number;
}

/**
 * The list of years holds one more entry than this, because the current year counts too: in 2030
 * it would run from 2030 to 2060.
 */
const YEARS_AHEAD = 30;

/** A picker at the foot of its host's layer. DONE always answers the rows that are seen. */
@Component({
  selector: 'h-data-time-modal',
  templateUrl: './h-data-time-modal.component.html',
  styleUrl: './h-data-time-modal.component.scss',
  host: { '(click)': 'onTapBeside($event)' },
  imports: [DateWheelComponent, InlineDialogDirective, PickerPanelComponent, WheelComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class HDataTimeModalComponent implements OnChanges {
  /**
   * Selects the shape of the answer, and `typeOptons` separately selects the list it is read from.
   */
  @Input() type: 'default' | 'birth' | 'string-list' | 'string-list-v2' | (string & {}) = 'default';
  /**
   * 1 reads the picked row from `optons`, other numbers read it from `optonsV2`. For
   * 'string-list-v2' it must not be 1, or the answer is not taken from the options shown.
   */
  @Input() typeOptons = 1;
  @Input() optons: readonly string[] = [];
  /** The one of `optons` that the wheel starts on. */
  @Input() startText?: string;
  @Input() optonsV2: readonly PickOption[] = [];
  /**
   * Compared with `===`, so the text '3' does not find an option whose value is the number 3.
   */
  @Input() defaultV2Value: unknown = null;
  @Input() minDate?: Date | null;
  @Input() maxDate?: Date | null;
  @Input() sizeLine: Size = '200';
  @Input() defaultBirthDate?: Date | null;
  @Output() readonly envDateClose = new EventEmitter<void>();
  // The screens know which answer their own type gives.
  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  @Output() readonly envDateDone = new EventEmitter<any>();

  readonly months = Array.from({ length: 12 }, (_, i) => String(i + 1).padStart(2, '0'));
  /**
   * Texts, not numbers, and worked out once when the component is created.
   */
  readonly years = Array.from({ length: YEARS_AHEAD + 1 }, (_, i) => String(new Date().getFullYear() + i));
  monthRow = 0;
  yearRow = 0;
  row = 0;
  texts: readonly string[] = [];
  date = new Date();
  protected readonly cssSize = cssSize;

  /**
   * Runs before the first render and again on later input changes, so options may arrive after the
   * value to preselect. The value is then looked up again in the new list.
   */
  ngOnChanges(changes: SimpleChanges): void {
    this.texts = this.type === 'string-list' ? this.optons : this.optonsV2.map(({ text }) => text);
    if (this.type === 'string-list-v2' && (changes['optonsV2'] || changes['defaultV2Value'])) {
      const row = this.optonsV2.findIndex(({ value }) => value === this.defaultV2Value);
      // Without a match the row stays where it was, so an unknown value leaves a fresh picker on
      // row 0.
      if (row >= 0) this.row = row;
    }
    // `indexOf` gives -1 for an unknown text, and `Math.max` turns that into row 0. With `optons`
    // of Male and Female, 'Female' starts on row 1 and 'Other' on row 0.
    if (changes['startText']) this.row = Math.max(this.texts.indexOf(this.startText ?? ''), 0);
    // A null date keeps the current one, which is the time of creation at first.
    if (changes['defaultBirthDate'] && this.defaultBirthDate) this.date = this.defaultBirthDate;
  }

  /**
   * Taps inside the panel bubble up to the host as well; just a tap whose own target is the layer
   * closes the picker.
   */
  onTapBeside(event: Event): void {
    if ((event.target as Element).matches('.layer')) this.envDateClose.emit();
  }

  onDone(): void {
    const answer = this.answer();
    if (answer !== undefined) this.envDateDone.emit(answer);
    // An empty list has nothing to pick.
    else if (this.type === 'string-list-v2') this.envDateClose.emit();
  }

  /**
   * Undefined means there is nothing to answer: `onDone` then closes an empty 'string-list-v2' and
   * does nothing for an unknown type. An empty 'string-list' still answers, with an empty text as
   * its value.
   */
  private answer(): MonthAnswer | BirthAnswer | { value: unknown } | undefined {
    const picked = this.typeOptons === 1 ? this.optons[this.row] : this.optonsV2[this.row];
    switch (this.type) {
      case 'default':
        return { month: this.months[this.monthRow], year: this.years[this.yearRow] };
      case 'birth':
        // `getMonth` counts from 0, so 5 March 1990 becomes `dey` 5, `month` 3, `year` 1990.
        return { dey: this.date.getDate(), month: this.date.getMonth() + 1, year: this.date.getFullYear() };
      case 'string-list':
        return { value: picked ?? '' };
      case 'string-list-v2':
        return picked as PickOption;
    }
    return undefined;
  }
}
