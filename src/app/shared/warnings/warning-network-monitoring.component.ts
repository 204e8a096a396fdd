/*
 * Warns of a lost connection and closes in one of two ways: on a network event with a type above
 * 0, or on a tap while the network's type isn't 'none'. Both go through the inherited `close`,
 * which emits the close event before it closes the dialog.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { AppService } from '@core/services/ui/app.service';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { DialogContext } from '@platform/dialogs';
import { Network } from '@platform/network';
import { WarningCardComponent } from './warning-card.component';
import { WarningDialog } from './warning-dialog';

/** Stays until the connection is back, and then goes by itself. */
@Component({
  selector: 'h-warning-network-monitoring',
  template: `
    @if (renderView) {
      <warning-card
        class="narrow"
        message="No Internet connection, check your connection."
        label="OK"
        (confirmed)="onTryAgain()"
      />
    }
  `,
  styles: '.narrow { width: 80vw; }',
  imports: [WarningCardComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class HWarningNetworkMonitoringComponent extends WarningDialog {
  constructor(
    dialog: DialogContext<unknown, void>,
    app: AppService,
    loader: LoadingIndicatorService,
    private readonly network: Network,
  ) {
    super(dialog, app.envCloseWarningNetworkMonitoring, loader);
    // `takeUntilDestroyed` without an argument works only in an injection context, so this
    // subscription has to stay in the constructor.
    app.envNetworkMonitoring.pipe(takeUntilDestroyed()).subscribe((type) => {
      if (type > 0) this.close();
    });
  }

  /**
   * Narrows the base method, which closes on any tap: without a connection a tap changes nothing.
   */
  override onTryAgain(): void {
    if (this.network.type !== 'none') this.close();
  }
}
