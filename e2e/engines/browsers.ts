/*
 * Keeps one Chromium per executable path and closes them all after the tests.
 */
import { type Browser, chromium, type LaunchOptions } from 'playwright';
import { afterAll } from 'vitest';

const browsers = new Map<string | undefined, Promise<Browser>>();

/** Launches this Chromium once for all tests of a file. */
export function sharedBrowser(options: LaunchOptions): Promise<Browser> {
  // Later calls with the same path share the first launch, and their other options are ignored.
  const browser = browsers.get(options.executablePath) ?? chromium.launch(options);
  browsers.set(options.executablePath, browser);
  return browser;
}

afterAll(() => Promise.all([...browsers.values()].map(async (browser) => (await browser).close())));
