/**
 * Shows a full-screen view, such as a hint, until the next touch ends. The view itself receives no touches. Calling
 * `show` again replaces the previous entry.
 */
import type { ReactNode } from 'react';
import { debugPrint } from '@/platform';
import { type BuildContext, GestureDetector, IgnorePointer, OverlayEntry, PointerListener } from '@/toolkit';

export interface VTOverlayOptions {
  child: ReactNode;
  /** Also passes the touch to the page below. */
  translucent?: boolean;
  /** Called before the view is removed. */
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
    // An unhandled tap would become a click on whatever the overlay has just uncovered.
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
