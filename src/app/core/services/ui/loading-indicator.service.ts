import { Injectable } from '@angular/core';
import { delay, Observable } from 'rxjs';
import { LoaderOverlay } from '@platform/loader';
import { AppService } from './app.service';

@Injectable({ providedIn: 'root' })
export class LoadingIndicatorService {
  isIndicatorShow = false;
  /** The warning of a lost connection has gone, which had taken the loader away. Calls that waited go on now. */
  readonly envConnected: Observable<void>;

  constructor(
    private readonly appService: AppService,
    private readonly overlay: LoaderOverlay,
  ) {
    // The event comes just before the dialog goes.
    this.envConnected = this.appService.envCloseWarningNetworkMonitoring.pipe(delay(0));
  }

  /** Does nothing over a dialog or the camera, nor once the app is outdated. */
  showLoader(): void {
    const { isNewAppVersion, isModalShowed, isCameraModalV2Showed } = this.appService;
    if (isNewAppVersion || isModalShowed || isCameraModalV2Showed || this.isIndicatorShow) return;
    this.isIndicatorShow = true;
    this.overlay.show('Processing ... please wait');
  }

  /** Harmless at any time. */
  hideLoader(): void {
    this.isIndicatorShow = false;
    this.overlay.hide();
  }
}
