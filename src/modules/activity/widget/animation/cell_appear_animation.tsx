/** How the cells of a chat appear, once, when they are first shown. */
import type { ReactNode } from 'react';
import { gentleSpring } from '@/constants/movements';
import {
  type Animation,
  AnimationController,
  CurvedAnimation,
  FadeTransition,
  interval,
  Moving,
  SpringSimulation,
  State,
  view,
} from '@/toolkit';

export interface CellAppearAnimationProps {
  /** By default true; false shows the cell at its place at once. Counts when the cell is first shown. */
  needAnim?: boolean;
  children?: ReactNode;
}

const FADE = 60;
const START = 20;

/** Springs up to its place. */
class CellAppearAnimationState extends State<CellAppearAnimationProps> {
  private readonly fade = this.own(new AnimationController({ duration: FADE, lowerBound: 0.1, value: 1 }));
  private readonly offset = this.own(new AnimationController({ lowerBound: -10, upperBound: 30, value: 0 }));

  override initState() {
    if (this.widget.needAnim === false) return;
    void this.offset.animateWith(new SpringSimulation(gentleSpring, START, 0, 0));
    void this.fade.forward(0.1);
  }

  build() {
    return (
      <Moving by={[this.fade, this.offset]} className="tk-one" style={this.style}>
        {this.widget.children}
      </Moving>
    );
  }

  private readonly style = () => ({
    opacity: this.fade.value,
    transform: this.offset.value === 0 ? 'none' : `translateY(${this.offset.value}px)`,
  });
}

export const CellAppearAnimation = view(CellAppearAnimationState);

export interface CellAlphaAppearAnimationProps extends CellAppearAnimationProps {
  /** Milliseconds until it begins to show. */
  delay: number;
}

/** Fades in, in its place. */
class CellAlphaAppearAnimationState extends State<CellAlphaAppearAnimationProps> {
  private readonly controller = this.own(new AnimationController({ value: 1 }));
  private fade: Animation<number> = this.controller;

  override initState() {
    const { delay, needAnim } = this.widget;
    if (needAnim === false) return;
    this.controller.duration = delay + FADE;
    this.fade = new CurvedAnimation(this.controller, interval(delay / this.controller.duration, 1));
    void this.controller.forward(0);
  }

  build() {
    return <FadeTransition by={this.fade}>{this.widget.children}</FadeTransition>;
  }
}

export const CellAlphaAppearAnimation = view(CellAlphaAppearAnimationState);
