import { Injectable } from '@angular/core';

/** Keeps the screen from going to sleep. Browsers may refuse, and nothing depends on it. */
@Injectable({ providedIn: 'root' })
export class KeepAwake {
  async on(): Promise<void> {
    const { KeepAwake } = await import('@capacitor-community/keep-awake');
    await KeepAwake.keepAwake().catch(() => {});
  }

  async off(): Promise<void> {
    const { KeepAwake } = await import('@capacitor-community/keep-awake');
    await KeepAwake.allowSleep().catch(() => {});
  }
}
