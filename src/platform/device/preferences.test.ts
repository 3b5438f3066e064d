/*
 * Checks the in-memory copy of the preferences against what the fake host is told. Each test sets
 * up its own host first and then opens the store, since `open` loads the values from the host and
 * shares one instance. The last two tests make the host fail, once while loading and once while
 * writing.
 */
import { describe, expect, test } from 'vitest';
import { MissingHandlerError, PlatformError } from '../link/channel';
import { fakeHost } from '../testing';
import { Preferences } from './preferences';

describe('preferences', () => {
  test('writes are readable immediately and reach the host asynchronously', async () => {
    const host = fakeHost({}, { preferences: { noWifiTip: true, wsMsgId: 7 } });
    const preferences = await Preferences.open();
    // The host supplied a plain 7; `getInt` converts whole numbers to bigint, hence 7n.
    expect([preferences.getBool('noWifiTip'), preferences.getInt('wsMsgId')]).toEqual([true, 7n]);
    // Not awaited yet, so the next line proves that memory is updated before the host answers. The
    // number is beyond 2^53, where a plain number would lose its last digits.
    const written = preferences.setInt('wsMsgId', 7251234567890123456n);
    expect(preferences.getInt('wsMsgId')).toBe(7251234567890123456n);
    expect(await written).toBe(true);
    await preferences.remove('noWifiTip');
    expect(preferences.getBool('noWifiTip')).toBeUndefined();
    expect(preferences.get('wsMsgId')).toBe(7251234567890123456n);
    expect(host.argsOf('preferences', 'set')[0]).toEqual({ key: 'wsMsgId', value: 7251234567890123456n });
    expect(host.argsOf('preferences', 'remove')).toEqual(['noWifiTip']);
  });

  test('a list is kept as it was written', async () => {
    fakeHost();
    const preferences = await Preferences.open();
    const headers = ['X-Test:1'];
    await preferences.setStringList('debugHeaderKV', headers);
    // Neither push gets into the store: the first changes the caller's array, which was copied on
    // writing, and the second changes the copy that `getStringList` returned.
    headers.push('X-Test:2');
    preferences.getStringList('debugHeaderKV')!.push('X-Test:3');
    expect(preferences.getStringList('debugHeaderKV')).toEqual(['X-Test:1']);
  });

  test('reading a value as the wrong type throws, reading a missing one does not', async () => {
    fakeHost({}, { preferences: { review: '{}', speed: 1.5 } });
    const preferences = await Preferences.open();
    expect([preferences.getString('review'), preferences.get('speed')]).toEqual(['{}', 1.5]);
    expect(() => preferences.getBool('review')).toThrow(TypeError);
    // 1.5 is a number but not a whole one, so it is refused instead of being rounded.
    expect(() => preferences.getInt('speed')).toThrow(TypeError);
    expect(preferences.getString('')).toBeUndefined();
  });

  test('a failed open rejects, and the next open retries', async () => {
    const host = fakeHost({
      preferences: {
        load: () => {
          throw new PlatformError('locked');
        },
      },
    });
    // Both calls share one pending load, so a single failure rejects both. That failure also
    // clears the shared promise, which lets the next `open` ask again.
    const [first, second] = [Preferences.open(), Preferences.open()];
    await expect(first).rejects.toMatchObject({ code: 'locked' });
    await expect(second).rejects.toMatchObject({ code: 'locked' });
    // A null reply fails while it is turned into entries. This happens inside the same promise
    // chain, so it is cleared like a failed load and the `open` after it succeeds.
    host.answer({ preferences: { load: () => null } });
    await expect(Preferences.open()).rejects.toBeInstanceOf(TypeError);
    host.answer({ preferences: { load: () => ({ learned: true }) } });
    expect((await Preferences.open()).getBool('learned')).toBe(true);
  });

  test('a write that the host refuses does not affect other writes', async () => {
    fakeHost({
      preferences: {
        set: () => {
          throw new MissingHandlerError('preferences', 'set');
        },
      },
    });
    const preferences = await Preferences.open();
    await expect(preferences.setBool('learned', true)).rejects.toBeInstanceOf(MissingHandlerError);
    // The refusal rejected only the promise of its own write; this call goes to the host
    // separately and succeeds.
    expect(await preferences.remove('learned')).toBe(true);
  });
});
