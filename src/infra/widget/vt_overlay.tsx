/**
 * Shows one view over the whole screen, a hint for example, until the next touch ends anywhere. The view itself feels no
 * touches. One object shows its view at most once at a time.
 */
import type { ReactNode } from 'react';
import { debugPrint } from '@/platform';
import { type BuildContext, GestureDetector, IgnorePointer, OverlayEntry, PointerListener } from '@/toolkit';

export interface VTOverlayOptions {
  child: ReactNode;
  /** Lets the touch reach the page below too. */
  translucent?: boolean;
  /** Called before the view goes. */
  onTap?: () => void;
}

export class VTOverlay {
  private entry: OverlayEntry | null = null;

  constructor(private readonly options: VTOverlayOptions) {}

  show(context: BuildContext): void {
    const { overlay } = context;
    if (!overlay) {
      debugPrint('No overlay to show a view in');
      return;
    }
    this.tryRemoveEntry();
    this.entry = new OverlayEntry(() => this.buildLayout());
    overlay.insert(this.entry);
  }

  tryRemoveEntry(): void {
    this.entry?.remove();
    this.entry = null;
  }

  private buildLayout(): ReactNode {
    const { child, translucent } = this.options;
    const behavior = translucent ? 'translucent' : 'opaque';
    // A tap that nobody uses would go on as a click and reach what it has just uncovered.
    const onTap = translucent ? undefined : () => {};
    return (
      <PointerListener behavior={behavior} onPointerUp={() => this.finish()}>
        <GestureDetector behavior={behavior} onTap={onTap}>
          <div className="tk-layer">
            <IgnorePointer>{child}</IgnorePointer>
          </div>
        </GestureDetector>
      </PointerListener>
    );
  }

  private finish(): void {
    try {
      this.options.onTap?.();
    } finally {
      this.tryRemoveEntry();
    }
  }
}
