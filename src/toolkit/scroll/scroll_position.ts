/** The offset and activity of one scroll view, whether the browser or the toolkit scrolls it. */
import { type Curve, Curves } from '../animation/curves';
import { CurveSimulation, type Simulation } from '../animation/simulation';
import { everyFrame } from '../animation/ticker';
import { clamp } from '../core/clamp';
import type { ScrollMetrics, ScrollPhysics } from './scroll_physics';

/** The view that a position scrolls. */
export interface ScrollSurface {
  pixels: number;
  /** Returns the scroll range and the viewport's length. */
  measure(): { minExtent: number; maxExtent: number; viewport: number };
}

export interface ScrollEvents {
  changed(): void;
  /** Called when scrolling stops. */
  ended(): void;
}

export interface ScrollAnimation {
  /** In milliseconds. */
  duration: number;
  curve?: Curve;
}

/** A native scroll counts as ended after this many milliseconds without a scroll event. */
const SCROLL_END_DELAY_MS = 80;

export class ScrollPosition implements ScrollMetrics {
  /** True during a drag, a fling or an animation. */
  isScrolling = false;
  /** True during a jump, which skips the offsets in between. */
  isJumping = false;
  /** True while a pointer is down on it. */
  private held = false;
  private seen = 0;
  private run: { simulation: Simulation; seconds: number; end(): void } | null = null;
  private quiet: ReturnType<typeof setTimeout> | undefined;
  private carried = 0;
  private slack = 0;

  constructor(
    private readonly surface: ScrollSurface,
    public physics: ScrollPhysics,
    private readonly events: ScrollEvents,
  ) {}

  get pixels(): number {
    return this.surface.pixels;
  }

  get minExtent(): number {
    return this.surface.measure().minExtent;
  }

  get maxExtent(): number {
    return this.surface.measure().maxExtent;
  }

  get viewport(): number {
    return this.surface.measure().viewport;
  }

  get outOfRange(): boolean {
    const { minExtent, maxExtent } = this.surface.measure();
    return this.pixels < minExtent || this.pixels > maxExtent;
  }

  /** Sets the offset without notifying listeners. */
  place(pixels: number): void {
    this.surface.pixels = this.clamp(pixels);
    this.seen = this.pixels;
  }

  jumpTo(pixels: number): void {
    this.run?.end();
    this.isJumping = true;
    this.move(this.clamp(pixels));
    this.isJumping = false;
    this.rest();
  }

  /** Resolves when the animation ends or is interrupted. */
  animateTo(pixels: number, { duration, curve = Curves.ease }: ScrollAnimation): Promise<void> {
    if (duration <= 0 || pixels === this.pixels) {
      this.jumpTo(pixels);
      return Promise.resolve();
    }
    const way = new CurveSimulation(this.pixels, pixels, duration / 1000, curve);
    return this.start(way, (x) => this.move(this.clamp(x)));
  }

  /** Handles pointer down: stops any movement. */
  hold(): void {
    const velocity = this.run?.simulation.dx(this.run.seconds) ?? 0;
    this.stop();
    this.held = true;
    this.carried = this.physics.carriedMomentum(velocity);
    this.slack = this.physics.dragStartDistanceMotionThreshold;
  }

  drag(offset: number): void {
    if (this.slack > 0) {
      this.slack -= Math.abs(offset);
      return;
    }
    this.moveWithin(this.pixels - this.physics.applyPhysicsToUserOffset(this, offset));
  }

  /** Handles pointer up. The velocity is in pixels per second towards the end of the content. */
  release(velocity: number): void {
    this.held = false;
    const flung = Math.abs(velocity) < this.physics.minFlingVelocity ? 0 : velocity;
    const speed = Math.sign(flung) === Math.sign(this.carried) ? flung + this.carried : flung;
    const simulation = this.physics.createBallisticSimulation(this, speed);
    if (simulation) void this.start(simulation, (x) => this.moveWithin(x));
    else this.rest();
  }

  /** Handles a native scroll event. */
  sensed(): void {
    if (this.pixels === this.seen) return;
    this.seen = this.pixels;
    this.isScrolling = true;
    this.events.changed();
    this.awaitQuiet();
  }

  /** Handles pointer up after a native scroll. */
  letGo(): void {
    this.held = false;
    if (this.isScrolling) this.awaitQuiet();
  }

  /** Handles a mouse wheel event. */
  turn(way: number): void {
    this.run?.end();
    this.move(this.clamp(this.pixels + way));
    clearTimeout(this.quiet);
    this.quiet = setTimeout(() => this.release(0), SCROLL_END_DELAY_MS);
  }

  /** Handles a change of the content's or the viewport's size. */
  resized(): void {
    if (!this.run && !this.held && this.outOfRange) this.release(0);
  }

  stop(): void {
    this.run?.end();
    this.rest();
  }

  dispose(): void {
    this.stop();
    clearTimeout(this.quiet);
  }

  private start(simulation: Simulation, move: (x: number) => void): Promise<void> {
    this.run?.end();
    this.isScrolling = true;
    let begin: number | undefined;
    return new Promise((resolve) => {
      const stop = everyFrame((now) => {
        begin ??= now;
        const run = this.run!;
        run.seconds = (now - begin) / 1000;
        move(simulation.x(run.seconds));
        if (simulation.isDone(run.seconds) && this.run === run) this.stop();
      });
      const end = () => {
        stop();
        this.run = null;
        resolve();
      };
      this.run = { simulation, seconds: 0, end };
    });
  }

  private moveWithin(pixels: number): void {
    const refused = this.physics.applyBoundaryConditions(this, pixels);
    this.move(pixels - refused);
    if (refused !== 0) this.stop();
  }

  private move(pixels: number): void {
    if (pixels === this.pixels) return;
    this.surface.pixels = pixels;
    if (this.pixels === this.seen) return;
    this.seen = this.pixels;
    this.isScrolling = true;
    this.events.changed();
  }

  private rest(): void {
    clearTimeout(this.quiet);
    if (!this.isScrolling) return;
    this.isScrolling = false;
    this.events.ended();
  }

  private awaitQuiet(): void {
    clearTimeout(this.quiet);
    this.quiet = setTimeout(() => {
      if (!this.held && !this.run) this.rest();
    }, SCROLL_END_DELAY_MS);
  }

  private clamp(pixels: number): number {
    const { minExtent, maxExtent } = this.surface.measure();
    return clamp(pixels, minExtent, maxExtent);
  }
}
