import type { AudioPlayState } from '@/infra/audio/audio_play';
import type { GlobalKey } from '@/toolkit';

export enum PlayMode {
  /** An added button goes to the end of the queue. */
  playAfter,
  /** An added button replaces the whole queue. */
  playReplace,
}

/** A queue of audio buttons that play one after the other. Buttons that aren't mounted are skipped. */
export class HornPlayManager {
  keys: GlobalKey<AudioPlayState>[] = [];
  currentIndex = 0;
  isPlaying = false;

  constructor(public playMode: PlayMode) {}

  add(key: GlobalKey<AudioPlayState>): void {
    if (this.playMode === PlayMode.playReplace) {
      this.keys = [];
      this.currentIndex = 0;
    }
    this.keys.push(key);
  }

  setPlayMode(mode: PlayMode): void {
    this.playMode = mode;
  }

  startPlay(): void {
    this._playFrom(this.currentIndex);
  }

  /** Pass it as the `onPlayComplete` of each queued button. */
  readonly onPlayComplete = (): void => this._playFrom(this.currentIndex + 1);

  readonly stopAndClear = (): void => {
    if (this.isPlaying) this.keys[this.currentIndex]?.currentState?.pauseOrStop();
    this.keys = [];
    this.currentIndex = 0;
    this.isPlaying = false;
  };

  private _playFrom(start: number): void {
    if (this.keys.length === 0) return;
    this.currentIndex = this.keys.findIndex((key, index) => index >= start && key.currentState);
    const button = this.keys[this.currentIndex]?.currentState;
    if (button) {
      button.play();
      this.isPlaying = true;
    } else {
      this.stopAndClear();
    }
  }
}
