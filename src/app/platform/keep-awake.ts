import { Injectable } from '@angular/core';

const load = () => import('@capacitor-community/keep-awake');

/** Keeps the screen from going to sleep. Browsers may refuse, and nothing depends on it. */
@Injectable({ providedIn: 'root' })
export class KeepAwake {
  async on(): Promise<void> {
    await load()
      .then(({ KeepAwake }) => KeepAwake.keepAwake())
      .catch(() => {});
  }

  async off(): Promise<void> {
    await load()
      .then(({ KeepAwake }) => KeepAwake.allowSleep())
      .catch(() => {});
  }
}
