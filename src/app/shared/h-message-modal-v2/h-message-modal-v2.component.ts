import { ChangeDetectionStrategy, Component } from '@angular/core';
import { MessageModalV2Context, MessageModalV2Result } from '../../core/models/dialogs';
import { DialogContext } from '../../platform/dialogs';

/** A message with one button, or a confirmation that needs a photo. */
@Component({
  selector: 'h-message-modal-v2',
  template: '',
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class HMessageModalV2Component {
  constructor(private readonly dialog: DialogContext<MessageModalV2Context, MessageModalV2Result>) {}
}
