import { Injectable } from '@angular/core';
import { version } from '../../../package.json';

interface NativeBridge {
  getPlatform?(): string;
}

/** Phones inject the bridge before any script runs, so asking it needs no plugin. */
export const platformName: string = (globalThis as { Capacitor?: NativeBridge }).Capacitor?.getPlatform?.() ?? 'web';
export const isPhone = platformName !== 'web';

export interface DeviceInfo {
  /** Stays the same for this installation. */
  id: string;
  manufacturer: string;
  model: string;
  /** As "Android 14 - SDK 34". */
  system: string;
}

@Injectable({ providedIn: 'root' })
export class Device {
  readonly isIos: boolean = platformName === 'ios';
  readonly isAndroid: boolean = platformName === 'android';
  /** The app's version, once the phone has told it. */
  versionText = '-.-.-';

  constructor() {
    this.appVersion().then(
      (version) => (this.versionText = version),
      () => {},
    );
  }

  async appVersion(): Promise<string> {
    if (!isPhone) return version;
    const { App } = await import('@capacitor/app');
    return (await App.getInfo()).version;
  }

  async info(): Promise<DeviceInfo> {
    const { Device } = await import('@capacitor/device');
    const [{ identifier }, info] = await Promise.all([Device.getId(), Device.getInfo()]);
    const { manufacturer, model, platform, osVersion } = info;
    const name = { ios: 'iOS', android: 'Android', web: 'Browser' }[platform];
    const sdk = info.androidSDKVersion ?? info.iOSVersion ?? osVersion;
    return { id: identifier, manufacturer, model, system: `${name} ${osVersion} - SDK ${sdk}` };
  }
}
