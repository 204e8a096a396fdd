/*
 * Keeps a form with a prefilled control for nearly every kind of shared field, and the choices for
 * the date and list panels. `panel` names the open panel, and `done` stores what it answered and
 * closes it. `warn` shows the field warnings on the email control.
 */
import { JsonPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, ElementRef } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { checkForm } from '../field-warning/field-warning';
import { HButtonComponent } from '../h-button/h-button.component';
import { HDataTimeModalComponent } from '../h-data-time-modal/h-data-time-modal.component';
import { HDatePickerComponent } from '../h-date-picker/h-date-picker.component';
import { HInputComponent } from '../h-input/h-input.component';
import { HPhoneMaskedTextFieldComponent } from '../h-phone-masked-text-field/h-phone-masked-text-field.component';

@Component({
  selector: 'gallery-fields',
  templateUrl: './gallery-fields.component.html',
  styleUrl: './gallery-section.scss',
  imports: [
    HButtonComponent,
    HDataTimeModalComponent,
    HDatePickerComponent,
    HInputComponent,
    HPhoneMaskedTextFieldComponent,
    JsonPipe,
    ReactiveFormsModule,
  ],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class GalleryFieldsComponent {
  /**
   * Only `email` has a validator, and it starts empty, so the form is invalid from the start.
   * `locked` is an enabled control like the others. The phone is a number, the type that its field
   * reports.
   */
  readonly form = new FormGroup({
    email: new FormControl('', Validators.required),
    password: new FormControl('secret words'),
    building: new FormControl('Warehouse 12'),
    storeName: new FormControl('Corner store'),
    weight: new FormControl(120),
    plate: new FormControl('7ABC123'),
    locked: new FormControl('Not to be changed'),
    gender: new FormControl('Male'),
    search: new FormControl(''),
    phone: new FormControl(4155550100),
    born: new FormControl(new Date(1990, 2, 5)),
  });
  readonly panels = ['default', 'birth', 'string-list', 'string-list-v2'];
  readonly names = ['Male', 'Female', 'Other'];
  /**
   * Values follow the order of the names, from 1 for Alabama to 7 for Texas.
   */
  readonly states = ['Alabama', 'Alaska', 'Arizona', 'California', 'Nevada', 'New York', 'Texas'].map((text, i) => ({
    text,
    value: i + 1,
  }));
  readonly today = new Date();
  readonly earliest = new Date(1920, 0, 1);
  panel: string | null = null;
  answer: unknown = null;

  constructor(private readonly element: ElementRef<HTMLElement>) {}

  /**
   * The order of the checks matters, as only the first failure is told. An empty email fails both
   * and gets the first text, 'ann' passes `required` and gets the yellow one, and 'ann@home' gets
   * none.
   */
  warn(): void {
    const { email } = this.form.controls;
    checkForm(this.element.nativeElement, [
      { at: 'email', fails: email.invalid, text: 'Please enter valid email' },
      { at: 'email', fails: !email.value?.includes('@'), text: 'An address has an @', yellow: true },
    ]);
  }

  done(answer: unknown): void {
    this.answer = answer;
    this.panel = null;
  }
}
