import { ChangeDetectionStrategy, Component, EventEmitter, Input, Output } from '@angular/core';
import { MessageLine } from '@core/models/dialogs';
import { HButtonComponent } from '../h-button/h-button.component';
import { buttonColors } from '../dialog-card/button-colors';
import { DialogCardComponent } from '../dialog-card/dialog-card.component';
import { InlineDialogDirective } from '../inline-dialog/inline-dialog.directive';
import { MessageTextComponent } from '../message-text/message-text.component';

/** A question that a screen places over its own content; the screen hides it on either answer. */
@Component({
  selector: 'h-message-modal',
  templateUrl: './h-message-modal.component.html',
  styleUrl: './h-message-modal.component.scss',
  imports: [DialogCardComponent, HButtonComponent, InlineDialogDirective, MessageTextComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class HMessageModalComponent {
  @Input() title = '';
  @Input() type: 'default' | 'ok&cancel' | (string & {}) = 'default';
  @Input() typeColor: 'default' | 'okWar' | (string & {}) = 'default';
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
  /** The back key doesn't close it. */
  @Input() fixed = false;

  /** Carries the field's text with `isTextField`, else nothing. */
  @Output() readonly envOk = new EventEmitter<string | undefined>();
  @Output() readonly envCancel = new EventEmitter<void>();

  confirmFieldValue = '';

  get compareConfirmFieldValue(): boolean {
    return this.confirmFieldValue === this.keyBlockOkButton;
  }

  get colors(): { ok: string; cancel: string } {
    return buttonColors(this);
  }

  onOk(): void {
    this.envOk.emit(this.isTextField ? this.textFieldValue : undefined);
  }

  onCancel(): void {
    this.envCancel.emit();
  }
}
