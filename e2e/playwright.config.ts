import { defineConfig } from '@playwright/test';
import { installedChromium } from '../tools/shared.ts';

export default defineConfig({
  testDir: '.',
  testMatch: '**/*.test.ts',
  outputDir: '../test-results',
  fullyParallel: true,
  workers: process.env['CI'] ? 4 : '50%',
  timeout: 30000,
  expect: { timeout: 7000 },
  reporter: [['list']],
  forbidOnly: !!process.env['CI'],
  use: {
    viewport: { width: 390, height: 844 },
    deviceScaleFactor: 2,
    hasTouch: true,
    isMobile: true,
    contextOptions: { reducedMotion: 'reduce' },
    permissions: ['geolocation', 'camera'],
    geolocation: { latitude: 37.7793, longitude: -122.4193 },
    screenshot: 'only-on-failure',
    launchOptions: {
      executablePath: installedChromium(),
      args: ['--use-fake-ui-for-media-stream', '--use-fake-device-for-media-stream', '--no-sandbox'],
    },
  },
});
