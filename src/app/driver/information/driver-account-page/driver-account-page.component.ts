/*
 * Shows the driver's account menu between the action bar and the driver tabs. The cards are built
 * once with the page, and going back leads to the start menu instead of the page before.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { DriverService } from '@core/services/drivers/driver.service';
import { AppService } from '@core/services/ui/app.service';
import { AccountMenuComponent } from '@shared/account-menu/account-menu.component';
import { accountCards } from '@shared/account-menu/account-rows';
import { HDriverTabComponent } from '@shared/h-driver-tab/h-driver-tab.component';
import { PageFrame } from '@shared/page-frame';

@Component({
  selector: 'driver-account-page',
  template: `
    <h-action-bar [type]="1" label="ACCOUNT" [prevHidden]="false" (onTapPrev)="goPrev()" />
    <main><account-menu [cards]="cards" /></main>
    <h-driver-tab [tabSelectedIndex]="3" />
    <version-app-page />
  `,
  host: { class: 'scenery' },
  imports: [PageFrame, AccountMenuComponent, HDriverTabComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class DriverAccountPageComponent {
  /**
   * The one extra row is what the driver has beyond the shared account rows; its path opens the
   * vehicle editor.
   */
  protected readonly cards = accountCards('terms-driver', [
    { label: 'Driver Information', icon: 'vehicle_editor_icon.png', path: 'driver_vehicle_editor_page_account_info' },
  ]);

  constructor(
    private readonly appService: AppService,
    private readonly driverService: DriverService,
  ) {}

  goPrev(): void {
    // Location monitoring is stopped before the start menu is asked for, and nothing here waits
    // for that menu.
    this.appService.stopGeolocationMon();
    void this.driverService.goStartMenu();
  }
}
