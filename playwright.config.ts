import { defineConfig } from '@playwright/test';

const port = Number(process.env['SHOP_PORT'] ?? 4310);

// The workers inherit it, and a failing test names it. Any other text is another order of answers.
process.env['SHOP_SEED'] ??= '354781';

export default defineConfig({
  testDir: 'e2e',
  testMatch: '**/*.test.ts',
  outputDir: 'test-results/browser',
  fullyParallel: true,
  workers: '50%',
  retries: 1,
  // A long purchase sends many requests, and the shop takes up to 300 ms for each.
  timeout: 90_000,
  expect: { timeout: 10_000 },
  reporter: [['line'], ['json', { outputFile: 'test-results/browser.json' }]],
  use: {
    baseURL: `http://localhost:${port}`,
    viewport: { width: 390, height: 844 },
    deviceScaleFactor: 1,
    // Headless Chromium otherwise says that the phone lies on its side.
    isMobile: true,
    hasTouch: true,
    locale: 'es-CR',
    timezoneId: 'America/Costa_Rica',
    launchOptions: { executablePath: process.env['CHROMIUM'] ?? '/usr/bin/chromium' },
    trace: 'retain-on-failure',
  },
  webServer: {
    command: 'npx tsx shop/main.ts',
    url: `http://localhost:${port}/steer`,
    env: { SHOP_PORT: String(port) },
    reuseExistingServer: true,
  },
});
