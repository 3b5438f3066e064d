import type { ReactNode } from 'react';
import { beforeEach, expect, it, vi } from 'vitest';
import { showInApp } from '@/infra/testing_app';
import { type FakePlayer, fakePlayers } from '@/packages/vt_video_player/testing';
import { type FakeHost, fakeHost } from '@/platform/testing';
import { Column, GlobalKey, PageRouteBuilder, State, Text, view } from '@/toolkit';
import { holdTime, tap, wait } from '@/toolkit/testing';
import { AudioPlay, type AudioPlayProps, type AudioPlayState } from './audio_play';
import { soundEffectPlay } from './sound_effect_play';
import { TextAudioCache } from './text_audio_cache';

holdTime();

let host: FakeHost;
let players: FakePlayer[];

beforeEach(() => {
  host = fakeHost({ tallyo: { onEventV3: () => null }, mirel: { mirel_debug: () => null } });
  players = fakePlayers(host);
});

function Button(props: Partial<AudioPlayProps>) {
  return <AudioPlay {...props} builder={(isPlaying) => <Text>{`${props.vid}:${isPlaying ? 'on' : 'off'} `}</Text>} />;
}

async function showButtons(buttons: ReactNode) {
  const app = await showInApp(<Column>{buttons}</Column>);
  return { ...app, press: (index = 0) => tap(app.element.querySelectorAll('.tk-text')[index]!) };
}

const actions = (player: FakePlayer) => player.calls.filter((call) => !call.startsWith('setLooping'));

it('starts, rewinds and starts again on one player, which ends with the button', async () => {
  const { press, remove } = await showButtons(<Button vid="a" />);
  for (let i = 0; i < 3; i++) await press();
  await remove();
  expect(players.map(actions)).toEqual([['play', 'pause', 'seekTo 0', 'play', 'dispose']]);
});

it('repeats `playCount` times and then reports completion once', async () => {
  const onPlayComplete = vi.fn();
  const { text } = await showButtons(<Button vid="a" autoPlay playCount={2} onPlayComplete={onPlayComplete} />);
  players[0]!.complete();
  await wait(0);
  expect([text(), onPlayComplete.mock.calls.length]).toEqual(['a:on', 0]);
  players[0]!.complete();
  await wait(0);
  expect([text(), onPlayComplete.mock.calls.length]).toEqual(['a:off', 1]);
});

it('lets one medium sound at a time, and releases a finished sound effect', async () => {
  const { press, text } = await showButtons([<Button key="a" vid="a" />, <Button key="b" vid="b" />]);
  await press(0);
  await press(1);
  expect(text()).toBe('a:off b:on');
  await soundEffectPlay('assets/audio/learn_wrong.mp3');
  await wait(0);
  expect(players.map(({ isPlaying }) => isPlaying)).toEqual([false, false, true]);
  players[2]!.complete();
  await wait(0);
  expect(players[2]!.isDisposed).toBe(true);
});

it('needs the network for a clip, but not for a file', async () => {
  host.answer({ platform: { getConnection: () => 'none' } });
  const { press, text } = await showButtons([<Button key="a" vid="a" />, <Button key="b" file={{ path: '/r.wav' }} />]);
  await press(0);
  expect(text()).toMatch(/a:off.*网络未连接，请检查网络设置/);
  await press(1);
  expect(players.map(({ source }) => source)).toEqual(['/r.wav']);
});

it('creates no player when it unmounts during the connectivity check', async () => {
  let reply = (_: string) => {};
  host.answer({ platform: { getConnection: () => new Promise((resolve) => (reply = resolve)) } });
  const { press, remove } = await showButtons(<Button vid="a" />);
  await press();
  await remove();
  reply('wifi');
  await wait(0);
  expect(players).toEqual([]);
});

