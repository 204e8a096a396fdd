import { Injectable, NgZone } from '@angular/core';
import { Subject } from 'rxjs';
import { isPhone } from './device';

/** The app coming and going, and the phone's back key. In a browser its Back button is that key. */
@Injectable({ providedIn: 'root' })
export class Lifecycle {
  readonly suspended = new Subject<void>();
  readonly resumed = new Subject<void>();
  readonly backKey = new Subject<void>();

  constructor(private readonly zone: NgZone) {
    if (isPhone) void this.listenOnPhone();
    else this.listenInBrowser();
  }

  private async listenOnPhone(): Promise<void> {
    const { App } = await import('@capacitor/app');
    let wasActive = true;
    await App.addListener('appStateChange', ({ isActive }) => {
      // Android says "active" after each of its own dialogs, though the app was never away.
      if (isActive === wasActive) return;
      wasActive = isActive;
      this.zone.run(() => (isActive ? this.resumed : this.suspended).next());
    });
    // With a listener the system no longer goes back or leaves the app by itself.
    await App.addListener('backButton', () => this.zone.run(() => this.backKey.next()));
  }

  private listenInBrowser(): void {
    document.addEventListener('visibilitychange', () => (document.hidden ? this.suspended : this.resumed).next());
    // One spare entry catches the browser's Back. The browser's history is not the app's.
    if (history.state !== 'app') history.pushState('app', '');
    addEventListener('popstate', () => {
      history.pushState('app', '');
      this.backKey.next();
    });
  }
}
