import { setTimeout as sleep } from 'node:timers/promises';
import { chromium, type LaunchOptions } from 'playwright';
import { type Driver, MOVE_INTERVAL_MS, WINDOW } from './driver';

/** Launches a Chromium through Playwright. Touches are real touch events. */
export async function launchChromium(options: LaunchOptions): Promise<Driver> {
  const browser = await chromium.launch(options);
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
    close: () => browser.close(),
  };
}
