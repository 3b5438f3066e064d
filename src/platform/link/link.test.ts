/*
 * Checks the behaviour that the app's `MessageLink` and a `PageHost` must show together, once with
 * the port used directly and once with every message turned into text and back. `connect` makes a
 * new pair and sets the module-wide link, which the shared `channel` then uses, so a test connects
 * before it calls. Errors that listeners throw end up in the `uncaught` mock, which replaces the
 * global `reportError`. Messages arrive after `post` has returned, so tests of events call
 * `settle` before they look at the outcome.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { EventChannel, MethodChannel, MissingHandlerError, PlatformError } from './channel';
import { type HostPort, setLink } from './link';
import { MessageLink } from './message_link';
import { decodeMessage, encodeMessage } from './native_host';
import { PageHost } from './page_host';
import { real } from './values';

/** A port that round-trips every message through JSON, as with a native host. */
function overText(port: HostPort): HostPort {
  // Both directions go through the encoder, this line towards the host and the next one back.
  // `text.onMessage` is looked up for each message because `MessageLink` sets it only after
  // `overText` has returned.
  const text: HostPort = { onMessage: null, post: (message) => port.post(decodeMessage(encodeMessage(message))) };
  port.onMessage = (message) => text.onMessage?.(decodeMessage(encodeMessage(message)));
  return text;
}

const uncaught = vi.fn();
// The mock is shared by all tests, so its count restarts for each one, and the stub is set again
// because `afterEach` removes it.
beforeEach(() => {
  uncaught.mockClear();
  vi.stubGlobal('reportError', uncaught);
});
afterEach(() => vi.unstubAllGlobals());

