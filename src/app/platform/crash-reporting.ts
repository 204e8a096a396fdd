import { ErrorHandler, Injectable } from '@angular/core';

export interface CrashReportingSettings {
  url: string;
  key: string;
  appVersion: string;
}

/** A crash that repeats itself must not flood the operator. */
const MOST_REPORTS = 20;

/** The app's handler of errors that nobody caught. Once started it also reports them to the operator. */
@Injectable({ providedIn: 'root' })
export class CrashReporting extends ErrorHandler {
  private settings: CrashReportingSettings | null = null;
  private readonly reported = new Set<string>();

  start(settings: CrashReportingSettings): void {
    if (settings.url && settings.key) this.settings = settings;
  }

  override handleError(error: unknown): void {
    super.handleError(error);
    this.report(error);
  }

  private report(error: unknown): void {
    if (!this.settings) return;
    const { url, key, appVersion } = this.settings;
    const { message, stack = '' } = error instanceof Error ? error : new Error(String(error));
    if (this.reported.has(message) || this.reported.size >= MOST_REPORTS) return;
    this.reported.add(message);
    void fetch(url, {
      method: 'POST',
      credentials: 'omit',
      keepalive: true,
      headers: { 'Content-Type': 'application/json', 'X-Crash-Key': key },
      body: JSON.stringify({ message, stack, appVersion, time: new Date().toISOString() }),
    }).catch(() => {});
  }
}
