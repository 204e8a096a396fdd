import { Device } from './device';

/** A crash that repeats itself must not flood the operator. */
const MOST_REPORTS = 20;

/** Sends every error that nobody caught, and each that the app writes to the console, to the operator's address. */
export async function startCrashReporting(key: string, url: string): Promise<void> {
  if (!key || !url) return;
  const seen = new Set<string>();
  const appVersion = await new Device().version;

  const report = (error: unknown) => {
    if (!(error instanceof Error) || seen.has(error.message) || seen.size >= MOST_REPORTS) return;
    seen.add(error.message);
    void fetch(url, {
      method: 'POST',
      credentials: 'omit',
      keepalive: true,
      headers: { 'Content-Type': 'application/json', 'X-Crash-Key': key },
      body: JSON.stringify({ message: error.message, stack: error.stack, appVersion, time: new Date().toISOString() }),
    }).catch(() => {});
  };

  addEventListener('error', ({ error }) => report(error));
  addEventListener('unhandledrejection', ({ reason }) => report(reason));
  // Angular catches what its own code throws and writes it here.
  const write = console.error;
  console.error = (...parts: unknown[]) => {
    write(...parts);
    parts.forEach(report);
  };
}
