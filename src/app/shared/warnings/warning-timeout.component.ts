/*
 * Warns of a timeout, with the delay and the closing left to the base class. A tap on "try again"
 * repeats no request here: it emits `envCloseWarningTimeout` and closes the dialog, so a new
 * attempt is up to whoever listens to that event.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { AppService } from '@core/services/ui/app.service';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { DialogContext } from '@platform/dialogs';
import { WarningCardComponent } from './warning-card.component';
import { WarningDialog } from './warning-dialog';

@Component({
  selector: 'h-warning-timeout',
  template: `
    @if (renderView) {
      <warning-card
        message="Network connection timeout, please try again."
        label="try again"
        (confirmed)="onTryAgain()"
      />
    }
  `,
  imports: [WarningCardComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class HWarningTimeoutComponent extends WarningDialog {
  constructor(dialog: DialogContext<unknown, void>, app: AppService, loader: LoadingIndicatorService) {
    super(dialog, app.envCloseWarningTimeout, loader);
  }
}
