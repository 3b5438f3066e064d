/** Detects a recurring error, which means that its page is unusable. */
export interface IContinuousStrategy {
  isContinuous(error: unknown): boolean;
}

const MAX_REPEATS = 5;

/** Triggers on the fifth error with the same message. Counts reset after 30 s without any error. */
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
