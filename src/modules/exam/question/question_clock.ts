const SECOND_MS = 1000;

/**
 * A question's count-down. It runs only while it has been started and is not paused, so resuming never starts a
 * question that is still waiting for its intro or its audio.
 */
export class QuestionClock {
  private _phase: 'waiting' | 'started' | 'over' = 'waiting';
  private _isPaused = false;
  private _remainingMs = 0;
  private _pending?: { timer: ReturnType<typeof setTimeout>; since: number; ms: number };

  /** @param _onTick gets the seconds left, rounded up, at every start and whenever they change */
  constructor(
    private readonly _seconds: number,
    private readonly _onTick: (seconds: number) => void,
    private readonly _onEnd: () => void,
  ) {}

  /** Starts from the full time, also when it is already running. */
  start(): void {
    if (this._phase === 'over') return;
    this._halt();
    this._phase = 'started';
    this._remainingMs = this._seconds * SECOND_MS;
    this._proceed();
  }

  pause(): void {
    this._isPaused = true;
    this._halt();
  }

  resume(): void {
    this._isPaused = false;
    this._halt();
    this._proceed();
  }

  /** Stops for good, without calling `onEnd`. */
  dispose(): void {
    this._halt();
    this._phase = 'over';
  }

  private _halt(): void {
    if (!this._pending) return;
    const { timer, since, ms } = this._pending;
    clearTimeout(timer);
    // Never more than the timer's own time: the device's clock may have been set forward.
    this._remainingMs -= Math.min(Math.max(0, Date.now() - since), ms);
    this._pending = undefined;
  }

  private _proceed(): void {
    if (this._phase !== 'started' || this._isPaused) return;
    this._onTick(Math.max(0, Math.ceil(this._remainingMs / SECOND_MS)));
    if (this._remainingMs <= 0) {
      this._phase = 'over';
      this._onEnd();
      return;
    }
    const ms = this._remainingMs % SECOND_MS || SECOND_MS;
    this._pending = { timer: setTimeout(() => this.resume(), ms), since: Date.now(), ms };
  }
}
