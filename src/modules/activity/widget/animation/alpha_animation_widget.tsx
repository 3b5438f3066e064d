/** Fades its child in and out. The child keeps its place and feels touches also while it can't be seen. */
import type { ReactNode } from 'react';
import { swiftCurve } from '@/constants/movements';
import { AnimationController, CurvedAnimation, FadeTransition, State, view } from '@/toolkit';

export interface AlphaAnimationWidgetProps {
  show: boolean;
  children?: ReactNode;
}

class AlphaAnimationWidgetState extends State<AlphaAnimationWidgetProps> {
  private readonly controller = this.own(new AnimationController({ duration: 120 }));
  private readonly fade = new CurvedAnimation(this.controller, swiftCurve);

  override initState() {
    this.run();
  }

  override didUpdateWidget({ show }: AlphaAnimationWidgetProps) {
    if (show !== this.widget.show) this.run();
  }

  build() {
    return <FadeTransition by={this.fade}>{this.widget.children}</FadeTransition>;
  }

  private run(): void {
    void (this.widget.show ? this.controller.forward(0) : this.controller.reverse(1));
  }
}

export const AlphaAnimationWidget = view(AlphaAnimationWidgetState);
