/**
 * The single source of the screen's size, insets, keyboard height and pixel ratio; nothing else reads the window.
 * Listeners are notified of every change, also while the keyboard animates.
 */
import { type Insets, insets } from '@/platform';
import { sameContent } from '../core/equality';
import { ChangeNotifier, type Listener } from '../core/notifiers';
import { Viewport } from './viewport';

export interface ScreenMetrics {
  readonly size: { readonly width: number; readonly height: number };
  /** The notch and system bar insets, minus what the keyboard covers. */
  readonly padding: Insets;
  /** The notch and system bar insets. */
  readonly viewPadding: Insets;
  /** The keyboard inset. */
  readonly viewInsets: Insets;
  readonly devicePixelRatio: number;
}

const NONE: Insets = { top: 0, bottom: 0, left: 0, right: 0 };

class Screen extends ChangeNotifier {
  private known: ScreenMetrics | null = null;
  private readonly viewport = new Viewport();
  private unfollow: (() => void) | null = null;

  get metrics(): ScreenMetrics {
    // Without listeners nothing invalidates the cache, so measure every time.
    if (!this.known || !this.unfollow) this.known = this.measure();
    return this.known;
  }

  get width(): number {
    return this.metrics.size.width;
  }

  get height(): number {
    return this.metrics.size.height;
  }

  /** 0 while the keyboard is closed. */
  get keyboardHeight(): number {
    return this.metrics.viewInsets.bottom;
  }

  get pixelRatio(): number {
    return this.metrics.devicePixelRatio;
  }

  override addListener(listener: Listener): void {
    super.addListener(listener);
    this.unfollow ??= this.follow();
  }

  override removeListener(listener: Listener): void {
    super.removeListener(listener);
    if (this.hasListeners) return;
    this.unfollow?.();
    this.unfollow = null;
  }

  private follow(): () => void {
    this.known = this.measure();
    const update = () => this.update();
    const changes = insets.listen(update);
    const unwatch = this.viewport.watch(update);
    return () => {
      changes.cancel();
      unwatch();
    };
  }

  private update(): void {
    const next = this.measure();
    if (sameContent(next, this.known)) return;
    this.known = next;
    this.notifyListeners();
  }

  private measure(): ScreenMetrics {
    const { width, height, keyboard } = this.viewport.measure();
    const covered = insets.current;
    return {
      size: { width, height },
      padding: { ...covered, bottom: Math.max(0, covered.bottom - keyboard) },
      viewPadding: covered,
      viewInsets: { ...NONE, bottom: keyboard },
      devicePixelRatio: window.devicePixelRatio,
    };
  }
}

export const screen = new Screen();
