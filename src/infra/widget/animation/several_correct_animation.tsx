/** Pops in the streak badge once the answer's own animation has finished. */
import type { ReactNode } from 'react';
import { smoothCurve } from '@/constants/movements';
import { AnimationController, interval, Moving, State, view } from '@/toolkit';

const BEGIN_MS = 800;
const OPAQUE_MS = 860;
const LARGEST_MS = 920;
const END_MS = 1040;
const GROWTH = 0.1;

const fade = interval(BEGIN_MS / END_MS, OPAQUE_MS / END_MS);
const grow = interval(BEGIN_MS / END_MS, LARGEST_MS / END_MS, smoothCurve);
const shrink = interval(LARGEST_MS / END_MS, 1, smoothCurve);

class AnswerSeveralCorrectState extends State<{ children?: ReactNode }> {
  private readonly _controller = this.own(new AnimationController({ duration: END_MS }));

  override initState() {
    void this._controller.forward();
  }

  build() {
    return (
      <Moving by={this._controller} className="tk-one" style={this._style}>
        {this.widget.children}
      </Moving>
    );
  }

  private readonly _style = () => {
    const { value } = this._controller;
    return { opacity: fade(value), transform: `scale(${1 + GROWTH * (grow(value) - shrink(value))})` };
  };
}

export const AnswerSeveralCorrectAnimation = view(AnswerSeveralCorrectState);
