import { Injectable } from '@angular/core';
import { version as builtInVersion } from '../../../package.json';
import { wait } from './time';

/** No phone needs that long to tell the app's version. */
const VERSION_MS = 2000;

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
  /** The core waits for it, so it never fails: the built-in version stands in for one that isn't told soon. */
  readonly version = this.readVersion();

  async info(): Promise<DeviceInfo> {
    const { Device } = await import('@capacitor/device');
    const [{ identifier }, info] = await Promise.all([Device.getId(), Device.getInfo()]);
    const { manufacturer, model, platform, osVersion } = info;
    const name = { ios: 'iOS', android: 'Android', web: 'Browser' }[platform];
    const sdk = info.androidSDKVersion ?? info.iOSVersion ?? osVersion;
    return { id: identifier, manufacturer, model, system: `${name} ${osVersion} - SDK ${sdk}` };
  }

  private async readVersion(): Promise<string> {
    if (!isPhone) return (this.versionText = builtInVersion);
    const told = import('@capacitor/app').then(async ({ App }) => (await App.getInfo()).version);
    const late = wait(VERSION_MS).then(() => builtInVersion);
    return (this.versionText = await Promise.race([told, late]).catch(() => builtInVersion));
  }
}
