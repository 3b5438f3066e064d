/** Lets an action through only now and then, so that what happens at every build is reported once. */
export class FilterAction {
  private _lastTime = 0;

  /** Drops the action when another one ran less than `threshold` milliseconds ago. */
  action({ action, threshold = 2000 }: { action: () => void; threshold?: number }): void {
    const now = Date.now();
    if (now - this._lastTime < threshold) return;
    action();
    this._lastTime = now;
  }
}
