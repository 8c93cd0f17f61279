import { defineConfig } from '@playwright/test'

export default defineConfig({
  testMatch: '*.journey.ts',
  fullyParallel: true,
  workers: 4,
  // A journey takes seconds; a busy machine may need a minute for it.
  timeout: 120_000,
  expect: { timeout: 10_000 },
  globalTimeout: 20 * 60_000,
  // A machine that is busy with something else is no fault of the app.
  retries: process.env.CI ? 1 : 0,
  outputDir: '../test-results',
  use: {
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    launchOptions: {
      executablePath: process.env.CHROMIUM_PATH,
      args: [
        '--disable-quic',
        '--disable-background-networking',
        '--disable-component-update',
        '--disable-sync',
      ],
    },
  },
})
