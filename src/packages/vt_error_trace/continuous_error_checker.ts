/** Notices an error that keeps coming back: its page can't be used any more. */
export interface IContinuousStrategy {
  isContinuous(error: unknown): boolean;
}

const MAX_REPEATS = 5;

/** The fifth error of one text counts, as long as no pause of 30 s lies between any two errors. */
export class DefaultContinuousStrategy implements IContinuousStrategy {
  private readonly _logMap = new Map<string, number>();
  private _lastTime = Date.now();

  /** In milliseconds. */
  getExceptionMaxInterval(): number {
    return 30_000;
  }

  isContinuous(error: unknown): boolean {
    const now = Date.now();
    if (now - this._lastTime >= this.getExceptionMaxInterval()) this._logMap.clear();
    this._lastTime = now;

    const text = String(error);
    const count = (this._logMap.get(text) ?? 0) + 1;
    this._logMap.set(text, count);
    if (count < MAX_REPEATS) return false;
    this._logMap.clear();
    return true;
  }
}

export class ContinuousErrorChecker {
  constructor(private readonly _strategy: IContinuousStrategy = new DefaultContinuousStrategy()) {}

  checkContinuous(error: unknown): boolean {
    return this._strategy.isContinuous(error);
  }
}
