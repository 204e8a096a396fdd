import {
  ChangeDetectionStrategy,
  ChangeDetectorRef,
  Component,
  ElementRef,
  EventEmitter,
  Input,
  Output,
  ViewChild,
} from '@angular/core';
import { FormsModule } from '@angular/forms';
import { warnField } from '../field-warning/field-warning';
import { HButtonComponent } from '../h-button/h-button.component';
import { HCheckBoxComponent } from '../h-check-box/h-check-box.component';
import { HDataTimeModalComponent } from '../h-data-time-modal/h-data-time-modal.component';
import { readTip, type ShareRule, type Tip } from './tips';

const ENTER_TIP = 'ENTER TIP';

/** Lets the user pick a share of a total, or type a share or an amount. Only a tip of a cent or more comes out. */
@Component({
  selector: 'tip-chooser',
  templateUrl: './tip-chooser.component.html',
  styleUrl: './tip-chooser.component.scss',
  imports: [FormsModule, HButtonComponent, HCheckBoxComponent, HDataTimeModalComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class TipChooserComponent {
  /** In dollars. With 0 or less, only an amount can be typed. */
  @Input({ required: true }) totalPay = 0;
  /** Without one, half a cent is rounded up. */
  @Input() shareRule?: ShareRule;
  @Input() buttonHeight = 47;
  @Input() buttonFontSize = 18;
  @Output() readonly chosen = new EventEmitter<Tip>();

  isModalSelectATip = false;
  isEnterTip = false;
  inputTipValue = '';

  protected readonly options = ['5%', '10%', '15%', '20%', ENTER_TIP];
  protected prefersPercent = true;
  @ViewChild('field') private field?: ElementRef<HTMLInputElement>;

  constructor(private readonly view: ChangeDetectorRef) {}

  get typeTipValueProccent(): boolean {
    return this.prefersPercent && this.totalPay > 0;
  }

  onPleaseSelectATip(): void {
    if (this.totalPay > 0) this.isModalSelectATip = true;
    else this.enterTip();
  }

  onDoneSelecATip({ value }: { value: string }): void {
    this.isModalSelectATip = false;
    // A share of a few cents can come to nothing, and is then typed too.
    const tip = readTip(value.replace('%', ''), this.totalPay, true, this.shareRule);
    if (tip) this.chosen.emit(tip);
    else this.enterTip();
  }

  onInputTipClose(): void {
    this.isEnterTip = false;
  }

  onInputTipDone(): void {
    const text = this.inputTipValue.trim();
    const tip = readTip(text, this.totalPay, this.typeTipValueProccent, this.shareRule);
    if (text && !tip) return void warnField(this.field?.nativeElement, 'Fill in the input');
    this.isEnterTip = false;
    if (tip) this.chosen.emit(tip);
  }

  private enterTip(): void {
    this.isEnterTip = true;
    // A phone shows its keyboard only for a focus given within the tap.
    this.view.detectChanges();
    this.field?.nativeElement.focus();
  }
}
