/*
 * Joins a Maskito mask on a native input to the form. Values from the form pass through
 * writeValue, which formats them into text; typed text passes through onText, which reports it
 * back as a number. The mask lives from the first rendering to the component's end.
 */
import {
  AfterViewInit,
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  EventEmitter,
  OnDestroy,
  Output,
  ViewChild,
} from '@angular/core';
import { Maskito } from '@maskito/core';
import { FormWidget } from '../form-widget';
import { digitsNumber } from '../typed-text';
import { PHONE_MASK, phoneText } from './phone-mask';

/**
 * A US phone number; the form gets its digits as a number. The text ends at the next free place of the mask, so the
 * caret can never stand beyond it.
 */
@Component({
  selector: 'h-phone-masked-text-field',
  template: `
    <input
      #field
      type="tel"
      placeholder="(000) 000-0000"
      autocomplete="tel-national"
      enterkeyhint="done"
      aria-label="Phone number"
      [value]="text"
      [readOnly]="disabled"
      (input)="onText(field.value)"
      (focus)="focus.emit()"
      (blur)="blur.emit()"
      (keydown.enter)="$event.preventDefault(); field.blur()"
    />
  `,
  styleUrl: './h-phone-masked-text-field.component.scss',
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class HPhoneMaskedTextFieldComponent extends FormWidget<number | null> implements AfterViewInit, OnDestroy {
  /**
   * Native focus and blur events don't bubble, so a listener on the host hears the inner input
   * through these emitters, once for each event.
   */
  @Output() readonly focus = new EventEmitter<void>();
  @Output() readonly blur = new EventEmitter<void>();

  @ViewChild('field') private readonly field!: ElementRef<HTMLInputElement>;
  text = '';
  private mask?: Maskito;

  ngAfterViewInit(): void {
    // Maskito needs the real input element, which the view query offers only now; the field is
    // therefore unset before this point.
    this.mask = new Maskito(this.field.nativeElement, PHONE_MASK);
  }

  ngOnDestroy(): void {
    this.mask?.destroy();
  }

  /**
   * The number 2025550123 becomes '(202) 555-0123'; null, 0 and '' become an empty field.
   */
  writeValue(value: unknown): void {
    this.text = phoneText(value);
  }

  onText(text: string): void {
    this.text = text;
    // An empty field would otherwise count as a number such as 0; the form gets null for it.
    this.report(digitsNumber(text) || null);
  }
}
