import { ChangeDetectionStrategy, Component, EventEmitter, Input, Output } from '@angular/core';
import { MessageLine } from '../../core/models/dialogs';

/** A question that a screen places over its own content; the screen hides it on either answer. */
@Component({
  selector: 'h-message-modal',
  template: '',
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class HMessageModalComponent {
  @Input() title = '';
  @Input() type = 'default';
  @Input() typeColor = 'default';
  @Input() btnOkColor = '';
  @Input() btnCancelColor = '';
  @Input() okLabelBtn = 'YES CANCEL';
  @Input() cancelLabelBtn = 'BACK';
  @Input() messages: readonly MessageLine[] = [];
  @Input() replyFromNewLine = false;
  @Input() isTextField = false;
  @Input() textFieldValue = '';
  @Input() textFieldLabel = '';
  /** The word to type before the OK button works. */
  @Input() keyBlockOkButton = '';
  @Input() hitBlockOkButtonInput = '';

  /** Carries the field's text with `isTextField`, else nothing. */
  @Output() envOk = new EventEmitter<string | undefined>();
  @Output() envCancel = new EventEmitter<void>();

  confirmFieldValue = '';

  get compareConfirmFieldValue(): boolean {
    return this.confirmFieldValue === this.keyBlockOkButton;
  }

  onOk(): void {
    this.envOk.emit(this.isTextField ? this.textFieldValue : undefined);
  }

  onCancel(): void {
    this.envCancel.emit();
  }
}
