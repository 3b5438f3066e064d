/*
 * Checks `VideoPlayerWidget` in a mounted app with fake players: when it plays, pauses and
 * disposes its player, and which events it reports. The tests cover its page through the navigator
 * or change the app's lifecycle through the fake host, then read `players` and the host's recorded
 * calls. Players are bound to a host, so a test that needs other options replaces both variables,
 * host first.
 */
import { beforeEach, expect, it } from 'vitest';
import { showInApp } from '@/infra/testing_app';
import { VideoPlayerController } from '@/packages/vt_video_player';
import { type FakePlayer, fakePlayers } from '@/packages/vt_video_player/testing';
import { type FakeHost, fakeHost } from '@/platform/testing';
import { type NavigatorState, PageRouteBuilder } from '@/toolkit';
import { holdTime, wait } from '@/toolkit/testing';
import { VideoPlayerWidget } from './video_player';

holdTime();

let host: FakeHost;
let players: FakePlayer[];

beforeEach(() => {
  host = fakeHost({ tallyo: { onEventV3: () => null } });
  players = fakePlayers(host);
});

/**
 * Lists the reported actions in order, without `state_change`, so that the tests can compare the
 * remaining ones exactly.
 */
const tracked = () =>
  host
    .argsOf('tallyo', 'onEventV3')
    .map(({ extJsonStr }) => JSON.parse(extJsonStr).action)
    .filter((action) => action !== 'state_change');

it('starts at the given time, waits while its page is covered, and keeps the screen on only while playing', async () => {
  const app = await showInApp(<VideoPlayerWidget.videoId videoId="v1" autoPlay autoPlayWithTime={1500} />);
  expect(players).toMatchObject([{ position: 1500, isPlaying: true }]);
  void app.navigator.push(new PageRouteBuilder(() => null));
  await wait(400);
  expect(players[0]!.isPlaying).toBe(false);
  app.navigator.pop();
  await wait(400);
  expect(players[0]!.isPlaying).toBe(true);
  await app.remove();
  expect(players[0]!.isDisposed).toBe(true);
  // One entry per change: playing, covered, uncovered, removed.
  expect(host.argsOf('platform', 'keepAwake')).toEqual([true, false, true, false]);
});

const cover = (navigator: NavigatorState) => void navigator.push(new PageRouteBuilder(() => null));

it.each(['a page above', 'the background', 'a system sheet on iOS'])(
  'a video that is still being created behind %s starts afterwards, and one that was paused stays paused',
  async (covering) => {
    host = fakeHost({ tallyo: { onEventV3: () => null } }, { platform: 'ios' });
    let create = () => {};
    // Creation of the player waits for this promise, so the test can hide the video first and let
    // creation finish afterwards.
    const created = new Promise<void>((resolve) => (create = resolve));
    players = fakePlayers(host, { duration: 60_000, created });
    // Shared with the widget, so that the test can pause the same video from outside.
    const controller = VideoPlayerController.videoId('v1');
    const app = await showInApp(<VideoPlayerWidget.videoId videoId="v1" controller={controller} autoPlay />);
    const hide = async (hidden: boolean) => {
      if (covering === 'a page above') hidden ? cover(app.navigator) : app.navigator.pop();
      else
        host.emit('platform/lifecycle', hidden ? (covering === 'the background' ? 'paused' : 'inactive') : 'resumed');
      await wait(400);
    };
    await hide(true);
    create();
    await wait(400);
    // Looks for the call itself, as a start followed by a quick pause would not show in
    // `isPlaying`.
    const seen = [players[0]!.calls.includes('play')];
    await hide(false);
    seen.push(players[0]!.isPlaying);
    // Paused while visible, so hiding and showing the video again must not start it: the last
    // value stays false.
    await controller.pause();
    await hide(true);
    await hide(false);
    expect([...seen, players[0]!.isPlaying]).toEqual([false, true, false]);
  },
);

it('a start waits for the page and the app, in whatever order they return', async () => {
  const controller = VideoPlayerController.videoId('v1');
  const app = await showInApp(<VideoPlayerWidget.videoId videoId="v1" controller={controller} />);
  cover(app.navigator);
  host.emit('platform/lifecycle', 'paused');
  await wait(400);
  // Asked for while the page is covered and the app is paused. Uncovering the page alone isn't
  // enough; playback starts once the app has resumed too.
  await controller.play();
  app.navigator.pop();
  await wait(400);
  expect(players[0]!.calls).not.toContain('play');
  host.emit('platform/lifecycle', 'resumed');
  await wait(400);
  expect(players[0]!.isPlaying).toBe(true);
});

it('reports the first events once per cycle, and every buffering, also one cut short by disposal', async () => {
  const app = await showInApp(<VideoPlayerWidget.videoId videoId="v1" autoPlay />);
  const [player] = players;
  // Sorted, so the order of these two doesn't matter; the last check skips them with `slice(2)`.
  expect(tracked().sort()).toEqual(['first_frame', 'first_play_api']);
  for (const event of ['bufferingStart', 'bufferingEnd', 'bufferingStart', 'bufferingEnd']) player!.emit(event);
  // A completed loop opens a new cycle, so `first_frame` and `first_loading` are reported once
  // more.
  player!.emit('completed', { isLoop: true });
  await wait(500);
  // No `bufferingEnd` follows, so removing the widget has to close this stretch, which gives the
  // third `loading`.
  player!.emit('bufferingStart');
  await wait(0);
  await app.remove();
  expect(tracked().slice(2).join(' ')).toBe('first_loading loading loading complete first_frame first_loading loading');
});

it('creates no player when it unmounts before its delayed start', async () => {
  await (await showInApp(<VideoPlayerWidget.asset assetName="a.mp4" autoPlay delayInit />)).remove();
  // Waits past the delayed start, since checking right after the removal would prove nothing.
  await wait(1100);
  expect(players).toEqual([]);
});
