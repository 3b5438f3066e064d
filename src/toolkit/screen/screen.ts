/**
 * The one source of the screen's size, covered edges, keyboard and pixel ratio; nothing else reads the window. Listeners
 * hear of every change, also while the keyboard moves.
 */
import { type Insets, insets } from '@/platform';
import { sameContent } from '../core/equality';
import { ChangeNotifier, type Listener } from '../core/notifiers';

export interface ScreenMetrics {
  readonly size: { readonly width: number; readonly height: number };
  /** What notch and bars cover, less what the keyboard covers anyway. */
  readonly padding: Insets;
  /** What notch and bars cover. */
  readonly viewPadding: Insets;
  /** What the keyboard covers. */
  readonly viewInsets: Insets;
  readonly devicePixelRatio: number;
}

const NONE: Insets = { top: 0, bottom: 0, left: 0, right: 0 };
/** Pages grow by less than this when the browser's own bars move. */
const SMALLEST_KEYBOARD = 60;

class Screen extends ChangeNotifier {
  private known: ScreenMetrics | null = null;
  private unfollow: (() => void) | null = null;

  get metrics(): ScreenMetrics {
    // Unfollowed, nobody would say when it is out of date.
    if (!this.known || !this.unfollow) this.known = this.measure();
    return this.known;
  }

  get width(): number {
    return this.metrics.size.width;
  }

  get height(): number {
    return this.metrics.size.height;
  }

  get pixelRatio(): number {
    return this.metrics.devicePixelRatio;
  }

  get isDark(): boolean {
    return matchMedia('(prefers-color-scheme: dark)').matches;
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
    const sources = [window, window.visualViewport].filter((one) => one !== null);
    for (const source of sources) source.addEventListener('resize', update);
    return () => {
      changes.cancel();
      for (const source of sources) source.removeEventListener('resize', update);
    };
  }

  private update(): void {
    const next = this.measure();
    if (sameContent(next, this.known)) return;
    this.known = next;
    this.notifyListeners();
  }

  private measure(): ScreenMetrics {
    const { innerWidth: width, innerHeight: height, devicePixelRatio, visualViewport } = window;
    const hidden = visualViewport ? Math.round(height - visualViewport.height * visualViewport.scale) : 0;
    const keyboard = hidden >= SMALLEST_KEYBOARD ? hidden : 0;
    const covered = insets.current;
    return {
      size: { width, height },
      padding: { ...covered, bottom: Math.max(0, covered.bottom - keyboard) },
      viewPadding: covered,
      viewInsets: { ...NONE, bottom: keyboard },
      devicePixelRatio,
    };
  }
}

export const screen = new Screen();
