/*
 * Puts the input, phone and date widgets into one reactive form and checks both directions: what
 * typing gives the control, and what a value set on the control shows in the boxes. The helpers
 * find a widget's boxes through the `formcontrolname` attribute on its host. Events that the
 * widgets emit gather in `events`, in order, so a test can also tell when nothing was emitted. The
 * table at the end checks `typedDate` by itself, without a form.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { FormControl, FormGroup, ReactiveFormsModule } from '@angular/forms';
import { HDatePickerComponent } from './h-date-picker/h-date-picker.component';
import { typedDate } from './h-date-picker/typed-date';
import { HInputComponent } from './h-input/h-input.component';
import { HPhoneMaskedTextFieldComponent } from './h-phone-masked-text-field/h-phone-masked-text-field.component';

@Component({
  template: `
    <form [formGroup]="form">
      <h-input formControlName="name" />
      <h-input formControlName="email" keyboardType="email" />
      <h-input formControlName="number" typeValue="number" />
      <h-input formControlName="plate" typeValue="plateNo" />
      <h-input
        formControlName="picked"
        type="data-time"
        (envTouch)="events.push('touch')"
        (envOpenDataTime)="events.push('open')"
      />
      <h-phone-masked-text-field formControlName="phone" />
      <h-date-picker formControlName="date" (envSetDate)="events.push($event)" />
    </form>
  `,
  imports: [HDatePickerComponent, HInputComponent, HPhoneMaskedTextFieldComponent, ReactiveFormsModule],
  changeDetection: ChangeDetectionStrategy.Eager,
})
class FormOfAllFields {
  events: unknown[] = [];
  form = new FormGroup(
    Object.fromEntries(
      ['name', 'email', 'number', 'plate', 'picked', 'phone', 'date'].map((name) => [
        name,
        new FormControl<unknown>(null),
      ]),
    ),
  );
}

describe('fields', () => {
  let fixture: ComponentFixture<FormOfAllFields>;
  const boxes = (name: string) =>
    [...fixture.nativeElement.querySelectorAll(`[formcontrolname=${name}] input`)] as HTMLInputElement[];
  const shown = (name: string) => boxes(name).map((box) => box.value);
  const control = (name: string) => fixture.componentInstance.form.get(name)!;
  const write = (name: string, value: unknown) => {
    control(name).setValue(value);
    fixture.detectChanges();
  };
  // Sets the text and sends the `input` event that a keystroke would cause, then returns what the
  // control holds. `box` matters for the date, whose boxes are month, day and year, in that order.
  const type = (name: string, text: string, box = 0) => {
    const field = boxes(name)[box];
    field.value = text;
    field.dispatchEvent(new Event('input', { bubbles: true }));
    fixture.detectChanges();
    return control(name).value;
  };

  beforeEach(() => {
    fixture = TestBed.createComponent(FormOfAllFields);
    document.body.append(fixture.nativeElement);
    fixture.detectChanges();
  });
  afterEach(() => fixture.nativeElement.remove());

  // The columns are the field, the typed text, the control's value and the text left after blur.
  // Value and text may differ: the email loses its trailing space only in the control, and '1.5'
  // becomes 15 because the point is dropped. `toBe` also keeps the types apart, so a phone must be
  // a number, and null when it has no usable digits.
  it.each([
    ['name', 'Ann-Marie 2', 'Ann-Marie 2', 'Ann-Marie 2'],
    ['name', '', '', ''],
    ['email', 'fay@vendaro.test ', 'fay@vendaro.test', 'fay@vendaro.test '],
    ['number', '1.5', 15, '15'],
    ['number', '-', 0, ''],
    ['number', '', '', ''],
    ['plate', 'ab-12 c', 'ab12c', 'ab12c'],
    ['phone', '4155550100', 4155550100, '(415) 555-0100'],
    ['phone', '+1 (415) 555-0100', 4155550100, '(415) 555-0100'],
    ['phone', '000', null, '(000'],
    ['phone', '', null, ''],
  ])('%s: typed "%s" gives %j and then shows "%s"', (name, text, value, after) => {
    expect(type(name, text)).toBe(value);
    boxes(name)[0].dispatchEvent(new Event('blur'));
    fixture.detectChanges();
    expect(shown(name)).toEqual([after]);
  });

  // A 0 written to a text input shows as empty, and a null must clear all boxes of a widget, three
  // in the case of the date.
  it.each([
    ['name', 0, ['']],
    ['phone', 4155550100, ['(415) 555-0100']],
    ['date', new Date(2001, 2, 5), ['3', '5', '2001']],
  ])('%s: %s written by the form shows as %j, and nothing empties it again', (name, value, texts) => {
    write(name, value);
    expect(shown(name)).toEqual(texts);
    write(name, null);
    expect(shown(name)).toEqual(texts.map(() => ''));
  });

  it('gives a date only while the boxes name one', () => {
    type('date', '2');
    type('date', '28', 1);
    // The year is typed digit by digit. '2' names no date, '20' is read as 2020, '202' is out of
    // range and takes the date away, and '2020' brings it back.
    expect(['2', '20', '202', '2020'].map((year) => type('date', year, 2)?.getFullYear())).toEqual([
      undefined,
      2020,
      undefined,
      2020,
    ]);
    expect(type('date', '30', 1)).toBeNull();
    expect(type('date', '', 1)).toBeNull();
    const told = fixture.componentInstance.events;
    // Only changes are told: the date at '20', null at '202', the date at '2020', and null at
    // February 30. Emptying the day afterwards leaves the value null, so no fifth event follows.
    expect(told).toEqual([new Date(2020, 1, 28), null, new Date(2020, 1, 28), null]);
  });

  it('opens the picker of a picked field, which is touched from then on', () => {
    fixture.nativeElement.querySelector('[formcontrolname=picked] button').click();
    expect(fixture.componentInstance.events).toEqual(['touch', 'open']);
    expect(control('picked').touched).toBe(true);
    expect(control('phone').touched).toBe(false);
  });
});

// Impossible days give null instead of rolling over into the next month. Two digits up to 68 land
// in the 2000s, and from 69 in the 1900s. The accepted years, 1877 to 2175, reach 149 to either
// side of 2026, the year passed in.
it.each([
  [2, 29, 2020, '2020-02-29'],
  [2, 29, 2021, null],
  [13, 1, 2020, null],
  [0, 1, 2020, null],
  [1, 2, 85, '1985-01-02'],
  [1, 2, 68, '2068-01-02'],
  [1, 2, 69, '1969-01-02'],
  [6, 1, 1876, null],
  [6, 1, 1877, '1877-06-01'],
  [6, 1, 2175, '2175-06-01'],
  [6, 1, 2176, null],
])('month %i, day %i, year %i is %s', (month, day, year, expected) => {
  const date = typedDate({ month, day, year }, new Date(2026, 5, 1));
  // Built from the local getters, because `toISOString` converts to UTC and could name the day
  // before or after. A null date stays null and is compared as such.
  const text =
    date && [date.getFullYear(), date.getMonth() + 1, date.getDate()].map((n) => `${n}`.padStart(2, '0')).join('-');
  expect(text).toBe(expected);
});
