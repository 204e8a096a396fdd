/*
 * Runs a camera preview in the page's video element from the moment the view exists until the page
 * is destroyed. A shot is captured from that preview, emitted on the camera service, and then the
 * app goes back. Start, switch and shot failures all end in the console; a failed shot also shows
 * an error message.
 */
import { AfterViewInit, ChangeDetectionStrategy, Component, ElementRef, OnDestroy, ViewChild } from '@angular/core';
import { AppService } from '@core/services/ui/app.service';
import { CameraService } from '@core/services/media/camera.service';
import { FeedbackNotifier } from '@core/services/ui/feedback-notifier';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { CameraView } from '@platform/camera-view';
import { VersionAppPageComponent } from '../version-label/version-label.component';

/** A page that takes one photo and hands it over through `returnImageSource` of the camera service. */
@Component({
  selector: 'h-camera',
  templateUrl: './h-camera.component.html',
  styleUrls: ['../h-camera-modal-v2/h-camera-modal-v2.component.scss', './h-camera.component.scss'],
  imports: [VersionAppPageComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class HCameraComponent implements AfterViewInit, OnDestroy {
  @ViewChild('video') private readonly video!: ElementRef<HTMLVideoElement>;

  constructor(
    private readonly appService: AppService,
    private readonly cameraService: CameraService,
    private readonly loadingIndicator: LoadingIndicatorService,
    private readonly camera: CameraView,
  ) {}

  /**
   * The video element is a view query without `static`, so it is not set before this hook;
   * starting in the constructor would find `video` undefined.
   */
  ngAfterViewInit(): void {
    this.loadingIndicator.hideLoader();
    this.camera.start(this.video.nativeElement).catch(logged);
  }

  ngOnDestroy(): void {
    this.camera.stop();
  }

  takePicture(): void {
    try {
      // The order matters: if `capture` throws, neither the emit nor `goBack` runs, so the page
      // stays open for another try.
      this.cameraService.returnImageSource.emit(this.camera.capture());
      this.appService.goBack();
    } catch (error) {
      logged(error);
      new FeedbackNotifier().error({ message: 'Error getting image source from asset' });
    }
  }

  onReverseCamera(): void {
    this.camera.toggle().catch(logged);
  }

  onCloseCamera(): void {
    this.appService.goBack();
  }
}

function logged(error: unknown): void {
  console.warn('Camera:', error);
}
