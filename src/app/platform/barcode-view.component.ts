/*
 * Shows the camera full size in a dialog and looks for a barcode until one is found, the user
 * cancels or something fails. Once the view exists, the decoder and the camera start side by side,
 * then a loop reads the video picture by picture. The dialog closes with a result, with an
 * `Error`, or with nothing when the user leaves. Destroying the component ends the loop and stops
 * the shared camera.
 */
import { AfterViewInit, ChangeDetectionStrategy, Component, ElementRef, OnDestroy, ViewChild } from '@angular/core';
import type { BarcodeDetector, BarcodeFormat } from 'barcode-detector/ponyfill';
import type { BarcodeScannerOptions, ScanResult } from './barcode';
import { CameraView } from './camera-view';
import { DialogContext } from './dialogs';
import { Permissions } from './permissions';
import { wait } from './time';

/**
 * Rest between two readings, so that decoding leaves time for drawing and taps.
 */
const PAUSE_MS = 100;
/** No user answers a question this fast: the system hasn't asked, since it was told no before. */
const REFUSED_BEFORE_MS = 300;

/**
 * `found` is a plain field that changes after an await, so with OnPush nothing would mark the view
 * to show it.
 */
@Component({
  selector: 'barcode-view',
  changeDetection: ChangeDetectionStrategy.Eager,
  template: `
    <video #video aria-hidden="true"></video>
    <p class="message" role="status">{{ found || options.message }}</p>
    <div class="buttons">
      @if (options.showFlipCameraButton) {
        <button type="button" (click)="camera.toggle()">Flip camera</button>
      }
      @if (options.showTorchButton && camera.hasTorch) {
        <button type="button" [attr.aria-pressed]="isTorchOn" (click)="setTorch(!isTorchOn)">Light</button>
      }
      <button type="button" [style.background]="options.cancelLabelBackgroundColor" (click)="dialog.close()">
        {{ options.cancelLabel }}
      </button>
    </div>
  `,
  styles: `
    :host {
      position: relative;
      display: flex;
      flex-direction: column;
      justify-content: space-between;
      width: 100%;
      height: 100%;
      color: var(--text-light);
      background: var(--text);
    }
    video {
      position: absolute;
      inset: 0;
      width: 100%;
      height: 100%;
      object-fit: cover;
    }
    .message,
    .buttons {
      position: relative;
      margin: 0;
      padding: var(--space-20);
      background: var(--camera-bar);
      text-align: center;
    }
    .message {
      padding-top: calc(var(--space-20) + var(--safe-top));
    }
    .buttons {
      display: flex;
      flex-wrap: wrap;
      gap: var(--space-10);
      padding-bottom: calc(var(--space-20) + var(--safe-bottom));
    }
    button {
      flex: 1 1 auto;
      min-height: var(--button-height);
      border: 1px solid var(--text-light);
      border-radius: var(--radius);
      color: inherit;
      background: none;
      font: inherit;
    }
  `,
  host: { '(window:keydown)': 'onKey($event)' },
})
export class BarcodeViewComponent implements AfterViewInit, OnDestroy {
  @ViewChild('video') video!: ElementRef<HTMLVideoElement>;
  readonly options: BarcodeScannerOptions;
  found = '';
  isTorchOn = false;
  /**
   * Ends the loop in `read`, which has no other way to learn that the dialog is gone.
   */
  private isOpen = true;

  constructor(
    readonly dialog: DialogContext<BarcodeScannerOptions, ScanResult | Error>,
    readonly camera: CameraView,
    private readonly permissions: Permissions,
  ) {
    this.options = dialog.context;
  }

  /**
   * Waits for the view because the camera needs the `<video>` element. If the user closes the
   * dialog meanwhile, `read` gives nothing and the method ends quietly.
   */
  async ngAfterViewInit(): Promise<void> {
    const started = performance.now();
    try {
      const [detector] = await Promise.all([
        createDetector(this.options.formats),
        this.camera.start(this.video.nativeElement, this.options.preferFrontCamera ? 'user' : 'environment'),
      ]);
      // Only after the start: the torch belongs to the running video track, and starting resets
      // it.
      if (this.options.torchOn) this.setTorch(true);
      const result = await this.read(detector);
      if (!result) return;
      this.found = result.text;
      if (this.options.beepOnScan) beep();
      await wait(this.options.resultDisplayDuration);
      this.dialog.close(result);
    } catch (error) {
      // A refusal after 40 ms counts as an earlier one and may open the settings; one after 2000
      // ms was the user's own answer just now.
      const isRefused = (error as Error).name === 'NotAllowedError' && performance.now() - started < REFUSED_BEFORE_MS;
      if (isRefused && this.options.openSettingsIfPermissionWasPreviouslyDenied) void this.permissions.openSettings();
      // The caller tells failure from success by `instanceof Error`, so anything else thrown is
      // wrapped.
      this.dialog.close(error instanceof Error ? error : new Error(String(error)));
    }
  }

  ngOnDestroy(): void {
    this.isOpen = false;
    this.camera.stop();
  }

  setTorch(on: boolean): void {
    this.isTorchOn = on;
    void this.camera.setTorch(on);
  }

  onKey({ key }: KeyboardEvent): void {
    if (key === 'AudioVolumeUp') this.setTorch(true);
    if (key === 'AudioVolumeDown') this.setTorch(false);
  }

  /**
   * Each detection is awaited before the pause, so two never overlap. A failing one rejects and
   * ends the scan.
   */
  private async read(detector: BarcodeDetector): Promise<ScanResult | undefined> {
    while (this.isOpen) {
      const video = this.video.nativeElement;
      // The width is 0 until the video knows its size; such a round only waits.
      const [code] = video.videoWidth ? await detector.detect(video) : [];
      if (code) return { text: code.rawValue, format: code.format.toUpperCase() };
      await wait(PAUSE_MS);
    }
    return undefined;
  }
}

async function createDetector(formats: string): Promise<BarcodeDetector> {
  const { BarcodeDetector, prepareZXingModule } = await import('barcode-detector/ponyfill');
  // Without this the decoder would come from a public server.
  prepareZXingModule({ overrides: { locateFile: (file: string) => `assets/wasm/${file}` } });
  // "QR_CODE, EAN_13" becomes "qr_code" and "ean_13", the spelling the detector takes; `read`
  // turns the found format back to capitals.
  return new BarcodeDetector({ formats: formats.toLowerCase().split(/,\s*/) as BarcodeFormat[] });
}

function beep(): void {
  const audio = new AudioContext();
  const tone = audio.createOscillator();
  tone.frequency.value = 880;
  tone.connect(audio.destination);
  tone.start();
  tone.stop(audio.currentTime + 0.12);
  // Frees the audio device once the tone of 0.12 seconds is over; closing sooner would cut it off.
  tone.onended = () => void audio.close();
}
