import { ChangeDetectionStrategy, Component, ElementRef } from '@angular/core';
import type { Address } from '@core/models';
import type { BillingAddressContext, BillingAddressResult } from '@core/models/dialogs';
import { DialogContext } from '@platform/dialogs';
import { waitForRest } from '@platform/stray-taps';
import { DialogCardComponent } from '../dialog-card/dialog-card.component';
import { HButtonComponent } from '../h-button/h-button.component';

/** Asks which billing address goes with the card that is about to be charged. */
@Component({
  selector: 'h-billing-address-modal',
  templateUrl: './h-billing-address-modal.component.html',
  styleUrl: './h-billing-address-modal.component.scss',
  host: { '[class.has-list]': 'options.length' },
  imports: [DialogCardComponent, HButtonComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class HBillingAddressModalComponent {
  readonly options = this.dialog.context.options;

  constructor(
    private readonly dialog: DialogContext<BillingAddressContext, BillingAddressResult>,
    element: ElementRef<HTMLElement>,
  ) {
    // A second tap on the card that opened the dialog would choose an address unseen, and pay.
    waitForRest(element.nativeElement);
  }

  onDidAutoComplete(address: Address): void {
    this.dialog.close({ cmd: 'select_address', data: address });
  }

  onOk(): void {
    this.dialog.close({ cmd: 'edit_address', data: null });
  }
}