it('pauses in the background and plays on from there', async () => {
  await showButtons(<Button vid="a" autoPlay pausedWithState={false} />);
  for (const state of ['paused', 'resumed']) {
    host.emit('platform/lifecycle', state);
    await wait(0);
  }
  expect(actions(players[0]!)).toEqual(['play', 'pause', 'play']);
});

it('a start during which the app leaves or the page is covered waits, and stops nothing meanwhile', async () => {
  let reply = (_: string) => {};
  host.answer({ platform: { getConnection: () => new Promise((resolve) => (reply = resolve)) } });
  const { press, navigator, text } = await showButtons(<Button vid="a" />);
  await press();
  host.emit('platform/lifecycle', 'paused');
  await wait(0);
  reply('wifi');
  await wait(0);
  expect([text(), players.length]).toEqual(['a:off', 0]);
  void navigator.push(new PageRouteBuilder(() => <Button vid="b" />));
  host.answer({ platform: { getConnection: () => 'wifi' } });
  host.emit('platform/lifecycle', 'resumed');
  await wait(400);
  await press(1);
  expect(players.map(({ source }) => source)).toEqual(['b']);
  navigator.pop();
  await wait(400);
  expect([players[1]!.isPlaying, host.argsOf('tallyo', 'onEventV3').length]).toEqual([true, 2]);
});

it('a clip that may play on behind a dialog does, but the next one waits', async () => {
  let ask = () => {};
  class QuestionsState extends State {
    private _count = 1;
    override initState() {
      ask = () => this.setState(() => this._count++);
    }
    build = () =>
      ['a', 'b'].slice(0, this._count).map((vid) => <Button key={vid} vid={vid} autoPlay pausedWithState={false} />);
  }
  const Questions = view(QuestionsState);
  const { navigator, text } = await showButtons(<Questions />);
  void navigator.push(new PageRouteBuilder(() => null));
  ask();
  await wait(400);
  expect(text()).toBe('a:on b:off');
  navigator.pop();
  await wait(400);
  expect([text(), players.map(({ isPlaying }) => isPlaying)]).toEqual(['a:off b:on', [false, true]]);
});

it('a clip that plays on behind a dialog stops in the background, until the page is in view again', async () => {
  const { navigator } = await showButtons(<Button vid="a" autoPlay pausedWithState={false} />);
  void navigator.push(new PageRouteBuilder(() => null));
  await wait(400);
  const seen = [players[0]!.isPlaying];
  for (const state of ['paused', 'resumed']) {
    host.emit('platform/lifecycle', state);
    await wait(0);
    seen.push(players[0]!.isPlaying);
  }
  navigator.pop();
  await wait(400);
  seen.push(players[0]!.isPlaying);
  expect(seen).toEqual([true, false, false, true]);
});

it('a clip that was stopped while it waited stays silent', async () => {
  const key = new GlobalKey<AudioPlayState>();
  const { navigator } = await showButtons(<AudioPlay globalKey={key} vid="a" builder={() => <Text>a</Text>} />);
  void navigator.push(new PageRouteBuilder(() => null));
  await wait(400);
  key.currentState!.play();
  key.currentState!.pauseOrStop();
  navigator.pop();
  await wait(400);
  expect(players).toEqual([]);
});

it('does not count as started while a page covers it', async () => {
  const key = new GlobalKey<AudioPlayState>();
  const { navigator } = await showButtons(<AudioPlay globalKey={key} vid="a" builder={() => <Text>a</Text>} />);
  key.currentState!.play();
  const seen = [key.currentState!.isStarted];
  await wait(400);
  void navigator.push(new PageRouteBuilder(() => null));
  await wait(400);
  seen.push(key.currentState!.isStarted);
  navigator.pop();
  seen.push(key.currentState!.isStarted);
  expect(seen).toEqual([true, false, true]);
});

it('does not start by itself under a marker that has been used', async () => {
  await showButtons(
    <TextAudioCache marker={{ autoPlayed: true }}>
      <Button vid="a" autoPlay />
    </TextAudioCache>,
  );
  expect(players).toEqual([]);
});
