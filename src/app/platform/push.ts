import { Injectable, NgZone } from '@angular/core';
import { isPhone, platformName } from './device';
import { showToast } from './toasts';

/** What stands in a notification's data. */
export interface PushMessage {
  data?: Record<string, unknown>;
}

/** Push notifications. A browser has no token; a `vendaro-push` event on the window stands for a tapped notification. */
@Injectable({ providedIn: 'root' })
export class Push {
  constructor(private readonly zone: NgZone) {}

  async areNotificationsEnabled(): Promise<boolean> {
    if (!isPhone) return false;
    const { FirebaseMessaging } = await import('@capacitor-firebase/messaging');
    return (await FirebaseMessaging.checkPermissions()).receive === 'granted';
  }

  /** Asks the user to allow notifications. */
  async requestPermission(): Promise<boolean> {
    if (!isPhone) return false;
    const { FirebaseMessaging } = await import('@capacitor-firebase/messaging');
    return (await FirebaseMessaging.requestPermissions()).receive === 'granted';
  }

  /** Rejects where no push can come. */
  async getToken(): Promise<string> {
    if (!isPhone) throw new Error('A browser has no push token.');
    const { FirebaseMessaging } = await import('@capacitor-firebase/messaging');
    return (await FirebaseMessaging.getToken()).token;
  }

  /** Calls back each time the phone gets another token. */
  async onToken(callback: (token: string) => void): Promise<void> {
    if (!isPhone) return;
    const { FirebaseMessaging } = await import('@capacitor-firebase/messaging');
    await FirebaseMessaging.addListener('tokenReceived', ({ token }) => this.zone.run(() => callback(token)));
  }

  /** Calls back with each notification that the user taps, also with the one that started the app, while `isWanted`. */
  async onTapped(callback: (message: PushMessage) => void, isWanted: () => boolean): Promise<void> {
    const tapped = (data: unknown) =>
      this.zone.run(() => isWanted() && callback({ data: data as PushMessage['data'] }));
    if (!isPhone) {
      addEventListener('vendaro-push', (event) => tapped((event as CustomEvent).detail));
      return;
    }
    const { FirebaseMessaging } = await import('@capacitor-firebase/messaging');
    await FirebaseMessaging.addListener('notificationActionPerformed', ({ notification }) => tapped(notification.data));
    if (platformName !== 'android') return;
    // Android shows no notification of an app that is open.
    await FirebaseMessaging.addListener('notificationReceived', ({ notification: { title, body, data } }) => {
      const message = [title, body].filter(Boolean).join('\n');
      if (message && isWanted()) showToast({ kind: 'info', message, onTap: () => tapped(data) });
    });
  }
}
