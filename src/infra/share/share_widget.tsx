import type { ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import { Box, type BuildContext, OverlayEntry } from '@/toolkit';
import { onNextLearner } from '../widget/dialog/dialog_owner';

/**
 * Shows a view above everything else on a dimmed backdrop. It belongs to no route: its owner must remove it. It also
 * goes when another learner logs in.
 */
export class ShareWidget {
  private _remove?: () => void;

  constructor(readonly child: ReactNode) {}

  show(context: BuildContext): void {
    this.tryRemoveEntry();
    const entry = new OverlayEntry(() => (
      <Box width={Infinity} height={Infinity} color={Palette.scrim}>
        {this.child}
      </Box>
    ));
    context.overlay?.insert(entry);
    const unfollow = onNextLearner(() => this.tryRemoveEntry());
    this._remove = () => {
      unfollow();
      entry.remove();
    };
  }

  tryRemoveEntry(): void {
    this._remove?.();
    this._remove = undefined;
  }
}
