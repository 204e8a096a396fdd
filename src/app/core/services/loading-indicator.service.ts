import { Injectable } from '@angular/core';
import { LoaderOverlay } from '../../platform/loader';
import { AppService } from './app.service';

@Injectable({ providedIn: 'root' })
export class LoadingIndicatorService {
  isIndicatorShow = false;

  constructor(
    private readonly appService: AppService,
    private readonly overlay: LoaderOverlay,
  ) {}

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
