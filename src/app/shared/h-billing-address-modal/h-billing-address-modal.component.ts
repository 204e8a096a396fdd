import { ChangeDetectionStrategy, Component } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { timer } from 'rxjs';
import type { Address } from '@core/models';
import type { BillingAddressContext, BillingAddressResult } from '@core/models/dialogs';
import { DialogContext } from '@platform/dialogs';
import { DialogCardComponent } from '../dialog-card/dialog-card.component';
import { HButtonComponent } from '../h-button/h-button.component';

/** A second tap on the card that opened the dialog would choose an address unseen, and pay. */
const NO_TAPS_MS = 500;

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
  protected takesTaps = false;

  constructor(private readonly dialog: DialogContext<BillingAddressContext, BillingAddressResult>) {
    timer(NO_TAPS_MS)
      .pipe(takeUntilDestroyed())
      .subscribe(() => (this.takesTaps = true));
  }

  onDidAutoComplete(address: Address): void {
    this.dialog.close({ cmd: 'select_address', data: address });
  }

  onOk(): void {
    this.dialog.close({ cmd: 'edit_address', data: null });
  }
}
