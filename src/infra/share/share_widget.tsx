import type { ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import { Box, type BuildContext, OverlayEntry } from '@/toolkit';

/** Shows a view above everything else on a dimmed backdrop. It belongs to no route: its owner must remove it. */
export class ShareWidget {
  private _entry?: OverlayEntry;

  constructor(readonly child: ReactNode) {}

  show(context: BuildContext): void {
    this.tryRemoveEntry();
    this._entry = new OverlayEntry(() => (
      <Box width={Infinity} height={Infinity} color={Palette.scrim}>
        {this.child}
      </Box>
    ));
    context.overlay?.insert(this._entry);
  }

  tryRemoveEntry(): void {
    this._entry?.remove();
    this._entry = undefined;
  }
}
