/** Delayed tasks that are cancelled together. Hand it to `own()`; it stays usable after `cancel`. */
export class DelayFutureStack {
  private _timers: ReturnType<typeof setTimeout>[] = [];

  addDelayTask(milliseconds: number, task: () => void): void {
    this._timers.push(setTimeout(task, milliseconds));
  }

  /** Drops every task that has not run yet. */
  cancel(): void {
    for (const timer of this._timers) clearTimeout(timer);
    this._timers = [];
  }
}
