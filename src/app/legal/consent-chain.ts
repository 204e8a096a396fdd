import { inject } from '@angular/core';
import { DriverService } from '@core/services/drivers/driver.service';
import { AppService } from '@core/services/ui/app.service';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { runOnce } from '@core/services/ui/run-once';
import { PageContext } from '@platform/page-stack';

/** What the chain's pages have in common: the mode that they hand on, and the form. Make it in a field of the page. */
export class ConsentChain {
  private readonly page = inject(PageContext);
  private readonly appService = inject(AppService);
  private readonly driverService = inject(DriverService);

  readonly isOldDriver = this.page.data['type'] === 'old_drv';
  readonly once = runOnce(inject(LoadingIndicatorService));

  /** Opens the chain's next page in this mode. */
  goOn(path: string): Promise<unknown> {
    return this.appService.goRoute([this.isOldDriver ? `${path}-old-drv` : path]);
  }

  /** False when none is held. It is then asked for, and has to be seen before a later tap goes on. */
  checkFormIsHeld(): boolean {
    if (this.driverService.turnGetFormData) return true;
    void this.once(() => this.driverService.requireConsentForm());
    return false;
  }
}
