import { Injectable } from '@angular/core';
import { isPhone, platformName } from './device';

export type PermissionKind = 'location' | 'camera' | 'photo' | 'callPhone';
export type PermissionAnswer = 'authorized' | 'denied' | 'undetermined';

export interface PermissionRationale {
  title: string;
  message: string;
}

@Injectable({ providedIn: 'root' })
export class Permissions {
  /** The web view of a phone doesn't tell whether the camera is allowed; the last request does. */
  private camera: PermissionAnswer = 'undetermined';

  async check(kind: PermissionKind): Promise<PermissionAnswer> {
    switch (kind) {
      case 'location':
        return answer(await locationState());
      case 'camera':
        return isPhone ? this.camera : browserCameraState().catch(() => this.camera);
      case 'photo':
        // The system's picker hands over what the user picks, and asks nothing.
        return 'authorized';
      case 'callPhone':
        // No system lets an app call an emergency number by itself: the dialer always asks the user.
        return 'denied';
    }
  }

  async request(kind: PermissionKind, options: { rationale?: PermissionRationale } = {}): Promise<PermissionAnswer> {
    if (kind === 'camera') return (await this.requestCamera()) ? 'authorized' : 'denied';
    if (kind !== 'location') return this.check(kind);
    const { Geolocation } = await import('@capacitor/geolocation');
    if (!isPhone) {
      // A browser asks with the first reading.
      await Geolocation.getCurrentPosition().catch(() => {});
      return this.check('location');
    }
    const state = await locationState();
    if (platformName === 'android' && state === 'prompt-with-rationale' && options.rationale) {
      alert(`${options.rationale.title}\n\n${options.rationale.message}`);
    }
    const { location, coarseLocation } = await Geolocation.requestPermissions();
    return answer(coarseLocation === 'granted' ? coarseLocation : location);
  }

  /** False only when the user refuses. Without a camera there is still the photo library. */
  async requestCamera(): Promise<boolean> {
    try {
      const stream = await navigator.mediaDevices.getUserMedia({ video: { facingMode: 'environment' } });
      for (const track of stream.getTracks()) track.stop();
      this.camera = 'authorized';
    } catch (error) {
      this.camera = (error as Error).name === 'NotAllowedError' ? 'denied' : 'authorized';
    }
    return this.camera === 'authorized';
  }

  /** The phone's page of this app's permissions. */
  async openSettings(): Promise<void> {
    if (!isPhone) return;
    const { AndroidSettings, IOSSettings, NativeSettings } = await import('capacitor-native-settings');
    await NativeSettings.open({ optionAndroid: AndroidSettings.ApplicationDetails, optionIOS: IOSSettings.App });
  }
}

async function locationState(): Promise<string> {
  const { Geolocation } = await import('@capacitor/geolocation');
  // Rejects on phones while location services are off.
  const state = await Geolocation.checkPermissions().catch(() => ({ location: 'denied', coarseLocation: 'denied' }));
  return state.coarseLocation === 'granted' ? state.coarseLocation : state.location;
}

async function browserCameraState(): Promise<PermissionAnswer> {
  return answer((await navigator.permissions.query({ name: 'camera' as PermissionName })).state);
}

function answer(state: string): PermissionAnswer {
  if (state === 'granted') return 'authorized';
  return state === 'denied' ? 'denied' : 'undetermined';
}
