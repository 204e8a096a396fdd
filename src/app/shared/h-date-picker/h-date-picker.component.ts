/*
 * Keeps three text boxes and one `Date` in step. A date from the form fills the boxes; typing goes
 * the other way, through `typedDate`, to the form and to `envSetDate`. The last known date is
 * remembered so that an unfinished entry is not reported over and over.
 */
import { ChangeDetectionStrategy, Component, EventEmitter, Output } from '@angular/core';
import { FormWidget } from '../form-widget';
import { digitsNumber, keepOnly } from '../typed-text';
import { typedDate } from './typed-date';

/** A date typed into three boxes; the form gets a `Date` or null. */
@Component({
  selector: 'h-date-picker',
  templateUrl: './h-date-picker.component.html',
  styleUrl: './h-date-picker.component.scss',
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class HDatePickerComponent extends FormWidget<Date | null> {
  @Output() readonly envSetDate = new EventEmitter<Date | null>();

  boxes = [
    { name: 'Month', hint: 'MM', length: 2, text: '' },
    { name: 'Day', hint: 'DD', length: 2, text: '' },
    { name: 'Year', hint: 'YYYY', length: 4, text: '' },
  ];
  private date: Date | null = null;

  /**
   * Fills the boxes without reporting back. Parts are not padded: 5 March 2024 shows as 3, 5 and
   * 2024. Null or undefined empties all three.
   */
  writeValue(value: Date | null | undefined): void {
    this.date = value ?? null;
    const parts = value ? [value.getMonth() + 1, value.getDate(), value.getFullYear()] : ['', '', ''];
    parts.forEach((part, i) => (this.boxes[i].text = String(part)));
  }

  onText(box: { text: string; length: number }, field: HTMLInputElement): void {
    box.text = keepOnly(field, /\D/g);
    // A full month or day hands on to the next box, whose old text gives way to what is typed.
    if (box.length === 2 && box.text.length === 2) neighbour(field, 1)?.select();
    const [month, day, year] = this.boxes.map(({ text }) => digitsNumber(text));
    const date = typedDate({ month, day, year });
    // Null is reported just once, when a known date stops being valid. With month 3 and day 5, a
    // year part of 20 gives 2020, 202 gives null and 2024 a date again, so the form sees these
    // steps during typing.
    if (!date && !this.date) return;
    this.date = date;
    this.report(date);
    this.envSetDate.emit(date);
  }

  onErase(event: Event, field: HTMLInputElement): void {
    // Steps back only from an empty box; the first box has no neighbour before it and keeps the
    // default action.
    const before = field.value === '' ? neighbour(field, -1) : null;
    if (!before) return;
    event.preventDefault();
    before.focus();
  }
}

/**
 * Needs all boxes to be inputs under one parent element. Past either end the index finds nothing
 * and the result is undefined.
 */
function neighbour(field: HTMLInputElement, step: number): HTMLInputElement | undefined {
  const fields = [...field.parentElement!.querySelectorAll('input')];
  return fields[fields.indexOf(field) + step];
}
