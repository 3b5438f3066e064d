/** The bounce of something that was pressed: it shrinks a little and springs back, once, when it is first shown. */
import type { ReactNode } from 'react';
import { livelySpring } from '@/constants/movements';
import { AnimationController, Moving, SpringSimulation, State, view } from '@/toolkit';

export interface AnswerCorrectAnimationProps {
  /** Milliseconds until it is smallest. */
  lineDuration?: number;
  children: ReactNode;
}

const PRESSED = 0.95;
const LEAST_HOLD = 120;

class AnswerCorrectState extends State<AnswerCorrectAnimationProps> {
  private readonly scale = this.own(new AnimationController({ value: 1, lowerBound: 0.5, upperBound: 1.5 }));

  override initState() {
    const { lineDuration = 60 } = this.widget;
    void this.scale.animateTo(PRESSED, { duration: lineDuration });
    const release = () => void this.scale.animateWith(new SpringSimulation(livelySpring, PRESSED, 1, 0));
    this.own(setTimeout(release, Math.max(lineDuration, LEAST_HOLD)));
  }

  build() {
    return (
      <Moving by={this.scale} className="tk-one" style={() => ({ transform: `scale(${this.scale.value})` })}>
        {this.widget.children}
      </Moving>
    );
  }
}

export const AnswerCorrectAnimation = view(AnswerCorrectState);
