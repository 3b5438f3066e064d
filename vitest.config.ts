import { playwright } from '@vitest/browser-playwright';
import { defineConfig, mergeConfig } from 'vitest/config';
import { chromiumOptions } from './tools/set_up.mjs';
import base from './vite.config.ts';

// Logic runs in Node, views run in Chromium at a phone's size, whole flows (e2e) drive the served app. One group after
// the other, since each can keep every core busy.
export default mergeConfig(
  base,
  defineConfig({
    test: {
      silent: 'passed-only',
      // A busy machine is slow, not wrong: time limits are there to end a test that hangs.
      expect: { poll: { timeout: 30_000 } },
      testTimeout: 120_000,
      hookTimeout: 120_000,
      browser: { connectTimeout: 300_000 },
      setupFiles: 'tools/test_setup.ts',
      projects: [
        {
          extends: true,
          test: {
            name: 'node',
            include: ['{src,stand_in,tools}/**/*.test.ts'],
            exclude: ['**/*.browser.test.*'],
          },
        },
        {
          extends: true,
          test: {
            name: 'browser',
            include: ['{src,stand_in}/**/*.browser.test.{ts,tsx}'],
            sequence: { groupOrder: 1 },
            browser: {
              enabled: true,
              headless: true,
              screenshotFailures: false,
              viewport: { width: 375, height: 812 },
              provider: playwright({ launchOptions: chromiumOptions() }),
              instances: [{ browser: 'chromium' }],
            },
          },
        },
        {
          extends: true,
          test: {
            name: 'e2e',
            include: ['e2e/**/*.test.ts'],
            globalSetup: 'e2e/serve.ts',
            // Each worker keeps a browser's several processes busy.
            maxWorkers: '50%',
            testTimeout: 360_000,
            sequence: { groupOrder: 2 },
          },
        },
      ],
    },
  }),
);
