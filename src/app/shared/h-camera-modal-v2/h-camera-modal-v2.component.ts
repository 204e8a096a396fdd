/*
 * Shows a live camera view and closes the dialog with a picture from the camera or the library.
 * The camera starts once the view exists and stops when the component is destroyed, whichever way
 * the dialog closes. The orientation code drives two opposite turns: the controls are turned
 * towards the holder, the photo is turned back. Camera errors leave the dialog open; a library
 * file that can't be decoded closes it with null.
 */
import {
  AfterViewInit,
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  OnDestroy,
  ViewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { AppService } from '@core/services/ui/app.service';
import { ErrorLogsService } from '@core/services/session/error-logs.service';
import { FeedbackNotifier } from '@core/services/ui/feedback-notifier';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { OrientationService } from '@core/services/media/orientation.service';
import { CameraView } from '@platform/camera-view';
import { DialogContext } from '@platform/dialogs';
import { decodePicture, Picture, turnPicture } from '@platform/images';
import { PhotoLibrary } from '@platform/photo-library';
import { DialogNameDirective } from '../dialog-card/dialog-name.directive';
import { VersionAppPageComponent } from '../version-label/version-label.component';

const HEIGHT = 1280;
/**
 * Degrees to turn a photo by, for each orientation code. A code that isn't listed, such as 0 or
 * -1, needs no turn.
 */
const UPRIGHT: Record<number, 90 | -90> = { 1: -90, 2: 90 };

/** Takes a photo or picks one from the library. Answers null when the picture can't be read, nothing when closed. */
@Component({
  selector: 'h-camera-modal-v2',
  templateUrl: './h-camera-modal-v2.component.html',
  styleUrl: './h-camera-modal-v2.component.scss',
  imports: [DialogNameDirective, VersionAppPageComponent],
  host: { '[style.--turn]': 'turn' },
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class CameraModalV2Component implements AfterViewInit, OnDestroy {
  takeIdOrientation: number;
  hasCamera = true;
  /** The camera shows a picture: before that there is none to take. */
  isLive = false;
  @ViewChild('video') private readonly video!: ElementRef<HTMLVideoElement>;
  private readonly feedback = new FeedbackNotifier();

  constructor(
    private readonly dialog: DialogContext<unknown, Picture | null>,
    private readonly loader: LoadingIndicatorService,
    private readonly errorLogs: ErrorLogsService,
    private readonly orientation: OrientationService,
    private readonly camera: CameraView,
    private readonly library: PhotoLibrary,
    app: AppService,
    destroyRef: DestroyRef,
  ) {
    // The event reports changes, so the current value has to be taken here for a phone that is
    // already held sideways.
    this.takeIdOrientation = orientation.idOrientation;
    orientation.envIdOrientation.pipe(takeUntilDestroyed(destroyRef)).subscribe((id) => (this.takeIdOrientation = id));
    app.envBackButtonTapped.pipe(takeUntilDestroyed(destroyRef)).subscribe(() => dialog.close());
  }

  /** The controls stay upright for whoever holds the phone sideways. */
  get turn(): string {
    // The opposite of the photo's turn: code 1 gives -90 for the photo and "90deg" here. Without
    // an entry the result is -0, which prints as "0deg".
    return `${-(UPRIGHT[this.takeIdOrientation] ?? 0)}deg`;
  }

  ngAfterViewInit(): void {
    this.loader.hideLoader();
    // The video element isn't there before this hook. Nothing awaits the start, so a failure has
    // to be caught here.
    this.camera.start(this.video.nativeElement).catch((error) => this.cameraFailed(error));
  }

  ngOnDestroy(): void {
    this.camera.stop();
  }

  takePicture(): void {
    // Read again at the moment of the shot, so that the photo is turned by the orientation at the
    // tap.
    this.takeIdOrientation = this.orientation.idOrientation;
    // If the capture at a height of 1280 throws, a second one is tried without options. When both
    // fail the dialog stays open, and the user can tap again.
    const picture = this.capture('', { height: HEIGHT }) ?? this.capture('takePicture');
    if (!picture) return;
    const degrees = UPRIGHT[this.takeIdOrientation];
    this.dialog.close(degrees ? turnPicture(picture, degrees) : picture);
  }

  onReverseCamera(): void {
    this.camera.toggle().catch((error) => this.cameraFailed(error));
  }

  async onOpenGalery(): Promise<void> {
    // A rejected pick is treated like choosing nothing: the dialog stays open, without a message.
    const file = await this.library.pick().catch(() => undefined);
    if (!file) return;
    try {
      this.dialog.close(await decodePicture(file, HEIGHT));
    } catch (error) {
      this.log('loadImage', 'CameraModalV2Component', 'loadImage', error);
      this.feedback.error({ message: 'Error getting image source from asset' });
      // The caller can tell this null from the undefined of a dialog that was simply closed.
      this.dialog.close(null);
    }
  }

  onCloseCamera(): void {
    this.dialog.close();
  }

  /**
   * Turns an exception into undefined, so that `takePicture` can chain its attempts with `??`.
   * `method` marks in the log which attempt failed.
   */
  private capture(method: string, options?: { height: number }): Picture | undefined {
    try {
      return this.camera.capture(options);
    } catch (error) {
      this.log(method, 'camPlusV.takePicture CameraModalV2Component', 'takePicture', error);
      return undefined;
    }
  }

  /**
   * Reached from a failed start and from a failed switch of cameras. It doesn't close the dialog,
   * and `onOpenGalery` works without a camera.
   */
  private cameraFailed(error: unknown): void {
    console.warn('The camera could not be started.', error);
    this.hasCamera = false;
  }

  private log(method: string, page: string, metod: string, error: unknown): void {
    // Not awaited, so logging doesn't hold up the dialog.
    void this.errorLogs.writeError(method, '', '', '', { page, metod, error: String(error) });
  }
}
