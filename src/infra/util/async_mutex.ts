/** Runs asynchronous actions one at a time, in the order in which they were asked for. */
export class AsyncMutex {
  private _tail: Promise<unknown> = Promise.resolve();

  /** Ends as the action ends; one that fails does not hold up the next. */
  run<T>(action: () => T | Promise<T>): Promise<T> {
    const done = this._tail.then(() => action());
    this._tail = done.catch(() => {});
    return done;
  }
}
