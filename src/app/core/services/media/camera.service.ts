/*
 * Gets a photo from the user, by a full-screen dialog or by a camera page. `takePictureV2` asks
 * for the permissions, then hands over to `openCamera`, which shows the loader, marks the modal
 * and waits for the dialog's result. `goRouteCamera` opens the page instead, whose photo comes
 * back through `returnImageSource`.
 */
import { EventEmitter, Injectable, ViewContainerRef } from '@angular/core';
import { Dialogs } from '@platform/dialogs';
import { jpegDataUrl, Picture } from '@platform/images';
import { PageContext } from '@platform/page-stack';
import { wait } from '@platform/time';
import { AppService } from '../ui/app.service';
import { FeedbackNotifier } from '../ui/feedback-notifier';
import { LoadingIndicatorService } from '../ui/loading-indicator.service';
import { SystemPermissionsService } from './system-permissions.service';

export const CAMERA_REFUSED = { message: 'Please allow application to use the camera and gallery' };

@Injectable({ providedIn: 'root' })
export class CameraService {
  /** The photo that the full-screen camera page has taken. */
  readonly returnImageSource = new EventEmitter<Picture>();
  private readonly notifier = new FeedbackNotifier();

  constructor(
    private readonly appService: AppService,
    private readonly loadingIndicatorService: LoadingIndicatorService,
    private readonly systemPermissionsService: SystemPermissionsService,
    private readonly dialogs: Dialogs,
  ) {}

  /** Lets the user take or pick a photo. Resolves with nothing when none comes of it; never rejects. */
  async takePictureV2(viewContainer: ViewContainerRef): Promise<Picture | undefined> {
    try {
      const { systemPermissionsService: permissions } = this;
      // The photo library is asked about only after the camera has been granted.
      if ((await permissions.initPermissionCamera()) && (await permissions.initPermissionPhoto())) {
        // Without `await` a rejection would get past the catch below.
        return await this.openCamera(viewContainer);
      }
    } catch (error) {
      console.warn(error);
    }
    // Reached after a refusal and after an error; a dialog closed without a photo has already
    // returned above.
    this.notifier.error(CAMERA_REFUSED);
    return undefined;
  }

  getBase64(image: Picture): string {
    return jpegDataUrl(image, 80);
  }

  async goRouteCamera(): Promise<void> {
    this.loadingIndicatorService.showLoader();
    await wait(100);
    await this.appService.goRoute(['camera']);
  }

  private async openCamera(viewContainer: ViewContainerRef): Promise<Picture | undefined> {
    const load = () =>
      import('@shared/h-camera-modal-v2/h-camera-modal-v2.component').then((file) => file.CameraModalV2Component);
    // Has to come before the flags, because `showLoader` does nothing once `isCameraModalV2Showed`
    // is set.
    this.loadingIndicatorService.showLoader();
    const unmark = this.appService.markModal();
    this.appService.isCameraModalV2Showed = true;
    try {
      const owner = viewContainer.injector.get(PageContext, null);
      // Null, the dialog's answer without a photo, becomes the undefined that `takePictureV2`
      // promises.
      return (await this.dialogs.open<unknown, Picture | null>(load, { fullscreen: true, owner })) ?? undefined;
    } finally {
      // Runs on failure too: a flag left set would keep `showLoader` from working afterwards.
      unmark();
      this.appService.isCameraModalV2Showed = false;
      this.loadingIndicatorService.hideLoader();
    }
  }
}
