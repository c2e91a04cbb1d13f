import { defineConfig } from '@playwright/test';

import { BROWSER_ARGS, findBrowser } from './scripts/browser';

// Each walk has a local server of its own: see e2e/walk.ts.
export default defineConfig({
  testDir: 'e2e',
  testMatch: '*.walk.ts',
  outputDir: '.cache/walks',
  fullyParallel: true,
  workers: 4,
  retries: process.env.CI ? 1 : 0,
  timeout: 60_000,
  expect: { timeout: 10_000 },
  use: {
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    locale: 'ru-RU',
    timezoneId: 'Asia/Yekaterinburg',
    screenshot: 'only-on-failure',
    launchOptions: {
      executablePath: findBrowser(),
      args: BROWSER_ARGS,
    },
  },
});
