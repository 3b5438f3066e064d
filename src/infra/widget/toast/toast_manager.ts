/** Tracks the visible toasts. */
import type { ToastFuture } from './toast_future';

class ToastManager {
  private readonly _futures = new Set<ToastFuture>();

  get newest(): ToastFuture | undefined {
    // A `Set` keeps insertion order, so the last element is the toast added most recently.
    return [...this._futures].at(-1);
  }

  addFuture(future: ToastFuture): void {
    this._futures.add(future);
  }

  removeFuture(future: ToastFuture): void {
    this._futures.delete(future);
  }

  dismissAll(options?: { showAnim?: boolean }): void {
    // Loops over a copy because `dismiss` removes each future from the set through `removeFuture`.
    for (const future of [...this._futures]) future.dismiss(options);
  }
}

export const toastManager = new ToastManager();
