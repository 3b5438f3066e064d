import { setTimeout as sleep } from 'node:timers/promises';
import type { Browser } from 'playwright';
import { type Driver, MOVE_INTERVAL_MS, WINDOW } from './driver';

/** Opens a page with its own storage in a Chromium. Touches are real touch events. */
export async function openChromiumPage(browser: Browser): Promise<Driver> {
  const page = await browser.newPage({ viewport: WINDOW, hasTouch: true });
  // Playwright's own touchscreen can only tap.
  const devtools = await page.context().newCDPSession(page);
  return {
    goto: async (url) => void (await page.goto(url)),
    evaluate: (expression) => page.evaluate(expression),
    async touch([first, ...rest], holdMs) {
      await devtools.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [first] });
      for (const point of rest) {
        await sleep(MOVE_INTERVAL_MS);
        await devtools.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints: [point] });
      }
      await sleep(holdMs);
      await devtools.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
    },
    type: (text) => page.keyboard.type(text),
    screenshot: () => page.screenshot(),
    close: () => page.close(),
  };
}
