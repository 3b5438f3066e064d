/*
 * Connects the app to a stubbed native host through the same globals a real one uses. The app's
 * calls reach `answer` as JSON text, and its replies return through `nativeHostMessage`, which the
 * port installs.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { connectHost } from './connect';
import { device } from './device';

afterEach(() => vi.unstubAllGlobals());

const info = { platform: 'ios', processId: 9, lifecycle: 'resumed', insets: { top: 0, bottom: 0, left: 0, right: 0 } };

/** A host that knows one method, as `docs/native_host.md` shows it. */
function answer(text: string): void {
  const { type, id, method } = JSON.parse(text);
  if (type !== 'call') return;
  const reply = method === 'getDevice' ? { type: 'reply', id, value: info } : { type: 'missing', id };
  // This replies before `postMessage` has returned, so a call must be registered before it is
  // sent.
  (globalThis as any).nativeHostMessage(JSON.stringify(reply));
}

test.each([
  ['Android', () => vi.stubGlobal('nativeHost', { postMessage: answer })],
  ['iOS', () => vi.stubGlobal('webkit', { messageHandlers: { nativeHost: { postMessage: answer } } })],
])('the app finds its native host on %s and outlives a broken message', async (_, addHost) => {
  const uncaught = vi.fn();
  vi.stubGlobal('reportError', uncaught);
  addHost();
  await connectHost();
  expect(device.processId).toBe(9);
  // Text cut off here fails both parses in `receive`, so the error ends in `reportError` instead
  // of reaching the host.
  (globalThis as any).nativeHostMessage('{"type":');
  expect(uncaught).toHaveBeenCalledOnce();
  await connectHost();
});

test('a page without a host says so', async () => {
  await expect(connectHost()).rejects.toThrow('needs its host app');
});
