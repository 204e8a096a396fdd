/*
 * Tells the user that this version can no longer be used and opens the store that fits the device.
 * The platform is read once at construction, the store's address at the tap.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { EnvironmentManagerService } from '@core/environment/environment-manager.service';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { Device } from '@platform/device';
import { Links } from '@platform/links';
import { VersionAppPageComponent } from '@shared/version-label/version-label.component';

/** The end of the road for an app that the back end no longer serves: only the store is left. */
@Component({
  selector: 'new-app-version',
  templateUrl: './new-app-version.component.html',
  styleUrl: './new-app-version.component.scss',
  imports: [VersionAppPageComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class NewAppVersionComponent {
  readonly isAndroid: boolean;
  readonly isIOS: boolean;

  constructor(
    device: Device,
    private readonly environment: EnvironmentManagerService,
    private readonly links: Links,
    loadingIndicator: LoadingIndicatorService,
  ) {
    this.isAndroid = device.isAndroid;
    this.isIOS = device.isIos;
    // An indicator left on by whatever led here would otherwise lie over the page and its only way
    // out.
    loadingIndicator.hideLoader();
  }

  /**
   * On a device that is neither Android nor iOS, such as a desktop browser, the tap does nothing.
   */
  openLink(): void {
    const { playStoreUrl, appStoreUrl } = this.environment.env;
    if (this.isAndroid) this.links.store(playStoreUrl);
    else if (this.isIOS) this.links.store(appStoreUrl);
  }
}
