/*
 * Tests the preferences wrapper, its stored key names and the mutex that serialises its opening.
 * The wrapper keeps its store in static fields, so the modules are reset before each test and the
 * first test imports them dynamically to start with an unopened store.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { SpKeys } from '@/constants/sp_keys';
import { AsyncMutex } from './timing/async_mutex';
// Imported up front so that compile time doesn't count towards the first test's timeout.
import './sp_util';

beforeEach(() => vi.resetModules());

it('returns the fallback until the store is open, then reads writes back synchronously', async () => {
  const { fakeHost } = await import('@/platform/testing');
  const { SpUtil } = await import('./sp_util');
  // Makes the first opening fail and the next succeed, which shows that a rejected `_init` neither
  // blocks the mutex nor is remembered.
  let broken = true;
  fakeHost({ preferences: { load: () => (broken ? Promise.reject(new Error('no store')) : { learned: true }) } });
  await expect(SpUtil.getInstance()).rejects.toThrow('no store');

  broken = false;
  const [sp, same] = await Promise.all([SpUtil.getInstance(), SpUtil.getInstance()]);
  expect(sp).toBe(same);
  expect(sp.getBool(SpKeys.learned, false)).toBe(true);
  expect([sp.getBool(SpKeys.mobileNetTip, true), sp.getBool(SpKeys.debugPpeEnabled, undefined)]).toEqual([
    true,
    undefined,
  ]);

  // Read back before the write is awaited. The value is 2^53 + 1, so a detour through a number
  // would round it to 9007199254740992.
  const written = sp.putInt(SpKeys.wsMsgId, 9007199254740993n);
  expect(sp.getInt(SpKeys.wsMsgId, 0n)).toBe(9007199254740993n);
  expect(await written).toBe(true);
  void sp.remove(SpKeys.wsMsgId);
  expect(sp.getInt(SpKeys.wsMsgId, 0n)).toBe(0n);
  expect(sp.getString(SpKeys.popNotice)).toBeUndefined();
});

// These strings differ from their property names. Changing one would leave the value already
// stored under it unread.
it('keeps the keys that existing installs have stored', () => {
  const { mobileNetTip, privacyDialog, appStoreFavourableDialog, bubbleLookUpWord, videoLookUpWord } = SpKeys;
  expect([mobileNetTip, privacyDialog, appStoreFavourableDialog, bubbleLookUpWord, videoLookUpWord]).toEqual([
    'noWifiTip',
    'first_start_dialog',
    'appstore_favourable_dialog',
    'bubble_look_up_word_intro',
    'video_look_up_word_intro',
  ]);
});

it('AsyncMutex runs actions in order, even after one rejects', async () => {
  const mutex = new AsyncMutex();
  const steps: string[] = [];
  const action =
    (name: string, fails = false) =>
    async () => {
      steps.push(`${name} begins`);
      // Yields in mid-action, so that an overlapping `b` would show up between the two steps of
      // `a`.
      await Promise.resolve();
      steps.push(`${name} ends`);
      if (fails) throw new Error(name);
      return name;
    };
  const first = mutex.run(action('a', true));
  const second = mutex.run(action('b'));
  await expect(first).rejects.toThrow('a');
  expect(await second).toBe('b');
  expect(steps).toEqual(['a begins', 'a ends', 'b begins', 'b ends']);
});
