/** Entrance animations for chat cells, played once on mount. */
import type { ReactNode } from 'react';
import { gentleSpring } from '@/constants/movements';
import {
  type Animation,
  AnimationController,
  DerivedAnimation,
  FadeTransition,
  interval,
  Moving,
  SpringSimulation,
  State,
  view,
} from '@/toolkit';

export interface CellAppearAnimationProps {
  /** Defaults to true; false shows the cell in place immediately. Only read on mount. */
  needAnim?: boolean;
  children?: ReactNode;
}

const FADE_MS = 60;
const START = 20;
/** In pixels. The default tolerance would keep the cell moving invisibly for twice as long. */
const AT_REST = { distance: 0.1, velocity: 2 };

/** Springs up into place. */
class CellAppearAnimationState extends State<CellAppearAnimationProps> {
  private readonly _fade = this.own(new AnimationController({ duration: FADE_MS, lowerBound: 0.1, value: 1 }));
  private readonly _offset = this.own(new AnimationController({ lowerBound: -10, upperBound: 30, value: 0 }));

  override initState() {
    if (this.widget.needAnim === false) return;
    const spring = new SpringSimulation(gentleSpring, START, 0, 0, AT_REST);
    void this._offset.animateWith(spring);
    void this._fade.forward(0.1);
  }

  build() {
    return (
      <Moving by={[this._fade, this._offset]} className="tk-one" style={this._style}>
        {this.widget.children}
      </Moving>
    );
  }

  private readonly _style = () => ({
    opacity: this._fade.value,
    transform: this._offset.value === 0 ? 'none' : `translateY(${this._offset.value}px)`,
    // A layer of its own moves without being repainted; at rest, containment lets the browser reuse its painting.
    willChange: this._offset.isAnimating ? 'transform, opacity' : 'auto',
    contain: 'layout style',
  });
}

export const CellAppearAnimation = view(CellAppearAnimationState);

export interface CellAlphaAppearAnimationProps extends CellAppearAnimationProps {
  /** Delay before the fade starts, in milliseconds. */
  delay: number;
}

/** Fades in without moving. */
class CellAlphaAppearAnimationState extends State<CellAlphaAppearAnimationProps> {
  private readonly _controller = this.own(new AnimationController({ value: 1 }));
  private _fade: Animation<number> = this._controller;

  override initState() {
    const { delay, needAnim } = this.widget;
    if (needAnim === false) return;
    this._controller.duration = delay + FADE_MS;
    this._fade = new DerivedAnimation(this._controller, interval(delay / this._controller.duration, 1));
    void this._controller.forward(0);
  }

  build() {
    return <FadeTransition by={this._fade}>{this.widget.children}</FadeTransition>;
  }
}

export const CellAlphaAppearAnimation = view(CellAlphaAppearAnimationState);
