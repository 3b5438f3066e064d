/** Tracks the visible toasts. */
import type { ToastFuture } from './toast_future';

class ToastManager {
  private readonly _futures = new Set<ToastFuture>();

  get isShowing(): boolean {
    return this._futures.size > 0;
  }

  addFuture(future: ToastFuture): void {
    this._futures.add(future);
  }

  removeFuture(future: ToastFuture): void {
    this._futures.delete(future);
  }

  dismissAll(options?: { showAnim?: boolean }): void {
    for (const future of [...this._futures]) future.dismiss(options);
  }
}

export const toastManager = new ToastManager();
