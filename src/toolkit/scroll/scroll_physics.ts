/**
 * Physics for scroll views that the toolkit moves itself: overscroll and fling behaviour. Screens with custom rules
 * extend one of these classes.
 */
import { type Simulation, SpringSimulation, springWithRatio, type Tolerance } from '../animation/simulation';
import { clamp } from '../core/clamp';

/** A scroll position, in pixels from the start of the content. */
export interface ScrollMetrics {
  readonly pixels: number;
  readonly minExtent: number;
  readonly maxExtent: number;
  /** The length of the viewport. */
  readonly viewport: number;
  readonly outOfRange: boolean;
}

/** Clamps at both ends. */
export class ScrollPhysics {
  readonly spring = springWithRatio(0.5, 100, 1.1);
  readonly tolerance: Tolerance = { distance: 0.5, velocity: 10 };
  readonly minFlingVelocity: number = 50;
  /** How far a pointer must move before the content starts to scroll. */
  readonly dragStartDistanceMotionThreshold: number = 0;

  /** Returns how far the content moves for a drag of `offset`, positive towards the start. */
  applyPhysicsToUserOffset(_position: ScrollMetrics, offset: number): number {
    return offset;
  }

  /** Returns the part of a move to `value` that is rejected as overscroll. */
  applyBoundaryConditions({ minExtent, maxExtent }: ScrollMetrics, value: number): number {
    return value - clamp(value, minExtent, maxExtent);
  }

  /** Returns the simulation to run after release, or nothing if the content stays put. */
  createBallisticSimulation(position: ScrollMetrics, velocity: number): Simulation | null {
    if (Math.abs(velocity) < this.tolerance.velocity && !position.outOfRange) return null;
    return new BouncingSimulation(this, position, velocity);
  }

  /** Returns the velocity that carries over when a drag interrupts a fling. */
  carriedMomentum(_velocity: number): number {
    return 0;
  }
}

/** Overscrolls with growing resistance and springs back. */
export class BouncingScrollPhysics extends ScrollPhysics {
  override readonly minFlingVelocity: number = 100;
  override readonly dragStartDistanceMotionThreshold: number = 3.5;

  frictionFactor(overscrollFraction: number): number {
    return 0.52 * (1 - overscrollFraction) ** 2;
  }

  override applyPhysicsToUserOffset(position: ScrollMetrics, offset: number): number {
    if (!position.outOfRange) return offset;
    const { pixels, minExtent, maxExtent, viewport } = position;
    const past = Math.max(minExtent - pixels, pixels - maxExtent);
    const easing = pixels < minExtent ? offset < 0 : offset > 0;
    const way = Math.abs(offset);
    const friction = this.frictionFactor((easing ? past - way : past) / viewport);
    const limit = past / friction;
    return Math.sign(offset) * (way < limit ? way * friction : past + way - limit);
  }

  override applyBoundaryConditions(): number {
    return 0;
  }

  override carriedMomentum(velocity: number): number {
    return Math.sign(velocity) * Math.min(0.000816 * Math.abs(velocity) ** 1.967, 40000);
  }
}

/** The fraction of its velocity that a fling keeps after one second. */
const DRAG = 0.135;
const MAX_SPRING_SPEED = 5000;

/** Decelerates from `start`. */
class FrictionSimulation implements Simulation {
  private readonly k = Math.log(DRAG);

  constructor(
    private readonly start: number,
    private readonly velocity: number,
    private readonly tolerance: Tolerance,
  ) {}

  get end(): number {
    return this.start - this.velocity / this.k;
  }

  x(time: number): number {
    return this.start + (this.velocity * (Math.exp(this.k * time) - 1)) / this.k;
  }

  dx(time: number): number {
    return this.velocity * Math.exp(this.k * time);
  }

  timeAt(x: number): number {
    return Math.log((this.k * (x - this.start)) / this.velocity + 1) / this.k;
  }

  isDone(time: number): boolean {
    return Math.abs(this.dx(time)) < this.tolerance.velocity;
  }
}

/** Decelerates until it passes an end, then springs back to it. */
class BouncingSimulation implements Simulation {
  private readonly glide: FrictionSimulation;
  private readonly spring: SpringSimulation | null = null;
  private springStart = Number.POSITIVE_INFINITY;

  constructor(
    { spring, tolerance }: Pick<ScrollPhysics, 'spring' | 'tolerance'>,
    { pixels, minExtent, maxExtent }: ScrollMetrics,
    velocity: number,
  ) {
    this.glide = new FrictionSimulation(pixels, velocity, tolerance);
    const swing = (from: number, to: number, speed: number) => new SpringSimulation(spring, from, to, speed, tolerance);
    const outside = pixels < minExtent || pixels > maxExtent;
    const end = (outside ? pixels : this.glide.end) < minExtent ? minExtent : maxExtent;
    if (outside) {
      this.springStart = 0;
      this.spring = swing(pixels, end, velocity);
    } else if (this.glide.end < minExtent || this.glide.end > maxExtent) {
      this.springStart = this.glide.timeAt(end);
      const speed = this.glide.dx(this.springStart);
      this.spring = swing(end, end, Math.sign(speed) * Math.min(Math.abs(speed), MAX_SPRING_SPEED));
    }
  }

  x(time: number): number {
    return time < this.springStart ? this.glide.x(time) : this.spring!.x(time - this.springStart);
  }

  dx(time: number): number {
    return time < this.springStart ? this.glide.dx(time) : this.spring!.dx(time - this.springStart);
  }

  isDone(time: number): boolean {
    return time < this.springStart ? this.glide.isDone(time) : this.spring!.isDone(time - this.springStart);
  }
}

/** Snaps to multiples of a length: pages (the viewport's length by default) or rows. */
export class SnappingScrollPhysics extends ScrollPhysics {
  constructor(
    private readonly step: (position: ScrollMetrics) => number = ({ viewport }) => viewport,
    /** Lets a fling pass several steps; otherwise it stops at the next one. */
    private readonly runsOn = false,
  ) {
    super();
  }

  override createBallisticSimulation(position: ScrollMetrics, velocity: number): Simulation | null {
    const { pixels, minExtent, maxExtent } = position;
    const step = this.step(position);
    const { end } = new FrictionSimulation(pixels, velocity, this.tolerance);
    const push = Math.abs(velocity) < this.tolerance.velocity ? 0 : Math.sign(velocity) / 2;
    const nearest = Math.round(this.runsOn ? end / step : pixels / step + push) * step;
    const target = clamp(nearest, minExtent, maxExtent);
    if (Math.abs(target - pixels) < 0.01) return null;
    return new SpringSimulation(this.spring, pixels, target, velocity, this.tolerance);
  }
}
