import { Injectable } from '@angular/core';
import { firstValueFrom, fromEvent, map, merge, timer } from 'rxjs';
import { isPhone } from './device';
import { showToast } from './toasts';

const EMERGENCY_NUMBER = '911';

/** Everything that opens outside the app. */
@Injectable({ providedIn: 'root' })
export class Links {
  /** Web pages only; links of any other kind are dropped. */
  async web(url: string): Promise<void> {
    if (!/^https?:\/\//i.test(url)) return;
    if (isPhone) {
      const { Browser } = await import('@capacitor/browser');
      await Browser.open({ url });
    } else {
      open(url, '_blank', 'noopener');
    }
  }

  /** The app's page in the phone's store, opened by the store itself. */
  store(url: string): void {
    if (isPhone) location.href = url;
    else open(url, '_blank', 'noopener');
  }

  mail(address: string): void {
    location.href = `mailto:${encodeURIComponent(address).replace('%40', '@')}`;
  }

  /** Opens the dialer with the number; the user places the call. */
  dial(number: string | number): void {
    this.phone('tel', number);
  }

  /** Opens the message composer; the user sends the message. */
  sms(number: string | number): void {
    this.phone('sms', number);
  }

  /** Hands the point over to the navigation app. False when that didn't open; a browser has none. */
  async navigate(latitude: number, longitude: number): Promise<boolean> {
    if (!isPhone) return false;
    const left = merge(fromEvent(document, 'visibilitychange'), fromEvent(window, 'blur')).pipe(map(() => true));
    const opened = firstValueFrom(merge(left, timer(1500).pipe(map(() => false))));
    location.href = `waze://?ll=${latitude},${longitude}&navigate=yes`;
    return opened;
  }

  private phone(scheme: 'tel' | 'sms', number: string | number): void {
    const digits = String(number).replace(/[^\d+]/g, '');
    if (digits === EMERGENCY_NUMBER && VENDARO_ENV !== 'prod') {
      showToast({ kind: 'info', message: `In development nothing goes out to ${EMERGENCY_NUMBER}.` });
    } else {
      location.href = `${scheme}:${digits}`;
    }
  }
}
