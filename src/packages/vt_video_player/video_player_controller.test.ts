/*
 * Runs the controller against a fake host plugin on fake timers. Every test starts with a new
 * host, player list and controller; it then emits host events or advances the clock, and checks
 * the calls that the host received and the state that the controller reports.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { type FakeHost, fakeHost } from '@/platform/testing';
import { VIDEO_PLAYER_CHANNEL } from './channel';
import { type FakePlayer, fakePlayers } from './testing';
import { STALL_TIMEOUT_MS, VideoPlayerController } from './video_player_controller';

let host: FakeHost;
let players: FakePlayer[];
let controller: VideoPlayerController;
const onFailed = vi.fn();
/**
 * Even an advance of 0 ms lets pending promise callbacks run.
 */
const wait = (ms = 0) => vi.advanceTimersByTimeAsync(ms);
const sent = (method: string) => host.argsOf(VIDEO_PLAYER_CHANNEL, method);

beforeEach(() => {
  vi.useFakeTimers();
  host = fakeHost();
  // The empty options replace the default duration, so a clip loads only when a test calls `load`.
  players = fakePlayers(host, {});
  controller = VideoPlayerController.videoId('v1');
  controller.addStatusListener({ onFailed: onFailed.mockReset() });
});
afterEach(() => void vi.useRealTimers());

/**
 * `load` must follow `initialize`, which creates the player and subscribes to its events.
 */
async function playing(): Promise<FakePlayer> {
  await controller.initialize();
  players[0]!.load(10_000);
  await controller.play();
  await wait();
  return players[0]!;
}

it('creates one player and sends the calls made before that in order', async () => {
  const early = [controller.setSpeed(1.25), controller.play(), controller.setMute(true)];
  // The value changes at once, before any player exists to receive the call.
  expect(controller.value.speed).toBe(1.25);
  await Promise.all([controller.initialize(), controller.initialize(), ...early]);
  expect(sent('create')).toEqual([{ type: 'videoId', videoId: 'v1' }]);
  expect(players[0]!.calls).toEqual(['setSpeed 1.25', 'play', 'setMute true']);
});

it('holds a seek until the clip has loaded, and clamps it only to a known duration', async () => {
  await controller.initialize();
  // Not awaited, because it settles only after the clip has loaded.
  void controller.seekTo(99_000);
  await wait();
  expect(sent('seekTo')).toEqual([]);
  players[0]!.load(10_000);
  await wait();
  await controller.seekTo(-5);
  players[0]!.fail();
  await wait();
  await controller.seekTo(20_000);
  // 99000 is cut to the duration of 10000 and -5 is raised to 0. The failure clears the duration,
  // so 20000 passes unchanged.
  expect(sent('seekTo').map(({ location }) => location)).toEqual([10_000, 0, 20_000]);
});

// The number is how many polls are expected in the second after the action. At one poll per 500
// ms, playback that goes on gives two.
it.each([
  ['a pause', (player: FakePlayer) => player.setState('paused'), 0],
  ['the end', (player: FakePlayer) => player.emit('completed', { isLoop: false }), 0],
  ['a loop', (player: FakePlayer) => player.emit('completed', { isLoop: true }), 2],
  ['a failure', (player: FakePlayer) => player.fail(), 0],
  ['disposal', () => void controller.dispose(), 0],
])('polls the position while playing; after %s', async (_, act, laterPolls) => {
  const player = await playing();
  player.position = 480;
  await wait(500);
  expect(controller.value.position).toBe(480);
  act(player);
  await wait(1000);
  expect(sent('position')).toHaveLength(1 + laterPolls);
});

it("reports a failure with the host's message and cache advice", async () => {
  (await playing()).fail('no decoder', { useCache: false });
  await wait();
  expect(controller.value).toMatchObject({ errorDescription: 'no decoder', useCache: false, duration: undefined });
  expect(onFailed).toHaveBeenCalledExactlyOnceWith('no decoder');
});

it('ends waiting calls when creation fails, and creates the player on the next play', async () => {
  host.answer({ [VIDEO_PLAYER_CHANNEL]: { create: () => Promise.reject(new Error('no memory')) } });
  const seek = controller.seekTo(5);
  await expect(controller.initialize()).rejects.toThrow();
  // A failed creation also ends the wait of calls made earlier, so the seek resolves with false
  // instead of hanging.
  expect(await seek).toBe(false);
  expect(onFailed).toHaveBeenCalledOnce();
  players = fakePlayers(host);
  // `play` starts a new creation after a failed one and waits for it before calling the host.
  await controller.play();
  expect(players[0]!.isPlaying).toBe(true);
});

it('fails when the host does not answer, and disposes of a player that comes later', async () => {
  let create = () => {};
  players = fakePlayers(host, { created: new Promise((resolve) => (create = resolve)) });
  // The rejection is expected here; without a handler it would surface as an unhandled one.
  controller.initialize().catch(() => {});
  const play = controller.play();
  await wait(STALL_TIMEOUT_MS);
  await play;
  expect(onFailed).toHaveBeenCalledOnce();
  create();
  await wait();
  // The late player is disposed of through its own texture id, which the controller never took
  // over.
  expect([players[0]!.isDisposed, controller.textureId]).toEqual([true, undefined]);
  await controller.play();
  expect(players.map(({ isPlaying }) => isPlaying)).toEqual([false, true]);
});

it('fails when buffering never ends, but not when it ends in time', async () => {
  const player = await playing();
  player.emit('bufferingStart');
  // One millisecond short of the limit, so the end of buffering still cancels the timer and the
  // next full wait passes without a failure.
  await wait(STALL_TIMEOUT_MS - 1);
  player.emit('bufferingEnd');
  await wait(STALL_TIMEOUT_MS);
  expect(onFailed).not.toHaveBeenCalled();
  player.emit('bufferingStart');
  await wait(STALL_TIMEOUT_MS + 1);
  expect(onFailed).toHaveBeenCalledOnce();
  // A stall also pauses the host's player, which could otherwise start behind the error view.
  expect(player.isPlaying).toBe(false);
});

it('releases a player that is still being created, once, and ignores later calls', async () => {
  // Both disposals wait for the creation to finish; the second then finds the controller disposed
  // and sends nothing.
  await Promise.all([controller.initialize(), controller.dispose(), controller.dispose()]);
  await controller.play();
  expect([await controller.seekTo(1), await controller.position()]).toEqual([false, undefined]);
  expect(players[0]!.calls).toEqual(['dispose']);
  expect(controller.textureId).toBeUndefined();
});
