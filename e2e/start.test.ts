import { expect, test } from 'vitest';
import { openApp } from './app';

test('the phone frame shows the app', async () => {
  const page = await openApp('device.html', { viewport: { width: 1200, height: 900 } });
  await page.frameLocator('iframe').locator('#app > *').first().waitFor();
  expect(await page.locator('iframe').boundingBox()).toMatchObject({ width: 375, height: 812 });
});
