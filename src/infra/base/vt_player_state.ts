import type { PlayGate } from '@/packages/vt_video_player';
import { VTLifecycleState } from './vt_lifecycle_state';

/**
 * Base of the views that play a video or a sound. Their media sound only while the page is on top and the app is in
 * front: a start at another time waits, and whatever covers the page interrupts them.
 */
export abstract class VTPlayerState<P extends object = object> extends VTLifecycleState<P> {
  protected abstract readonly gate: PlayGate;
  /** Some clips play on behind a dialog. */
  override followsAppWhileCovered = true;

  override onPause(_fromApp: boolean): void {
    this.gate.check();
  }

  /** Its page stays mounted until the transition has finished. */
  override didPop(): void {
    super.didPop();
    this.gate.check();
  }

  /** Deferred, because a page often closes or opens another one right after its dialog has closed. */
  override onResume(_fromApp: boolean): void {
    this.after(0, () => this.gate.check());
  }
}
