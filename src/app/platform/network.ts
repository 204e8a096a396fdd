/*
 * Holds the present kind of connection and emits it when it changes. Window events feed it in a
 * browser, the Capacitor plugin on a phone; both end in one method that drops repeats and emits
 * inside Angular's zone.
 */
import { Injectable, NgZone } from '@angular/core';
import { Subject } from 'rxjs';
import { isPhone } from './device';

export type ConnectionType = 'none' | 'wifi' | 'mobile' | 'unknown';

/** Whether, and how, the phone is connected. */
@Injectable({ providedIn: 'root' })
export class Network {
  type: ConnectionType = navigator.onLine ? 'unknown' : 'none';
  readonly changes = new Subject<ConnectionType>();

  constructor(private readonly zone: NgZone) {
    if (isPhone) {
      void this.listenOnPhone();
    } else {
      addEventListener('online', () => this.report('unknown'));
      addEventListener('offline', () => this.report('none'));
    }
  }

  private async listenOnPhone(): Promise<void> {
    const { Network: plugin } = await import('@capacitor/network');
    const read = (status: { connected: boolean; connectionType: string }) =>
      this.report(status.connected ? (status.connectionType === 'wifi' ? 'wifi' : 'mobile') : 'none');
    // Listening begins before the first reading, so that a change between the two isn't missed.
    await plugin.addListener('networkStatusChange', read);
    read(await plugin.getStatus());
  }

  private report(type: ConnectionType): void {
    if (type === this.type) return;
    this.type = type;
    this.zone.run(() => this.changes.next(type));
  }
}
