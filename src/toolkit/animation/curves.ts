/** An easing function: maps the elapsed fraction of time to the fraction of progress. */

import { clamp } from '../core/clamp';

export type Curve = (t: number) => number;

const NEWTON_STEPS = 8;

/** A cubic Bézier easing from (0, 0) to (1, 1) with the given control points. */
export function cubic(x1: number, y1: number, x2: number, y2: number): Curve {
  // Bézier polynomial with its end points fixed at 0 and 1, so only the inner coordinates `a` and
  // `b` remain. It serves for x and y alike.
  const at = (a: number, b: number, t: number) => ((1 - 3 * b + 3 * a) * t + 3 * b - 6 * a) * t * t + 3 * a * t;
  const slope = (a: number, b: number, t: number) => 3 * (1 - 3 * b + 3 * a) * t * t + 2 * (3 * b - 6 * a) * t + 3 * a;
  return (x) => {
    if (x <= 0) return 0;
    if (x >= 1) return 1;
    let t = x;
    // Newton's method looks for the `t` whose x coordinate is the input. A nearly flat slope ends
    // the loop, because dividing by it would throw `t` far off.
    for (let i = 0; i < NEWTON_STEPS; i++) {
      const s = slope(x1, x2, t);
      if (Math.abs(s) < 1e-6) break;
      t -= (at(x1, x2, t) - x) / s;
    }
    // Newton may stop early or leave the range from 0 to 1; bisection then starts afresh and
    // cannot leave it.
    if (Math.abs(at(x1, x2, t) - x) > 1e-4 || t < 0 || t > 1) t = bisect((m) => at(x1, x2, m), x);
    return at(y1, y2, t);
  };
}

/**
 * `rising` must not fall between 0 and 1, or the wrong half is kept. 24 halvings narrow the
 * bracket to about 6e-8.
 */
function bisect(rising: (t: number) => number, x: number): number {
  let low = 0;
  let high = 1;
  for (let i = 0; i < 24; i++) {
    const middle = (low + high) / 2;
    if (rising(middle) < x) low = middle;
    else high = middle;
  }
  return (low + high) / 2;
}

/** Compresses a curve into the interval from `begin` to `end`. */
export function interval(begin: number, end: number, curve: Curve = Curves.linear): Curve {
  return (t) => curve(clamp((t - begin) / (end - begin), 0, 1));
}

/**
 * `satisfies` checks each entry as a `Curve` yet keeps the exact key names.
 */
export const Curves = {
  linear: (t) => t,
  decelerate: (t) => 1 - (1 - t) * (1 - t),
  ease: cubic(0.25, 0.1, 0.25, 1),
  easeIn: cubic(0.42, 0, 1, 1),
  easeOut: cubic(0, 0, 0.58, 1),
  easeInOut: cubic(0.42, 0, 0.58, 1),
  easeOutSine: cubic(0.39, 0.575, 0.565, 1),
  easeInOutSine: cubic(0.445, 0.05, 0.55, 0.95),
  easeInOutQuad: cubic(0.455, 0.03, 0.515, 0.955),
  linearToEaseOut: cubic(0.35, 0.91, 0.33, 0.97),
  easeInToLinear: cubic(0.67, 0.03, 0.65, 0.09),
} satisfies Record<string, Curve>;
