/** Fades its child in and out. The child keeps its layout and still receives touches while invisible. */
import type { ReactNode } from 'react';
import { swiftCurve } from '@/constants/movements';
import { AnimationController, DerivedAnimation, FadeTransition, State, view } from '@/toolkit';

export interface AlphaAnimationWidgetProps {
  show: boolean;
  children?: ReactNode;
}

class AlphaAnimationWidgetState extends State<AlphaAnimationWidgetProps> {
  private readonly _controller = this.own(new AnimationController({ duration: 120 }));
  private readonly _fade = new DerivedAnimation(this._controller, swiftCurve);

  override initState() {
    this._run();
  }

  override didUpdateWidget({ show }: AlphaAnimationWidgetProps) {
    // Rebuilds that leave `show` unchanged must not restart the fade.
    if (show !== this.widget.show) this._run();
  }

  build() {
    return <FadeTransition by={this._fade}>{this.widget.children}</FadeTransition>;
  }

  /**
   * Runs on mount as well as on a change, and from a fixed end: a view mounted with `show` false
   * starts at opacity 1 and fades to 0. A change halfway through a fade starts the new one from
   * its far end, not from the current opacity.
   */
  private _run(): void {
    void (this.widget.show ? this._controller.forward(0) : this._controller.reverse(1));
  }
}

export const AlphaAnimationWidget = view(AlphaAnimationWidgetState);
