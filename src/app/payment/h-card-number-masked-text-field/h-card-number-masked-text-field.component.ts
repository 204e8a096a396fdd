import {
  AfterViewInit,
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  EventEmitter,
  Input,
  OnDestroy,
  Output,
  ViewChild,
} from '@angular/core';
import { Maskito, type MaskitoOptions, maskitoTransform } from '@maskito/core';
import { type CardType, cardTypeOf } from '@core/services/money/card-types';
import { FormWidget } from '@shared/form-widget';

export interface CardData {
  card: CardType;
  icon: string | null;
}

const maskOf = (pattern: string) => [...pattern].map((sign) => (sign === '0' ? /\d/ : sign));
const MASK_15 = maskOf('0000-000000-00000');
const MASK_16 = maskOf('0000-0000-0000-0000');
/** It goes by the text that is coming in: the host's brand is still that of the number which a paste replaces. */
const CARD_MASK: MaskitoOptions = { mask: ({ value }) => (cardTypeOf(value)?.digits === 15 ? MASK_15 : MASK_16) };

/** A card's number, grouped as it is printed on the card; the form gets its digits as text. */
@Component({
  selector: 'h-card-number-masked-text-field',
  template: `
    <label>
      <span>Card number</span>
      @if (cardData?.icon; as icon) {
        <img [src]="icon" alt="" />
      }
      <input
        #field
        inputmode="numeric"
        autocomplete="cc-number"
        enterkeyhint="done"
        aria-required="true"
        [value]="value"
        [readOnly]="disabled"
        (input)="onText(field.value)"
        (focus)="focus.emit()"
        (keydown.enter)="$event.preventDefault(); field.blur()"
      />
    </label>
  `,
  styleUrl: './h-card-number-masked-text-field.component.scss',
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class HCardNumberMaskedTextFieldComponent extends FormWidget<string> implements AfterViewInit, OnDestroy {
  @Input() cardData: CardData | null = null;
  @Output() readonly focus = new EventEmitter<void>();

  @ViewChild('field') private readonly field!: ElementRef<HTMLInputElement>;
  value = '';
  private mask?: Maskito;

  ngAfterViewInit(): void {
    this.mask = new Maskito(this.field.nativeElement, CARD_MASK);
  }

  ngOnDestroy(): void {
    const field = this.field.nativeElement;
    // The mask keeps its last event, and what the field had before it, for as long as the app runs: neither may lead to
    // the card or the page.
    field.value = '';
    field.remove();
    field.dispatchEvent(new InputEvent('beforeinput', { inputType: 'deleteContentBackward' }));
    this.mask?.destroy();
  }

  writeValue(value: unknown): void {
    this.value = maskitoTransform(String(value ?? ''), CARD_MASK);
  }

  onText(text: string): void {
    this.writeValue(text);
    this.report(this.value.replaceAll('-', ''));
  }
}
