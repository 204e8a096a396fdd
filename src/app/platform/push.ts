import { Injectable, NgZone } from '@angular/core';
import { isPhone } from './device';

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

  /** Calls back with each notification that the user taps, also with the one that started the app. */
  async onTapped(callback: (message: PushMessage) => void): Promise<void> {
    if (!isPhone) {
      addEventListener('vendaro-push', (event) => callback({ data: (event as CustomEvent).detail }));
      return;
    }
    const { FirebaseMessaging } = await import('@capacitor-firebase/messaging');
    await FirebaseMessaging.addListener('notificationActionPerformed', ({ notification }) =>
      this.zone.run(() => callback({ data: notification.data as PushMessage['data'] })),
    );
  }
}
