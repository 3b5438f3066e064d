import { expect, it } from 'vitest';
import type { AudioPlayState } from '@/infra/audio/audio_play';
import type { GlobalKey } from '@/toolkit';
import { HornPlayManager, PlayMode } from './horn_play_manager';

function queueOf(mode: PlayMode, ...names: string[]) {
  const log: string[] = [];
  const queue = new HornPlayManager(mode);
  for (const name of names) {
    const button = { play: () => log.push(`play ${name}`), pauseOrStop: () => log.push(`stop ${name}`) };
    queue.add({ currentState: name === 'unmounted' ? null : button } as unknown as GlobalKey<AudioPlayState>);
  }
  queue.startPlay();
  return { queue, log };
}

it('plays the mounted buttons in turn and then clears itself', () => {
  const { queue, log } = queueOf(PlayMode.playAfter, 'a', 'unmounted', 'c');
  queue.onPlayComplete();
  queue.onPlayComplete();
  expect([log, queue.keys, queue.isPlaying]).toEqual([['play a', 'play c'], [], false]);
});

it('keeps only the last button in replace mode', () => {
  expect(queueOf(PlayMode.playReplace, 'a', 'b').log).toEqual(['play b']);
});

it('plays nothing more once it has been stopped', () => {
  const { queue, log } = queueOf(PlayMode.playAfter, 'a', 'b');
  queue.stopAndClear();
  queue.onPlayComplete();
  expect(log).toEqual(['play a', 'stop a']);
});
