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
  private _entry: OverlayEntry | null = null;

  constructor(private readonly _options: VTOverlayOptions) {}

  show(context: BuildContext): void {
    const { overlay } = context;
    if (!overlay) {
      debugPrint('No overlay to show a view in');
      return;
    }
    this.tryRemoveEntry();
    this._entry = new OverlayEntry(() => this._buildLayout());
    overlay.insert(this._entry);
  }

  tryRemoveEntry(): void {
    this._entry?.remove();
    this._entry = null;
  }

  private _buildLayout(): ReactNode {
    const { child, translucent } = this._options;
    const behavior = translucent ? 'translucent' : 'opaque';
    // A tap that nobody uses would go on as a click and reach what it has just uncovered.
    const onTap = translucent ? undefined : () => {};
    return (
      <PointerListener behavior={behavior} onPointerUp={() => this._finish()}>
        <GestureDetector behavior={behavior} onTap={onTap}>
          <div className="tk-layer">
            <IgnorePointer>{child}</IgnorePointer>
          </div>
        </GestureDetector>
      </PointerListener>
    );
  }

  private _finish(): void {
    try {
      this._options.onTap?.();
    } finally {
      this.tryRemoveEntry();
    }
  }
}
