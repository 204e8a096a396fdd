/*
 * Closes its dialog with the role given to onGoType, or with null when the user leaves without
 * choosing. As 0 is a valid role, an opener has to compare with null instead of testing for truth.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { SignUpRole } from '../../core/models/dialogs';
import { DialogContext } from '../../platform/dialogs';

/** Asks a new user which account to create. */
@Component({
  selector: 'h-sign-up-modal-v2',
  template: '',
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class HSignUpModalV2Component {
  constructor(private readonly dialog: DialogContext<unknown, SignUpRole>) {}

  onGoType(role: 0 | 1): void {
    this.dialog.close(role);
  }

  onCloseBtn(): void {
    this.dialog.close(null);
  }
}
