import { defineConfig } from '@playwright/test';
import { findChromium } from './tools/machine.mjs';

// Decides on the form and the order of the local shop's answers (`shop/stranger.ts`). Any other text gives other
// answers. The workers inherit it, and a failing test reports it.
process.env['SHOP_SEED'] ??= '354781';

/** Whether the browser has to open a window. */
const isWatched =
  !!process.env['PWDEBUG'] || process.argv.some((argument) => /^--(headed|debug|ui)\b/.test(argument));

export default defineConfig({
  testDir: 'e2e',
  globalSetup: './e2e/build-check.ts',
  testMatch: '**/*.test.ts',
  outputDir: 'test-results/browser',
  fullyParallel: true,
  workers: '100%',
  // A long purchase sends many requests, and the shop takes up to 300 ms for each.
  timeout: 90_000,
  expect: { timeout: 10_000 },
  reporter: 'line',
  use: {
    baseURL: `http://localhost:${process.env['SHOP_PORT']}`,
    viewport: { width: 390, height: 844 },
    deviceScaleFactor: 1,
    // Headless Chromium otherwise says that the phone lies on its side.
    isMobile: true,
    hasTouch: true,
    locale: 'es-CR',
    timezoneId: 'America/Costa_Rica',
    launchOptions: {
      executablePath: await findChromium({ isWatched }),
      // No test reaches anything outside this machine.
      args: ['--host-resolver-rules=MAP * ~NOTFOUND, EXCLUDE localhost, EXCLUDE *.localhost'],
    },
    // Screenshots in the trace would take a third of the processor's time.
    trace: { mode: 'retain-on-failure', screenshots: false },
  },
  // The local shop takes any free port, because another clone may be under test, too. From the group `shop_port` below,
  // Playwright sets the variable `SHOP_PORT`, which the workers inherit.
  webServer: {
    command: 'npx tsx shop/main.ts',
    env: { SHOP_PORT: '0' },
    wait: { stdout: /localhost:(?<shop_port>\d+)/ },
  },
});
