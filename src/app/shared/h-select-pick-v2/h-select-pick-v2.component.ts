/*
 * Offers one of several wheels, chosen by selectPickBottomType, and closes its dialog with what
 * was picked. The constructor settles the starting values from the context, so DONE has a full
 * answer even if no wheel is turned. The public fields for index, time and date hold the current
 * choice, and pickDateDone reads them only when it closes.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { SelectPickContext, SelectPickResult } from '@core/models/dialogs';
import { DialogContext } from '@platform/dialogs';
import { PickerPanelComponent } from '../picker-panel/picker-panel.component';
import { TimeWheelComponent, timeOfToday } from '../time-wheel/time-wheel.component';
import { DateWheelComponent } from '../wheel/date-wheel.component';
import { WheelComponent } from '../wheel/wheel.component';

/**
 * Looked up with the picker type, so a new type needs an entry here as well.
 */
const LABELS = { date: 'Choose', 'start-time': 'Start time', 'end-time': 'End time', 'date-original': 'Choose a date' };

/** A list, time or date wheel at the foot of the screen. */
@Component({
  selector: 'h-select-pick-v2',
  templateUrl: './h-select-pick-v2.component.html',
  // The dialog's host keeps the safe area free; the panel's ground reaches below it.
  styles: ':host { align-self: flex-end; width: 100%; margin-bottom: calc(-1 * var(--safe-bottom)); }',
  imports: [DateWheelComponent, PickerPanelComponent, TimeWheelComponent, WheelComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class HSelectPickV2Component {
  readonly selectPickBottomType: NonNullable<SelectPickContext['selectPickBottomType']>;
  readonly label: string;
  readonly cancelLabel: string;
  readonly dateOptons: readonly string[];
  readonly minDate: Date | null;
  readonly maxDate: Date | null;
  readonly hour: number;
  readonly minute: number;
  selectDatePickIndex: number;
  /**
   * Starts out set for the two time types and undefined for the others.
   */
  selectTimePick?: Date;
  date: Date;

  constructor(private readonly dialog: DialogContext<SelectPickContext, SelectPickResult>) {
    const context = dialog.context ?? {};
    this.selectPickBottomType = context.selectPickBottomType || 'date';
    this.label = LABELS[this.selectPickBottomType];
    // Unlike the defaults around it, ?? keeps an empty string, so a caller can pass '' as the
    // label.
    this.cancelLabel = context.cancelLabel ?? 'CANCEL';
    this.dateOptons = context.items || [];
    this.selectDatePickIndex = context.selectedIndex || 0;
    this.minDate = context.minDate || null;
    this.maxDate = context.maxDate || null;
    // The earliest allowed date comes before the caller's default: a minDate of 2 January 2027
    // wins over a defaultDate in 2028. Without either, the wheel starts at today.
    this.date = this.minDate || context.defaultDate || new Date();

    const isStart = this.selectPickBottomType === 'start-time';
    // Types other than 'start-time' read the end values, but only 'end-time' goes on to use them
    // for selectTimePick. A missing hour or minute counts as 0, that is midnight or the full hour.
    this.hour = (isStart ? context.startTimeHour : context.endTimeHour) || 0;
    this.minute = (isStart ? context.startTimeMinute : context.endTimeMinute) || 0;
    if (isStart || this.selectPickBottomType === 'end-time') this.selectTimePick = timeOfToday(this.hour, this.minute);
  }

  pickDateClose(): void {
    this.dialog.close({ status: 'CANCEL' });
  }

  pickDateDone(): void {
    // The answer has the same fields for each type, and the caller picks the one that fits what it
    // asked for. getMonth counts from 0, so 1 is added: 31 March gives dey 31 and month 3.
    this.dialog.close({
      status: 'OK',
      selectDatePickIndex: this.selectDatePickIndex,
      selectTimePick: this.selectTimePick,
      dateOriginal: { dey: this.date.getDate(), month: this.date.getMonth() + 1, year: this.date.getFullYear() },
    });
  }
}
