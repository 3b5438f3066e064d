/** Runs async actions one at a time, in call order. */
export class AsyncMutex {
  private _tail: Promise<unknown> = Promise.resolve();

  /** Settles with the action's result. A rejected action doesn't block the next one. */
  run<T>(action: () => T | Promise<T>): Promise<T> {
    const done = this._tail.then(() => action());
    this._tail = done.catch(() => {});
    return done;
  }
}
