/*
 * Connects the app through `connectHost` to hosts stubbed as globals, and checks how it copes with
 * good, malformed, absent and late responses. A host gets JSON text through its `postMessage` and
 * responds through the global `nativeHostMessage`. The stub must be in place before `connectHost`
 * runs. `device`, `lifecycle` and `insets` are module-wide, so their values outlive a single test.
 */
import { afterEach, expect, onTestFinished, test, vi } from 'vitest';
import { connectHost } from '../connect';
import { device } from '../device/device';
import { lifecycle } from '../device/lifecycle';
import { insets } from '../device/screen';
import { MethodChannel } from './channel';

// Without this, the test for a page without a host would still find the host of the test before
// it.
afterEach(() => vi.unstubAllGlobals());

const info = { platform: 'ios', processId: 9, lifecycle: 'resumed', insets: { top: 0, bottom: 0, left: 0, right: 0 } };

/** A host that implements one method, as in `docs/native_host.md`. */
function answer(text: string): void {
  // Only calls get a response; a `listen` message, for example, carries no id to answer.
  const { type, id, method } = JSON.parse(text);
  if (type !== 'call') return;
  const reply = method === 'getDevice' ? { type: 'reply', id, value: info } : { type: 'missing', id };
  (globalThis as any).nativeHostMessage(JSON.stringify(reply));
}

// The app must find its host in either place: a `nativeHost` global, or a message handler of that
// name under `webkit`.
test.each([
  ['Android', () => vi.stubGlobal('nativeHost', { postMessage: answer })],
  ['iOS', () => vi.stubGlobal('webkit', { messageHandlers: { nativeHost: { postMessage: answer } } })],
])('connects to the native host on %s and survives a malformed message', async (_, addHost) => {
  const uncaught = vi.fn();
  vi.stubGlobal('reportError', uncaught);
  addHost();
  await connectHost();
  expect(device.processId).toBe(9);
  // Text cut off in the middle. It has to be reported, not thrown into the host's own call, which
  // would fail the test right here.
  (globalThis as any).nativeHostMessage('{"type":');
  expect(uncaught).toHaveBeenCalledOnce();
  await connectHost();
});

test('connecting rejects in a page without a host', async () => {
  await expect(connectHost()).rejects.toThrow('needs its host app');
});

/** Installs a host that responds to every call with `response`. Returns the messages that it receives. */
function hostResponding(response: object): object[] {
  const received: object[] = [];
  vi.stubGlobal('reportError', vi.fn());
  vi.stubGlobal('nativeHost', {
    postMessage(text: string) {
      const message = JSON.parse(text);
      received.push(message);
      // Responds while the app's `postMessage` call is still running, the tightest timing that a
      // port has to cope with.
      if (message.type === 'call') send({ id: message.id, ...response });
    },
  });
  return received;
}

const send = (message: object) => (globalThis as any).nativeHostMessage(JSON.stringify(message));

// Valid JSON in each case, but with a marked value that cannot be decoded. In the last one the bad
// part is in `details`, and the host's own code "E1" gives way to "undecodable".
test.each([
  { type: 'reply', value: { $bytes: '*' } },
  { type: 'reply', value: { id: { $int: 'seven' } } },
  { type: 'error', code: 'E1', details: { $date: '1' } },
])('a call rejects if its response cannot be decoded: %j', async (response) => {
  hostResponding(response);
  // The host gives `getDevice` the same bad response, and connecting must succeed all the same.
  await connectHost();
  await expect(new MethodChannel('test').invoke('get')).rejects.toMatchObject({ code: 'undecodable' });
});

test('an undecodable call from the host gets an error response', async () => {
  const received = hostResponding({ type: 'reply', value: info });
  await connectHost();
  send({ type: 'call', id: 4, channel: 'test', method: 'play', args: { $bytes: '*' } });
  // Read without waiting, so the error must go out before `send` returns. It carries the host's
  // id, 4, so that the host can match it to its call.
  expect(received.at(-1)).toMatchObject({ type: 'error', id: 4, code: 'undecodable' });
});

test.each([
  [{ type: 'missing' }, 'ios', 0],
  [{ type: 'reply', value: null }, 'ios', 0],
  [{ type: 'reply', value: { platform: 'android' } }, 'android', 0],
  [{ type: 'reply', value: { insets: { top: 20 } } }, 'ios', 20],
])('starts with defaults if getDevice responds with %j', async (response, platform, top) => {
  // An iPhone's user agent, so "ios" is expected wherever the response names no platform. Sides
  // absent from a partial `insets` count as 0.
  vi.stubGlobal('navigator', { userAgent: 'Mozilla/5.0 (iPhone; CPU iPhone OS 15_4 like Mac OS X)' });
  hostResponding(response);
  await connectHost();
  expect([device.platform, lifecycle.state]).toEqual([platform, 'resumed']);
  expect(insets.current).toEqual({ top, bottom: 0, left: 0, right: 0 });
});

test('starts with defaults if getDevice gets no response, and takes the insets from a late one', async () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const postMessage = vi.fn();
  vi.stubGlobal('nativeHost', { postMessage });
  const connecting = connectHost();
  // Moves the fake clock far enough for `connectHost` to stop waiting for `getDevice`.
  await vi.advanceTimersByTimeAsync(3000);
  await connecting;
  expect([device.platform, insets.current.top]).toEqual(['android', 0]);

  // Takes the id from the first message posted, the `getDevice` call. Giving up on the wait must
  // not discard the call, or this reply would be ignored.
  send({ type: 'reply', id: JSON.parse(postMessage.mock.calls[0][0]).id, value: { insets: { top: 44 } } });
  await vi.advanceTimersByTimeAsync(0);
  expect(insets.current.top).toBe(44);
});
