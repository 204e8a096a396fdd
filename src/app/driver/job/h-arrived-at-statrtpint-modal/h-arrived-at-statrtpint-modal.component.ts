/*
 * Closes a dialog with one of two numbers as its result. The component keeps no state: the choice
 * goes straight from `onGoType` to the dialog's context.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { DialogContext } from '@platform/dialogs';
import { DialogNameDirective } from '@shared/dialog-card/dialog-name.directive';

/** 0 an extra item, 1 a service. */
export type AddMoreChoice = 0 | 1;

/** Asks what the driver wants to add at the pick-up. */
@Component({
  selector: 'h-arrived-at-statrtpint-modal',
  templateUrl: './h-arrived-at-statrtpint-modal.component.html',
  styleUrl: './h-arrived-at-statrtpint-modal.component.scss',
  host: { class: 'undimmed' },
  imports: [DialogNameDirective],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class HArrivedAtStatrtpintModalComponent {
  constructor(private readonly dialog: DialogContext<object, AddMoreChoice>) {}

  onGoType(choice: AddMoreChoice): void {
    // Since 0 is a real answer, the opener must not test the result for truthiness.
    this.dialog.close(choice);
  }
}
