import { Injectable, NgZone } from '@angular/core';

/** Metres per second squared, gravity included: x to the right of the upright phone, y up, z out of its screen. */
export interface Acceleration {
  x: number;
  y: number;
  z: number;
}

@Injectable({ providedIn: 'root' })
export class Motion {
  constructor(private readonly zone: NgZone) {}

  /** Sixty readings a second: they come outside the Angular zone, and the listener enters it when something changes. */
  watch(onReading: (reading: Acceleration) => void): void {
    this.zone.runOutsideAngular(() =>
      addEventListener('devicemotion', ({ accelerationIncludingGravity: reading }) => {
        if (reading?.x != null) onReading({ x: reading.x, y: reading.y ?? 0, z: reading.z ?? 0 });
      }),
    );
  }
}
