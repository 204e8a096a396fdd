/*
 * Tells the user of being logged off. The base class does the work: it holds the card back for a
 * moment, closes the dialog on a tap and emits the event handed to it, here
 * `envCloseSessionDeleted`, also when the dialog is destroyed without a tap.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { AppService } from '@core/services/ui/app.service';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { DialogContext } from '@platform/dialogs';
import { WarningCardComponent } from './warning-card.component';
import { WarningDialog } from './warning-dialog';

@Component({
  selector: 'h-warning-session-deleted',
  template: `
    @if (renderView) {
      <warning-card message="You have been logged off, please re-login." label="ok" (confirmed)="onTryAgain()" />
    }
  `,
  imports: [WarningCardComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class HWarningSessionDeletedComponent extends WarningDialog {
  constructor(dialog: DialogContext<unknown, void>, app: AppService, loader: LoadingIndicatorService) {
    super(dialog, app.envCloseSessionDeleted, loader);
  }
}
