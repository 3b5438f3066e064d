import { beforeEach, describe, expect, it, vi } from 'vitest';
import type { FakeHostOptions, FakeReplies } from '@/platform/testing';
// Compiled before the first test begins to count its time.
import './project_mode_plugin';

beforeEach(() => vi.resetModules());

/** A freshly started app on a host with these answers. */
async function start(replies: FakeReplies = {}, options: FakeHostOptions = {}) {
  const { fakeHost } = await import('@/platform/testing');
  return fakeHost(replies, options);
}

describe('ProjectModePlugin', () => {
  it('asks the host until it has said yes once', async () => {
    const answers = [false, null, true, false];
    const host = await start({ project_mode: { isProjectMode: () => answers.shift() } });
    const { ProjectModePlugin } = await import('./project_mode_plugin');
    const heard = [];
    for (let i = 0; i < 5; i++) heard.push(await ProjectModePlugin.isProjectMode());
    expect(heard).toEqual([false, false, true, true, true]);
    expect(host.argsOf('project_mode', 'isProjectMode')).toHaveLength(3);
  });

  it.each([
    ['ios', 'b7'],
    ['android', '1203'],
  ] as const)('reads the update version of %s', async (platform, version) => {
    const getBuildInfo = () => ({ build_version: 'b7', update_version_code: '1203' });
    await start({ project_mode: { getBuildInfo } }, { platform });
    const { ProjectModePlugin } = await import('./project_mode_plugin');
    expect(await ProjectModePlugin.getAppUpdateVersion()).toBe(version);
  });

  it('fails for a reply of another type', async () => {
    await start({ project_mode: { getServerHost: () => 7 } });
    const { ProjectModePlugin } = await import('./project_mode_plugin');
    await expect(ProjectModePlugin.getServerHost()).rejects.toThrow(TypeError);
  });
});

it('finds no temporary directory in an empty path', async () => {
  await start({ common: { getTemplePath: () => '' } }, { platform: 'ios' });
  const { CommonPlugin } = await import('./common_plugin');
  expect(await CommonPlugin.getTempleDirectory()).toBeUndefined();
});

it('shares a page, else a text, else nothing', async () => {
  const host = await start({ share: { do_share: () => null } });
  const { ShareMethodChannel } = await import('./share_method_channel');
  await ShareMethodChannel.doShare(0, 't', 'https://a', 'https://p', 's');
  await ShareMethodChannel.doShare(0, 't', 'https://a', 'https://p~1x1.jpg', 's');
  await ShareMethodChannel.doShare(1, 't', '', 'https://p', 's');
  await ShareMethodChannel.doShare(1, '', '', 'https://p', 's');
  await ShareMethodChannel.shareImg(1, '');
  const [page, sized, text, ...more] = host.argsOf('share', 'do_share');
  expect([page.contentType, page.imgUrl, sized.imgUrl]).toEqual([4, 'https://p~300x300.jpg', 'https://p~1x1.jpg']);
  expect(text).toEqual({ shareType: 1, contentType: 0, title: 't' });
  expect(more).toEqual([]);
});

it("hands the lock screen's commands to the newest words book", async () => {
  const host = await start();
  const { VoicePlugin } = await import('./voice_plugin');
  VoicePlugin.setup();
  await host.invoke('voice', 'play');
  const heard: string[] = [];
  VoicePlugin.setup();
  VoicePlugin.wordsBookState = { onLockedScreenVoiceEvent: (command) => void heard.push(command) };
  await host.invoke('voice', 'next');
  expect(heard).toEqual(['next']);
});

it('sets the status bar once for each wish', async () => {
  const host = await start();
  const { ScreenUtil } = await import('./screen_util');
  for (const dark of [false, false, true]) ScreenUtil.setStatusBarDarkMode(dark);
  await vi.waitFor(() => expect(host.argsOf('platform', 'setStatusBarIcons')).toEqual(['dark', 'light']));
});
