/** Passes a value on only when it differs from the one before. */
export class DistinctOperator<T> {
  private _last?: { value: T };

  constructor(private readonly _callback: (value: T) => void) {}

  value(value: T): void {
    if (!this._last || this._last.value !== value) this._callback(value);
    this._last = { value };
  }
}

/** Passes on only the first `count` values. */
export class TakeOperator<T = void> {
  private _taken = 0;

  constructor(
    private readonly _callback: (value: T) => void,
    private readonly _count = 1,
  ) {}

  value(value: T): void {
    if (this._taken++ < this._count) this._callback(value);
  }
}

/** Takes a player's buffering state and reports how many milliseconds each stretch of buffering lasted. */
export function bufferingTracker(report: (ms: number) => void): DistinctOperator<boolean> {
  let start: number | undefined;
  return new DistinctOperator((buffering) => {
    if (buffering) start = Date.now();
    else if (start !== undefined) report(Date.now() - start);
  });
}
