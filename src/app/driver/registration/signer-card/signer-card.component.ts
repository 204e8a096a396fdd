import { ChangeDetectionStrategy, Component, ElementRef, Input, ViewChild } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { AppService } from '@core/services/ui/app.service';
import { Picture } from '@platform/images';
import { checkForm } from '@shared/field-warning/field-warning';
import { HInputComponent } from '@shared/h-input/h-input.component';
import { isFullName } from '@shared/signature-field/full-name';
import { SignatureFieldComponent } from '@shared/signature-field/signature-field.component';

/** A driver's name and signature. */
@Component({
  selector: 'signer-card',
  templateUrl: './signer-card.component.html',
  host: { class: 'card fields' },
  imports: [FormsModule, HInputComponent, SignatureFieldComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class SignerCardComponent {
  @Input() name = '';
  /** The picture of an earlier signature, which may be given again. */
  @Input() stored?: string;
  @ViewChild(SignatureFieldComponent, { static: true }) private field!: SignatureFieldComponent;

  constructor(
    private readonly appService: AppService,
    private readonly element: ElementRef<HTMLElement>,
  ) {}

  /** The name as typed and the drawing, which is null for the stored signature. Nothing when one was found wanting and told. */
  read(): { name: string; drawing: Picture | null } | undefined {
    const { name, field } = this;
    const card = this.element.nativeElement;
    if (!checkForm(card, [{ at: 'name', fails: !isFullName(name), text: 'Please enter name' }])) return undefined;
    this.appService.hideKeyboard();
    const drawing = field.drawing();
    const fails = !drawing && !field.showsStored;
    return checkForm(card, [{ at: 'signature', fails, text: 'Please make driver signature' }], 60)
      ? { name, drawing }
      : undefined;
  }
}
