/** The steps of an `AnimatorSet`: the animated property, its start and end values, and the duration in milliseconds. */
import { type Color, type Curve, Curves, type Mix, mixColors, mixValues, type TextStyle } from '@/toolkit';

export abstract class Animator {
  constructor(
    readonly duration: number,
    /** Delay after the previous step ends. */
    readonly delay = 0,
  ) {}
}

export interface AnimatorOptions<T> {
  from: T;
  to: T;
  duration: number;
  delay?: number;
  curve?: Curve;
}

/** A step that changes one value. */
export abstract class ValueAnimator<T> extends Animator {
  readonly from: T;
  readonly to: T;
  readonly curve: Curve;
  protected readonly mix: Mix<T> = mixValues;

  constructor({ from, to, duration, delay, curve = Curves.linear }: AnimatorOptions<T>) {
    super(duration, delay);
    this.from = from;
    this.to = to;
    this.curve = curve;
  }

  /** Returns the value at a progress between 0 and 1. */
  at(share: number): T {
    return share === 0 ? this.from : this.mix(this.from, this.to, share);
  }
}

/** Background colour. */
export class C extends ValueAnimator<Color> {
  protected override readonly mix = mixColors;
}

/** The style of a child that is a `Text`. */
export class TS extends ValueAnimator<TextStyle> {}

/** Moves to the right, in logical pixels. */
export class TX extends ValueAnimator<number> {}

/** Moves down, in logical pixels. */
export class TY extends ValueAnimator<number> {}

/** Opacity. */
export class O extends ValueAnimator<number> {}

/** The height of the box around the child. */
export class H extends ValueAnimator<number> {}

/** Runs steps simultaneously, using this step's timing instead of their own. */
export class Parallel extends Animator {
  readonly animators: readonly ValueAnimator<any>[];

  constructor({ animators, duration, delay }: { animators: ValueAnimator<any>[]; duration: number; delay?: number }) {
    super(duration, delay);
    this.animators = animators;
  }
}
