interface Medium {
  /** Starts or continues the medium. Must ask the gate again. */
  resume(): void;
  interrupt(): void;
}

/**
 * Lets a medium sound only while `mayPlay` allows it. A start that is asked for at another time waits, and a medium
 * that is caught playing is interrupted; `check` resumes both once they may play.
 */
export class PlayGate {
  mayPlay: () => boolean = () => true;
  private _state: 'idle' | 'playing' | 'waiting' = 'idle';

  constructor(private readonly _medium: Medium) {}

  /** The medium plays or is about to. */
  get isPlaying(): boolean {
    return this._state === 'playing';
  }

  /** The medium will resume by itself. */
  get isWaiting(): boolean {
    return this._state === 'waiting';
  }

  /** It was asked to play, and has been neither paused nor played to its end since. */
  get isStarted(): boolean {
    return this._state !== 'idle';
  }

  /** Returns whether the medium may start now. */
  start(): boolean {
    const may = this.mayPlay();
    this._state = may ? 'playing' : 'waiting';
    return may;
  }

  /** Call it when the medium is paused, has ended or has failed. */
  stop(): void {
    this._state = 'idle';
  }

  /** Call it when the result of `mayPlay` may have changed. */
  check(): void {
    const may = this.mayPlay();
    if (this.isWaiting && may) this._medium.resume();
    if (!this.isPlaying || may) return;
    this._state = 'waiting';
    this._medium.interrupt();
  }
}
