/*
 * Runs the app's host calls against a fake host that fails, stays silent or replies too late, and
 * checks what the caller sees. Each test installs its fake replies, starts the call and, where a
 * time limit matters, moves a fake clock forward before it looks at the outcome. The call has to
 * start before the clock moves, because its timer must already exist to fire.
 */
import { afterEach, beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { Util } from '@/infra/util/util';
import { clipboard, debugPrinter, launcher, logHostFailure, Preferences, platformViews } from '@/platform';
import { fakeHost } from '@/platform/testing';
import { uploadImage } from '@/protocol/client';
import { fakeServer } from '@/protocol/client/testing';
import { hasNetwork, isMobileNet, isOnline } from '../util/net_util';
import { SpUtil } from '../util/sp_util';
import { CommonPlugin } from './common_plugin';
import { ProjectModePlugin } from './project_mode_plugin';
import { ScreenUtil } from './screen_util';

const fails = () => Promise.reject(new Error('The host failed'));
/**
 * This promise never settles, so only a time limit on the app's side can end a call that waits for
 * it.
 */
const staysSilent = () => new Promise(() => {});
const openWebView = () => {
  const params = { initialUrl: '', javascriptChannelNames: [], autoMediaPlaybackPolicy: 0, settings: {} };
  return platformViews.create('plugins.vantoria.io/webview', params);
};

beforeEach(() => {
  // Only these two timers are faked. `setImmediate` stays real, because a test below waits for a
  // real turn of the event loop.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  vi.spyOn(debugPrinter, 'print').mockImplementation(() => {});
});
afterEach(() => void vi.useRealTimers());

it.each<[string, string, () => unknown]>([
  ['platform', 'setStatusBarIcons', () => ScreenUtil.setStatusBarDarkMode(true)],
  ['platform', 'lockOrientation', () => ScreenUtil.setPortraitOrientation()],
  ['platform', 'keepAwake', () => ScreenUtil.keepOn(true)],
])('a failure of %s %s that nobody awaits does not crash', async (channel, method, call) => {
  const host = fakeHost({ [channel]: { [method]: fails } });
  const unhandled = vi.fn();
  process.on('unhandledRejection', unhandled);
  onTestFinished(() => void process.off('unhandledRejection', unhandled));
  await call();
  // Node reports an unhandled rejection only after the pending promise callbacks have run, so the
  // check has to wait for one more turn.
  await new Promise(setImmediate);
  // Without this check, the test would also pass if the call had never reached the host.
  expect(host.argsOf(channel, method)).toHaveLength(1);
  expect(unhandled).not.toHaveBeenCalled();
});

it.each<[string, string, () => Promise<unknown>]>([
  ['preferences', 'load', () => Preferences.open()],
  ['platform', 'canLaunch', () => launcher.canLaunch('https://quorvel.example')],
  ['platform', 'createView', openWebView],
  ['platform', 'setClipboard', () => clipboard.setText('42')],
  ['common', 'getVersion', () => CommonPlugin.getVersion()],
  ['common', 'openWeChat', () => CommonPlugin.openWeChat()],
  ['common', 'openWeChatMiniApp', () => CommonPlugin.openWeChatMiniApp({})],
  ['common', 'launchAppInMarket', () => CommonPlugin.openQuorvel()],
])('gives up on %s %s if the host never replies', async (channel, method, call) => {
  fakeHost({ [channel]: { [method]: staysSilent } });
  const rejected = vi.fn();
  // The handler is attached before the clock moves, so the rejection is already handled when the
  // time limit fires.
  call().catch(rejected);
  await vi.advanceTimersByTimeAsync(10_000);
  expect(rejected).toHaveBeenCalledOnce();
});

it.each([fails, staysSilent])('project mode is off if the host doesn’t know it', async (isProjectMode) => {
  fakeHost({ project_mode: { isProjectMode } });
  // Both questions are asked before the clock moves. Awaiting the first one here would hang on a
  // silent host, since nothing would advance its timer.
  const answer = Promise.all([ProjectModePlugin.isProjectMode(), Util.isOralErrorMode()]);
  await vi.advanceTimersByTimeAsync(10_000);
  expect(await answer).toEqual([false, false]);
});

it.each([fails, staysSilent])('a connectivity check without a result rejects, or is offline', async (getConnection) => {
  fakeHost({ platform: { getConnection } });
  // `allSettled` keeps the three outcomes apart: the first two checks pass the failure on, while
  // `isOnline` turns it into false.
  const answers = Promise.allSettled([hasNetwork(), isMobileNet(), isOnline()]);
  await vi.advanceTimersByTimeAsync(10_000);
  expect(await answers).toMatchObject([{ status: 'rejected' }, { status: 'rejected' }, { value: false }]);
});

it.each([fails, staysSilent])('a failed preference write rejects only for a caller that awaits it', async (set) => {
  fakeHost({ preferences: { set } });
  const store = await SpUtil.getInstance();
  // Nobody handles this promise, so a rejection that escaped from it would surface as an unhandled
  // error in the test run.
  void store.putBool('ignored', true);
  const write = store.putBool('seen', true);
  await vi.advanceTimersByTimeAsync(10_000);
  await expect(write).rejects.toThrow();
  // The new value stays readable in the store although the host never saved it.
  expect(store.getBool('seen', false)).toBe(true);
});

it('logHostFailure rethrows what is not a failed host call', async () => {
  // Three cases: `getVersion` fails in the host, `getAppInfo` has no fake reply, and
  // `getUserAgent` gets a number where text is expected. Only the last is a TypeError that must
  // come through.
  fakeHost({ common: { getVersion: fails, getUserAgent: () => 7 } });
  await expect(CommonPlugin.getVersion().catch(logHostFailure)).resolves.toBeUndefined();
  await expect(CommonPlugin.getAppInfo().catch(logHostFailure)).resolves.toBeUndefined();
  await expect(CommonPlugin.getUserAgent().catch(logHostFailure)).rejects.toThrow(TypeError);
});

it('disposes a view that the host creates after the app gave up on it', async () => {
  // The reply, view id 7, arrives after 11 seconds, when the caller has already given up. The id
  // must then reach `disposeView`, or the view would stay behind with no owner.
  const createView = () => new Promise((resolve) => setTimeout(resolve, 11_000, 7));
  const host = fakeHost({ platform: { createView, disposeView: () => null } });
  const outcome = openWebView().catch(() => 'gave up');
  await vi.advanceTimersByTimeAsync(11_000);
  expect([await outcome, host.argsOf('platform', 'disposeView')]).toEqual(['gave up', [7]]);
});

it('an upload that is never answered fails after a minute', async () => {
  const host = fakeHost();
  fakeServer(host, {});
  host.answer({ vl_network: { postMultiPart: staysSilent } });
  const settled = vi.fn();
  void uploadImage({ path: '/pictures/me.png' }).then(settled);
  // After 59 seconds the upload is still pending. One more second completes the minute, and the
  // promise then resolves with undefined instead of rejecting.
  await vi.advanceTimersByTimeAsync(59_000);
  expect(settled).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(1000);
  expect(settled).toHaveBeenCalledWith(undefined);
});
