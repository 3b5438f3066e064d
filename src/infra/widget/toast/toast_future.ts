/** Handle of a shown toast. `dismiss` is safe to call at any time, even after the toast is gone. */
import type { GlobalKey, OverlayEntry } from '@/toolkit';
import { FADE_DURATION_MS, type ToastContainerState } from './toast_container';
import { toastManager } from './toast_manager';

export class ToastFuture {
  private _shown = true;

  constructor(
    private readonly _entry: OverlayEntry,
    private readonly _container: GlobalKey<ToastContainerState>,
  ) {
    toastManager.addFuture(this);
  }

  dismiss({ showAnim = false } = {}): void {
    if (!this._shown) return;
    this._shown = false;
    toastManager.removeFuture(this);
    if (!showAnim) {
      this._entry.remove();
      return;
    }
    this._container.currentState?.showDismissAnim();
    setTimeout(() => this._entry.remove(), FADE_DURATION_MS);
  }
}
