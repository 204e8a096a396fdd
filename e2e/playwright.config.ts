import { defineConfig } from '@playwright/test';
import { device, launchOptions } from './device.ts';

const { reducedMotion, ...phone } = device;

export default defineConfig({
  testDir: '.',
  testMatch: '**/*.test.ts',
  grep: new RegExp(process.env['TEST_ONLY'] ?? '', 'i'),
  outputDir: '../test-results',
  fullyParallel: true,
  workers: process.env['CI'] ? 4 : '50%',
  // Both only end a test that has failed, and leave room for a busy machine.
  timeout: 90000,
  expect: { timeout: 20000 },
  reporter: [['list']],
  forbidOnly: !!process.env['CI'],
  use: { ...phone, contextOptions: { reducedMotion }, screenshot: 'only-on-failure', launchOptions: launchOptions() },
});
