/*
 * Checks what the plugins send to the host and how they read its replies. Several plugins keep
 * state in static fields, so the module registry is reset before each test and the plugin is
 * imported again inside it. The fake host or link has to be in place before a plugin method is
 * called.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest';
import type { FakeHostOptions, FakeReplies } from '@/platform/testing';
// Imported up front so that compile time doesn't count towards the first test's timeout.
import './project_mode_plugin';

// A fresh import starts again with an empty project mode cache, no registered voice handler and no
// remembered status bar mode.
beforeEach(() => vi.resetModules());

/** Installs a fake host with these replies for the freshly reset modules. */
async function start(replies: FakeReplies = {}, options: FakeHostOptions = {}) {
  // A static import would be bound to the modules loaded before the reset, and the fake host would
  // then be installed in a different copy of the platform than the one the plugin uses.
  const { fakeHost } = await import('@/platform/testing');
  return fakeHost(replies, options);
}

describe('ProjectModePlugin', () => {
  it('caches isProjectMode once the host replies true', async () => {
    // Each request takes one answer from the list. False and null both give false and are not
    // cached, the third answer is cached, and the last one is never requested, hence three
    // requests for five calls.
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
  ] as const)('reads the update version on %s', async (platform, version) => {
    // Both keys are present on both platforms, so the result shows which one was chosen.
    const getBuildInfo = () => ({ build_version: 'b7', update_version_code: '1203' });
    await start({ project_mode: { getBuildInfo } }, { platform });
    const { ProjectModePlugin } = await import('./project_mode_plugin');
    expect(await ProjectModePlugin.getAppUpdateVersion()).toBe(version);
  });

  it('rejects a reply of the wrong type', async () => {
    // The fallback to the release host covers only a missing reply. A number is an error and must
    // not be hidden by it.
    await start({ project_mode: { getServerHost: () => 7 } });
    const { ProjectModePlugin } = await import('./project_mode_plugin');
    await expect(ProjectModePlugin.getServerHost()).rejects.toThrow(TypeError);
  });
});

it('treats an empty temporary directory path as none', async () => {
  // The platform matters here: only iOS asks the host for this path, while other devices use their
  // external directory.
  await start({ common: { getTemplePath: () => '' } }, { platform: 'ios' });
  const { CommonPlugin } = await import('./common_plugin');
  expect(await CommonPlugin.getTempleDirectory()).toBeUndefined();
});

it('shares a web page if there is a URL, else a text if there is a title, else nothing', async () => {
  const host = await start({ share: { do_share: () => null } });
  const { ShareMethodChannel } = await import('./share_method_channel');
  await ShareMethodChannel.doShare(0, 't', 'https://a', 'https://p', 's');
  // This image URL already contains "~", so it must be sent unchanged, whereas the one above gets
  // the "~300x300.jpg" suffix.
  await ShareMethodChannel.doShare(0, 't', 'https://a', 'https://p~1x1.jpg', 's');
  await ShareMethodChannel.doShare(1, 't', '', 'https://p', 's');
  await ShareMethodChannel.doShare(1, '', '', 'https://p', 's');
  await ShareMethodChannel.shareImg(1, '');
  // The last three calls have a title only, neither title nor URL, and an empty image URL. Just
  // the first of them may send anything, so `more` must be empty.
  const [page, sized, text, ...more] = host.argsOf('share', 'do_share');
  expect([page.contentType, page.imgUrl, sized.imgUrl]).toEqual([4, 'https://p~300x300.jpg', 'https://p~1x1.jpg']);
  expect(text).toEqual({ shareType: 1, contentType: 0, title: 't' });
  expect(more).toEqual([]);
});

it('speaks a text, but not an empty one', async () => {
  const host = await start({ text_to_speech: { play: () => null, stop: () => null } });
  const { TextToSpeechPlugin } = await import('./text_to_speech_plugin');
  for (const text of ['Hi', '', undefined]) await TextToSpeechPlugin.play(text);
  await TextToSpeechPlugin.stop();
  expect([host.argsOf('text_to_speech', 'play'), host.argsOf('text_to_speech', 'stop').length]).toEqual([
    [{ text: 'Hi' }],
    1,
  ]);
});

it('forwards lock screen commands to the current words book', async () => {
  const host = await start();
  const { VoicePlugin } = await import('./voice_plugin');
  VoicePlugin.setup();
  // No words book is set yet, so this command is dropped without an error and must not turn up in
  // `heard` later.
  await host.invoke('voice', 'play');
  const heard: string[] = [];
  VoicePlugin.setup();
  // The handler looks up this field for each command, so a page that is set after `setup()` still
  // receives them.
  VoicePlugin.wordsBookState = { onLockedScreenVoiceEvent: (command) => void heard.push(command) };
  await host.invoke('voice', 'next');
  expect(heard).toEqual(['next']);
});

it('sends a duration and sizes as floating-point numbers, also when they are whole', async () => {
  const { setLink } = await import('@/platform/link/link');
  const { MessageLink } = await import('@/platform/link/message_link');
  const { encodeMessage } = await import('@/platform/link/native_host');
  const { imagePicker } = await import('@/platform');
  const { VoicePlugin } = await import('./voice_plugin');
  const sent: string[] = [];
  // The link only records the encoded messages and nothing replies, so the calls below are not
  // awaited. JSON writes a whole 3 without any sign that it is a floating-point number, which is
  // why the `$real` wrapper must survive encoding.
  setLink(new MessageLink({ onMessage: null, post: (message) => void sent.push(encodeMessage(message)) }));
  const word = { title: 'a', desc: '', duration: 3 };
  void VoicePlugin.play(word);
  void VoicePlugin.pause(word);
  void imagePicker.pick({ source: 'camera', maxWidth: 750, maxHeight: 1334 });
  expect(sent.map((text) => JSON.parse(text).args)).toEqual([
    { ...word, duration: { $real: '3' } },
    { ...word, duration: { $real: '3' } },
    { source: 'camera', maxWidth: { $real: '750' }, maxHeight: { $real: '1334' } },
  ]);
});

it("doesn't set the same status bar mode twice", async () => {
  const host = await start();
  const { ScreenUtil } = await import('./screen_util');
  // The first false differs from the initial undefined and sends "dark", the second is skipped,
  // and true sends "light".
  for (const dark of [false, false, true]) ScreenUtil.setStatusBarDarkMode(dark);
  // `setStatusBarDarkMode` returns nothing that could be awaited, so the test polls until the
  // messages have arrived.
  await vi.waitFor(() => expect(host.argsOf('platform', 'setStatusBarIcons')).toEqual(['dark', 'light']));
});
