/** Lets the badge for several right answers in a row pop in, once the answer's own animation is over. */
import type { ReactNode } from 'react';
import { smoothCurve } from '@/constants/movements';
import { AnimationController, interval, Moving, State, view } from '@/toolkit';

const BEGIN = 800;
const OPAQUE = 860;
const LARGEST = 920;
const END = 1040;
const GROWTH = 0.1;

const fade = interval(BEGIN / END, OPAQUE / END);
const grow = interval(BEGIN / END, LARGEST / END, smoothCurve);
const shrink = interval(LARGEST / END, 1, smoothCurve);

class AnswerSeveralCorrectState extends State<{ children?: ReactNode }> {
  private readonly controller = this.own(new AnimationController({ duration: END }));

  override initState() {
    void this.controller.forward();
  }

  build() {
    return (
      <Moving by={this.controller} className="tk-one" style={this.style}>
        {this.widget.children}
      </Moving>
    );
  }

  private readonly style = () => {
    const { value } = this.controller;
    return { opacity: fade(value), transform: `scale(${1 + GROWTH * (grow(value) - shrink(value))})` };
  };
}

export const AnswerSeveralCorrectAnimation = view(AnswerSeveralCorrectState);
