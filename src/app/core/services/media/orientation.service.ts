import { EventEmitter, Injectable, NgZone } from '@angular/core';
import { Device } from '@platform/device';
import { Acceleration, Motion } from '@platform/motion';

/** How the phone is held: 0 upright, 1 top edge to the left, 2 top edge to the right, -1 not known. */
export type OrientationCode = -1 | 0 | 1 | 2;

@Injectable({ providedIn: 'root' })
export class OrientationService {
  readonly envIdOrientation = new EventEmitter<OrientationCode>();
  isListen = false;
  private code: OrientationCode = -1;

  constructor(
    private readonly motion: Motion,
    private readonly device: Device,
    private readonly zone: NgZone,
  ) {}

  get idOrientation(): OrientationCode {
    return this.code;
  }

  set idOrientation(code: OrientationCode) {
    this.code = code;
    this.envIdOrientation.emit(code);
  }

  /** Only Android tells. */
  goSensorOrientation(): void {
    if (this.isListen || !this.device.isAndroid) return;
    this.isListen = true;
    this.motion.watch((reading) => this.read(reading));
  }

  private read({ x, z }: Acceleration): void {
    // Lying nearly flat, it has no upper edge.
    if (Math.abs(z) > 6) return;
    const code = x > 7 ? 1 : x < -7 ? 2 : 0;
    if (code !== this.code) this.zone.run(() => (this.idOrientation = code));
  }
}
