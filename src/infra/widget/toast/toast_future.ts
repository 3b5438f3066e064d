/** A toast that was shown. It can be dismissed at any time, also when it has gone by itself. */
import type { GlobalKey, OverlayEntry } from '@/toolkit';
import { FADE_DURATION, type ToastContainerState } from './toast_container';
import { toastManager } from './toast_manager';

export class ToastFuture {
  private shown = true;

  constructor(
    private readonly entry: OverlayEntry,
    private readonly container: GlobalKey<ToastContainerState>,
  ) {
    toastManager.addFuture(this);
  }

  dismiss({ showAnim = false } = {}): void {
    if (!this.shown) return;
    this.shown = false;
    toastManager.removeFuture(this);
    if (!showAnim) {
      this.entry.remove();
      return;
    }
    this.container.currentState?.showDismissAnim();
    setTimeout(() => this.entry.remove(), FADE_DURATION);
  }
}
