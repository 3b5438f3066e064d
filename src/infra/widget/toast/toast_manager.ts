/** Knows the toasts on the screen. */
import type { ToastFuture } from './toast_future';

class ToastManager {
  private readonly futures = new Set<ToastFuture>();

  addFuture(future: ToastFuture): void {
    this.futures.add(future);
  }

  removeFuture(future: ToastFuture): void {
    this.futures.delete(future);
  }

  dismissAll(options?: { showAnim?: boolean }): void {
    for (const future of [...this.futures]) future.dismiss(options);
  }
}

export const toastManager = new ToastManager();
