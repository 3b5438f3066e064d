/** A folding row of the course material, and the arrow that shows its state. */
import type { ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import { FOLD_DURATION_MS, VTExpansionTile } from '@/infra/widget/vt_expansion_tile';
import {
  Box,
  type BuildContext,
  inherited,
  Padding,
  Picture,
  State,
  Transform,
  TransitionBuilder,
  view,
} from '@/toolkit';

/** Whether the enclosing tile is open. */
const FoldInherited = inherited<boolean>();

class FoldTileState extends State<{ child: ReactNode; children: ReactNode }> {
  private _isExpand = false;

  build() {
    return (
      <FoldInherited.Provider value={this._isExpand}>
        <Padding padding={{ horizontal: 16 }}>
          <VTExpansionTile
            {...this.widget}
            backgroundColor={Palette.white}
            alignment="end"
            onTap={(_context, isExpand) => this.setState(() => (this._isExpand = isExpand))}
          />
        </Padding>
      </FoldInherited.Provider>
    );
  }
}

export const FoldTile = view(FoldTileState);

/** Turns over while the enclosing tile is open. */
class DirectionWidgetState extends State {
  build(context: BuildContext) {
    const arrow = <Picture src="assets/images/learn/learn_material_unfold_down.png" width={16} height={16} />;
    return (
      <Box width={20} height={20} alignment="center">
        <TransitionBuilder value={FoldInherited.of(context) ? 180 : 0} duration={FOLD_DURATION_MS}>
          {(degrees) => <Transform rotate={degrees}>{arrow}</Transform>}
        </TransitionBuilder>
      </Box>
    );
  }
}

export const DirectionWidget = view(DirectionWidgetState);
