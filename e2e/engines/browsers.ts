import { type Browser, chromium } from 'playwright';
import { afterAll } from 'vitest';

const browsers = new Map<string | undefined, Promise<Browser>>();

/** Launches this Chromium once for all tests of a file. */
export function sharedBrowser(executablePath: string | undefined, args?: string[]): Promise<Browser> {
  const browser = browsers.get(executablePath) ?? chromium.launch({ executablePath, args });
  browsers.set(executablePath, browser);
  return browser;
}

afterAll(() => Promise.all([...browsers.values()].map(async (browser) => (await browser).close())));
