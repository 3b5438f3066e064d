/*
 * Checks `Setting` and `Util` against a fake host: remote flags, the choice of speech engine,
 * vibration, the user agent and image URLs. `Util` keeps decisions in static fields, so the
 * modules are reset before each test and `start` has to be called to import them again. Tests then
 * change the host's replies through `host.answer`, or by editing the `settings` object they passed
 * in, and read the recorded calls with `host.argsOf`.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest';
import type { FakeHostOptions } from '@/platform/testing';
// Imported up front so that compile time doesn't count towards the first test's timeout.
import './util';

// Without this, a cached engine choice or user agent would carry over into the next test.
beforeEach(() => vi.resetModules());

interface Device extends FakeHostOptions {
  settings?: Record<string, unknown>;
  projectMode?: boolean;
}

/** Imports fresh modules against a fake host. `settings` holds the host's remote settings by key. */
async function start({ settings = {}, projectMode = false, ...options }: Device = {}) {
  // Imported after the reset, so that the fake host and `Util` work with the same fresh platform
  // module.
  const { fakeHost } = await import('@/platform/testing');
  // Objects travel as JSON text and strings unchanged, which lets a test send text that can't be
  // parsed.
  const textOf = (setting: unknown) => (typeof setting === 'object' ? JSON.stringify(setting) : setting);
  const host = fakeHost(
    {
      common: { getAppSettingItemByKey: ({ key }) => textOf(settings[key]), getVersion: () => '3.1.0' },
      project_mode: {
        isProjectMode: () => projectMode,
        // This version is also the preference key that marks a build for the outside engine, hence
        // the `1203` entries below.
        getBuildInfo: () => ({ update_version_code: '1203', build_version: '1203' }),
      },
    },
    options,
  );
  const { Util } = await import('./util');
  const { Setting } = await import('./setting');
  return { host, Util, Setting };
}

describe('remote feature flags', () => {
  it.each(['android', 'ios'] as const)('use their defaults on %s when the host has none', async (platform) => {
    const { Setting } = await start({ platform, settings: { feature_gating: '[]', quick_login: 'no JSON' } });
    const ios = platform === 'ios';
    expect([await Setting.chivoxDestroy(), await Setting.switchChivox()]).toEqual([!ios, ios]);
    expect([await Setting.oralSorvex(), await Setting.quickLoginEnable()]).toEqual([true, true]);
  });

  // Only the number 1 turns a flag on. The string '1' and `true` count as off, and `null` leaves
  // the default, which is on.
  it.each([
    [1, true],
    [0, false],
    ['1', false],
    [true, false],
    [null, true],
  ])('reads %j as %s', async (value, on) => {
    const { Setting } = await start({ settings: { quick_login: { quick_login: value } } });
    expect(await Setting.quickLoginEnable()).toBe(on);
  });

  it('keep the fields that a later setting omits', async () => {
    const settings: Record<string, unknown> = { join_wechat_page: { enable: 1 } };
    const { Setting } = await start({ settings });
    expect(await Setting.wechatLinkEnable()).toMatchObject({ enable: true, webLink: '/m/add-wechat' });
    // The host looks the setting up on each request, so replacing the entry changes its next
    // answer. That answer has no `enable`, which must stay true.
    settings.join_wechat_page = { web_link: '/m/other' };
    expect(await Setting.wechatLinkEnable()).toMatchObject({ enable: true, webLink: '/m/other' });
  });
});

describe('the speech engine', () => {
  const off = { feature_gating: { oral_sorvex: 0 } };

  // The last item is the expected `isChivox`. A marked version wins alone, because it is joined
  // with `||`. The stored choice counts only in project mode; elsewhere the negated remote switch
  // decides, so `oral_sorvex: 0` gives true.
  it.each<[string, Device, boolean]>([
    ['in-house by default', {}, false],
    ['outside when the remote switch is off', { settings: off }, true],
    ['outside for a marked version', { preferences: { 1203: true } }, true],
    ['the developer’s choice', { settings: off, projectMode: true, preferences: { isChivoxEnabled: false } }, false],
    ['not the choice of a developer outside project mode', { preferences: { isChivoxEnabled: true } }, false],
    [
      'outside for a marked version whatever was chosen',
      { projectMode: true, preferences: { isChivoxEnabled: false, 1203: true } },
      true,
    ],
  ])('is %s', async (_, device, chivox) => {
    const { Util } = await start(device);
    expect(await Util.isChivox()).toBe(chivox);
  });

  it('follows the remote flag when the host reports no version', async () => {
    const { Util, host } = await start({ settings: off });
    // With no version there is no mark to find, so the negated remote switch decides.
    host.answer({ project_mode: { getBuildInfo: () => null } });
    expect(await Util.isChivox()).toBe(true);
  });

  it('changes only after a restart', async () => {
    const { Util, host } = await start();
    // Fixes the decision at false before the version is marked; the last check still gets this
    // cached value.
    await Util.isChivox();
    await Util.setupCurrentVersionUseChivox();
    // `switchChivox` is off by default on Android, so the first call writes nothing. The timeout
    // variant skips that flag and stores the mark.
    expect(host.argsOf('preferences', 'set')).toEqual([]);
    await Util.setupCurrentVersionUseChivoxForTimeout();
    expect(host.argsOf('preferences', 'set')).toEqual([{ key: '1203', value: true }]);
    expect(await Util.isChivox()).toBe(false);
  });
});

it('vibrates according to the device capabilities', async () => {
  const { Util, host } = await start();
  await Util.impactFeedback({ time: 5, amplitude: 2 });
  host.answer({ platform: { hasAmplitudeControl: () => false } });
  await Util.impactFeedback({ time: 5, amplitude: 2 });
  host.answer({ platform: { hasVibrator: () => false } });
  await Util.impactFeedback();
  // Three requests leave two calls: the second drops the amplitude the device can't control, and
  // the third stops at the missing vibrator.
  expect(host.argsOf('platform', 'vibrate')).toEqual([{ duration: 5, amplitude: 2 }, { duration: 5 }]);
});

it('caches the user agent once the host has one, and reads the version on every call', async () => {
  const { Util, host } = await start();
  // `start` sets up no `getUserAgent`, so the call fails and the whole result is empty, version
  // included.
  expect(await Util.getUserAgent()).toBe('');
  // The first answer doesn't fill the cache, so the host is asked again; 'Host/1' does, so the
  // last entry is never taken.
  const agents = ['', 'Host/1', 'never asked'];
  host.answer({ common: { getUserAgent: () => agents.shift() } });
  const given = [await Util.getUserAgent(), await Util.getUserAgent(), await Util.getUserAgent()];
  expect(given).toEqual([
    ' quorvelKx/3.1.0 (android)',
    'Host/1 quorvelKx/3.1.0 (android)',
    'Host/1 quorvelKx/3.1.0 (android)',
  ]);
});

it("requests the original size only for images on the brand's servers", async () => {
  const { Util } = await start();
  const urls = ['https://x.test/ry-data/a', 'https://x.test/ry-data/a~1x1.jpg', 'https://x.test/a', undefined];
  // Only the first URL gains the suffix: the second already contains "~", the third is on another
  // server, and `undefined` passes through.
  expect(urls.map((url) => Util.formatAvatarUrl(url))).toEqual(['https://x.test/ry-data/a~0x0.jpg', ...urls.slice(1)]);
});
