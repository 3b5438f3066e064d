/** Opens the served app in Chromium as a learner would, at a phone's size. */
import type { BrowserContextOptions, Page } from 'playwright';
import { afterEach, expect, inject } from 'vitest';
import { sharedBrowser } from './engines/browsers';

const open: Page[] = [];

export const appUrl = inject('appUrl');

/** Opens the app in a new page; `path` is relative to the served app. */
export async function openApp(path = 'index.html', options?: BrowserContextOptions): Promise<Page> {
  const page = await newPage(options);
  await page.goto(appUrl + path);
  return page;
}

/** An empty page with empty storage, closed after the test. */
export async function newPage(options?: BrowserContextOptions): Promise<Page> {
  const browser = await sharedBrowser(inject('chromium'));
  const context = await browser.newContext({
    viewport: { width: 375, height: 812 },
    hasTouch: true,
    ...options,
  });
  const page = await context.newPage();
  open.push(page);
  return page;
}

/** The messages between the app and its host that were not as documented. */
const mismatchesIn = (page: Page) => page.evaluate(() => window.standIn?.mismatches ?? []);

afterEach(async () => {
  const pages = open.splice(0);
  const mismatches = await Promise.all(pages.map(mismatchesIn));
  for (const page of pages) await page.context().close();
  expect(mismatches.flat()).toEqual([]);
});
