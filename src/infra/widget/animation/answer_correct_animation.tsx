/** A press bounce: shrinks the child slightly and springs back, once, on mount. */
import type { ReactNode } from 'react';
import { livelySpring } from '@/constants/movements';
import { AnimationController, Moving, SpringSimulation, State, view } from '@/toolkit';

export interface AnswerCorrectAnimationProps {
  /** Duration of the shrinking phase, in milliseconds. */
  lineDuration?: number;
  children: ReactNode;
}

const PRESSED = 0.95;
/**
 * Shortest time between mount and release. With the default 60 ms shrink, the child stays pressed
 * for another 60 ms; a shrink of 200 ms is released as it ends.
 */
const MIN_HOLD_MS = 120;

class AnswerCorrectState extends State<AnswerCorrectAnimationProps> {
  /**
   * Starts at the resting size. The upper bound lies above 1 so that the spring can overshoot it.
   */
  private readonly _scale = this.own(new AnimationController({ value: 1, lowerBound: 0.5, upperBound: 1.5 }));

  override initState() {
    const { lineDuration = 60 } = this.widget;
    void this._scale.animateTo(PRESSED, { duration: lineDuration });
    // The spring starts from `PRESSED` at zero velocity, so it takes over where the shrink
    // stopped, without a jump.
    const release = () => void this._scale.animateWith(new SpringSimulation(livelySpring, PRESSED, 1, 0));
    this.after(Math.max(lineDuration, MIN_HOLD_MS), release);
  }

  build() {
    return (
      <Moving by={this._scale} className="tk-one" style={() => ({ transform: `scale(${this._scale.value})` })}>
        {this.widget.children}
      </Moving>
    );
  }
}

export const AnswerCorrectAnimation = view(AnswerCorrectState);
