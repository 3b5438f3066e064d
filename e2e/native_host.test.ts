import { existsSync } from 'node:fs';
import { rm } from 'node:fs/promises';
import { build } from 'vite';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { newPage } from './app';

const outDir = `.cache/bundle-${process.pid}`;

beforeAll(() => build({ logLevel: 'error', build: { outDir, copyPublicDir: false } }));
afterAll(() => rm(outDir, { recursive: true, force: true }));

test('the bundle starts in a native host that serves it from a subfolder', async () => {
  const page = await newPage();
  await page.route('https://device.example/bundle/**', (route) => {
    const path = outDir + new URL(route.request().url()).pathname.slice('/bundle'.length);
    return route.fulfill(existsSync(path) ? { path } : { status: 404 });
  });
  await page.addInitScript(answerAsNativeHost);
  await page.goto('https://device.example/bundle/index.html');

  await page.locator('#app > *').first().waitFor({ state: 'attached' });
  expect(await page.evaluate('asked[0]')).toMatchObject({ type: 'call', channel: 'platform', method: 'getDevice' });
  expect(await page.evaluate('typeof standIn')).toBe('undefined');
});

/** A minimal host: implements `getDevice` and `getVersion`, and responds "missing" to everything else. */
function answerAsNativeHost(): void {
  const scope = window as any;
  scope.asked = [];
  const insets = { top: 0, bottom: 0, left: 0, right: 0 };
  const values: Record<string, unknown> = {
    getDevice: { platform: 'android', processId: 1, lifecycle: 'resumed', insets },
    getVersion: '1.9.0',
  };
  scope.nativeHost = {
    postMessage(text: string) {
      const { type, id, method } = JSON.parse(text);
      scope.asked.push(JSON.parse(text));
      if (type !== 'call') return;
      const answer = method in values ? { type: 'reply', id, value: values[method] } : { type: 'missing', id };
      setTimeout(() => scope.nativeHostMessage(JSON.stringify(answer)));
    },
  };
}
