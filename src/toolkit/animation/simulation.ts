/** Physics simulations. Times are in seconds, velocities in units per second. */

import { clamp } from '../core/clamp';
import type { Curve } from './curves';

export interface Simulation {
  x(time: number): number;
  dx(time: number): number;
  isDone(time: number): boolean;
}

export interface Tolerance {
  distance: number;
  velocity: number;
}

/**
 * Used when a spring is given no tolerance of its own.
 */
const TOLERANCE: Tolerance = { distance: 1e-3, velocity: 1e-3 };

export interface SpringDescription {
  mass: number;
  stiffness: number;
  damping: number;
}

/** `ratio` is the damping ratio: 1 is critically damped, less than 1 oscillates. */
export function springWithRatio(mass: number, stiffness: number, ratio = 1): SpringDescription {
  // A ratio of 1 makes the discriminant in `solve` zero: mass 1 and stiffness 100 give damping 20,
  // and 20² − 4 × 100 = 0.
  return { mass, stiffness, damping: ratio * 2 * Math.sqrt(mass * stiffness) };
}

/** A damped spring that starts at `start` with `velocity` and settles exactly at `end`. */
export class SpringSimulation implements Simulation {
  private readonly motion: { x(t: number): number; dx(t: number): number };

  constructor(
    spring: SpringDescription,
    start: number,
    readonly end: number,
    velocity: number,
    private readonly tolerance: Tolerance = TOLERANCE,
  ) {
    // The motion is solved as the offset from `end`, so it decays towards 0 and `x` adds `end`
    // back.
    this.motion = solve(spring, start - end, velocity);
  }

  x(time: number): number {
    // The offset only approaches 0, so the last step within the tolerance is replaced by `end`
    // itself.
    return this.isDone(time) ? this.end : this.end + this.motion.x(time);
  }

  dx(time: number): number {
    return this.motion.dx(time);
  }

  isDone(time: number): boolean {
    // Both conditions are needed: an oscillating spring passes `end` at speed, and stands still
    // for an instant at each turning point.
    return Math.abs(this.motion.x(time)) < this.tolerance.distance && Math.abs(this.dx(time)) < this.tolerance.velocity;
  }
}

function solve({ mass: m, stiffness: k, damping: c }: SpringDescription, distance: number, velocity: number) {
  const discriminant = c * c - 4 * m * k;
  // Critical damping. The range around zero matters, because the other two formulas divide by a
  // term that vanishes here.
  if (Math.abs(discriminant) < 1e-9) {
    const r = -c / (2 * m);
    const b = velocity - r * distance;
    return {
      x: (t: number) => (distance + b * t) * Math.exp(r * t),
      dx: (t: number) => (r * (distance + b * t) + b) * Math.exp(r * t),
    };
  }
  if (discriminant > 0) {
    const r1 = (-c - Math.sqrt(discriminant)) / (2 * m);
    const r2 = (-c + Math.sqrt(discriminant)) / (2 * m);
    // `a` and `b` are chosen so that at time 0 the offset is `distance` and the speed is
    // `velocity`.
    const b = (velocity - r1 * distance) / (r2 - r1);
    const a = distance - b;
    return {
      x: (t: number) => a * Math.exp(r1 * t) + b * Math.exp(r2 * t),
      dx: (t: number) => a * r1 * Math.exp(r1 * t) + b * r2 * Math.exp(r2 * t),
    };
  }
  // Too little damping to stop the swing: it oscillates at `w` radians per second while `r`,
  // negative with damping, shrinks it. Mass 1, stiffness 299.62 and damping 10 give `r` = −5 and
  // `w` ≈ 16.6.
  const w = Math.sqrt(-discriminant) / (2 * m);
  const r = -c / (2 * m);
  const b = (velocity - r * distance) / w;
  return {
    x: (t: number) => Math.exp(r * t) * (distance * Math.cos(w * t) + b * Math.sin(w * t)),
    dx: (t: number) => {
      const cos = Math.cos(w * t);
      const sin = Math.sin(w * t);
      return Math.exp(r * t) * (r * (distance * cos + b * sin) + w * (b * cos - distance * sin));
    },
  };
}

/** Interpolates between two values along a curve over a fixed duration. */
export class CurveSimulation implements Simulation {
  constructor(
    private readonly begin: number,
    private readonly end: number,
    private readonly seconds: number,
    private readonly curve: Curve,
  ) {}

  x(time: number): number {
    const t = clamp(time / this.seconds, 0, 1);
    // Both ends are returned as given, so neither rounding nor the curve can shift them.
    if (t === 0) return this.begin;
    return t === 1 ? this.end : this.begin + (this.end - this.begin) * this.curve(t);
  }

  dx(time: number): number {
    // A curve has no known derivative, so the speed is measured across 1 ms on either side. Linear
    // from 0 to 10 in 2 seconds gives 0.01 / 0.002 = 5 midway.
    const step = 1e-3;
    return (this.x(time + step) - this.x(time - step)) / (2 * step);
  }

  isDone(time: number): boolean {
    return time >= this.seconds;
  }
}
