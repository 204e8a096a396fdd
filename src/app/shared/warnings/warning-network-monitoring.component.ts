import { ChangeDetectionStrategy, Component } from '@angular/core';
import { AppService } from '../../core/services/app.service';
import { LoadingIndicatorService } from '../../core/services/loading-indicator.service';
import { DialogContext } from '../../platform/dialogs';
import { WarningDialog } from './warning-dialog';

@Component({
  selector: 'h-warning-network-monitoring',
  template: '',
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class HWarningNetworkMonitoringComponent extends WarningDialog {
  constructor(dialog: DialogContext<unknown, void>, app: AppService, loader: LoadingIndicatorService) {
    super(dialog, app.envCloseWarningNetworkMonitoring);
    loader.hideLoader();
  }

  onTryAgain(): void {
    this.close();
  }
}
