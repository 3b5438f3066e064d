/** Opens the served app in Chromium as a learner would, at a phone's size. */
import { type Browser, type BrowserContextOptions, chromium, type Page } from 'playwright';
import { afterAll, afterEach, inject } from 'vitest';

let browser: Promise<Browser> | undefined;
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
  browser ??= chromium.launch({ executablePath: inject('chromium') });
  const context = await (await browser).newContext({
    viewport: { width: 375, height: 812 },
    hasTouch: true,
    ...options,
  });
  const page = await context.newPage();
  open.push(page);
  return page;
}

afterEach(async () => {
  for (const page of open.splice(0)) await page.context().close();
});

afterAll(async () => {
  await (await browser)?.close();
});
