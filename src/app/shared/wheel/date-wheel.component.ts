import { ChangeDetectionStrategy, Component, EventEmitter, Input, OnChanges, OnInit, Output } from '@angular/core';
import { clamp, format, getDaysInMonth, startOfDay } from 'date-fns';
import { WheelComponent } from './wheel.component';

// Not by `toLocaleDateString`, whose first call takes longer than drawing the whole page.
const MONTHS = Array.from({ length: 12 }, (_, month) => format(new Date(2000, month, 1), 'MMMM'));

/** Month, day and year on three wheels that never leave the limits. */
@Component({
  selector: 'h-date-wheel',
  templateUrl: './date-wheel.component.html',
  styleUrl: './date-wheel.component.scss',
  imports: [WheelComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class DateWheelComponent implements OnInit, OnChanges {
  /** The day shown; today when none is given. */
  @Input() date: Date = new Date();
  @Input() minDate?: Date | null;
  @Input() maxDate?: Date | null;
  /** Also raised when the given date had to be moved between the limits. */
  @Output() readonly dateChange = new EventEmitter<Date>();

  months: string[] = [];
  days: string[] = [];
  years: string[] = [];
  firstMonth = 0;
  firstDay = 1;
  firstYear = 1900;
  /** The day last chosen: turning past February must not make the 31st a 28th for good. */
  private wantedDay = 1;
  private shown?: Date;

  ngOnInit(): void {
    this.ngOnChanges();
  }

  ngOnChanges(): void {
    if (this.date !== this.shown) this.wantedDay = this.date.getDate();
    const moved = this.show(this.date);
    if (moved) queueMicrotask(() => this.dateChange.emit(this.date));
  }

  set({ year = this.date.getFullYear(), month = this.date.getMonth(), day = this.wantedDay }): void {
    this.wantedDay = day;
    const date = new Date(year, month, 1);
    date.setDate(Math.min(day, getDaysInMonth(date)));
    this.show(date);
    this.dateChange.emit(this.date);
  }

  private show(wanted: Date): boolean {
    const start = startOfDay(this.minDate ?? new Date(1900, 0, 1));
    const end = startOfDay(this.maxDate ?? new Date(2100, 11, 31));
    const date = clamp(startOfDay(wanted), { start, end });
    const inFirstYear = date.getFullYear() === start.getFullYear();
    const inLastYear = date.getFullYear() === end.getFullYear();
    const inFirstMonth = inFirstYear && date.getMonth() === start.getMonth();
    const inLastMonth = inLastYear && date.getMonth() === end.getMonth();

    this.firstYear = start.getFullYear();
    this.firstMonth = inFirstYear ? start.getMonth() : 0;
    this.firstDay = inFirstMonth ? start.getDate() : 1;
    this.years = numbers(this.firstYear, end.getFullYear());
    this.months = MONTHS.slice(this.firstMonth, inLastYear ? end.getMonth() + 1 : 12);
    this.days = numbers(this.firstDay, inLastMonth ? end.getDate() : getDaysInMonth(date));
    this.date = this.shown = date;
    const moved = date.getTime() !== startOfDay(wanted).getTime();
    if (moved) this.wantedDay = date.getDate();
    return moved;
  }
}

function numbers(first: number, last: number): string[] {
  return Array.from({ length: last - first + 1 }, (_, i) => String(first + i));
}
