/*
 * Lets a signed-in user go on as a consumer or as a driver, and offers a few side pages. Both
 * choices first set up their side through the services and then navigate. The consumer path does
 * so within the tap, while the driver path checks the role, reloads the profile and leaves the
 * next step to the driver check.
 */
import { ChangeDetectionStrategy, Component, DestroyRef } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { EnvironmentManagerService } from '@core/environment/environment-manager.service';
import { AppService } from '@core/services/ui/app.service';
import { DriverService } from '@core/services/drivers/driver.service';
import { LoadService } from '@core/services/session/load.service';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { runOnce } from '@core/services/ui/run-once';
import { SessionService } from '@core/services/session/session.service';
import { UserService } from '@core/services/session/user.service';
import { Links } from '@platform/links';
import { PageContext } from '@platform/page-stack';
import { PageFrame } from '@shared/page-frame';

/** Where a signed-in user chooses a side: have things moved, or move them. */
@Component({
  selector: 'start-menu-page',
  templateUrl: './start-menu-page.component.html',
  styleUrl: './start-menu-page.component.scss',
  host: { class: 'scenery' },
  imports: [PageFrame],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class StartMenuPageComponent {
  /** A tile without a path is shown disabled. */
  readonly tiles = [
    { label: 'SPECIAL', icon: 'special', size: 50 },
    { label: 'NEWS', icon: 'news', size: 50, path: 'news' },
    { label: 'ABOUT', icon: 'about', size: 50 },
    { label: 'TERMS', icon: 'terms', size: 50, path: 'terms' },
    { label: 'PRIVACY', icon: 'privacy', size: 50, path: 'privacy-policy' },
    { label: 'RETAILER', icon: 'retailer', size: 45 },
  ];
  /**
   * The initializer reads a parameter property, so it needs those to be assigned before the fields
   * are set up.
   */
  private readonly once = runOnce(this.loadingIndicator);

  constructor(
    private readonly appService: AppService,
    private readonly sessionService: SessionService,
    private readonly loadService: LoadService,
    private readonly driverService: DriverService,
    private readonly userService: UserService,
    private readonly loadingIndicator: LoadingIndicatorService,
    private readonly environment: EnvironmentManagerService,
    private readonly links: Links,
    page: PageContext,
    destroyRef: DestroyRef,
  ) {
    // Bound to the component's DestroyRef, so no entry is reported once the component is gone.
    page.entered.pipe(takeUntilDestroyed(destroyRef)).subscribe(() => this.appService.inEnvLoadApp());
  }

  goRouteConsumer(): void {
    this.driverService.leaveDriverSide();
    // The role holds at once; waiting for the keystore would leave time for a second tap.
    void this.sessionService.saveTypeLogin('consumer');
    this.goRoute('tab_home');
  }

  async goRouteDriver(): Promise<void> {
    // Without a current user the chain gives undefined, which counts as no driver and leads to the
    // registration terms.
    const isDriver = this.sessionService.currentUser?.roles.some(({ name }) => name === 'driver');
    if (!isDriver) {
      await this.appService.goRoute(['driver-register-terms'], null, false, { typeDorest: true });
      return;
    }
    // Its question is answered while the profile loads.
    void this.driverService.initWatchLocation();
    // The order matters: a failed reload skips the rest, so the driver side is entered only with a
    // fresh profile. The loader is hidden before the driver check starts, though the check is
    // still awaited inside the runner.
    await this.once(async () => {
      await this.userService.reloadProfile();
      this.driverService.enterDriverSide();
      this.loadingIndicator.hideLoader();
      await this.loadService.goCheckDriverErrorRegitry(false, false, true);
    });
  }

  goRoute(path: string): void {
    void this.appService.goRoute([path]);
  }

  banerCick(): void {
    void this.links.web(this.environment.env.bagBrandUrl);
  }
}
