import { defineConfig } from '@playwright/test'

export default defineConfig({
  testMatch: '*.journey.ts',
  fullyParallel: true,
  workers: 4,
  // A journey takes seconds; a busy machine may need a minute for it.
  timeout: 120_000,
  expect: { timeout: 10_000 },
  outputDir: '../test-results',
  use: {
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    trace: 'retain-on-failure',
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
