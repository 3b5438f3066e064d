/**
 * A fake host for tests. It replies as configured, records every call, and can emit events:
 *
 *     const host = fakeHost({ common: { getVersion: () => '1.2.0' } });
 *     …
 *     expect(host.calls).toContainEqual({ channel: 'common', method: 'getVersion', args: null });
 *
 * Device features and in-memory preferences are built in. A call to any other method rejects, as with a real host.
 */

import { type DevicePlatform, device } from './device/device';
import { lifecycle } from './device/lifecycle';
import { Preferences } from './device/preferences';
import { type Insets, insets } from './device/screen';
import { MissingHandlerError } from './link/channel';
import { setLink } from './link/link';
import { MessageLink } from './link/message_link';
import { PageHost } from './link/page_host';

declare global {
  /** Set by the test set-up, which compares each call with the host's documentation. */
  var checkHostCall: ((channel: string, method: string, args: unknown) => void) | undefined;
}

export type FakeReplies = Record<string, Record<string, (args: any) => unknown>>;

export interface FakeHostOptions {
  platform?: DevicePlatform;
  insets?: Insets;
  /** The initial preferences. */
  preferences?: Record<string, unknown>;
}

export interface FakeHost {
  readonly calls: { channel: string; method: string; args: any }[];
  /** The arguments of every call of one method. */
  argsOf(channel: string, method: string): any[];
  /** Adds or replaces handlers. */
  answer(replies: FakeReplies): void;
  /** Sends an event to the app. It is dropped if the app is not subscribed. */
  emit(channel: string, value: unknown): void;
  emitError(channel: string, error: unknown): void;
  isFollowed(channel: string): boolean;
  /** Calls the app, as a host does. */
  invoke(channel: string, method: string, args?: unknown): Promise<unknown>;
}

/** Replaces any previous host. */
export function fakeHost(replies: FakeReplies = {}, options: FakeHostOptions = {}): FakeHost {
  const calls: FakeHost['calls'] = [];
  const answers: FakeReplies = {};
  const answer = (more: FakeReplies) => {
    for (const [channel, methods] of Object.entries(more)) answers[channel] = { ...answers[channel], ...methods };
  };
  answer(deviceReplies());
  answer(preferenceReplies(options.preferences ?? {}));
  answer(replies);

  const host = new PageHost((channel, method, args) => {
    calls.push({ channel, method, args });
    globalThis.checkHostCall?.(channel, method, args);
    const reply = answers[channel]?.[method];
    if (!reply) throw new MissingHandlerError(channel, method);
    return reply(args);
  });
  setLink(new MessageLink(host.port));
  Preferences.forget();
  device.start({ platform: options.platform ?? 'android', processId: 1 });
  lifecycle.start('resumed');
  insets.start(options.insets ?? { top: 0, bottom: 0, left: 0, right: 0 });

  return {
    calls,
    argsOf: (channel, method) =>
      calls.filter((call) => call.channel === channel && call.method === method).map((call) => call.args),
    answer,
    emit: (channel, value) => host.emit(channel, value),
    emitError: (channel, error) => host.emitError(channel, error),
    isFollowed: (channel) => host.isFollowed(channel),
    invoke: (channel, method, args) => host.invoke(channel, method, args),
  };
}

function deviceReplies(): FakeReplies {
  const nothing = () => null;
  return {
    platform: {
      getConnection: () => 'wifi',
      hasVibrator: () => true,
      hasAmplitudeControl: () => true,
      vibrate: nothing,
      impact: nothing,
      keepAwake: nothing,
      lockOrientation: nothing,
      setStatusBarIcons: nothing,
      canLaunch: () => true,
      launch: () => true,
      setClipboard: nothing,
      pickImage: nothing,
      getDirectory: (name: string) => `/${name}`,
      saveTemporaryFile: ({ name }) => `/temporary/${name}`,
      createView: () => 1,
      placeView: nothing,
      disposeView: nothing,
      exitApp: nothing,
    },
  };
}

function preferenceReplies(initial: Record<string, unknown>): FakeReplies {
  return { preferences: { load: () => initial, set: () => true, remove: () => true } };
}
