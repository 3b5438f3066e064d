import { playwright } from '@vitest/browser-playwright';
import { defineConfig, mergeConfig } from 'vitest/config';
import { chromiumOptions } from './tools/set_up.mjs';
import base from './vite.config.ts';

// Logic runs in Node, views run in Chromium at a phone's size, whole flows (e2e) drive the served app. One group after
// the other: many of them watch the clock.
export default mergeConfig(
  base,
  defineConfig({
    test: {
      silent: 'passed-only',
      // A busy machine is slow, not wrong.
      expect: { poll: { timeout: 10_000 } },
      projects: [
        {
          extends: true,
          test: {
            name: 'node',
            include: ['{src,stand_in,tools}/**/*.test.ts'],
            exclude: ['**/*.browser.test.*'],
            testTimeout: 15_000,
          },
        },
        {
          extends: true,
          test: {
            name: 'browser',
            include: ['{src,stand_in}/**/*.browser.test.{ts,tsx}'],
            testTimeout: 45_000,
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
            testTimeout: 60_000,
            hookTimeout: 60_000,
            sequence: { groupOrder: 2 },
          },
        },
      ],
    },
  }),
);
