/** Throttles an action, such as an analytics event that is triggered by every build. */
export class FilterAction {
  private _lastTime = 0;

  /** Drops the action if another one ran less than `threshold` milliseconds ago. */
  action({ action, threshold = 2000 }: { action: () => void; threshold?: number }): void {
    const now = Date.now();
    if (Math.abs(now - this._lastTime) < threshold) return;
    action();
    this._lastTime = now;
  }
}
