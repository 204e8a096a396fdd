/*
 * Copies the dialog's context into fixed fields with defaults, and closes the dialog with a word
 * that tells which way the user left. The terms variant reuses the cancel button for accepting,
 * and there it works only while the box is ticked. A close request from the app ends the dialog as
 * well, with 'SYSTEM'.
 */
import { ChangeDetectionStrategy, Component, DestroyRef } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MessageLine, MessageModalNativeContext, MessageModalNativeResult } from '@core/models/dialogs';
import { AppService } from '@core/services/ui/app.service';
import { DialogContext } from '@platform/dialogs';
import { HButtonComponent } from '../h-button/h-button.component';
import { buttonColors } from '../dialog-card/button-colors';
import { DialogCardComponent } from '../dialog-card/dialog-card.component';
import { HCheckBoxComponent } from '../h-check-box/h-check-box.component';
import { MessageTextComponent } from '../message-text/message-text.component';

/** The app's general notice and question, with a variant in which drivers accept changed terms. */
@Component({
  selector: 'h-message-modal-native',
  templateUrl: './h-message-modal-native.component.html',
  styleUrl: './h-message-modal-native.component.scss',
  imports: [DialogCardComponent, HButtonComponent, HCheckBoxComponent, MessageTextComponent],
  host: { '[class.black]': 'isBacgroundBlack' },
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class HMessageModalNativeComponent {
  readonly title: string;
  readonly type: string;
  readonly okLabelBtn: string;
  readonly cancelLabelBtn: string;
  readonly messages: readonly MessageLine[];
  readonly replyFromNewLine: boolean;
  readonly isAccerpNewTermsDriver: boolean;
  readonly isBacgroundBlack: boolean;
  readonly isClosable: boolean;
  readonly colors: { ok: string; cancel: string };
  /**
   * Has to follow the check box both ways, since `onCancel` reads it at the moment of the tap.
   */
  valueTapHasAcceptedTerms = false;

  constructor(
    private readonly dialog: DialogContext<MessageModalNativeContext, MessageModalNativeResult>,
    app: AppService,
    destroyRef: DestroyRef,
  ) {
    // A dialog opened without a context gets the defaults throughout.
    const context = dialog.context ?? {};
    this.title = context.title || '';
    this.type = context.type || 'default';
    // `||` also replaces an empty label. The defaults fit a question about cancelling something:
    // 'YES CANCEL' closes with 'OK', 'BACK' with 'CANCEL'.
    this.okLabelBtn = context.okLabelBtn || 'YES CANCEL';
    this.cancelLabelBtn = context.cancelLabelBtn || 'BACK';
    this.messages = context.messages || [];
    this.replyFromNewLine = !!context.replyFromNewLine;
    this.isAccerpNewTermsDriver = !!context.isAccerpNewTermsDriver;
    this.isBacgroundBlack = !!context.isBacgroundBlack;
    // The terms variant has no close button, whatever `hideCloseBtn` says.
    this.isClosable = !context.hideCloseBtn && !this.isAccerpNewTermsDriver;
    this.colors = buttonColors(context);
    // The subscription ends with the component; otherwise the app's emitter would keep a closed
    // dialog alive and call `close` on it again.
    app.envCloseCurrentModal.pipe(takeUntilDestroyed(destroyRef)).subscribe(() => dialog.close('SYSTEM'));
  }

  onOk(): void {
    this.dialog.close('OK');
  }

  /**
   * In the terms variant an unticked box makes the tap do nothing, and the dialog stays open. It
   * never answers 'CANCEL' there.
   */
  onCancel(): void {
    if (!this.isAccerpNewTermsDriver) this.dialog.close('CANCEL');
    else if (this.valueTapHasAcceptedTerms) this.dialog.close('AcceptedTerms');
  }

  onTerms(): void {
    this.dialog.close('goTerms');
  }

  onCloseBtn(): void {
    this.dialog.close('CLOSE-BTN');
  }
}