describe.each([
  ['in the same page', (port: HostPort) => port],
  ['over text', overText],
])('a host %s', (_, way) => {
  // A new `MessageLink` starts without handlers or listeners, so nothing subscribed in an earlier
  // test carries over.
  function connect(handle: (channel: string, method: string, args: any) => unknown = () => null) {
    const host = new PageHost(handle);
    setLink(new MessageLink(way(host.port)));
    return host;
  }

  // Can be created before any host exists, since a channel looks up the link only when it is used.
  const channel = new MethodChannel('test');

  // These values are easily damaged on the way. 7251234567890123456n lies beyond 2^53, where a
  // plain number would round it, and JSON has no form for bytes or infinity. Maps with keys such
  // as `$int` must not be mistaken for the markers that the text form uses.
  test.each([
    ['bytes', new Uint8Array([0, 128, 255])],
    ['a 64-bit integer', 7251234567890123456n],
    ['a negative 64-bit integer', -9223372036854775808n],
    ['a number without a finite value', Number.NEGATIVE_INFINITY],
    ['texts of all kinds', '“你好” \u0000 👩🏽‍🏫 $int'],
    ['nested lists and maps', { list: [1, 2.5, [null, { id: 1 }]], map: { '': true } }],
    ['a map that looks like a marked value', { $int: 'seven' }],
    ['a map in a map that looks like a marked value', { $map: { $bytes: new Uint8Array([1]) } }],
  ])('carries %s both ways unchanged', async (_name, value) => {
    // Handing the arguments back lets one call check both directions: the mock records what the
    // host got, the reply shows what came back.
    const arrived = vi.fn((_channel, _method, args) => args);
    connect(arrived);
    expect(await channel.invoke('echo', value)).toEqual(value);
    expect(arrived).toHaveBeenCalledWith('test', 'echo', value);
  });

  test('delivers an integer as a number unless that would round it, whichever form it was sent in', async () => {
    // 7n fits a number and arrives as 7. -(2^53) + 1 is exactly `MIN_SAFE_INTEGER`, the last that
    // still becomes a number. 2^53 + 1 would round to 2^53, so it stays a bigint.
    connect(() => [7n, -(2n ** 53n) + 1n, 2n ** 53n + 1n]);
    expect(await channel.invoke('get')).toEqual([7, Number.MIN_SAFE_INTEGER, 2n ** 53n + 1n]);
  });

  test('copies values between the sides and omits undefined properties', async () => {
    const kept = { list: [1], absent: undefined };
    connect(() => kept);
    const reply = await channel.invoke<typeof kept>('get');
    // Compares the keys because `toEqual` treats an undefined property like an absent one.
    expect(Object.keys(reply)).toEqual(['list']);
    // Changing the reply must leave the host's own list alone, even when both sides share a page.
    reply.list.push(2);
    expect(kept.list).toEqual([1]);
  });

  test('delivers calls in order, even if earlier ones hang or fail', async () => {
    const seen: string[] = [];
    connect((_channel, method) => {
      seen.push(method);
      if (method === 'never') return new Promise(() => {});
      if (method === 'fail') throw new PlatformError('1057', 'too often', { retryTime: 30 });
      if (method === 'unsendable') return () => {};
      return method;
    });
    // This promise never settles, so awaiting it would hang the test.
    void channel.invoke('never');
    const failing = channel.invoke('fail');
    const unsendable = channel.invoke('unsendable');
    const last = channel.invoke('connect');
    await expect(failing).rejects.toMatchObject({ code: '1057', message: 'too often', details: { retryTime: 30 } });
    // A function cannot be carried as a value. The handler succeeded, yet the caller must get an
    // error instead of waiting forever.
    await expect(unsendable).rejects.toBeInstanceOf(PlatformError);
    expect(await last).toBe('connect');
    expect(seen).toEqual(['never', 'fail', 'unsendable', 'connect']);
  });

  test('rejects an unhandled call, on both sides', async () => {
    const host = connect((name, method) => {
      throw new MissingHandlerError(name, method);
    });
    await expect(channel.invoke('unknown')).rejects.toBeInstanceOf(MissingHandlerError);
    // The app has set no handler on its new link yet, so this call fails on the app's side.
    await expect(host.invoke('test', 'play')).rejects.toBeInstanceOf(MissingHandlerError);
    channel.setHandler((method, args) => `${method} ${args}`);
    expect(await host.invoke('test', 'play', 1)).toBe('play 1');
  });

  test('events reach every listener until it cancels; one that throws does not stop the others', async () => {
    const host = connect();
    const followed = vi.fn();
    host.onListen = followed;
    const events = new EventChannel('test.event');
    const received: unknown[] = [];
    const broken = events.listen(() => {
      throw new Error('broken listener');
    });
    const onError = vi.fn();
    const sound = events.listen((event) => received.push(event), onError);
    await settle();
    host.emit('test.event', 1);
    host.emitError('test.event', new PlatformError('lost'));
    await settle();
    expect(received).toEqual([1]);
    // Only the event makes the broken listener throw. It has no `onError`, so the error event
    // passes it by and the count stays at one.
    expect(uncaught).toHaveBeenCalledTimes(1);
    expect(onError.mock.lastCall![0]).toMatchObject({ code: 'lost' });
    // Sent while both still listen, but delivered only after they have cancelled, so it must not
    // show up in `received`.
    host.emit('test.event', 2);
    sound.cancel();
    broken.cancel();
    // Cancelling twice must do nothing more; a second notice to the host would appear in
    // `followed` below.
    broken.cancel();
    await settle();
    expect(received).toEqual([1]);
    // Two listeners, yet one notice for the first to subscribe and one for the last to cancel.
    expect(followed.mock.calls).toEqual([
      ['test.event', true],
      ['test.event', false],
    ]);
    // After the last cancel the channel can be subscribed to afresh.
    events.listen((event) => received.push(event));
    await settle();
    host.emit('test.event', 3);
    await settle();
    expect(received).toEqual([1, 3]);
  });
});

test('an integral real is encoded as floating-point for a native host', async () => {
  const message = { type: 'call', id: 1, channel: 'voice', method: 'play', args: { duration: real(3) } } as const;
  // JSON would write a plain 3, which a native host could not tell from an integer; the marker
  // keeps the difference.
  expect(encodeMessage(message)).toContain('{"duration":{"$real":"3"}}');
  expect(decodeMessage(encodeMessage(message))).toMatchObject({ args: { duration: 3 } });
  const arrived = vi.fn();
  setLink(new MessageLink(new PageHost(arrived).port));
  await new MethodChannel('voice').invoke('play', { duration: real(3) });
  expect(arrived).toHaveBeenCalledWith('voice', 'play', { duration: 3 });
});

test('a call without a host rejects instead of throwing', async () => {
  // Clears the link that earlier tests left behind.
  setLink(undefined);
  await expect(new MethodChannel('test').invoke('any')).rejects.toThrow('no host');
});

function settle(): Promise<void> {
  // A timer fires in a later task, after the promise callbacks already queued.
  return new Promise((resolve) => setTimeout(resolve));
}
