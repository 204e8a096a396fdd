/*
 * A text field for forms that keeps two things apart: the text on show and the value the form
 * gets. Typing passes through `onText`, which cleans the text, converts it and reports the value;
 * `writeValue` goes the other way. Some value types rewrite the text on blur, so it then matches
 * the value. The getters derive the look, the keyboard and the read-only state from the inputs and
 * the form control.
 */
import { NgTemplateOutlet } from '@angular/common';
import {
  AfterViewInit,
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  EventEmitter,
  Input,
  Output,
  ViewChild,
} from '@angular/core';
import { FormWidget } from '../form-widget';
import { cssSize, Size } from '../sizes';
import { digitsNumber, keepOnly, TextEvent } from '../typed-text';
import { autofillOf, Keyboard, keyboardOf } from './keyboards';

/**
 * Shared by all instances of the component, so that ids differ within a page: the first is
 * `h-input-1`, the next `h-input-2`.
 */
let count = 0;

@Component({
  selector: 'h-input',
  templateUrl: './h-input.component.html',
  styleUrl: './h-input.component.scss',
  imports: [NgTemplateOutlet],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class HInputComponent extends FormWidget<string | number> implements AfterViewInit {
  @Input() label = '';
  @Input() hint = '';
  @Input() type: 'default' | 'search' | 'data-time' | (string & {}) = 'default';
  @Input() hz?: string;
  @Input() widthHz: Size = '';
  @Input() typeOrientation: 'vertical' | 'horizontal' | (string & {}) = 'vertical';
  @Input({ transform: booleanAttribute }) textAlignLeft = false;
  @Input() keyboardType?: string;
  @Input({ transform: booleanAttribute }) secure = false;
  @Input({ transform: booleanAttribute }) required = false;
  @Input() styleRequired = 'default';
  @Input() styleInput = 'default';
  @Input() maxLength?: Size;
  @Input() widthLabelCont: Size = '';
  /** "digits" hands the form text, where "number" would lose a leading zero. */
  @Input() typeValue: 'default' | 'number' | 'digits' | 'plateNo' | (string & {}) = 'default';
  @Input({ transform: booleanAttribute }) isEnable = true;
  /** What the phone may fill in; without it the control's name decides. */
  @Input() autocomplete?: string;

  @Output() readonly envTouch = new EventEmitter<FocusEvent | undefined>();
  @Output() readonly envOpenDataTime = new EventEmitter<void>();
  @Output() readonly envFocusOut = new EventEmitter<void>();
  @Output() readonly textChange = new EventEmitter<TextEvent>();
  @Output() readonly envLoadView = new EventEmitter<{ object: HTMLInputElement }>();

  @ViewChild('field') private readonly field?: ElementRef<HTMLInputElement>;

  text = '';
  protected readonly id = `h-input-${++count}`;
  protected readonly cssSize = cssSize;
  private value: unknown = '';
  private touched = false;

  /**
   * `type` goes before `hz`: a search field with a unit still looks like a search field.
   */
  get look(): 'search' | 'data-time' | 'unit' | 'default' {
    if (this.type === 'search') return 'search';
    if (this.type === 'data-time') return 'data-time';
    return this.hz ? 'unit' : 'default';
  }

  get isHorizontal(): boolean {
    return this.typeOrientation === 'horizontal' && this.look !== 'unit';
  }

  /**
   * With a form control, its state decides, so a reset of the form clears the mark. The own flag
   * serves fields without one.
   */
  get isTouched(): boolean {
    return this.control?.touched ?? this.touched;
  }

  /**
   * `isEnable` counts for the default look alone; `disabled` counts for all of them.
   */
  get readOnly(): boolean {
    return this.disabled || (this.look === 'default' && !this.isEnable);
  }

  get keyboard(): Keyboard {
    const keyboard = keyboardOf(this.keyboardType);
    // Replaces just the input mode. With `keyboardType` 'next' and digits as the value type, the
    // keys are numeric and the return key still says next.
    return this.takesDigitsOnly ? { ...keyboard, inputmode: 'numeric' } : keyboard;
  }

  get autofill(): string | null {
    // `??` lets an empty `autocomplete` stand; only a missing one falls back to the control's
    // name.
    return this.autocomplete ?? autofillOf(this.control?.name);
  }

  /** Names, places and sentences start large; codes, addresses and passwords are left as typed. */
  get capitals(): string | null {
    return this.secure || this.keyboardType === 'email' || this.keyboardType === 'url' ? 'none' : null;
  }

  private get takesDigitsOnly(): boolean {
    return this.typeValue === 'number' || this.typeValue === 'digits';
  }

  ngAfterViewInit(): void {
    // The field is absent when the template renders none, and then nothing is emitted.
    if (this.field) this.envLoadView.emit({ object: this.field.nativeElement });
  }

  writeValue(value: unknown): void {
    this.value = value;
    // Falsy values show as an empty field, and that includes the number 0.
    this.text = value ? String(value) : '';
  }

  onText(field: HTMLInputElement): void {
    const typed = field.value;
    // The text has to be set before `convert` runs, which returns `this.text` for digits. `typed`
    // keeps what the field held before the cleaning.
    this.text = this.takesDigitsOnly ? keepOnly(field, /\D/g) : typed;
    this.value = this.convert(typed);
    this.report(this.value as string | number);
    this.textChange.emit({ value: this.text, object: field });
  }

  onFocus(event: FocusEvent): void {
    // Touched is set on focus already, not first on blur, so whatever depends on it can show while
    // the user is typing.
    this.markTouched();
    this.envTouch.emit(event);
  }

  onBlur(): void {
    // Puts the converted value back as the text. A plate typed as "ab-12 3" is reported as "ab123"
    // at once but stays as typed until here; rewriting it earlier would change the text under the
    // cursor.
    if (this.typeValue === 'number' || this.typeValue === 'plateNo') this.writeValue(this.value);
    this.envFocusOut.emit();
  }

  /** The return key closes the keyboard, or goes on to the next field where it says so. */
  onReturn(event: Event, field: HTMLInputElement): void {
    event.preventDefault();
    const next = this.keyboardType === 'next' ? nextField(field) : null;
    if (next) next.focus();
    else field.blur();
  }

  onTapPickBox(): void {
    this.markTouched();
    this.envTouch.emit(undefined);
    this.envOpenDataTime.emit();
  }

  private markTouched(): void {
    this.touched = true;
    this.touch();
  }

  /**
   * An empty field gives an empty text for all value types, so a cleared number field does not
   * report a number.
   */
  private convert(typed: string): string | number {
    if (typed === '') return '';
    if (this.typeValue === 'number') return digitsNumber(typed);
    if (this.typeValue === 'digits') return this.text;
    if (this.typeValue === 'plateNo') return typed.replace(/[^A-Za-z0-9]/g, '');
    // Phone keyboards put a blank behind an address that they have completed.
    return this.keyboardType === 'email' ? typed.trim() : typed;
  }
}

/**
 * Searches the nearest form or page in document order, skipping fields that are read-only or
 * disabled. Without such a container, or after the last field, it gives null and `onReturn` closes
 * the keyboard.
 */
function nextField(field: HTMLInputElement): HTMLElement | null {
  const fields = [...(field.closest('form, .page')?.querySelectorAll<HTMLInputElement>('input, textarea') ?? [])];
  return fields.slice(fields.indexOf(field) + 1).find((other) => !other.readOnly && !other.disabled) ?? null;
}
