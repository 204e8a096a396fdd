import { Injectable } from '@angular/core';
import { version } from '../../../package.json';

type NativeBridge = { getPlatform?(): string };

/** Phones inject the bridge before any script runs, so asking it needs no plugin. */
export const platformName: string =
  (globalThis as { Capacitor?: NativeBridge }).Capacitor?.getPlatform?.() ?? 'web';
export const isPhone = platformName !== 'web';

export interface DeviceInfo {
  manufacturer: string;
  model: string;
  platform: string;
  osVersion: string;
}

@Injectable({ providedIn: 'root' })
export class Device {
  readonly isIos: boolean = platformName === 'ios';
  readonly isAndroid: boolean = platformName === 'android';

  async appVersion(): Promise<string> {
    if (!isPhone) return version;
    const { App } = await import('@capacitor/app');
    return (await App.getInfo()).version;
  }

  async info(): Promise<DeviceInfo> {
    const { Device } = await import('@capacitor/device');
    const { manufacturer, model, platform, osVersion } = await Device.getInfo();
    return { manufacturer, model, platform, osVersion };
  }
}
