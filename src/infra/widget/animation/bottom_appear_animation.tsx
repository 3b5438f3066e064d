/** Slides a bar in from below the bottom edge of its parent `Stack`, and out again. */
import type { ReactNode } from 'react';
import { swiftCurve } from '@/constants/movements';
import { AnimationController, Moving, Positioned, State, view } from '@/toolkit';

export interface BottomAppearAnimationProps {
  /** The child's height. Only read on mount. */
  childH: number;
  show: boolean;
  children?: ReactNode;
}

class BottomAppearAnimationState extends State<BottomAppearAnimationProps> {
  private readonly _controller = this.own(new AnimationController({ duration: 240 }));
  private _height = 0;

  override initState() {
    this._height = this.widget.childH;
    // Mounted with `show` false, the bar simply stays hidden; no exit animation plays.
    if (this.widget.show) void this._controller.forward();
  }

  override didUpdateWidget({ show }: BottomAppearAnimationProps) {
    if (show === this.widget.show) return;
    // Each slide runs its full length from a fixed end, even if the previous one was cut short.
    void (this.widget.show ? this._controller.forward(0) : this._controller.reverse(1));
  }

  build() {
    return (
      <Positioned bottom={0}>
        <Moving by={this._controller} className="tk-one" style={this._style}>
          {this.widget.children}
        </Moving>
      </Positioned>
    );
  }

  /**
   * Offset from the resting place: for a height of 40, progress 0 puts the bar 40 px down, just
   * below the edge, and progress 1 gives 0. This works out only if `childH` matches the child's
   * real height.
   */
  private readonly _style = () => ({
    transform: `translateY(${(1 - swiftCurve(this._controller.value)) * this._height}px)`,
  });
}

export const BottomAppearAnimation = Object.assign(view(BottomAppearAnimationState), { positioned: true });
