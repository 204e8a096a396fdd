/*
 * Ties a dialog component to its types: the injected `DialogContext` is typed with the context
 * that goes in and the result that comes back.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { MessageModalNativeContext, MessageModalNativeResult } from '../../core/models/dialogs';
import { DialogContext } from '../../platform/dialogs';

/** The app's general notice and question. */
@Component({
  selector: 'h-message-modal-native',
  template: '',
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class HMessageModalNativeComponent {
  constructor(private readonly dialog: DialogContext<MessageModalNativeContext, MessageModalNativeResult>) {}
}
