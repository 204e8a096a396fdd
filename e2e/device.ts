import type { BrowserContextOptions, LaunchOptions } from '@playwright/test';
import { installedChromium } from '../tools/shared.ts';

export const phoenix = { latitude: 33.4484, longitude: -112.074 };
export const phoneSize = { width: 390, height: 844 };
export const smallPhone = { width: 360, height: 640 };

/** The phone of journeys, tour and bench. */
export const device = {
  viewport: phoneSize,
  deviceScaleFactor: 2,
  hasTouch: true,
  isMobile: true,
  reducedMotion: 'reduce',
  permissions: ['geolocation', 'camera'],
  geolocation: phoenix,
  locale: 'en-US',
  timezoneId: 'America/Phoenix',
} satisfies BrowserContextOptions;

export const launchOptions = (): LaunchOptions => ({
  executablePath: installedChromium(),
  args: ['--use-fake-ui-for-media-stream', '--use-fake-device-for-media-stream', '--no-sandbox'],
});

/** The moment at which the clocks of a time zone show this "HH:mm" today. */
export function todayAt(time: string, timeZone: string = device.timezoneId): number {
  const day = new Date().toLocaleDateString('en-CA', { timeZone });
  const offsetAt = (moment: number) =>
    new Date(moment).toLocaleString('en-US', { timeZone, timeZoneName: 'longOffset' }).split('GMT')[1] || 'Z';
  // Twice, for the days on which the clocks are changed.
  return Date.parse(`${day}T${time}${offsetAt(Date.parse(`${day}T${time}${offsetAt(Date.now())}`))}`);
}

/** An hour before the seeded jobs of the day begin. */
export const usualTime = '09:00';
