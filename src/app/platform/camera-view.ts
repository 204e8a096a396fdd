import { Injectable } from '@angular/core';
import { drawPicture, Picture } from './images';
import { Lifecycle } from './lifecycle';

type Facing = 'environment' | 'user';

/** The live picture of the phone's camera in a `<video>`. One at a time. */
@Injectable({ providedIn: 'root' })
export class CameraView {
  private video: HTMLVideoElement | null = null;
  private stream: MediaStream | null = null;
  private facing: Facing = 'environment';
  private isTorchOn = false;
  private starts = 0;

  constructor(lifecycle: Lifecycle) {
    lifecycle.resumed.subscribe(() =>
      this.wake().catch((error) => console.warn('The camera could not be started again.', error)),
    );
  }

  /** Rejects when there is no camera or the user refuses it. */
  async start(video: HTMLVideoElement, facing: Facing = 'environment'): Promise<void> {
    this.stop();
    const start = this.starts;
    const stream = await navigator.mediaDevices.getUserMedia({
      video: { facingMode: facing, width: { ideal: 1920 }, height: { ideal: 1280 } },
    });
    if (start !== this.starts) {
      // Closed while the camera was starting.
      release(stream);
      return;
    }
    this.stream = stream;
    this.video = video;
    this.facing = facing;
    video.muted = true;
    video.playsInline = true;
    video.srcObject = stream;
    await video.play().catch(() => {});
  }

  /** Switches between the back and the front camera. */
  async toggle(): Promise<void> {
    if (this.video) await this.start(this.video, this.facing === 'user' ? 'environment' : 'user');
  }

  /** Throws while the camera shows nothing yet. */
  capture(options: { height?: number } = {}): Picture {
    if (!this.video) throw new Error('The camera is off.');
    return drawPicture(this.video, this.video.videoWidth, this.video.videoHeight, options.height);
  }

  get hasTorch(): boolean {
    const track = this.stream?.getVideoTracks()[0];
    return 'torch' in (track?.getCapabilities?.() ?? {});
  }

  async setTorch(on: boolean): Promise<void> {
    this.isTorchOn = on;
    const torch = { torch: on } as MediaTrackConstraintSet;
    await this.stream
      ?.getVideoTracks()[0]
      ?.applyConstraints({ advanced: [torch] })
      .catch(() => {});
  }

  stop(): void {
    this.starts++;
    if (this.stream) release(this.stream);
    if (this.video) this.video.srcObject = null;
    this.stream = null;
    this.video = null;
    this.isTorchOn = false;
  }

  /** Android takes the camera from an app that is away for long, and its last picture would stand still. */
  private async wake(): Promise<void> {
    const { video, facing, isTorchOn } = this;
    if (!video || this.stream?.getVideoTracks()[0]?.readyState !== 'ended') return;
    await this.start(video, facing);
    // Unless it was closed meanwhile.
    if (isTorchOn && video === this.video) await this.setTorch(true);
  }
}

function release(stream: MediaStream): void {
  for (const track of stream.getTracks()) track.stop();
}
