/*
 * Splits an hour from 0 to 23 and a minute over three wheels and puts them together again. A turn
 * of one wheel is joined with what the other two show and goes through `set`, which stores both
 * numbers and emits them as a `Date`.
 */
import { ChangeDetectionStrategy, Component, EventEmitter, Input, Output } from '@angular/core';
import { WheelComponent } from '../wheel/wheel.component';

/** Hour, minute and half of the day on three wheels. */
@Component({
  selector: 'h-time-wheel',
  template: `
    <h-wheel
      label="Hour"
      [items]="hours"
      [index]="hour % 12"
      (indexChange)="set($event + (hour < 12 ? 0 : 12), minute)"
    />
    <h-wheel label="Minute" [items]="minutes" [index]="minute" (indexChange)="set(hour, $event)" />
    <h-wheel
      label="AM or PM"
      [items]="['AM', 'PM']"
      [index]="hour < 12 ? 0 : 1"
      (indexChange)="set((hour % 12) + $event * 12, minute)"
    />
  `,
  styles: `
    :host {
      display: flex;
      width: 100%;
      max-width: 320px;
      margin-inline: auto;
    }
  `,
  imports: [WheelComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class TimeWheelComponent {
  @Input() hour = 0;
  @Input() minute = 0;
  /** The time of today that the wheels show. */
  @Output() readonly timeChange = new EventEmitter<Date>();

  /**
   * Row 0 reads "12", as `0 || 12` is 12, so hours 0 and 12 share that row and differ only in the
   * AM/PM wheel. Hour 15 is row 3 with PM; turned to AM it becomes 15 % 12 + 0 = 3.
   */
  readonly hours = Array.from({ length: 12 }, (_, hour) => String(hour || 12));
  readonly minutes = Array.from({ length: 60 }, (_, minute) => String(minute).padStart(2, '0'));

  set(hour: number, minute: number): void {
    this.hour = hour;
    this.minute = minute;
    this.timeChange.emit(timeOfToday(hour, minute));
  }
}

export function timeOfToday(hour: number, minute: number): Date {
  // `setHours` returns milliseconds, hence the outer `Date`.
  return new Date(new Date().setHours(hour, minute, 0, 0));
}
