import { setTimeout as sleep } from 'node:timers/promises';
import type { Browser } from 'playwright';
import { type Driver, MOVE_INTERVAL_MS, type Point, WINDOW } from './driver';

/** Opens a page with its own storage in a Chromium. Touches are real touch events. */
export async function openChromiumPage(browser: Browser): Promise<Driver> {
  const page = await browser.newPage({ viewport: WINDOW, hasTouch: true });
  // Playwright's own touchscreen can only tap.
  const devtools = await page.context().newCDPSession(page);
  const send = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: Point[]) =>
    devtools.send('Input.dispatchTouchEvent', { type, touchPoints });
  return {
    goto: async (url) => void (await page.goto(url)),
    evaluate: (expression) => page.evaluate(expression),
    async touch([first, ...rest], holdMs) {
      const down = send('touchStart', first);
      // A tap doesn't wait for the page in between, or a slow frame would turn it into a long press.
      if (rest.length === 0 && holdMs === 0) return void (await Promise.all([down, send('touchEnd')]));
      await down;
      for (const point of rest) {
        await sleep(MOVE_INTERVAL_MS);
        await send('touchMove', point);
      }
      await sleep(holdMs);
      await send('touchEnd');
    },
    type: (text) => page.keyboard.type(text),
    screenshot: () => page.screenshot(),
    close: () => page.close(),
  };
}
