import type { ReactNode } from 'react';
import { CellAppearAnimation } from '@/infra/widget/animation/cell_appear_animation';
import { Column, State, view } from '@/toolkit';

const SHOW_DELAY_MS = 500;
const TURN_MS = 1200;

export interface AnimCellProps {
  /** Whether the turn springs in and reports its completion. */
  needAnim: boolean;
  /** An extra delay, in milliseconds. */
  delayTime?: number;
  completedCallBack?(): void;
  children?: ReactNode;
}

/**
 * One turn of a scripted chat. It appears after a pause and then reports its completion, which moves the script on.
 * Both happen once, and not at all after the turn has been removed.
 */
class AnimCellState extends State<AnimCellProps> {
  private _isVisible = false;

  override initState() {
    const { needAnim, delayTime = 0 } = this.widget;
    if (needAnim) this.after(delayTime + TURN_MS, () => this.widget.completedCallBack?.());
    this.after(delayTime + SHOW_DELAY_MS, () => this.setState(() => (this._isVisible = true)));
  }

  build() {
    if (!this._isVisible) return null;
    return (
      <CellAppearAnimation needAnim={this.widget.needAnim}>
        <Column mainSize="min" cross="stretch">
          {this.widget.children}
        </Column>
      </CellAppearAnimation>
    );
  }
}

export const AnimCell = view(AnimCellState);
