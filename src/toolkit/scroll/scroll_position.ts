/** One scroll view's place and movement, whether the browser scrolls it or the toolkit moves its content. */
import { type Curve, Curves } from '../animation/curves';
import { CurveSimulation, type Simulation } from '../animation/simulation';
import { everyFrame } from '../animation/ticker';
import type { ScrollMetrics, ScrollPhysics } from './scroll_physics';

/** What is moved. */
export interface ScrollSurface {
  pixels: number;
  /** The first and the last place, and the length of what can be seen. */
  measure(): { minExtent: number; maxExtent: number; viewport: number };
}

export interface ScrollEvents {
  changed(): void;
  /** The content has come to rest. */
  ended(): void;
}

export interface ScrollAnimation {
  /** Milliseconds. */
  duration: number;
  curve?: Curve;
}

/** The browser has no news of a scroll for so long: it has ended. */
const QUIET = 80;

export class ScrollPosition implements ScrollMetrics {
  /** The content moves, by a finger or by itself. */
  isScrolling = false;
  /** It goes to another place without passing those between. */
  isJumping = false;
  /** A finger lies on it. */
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

  /** Puts it there without telling anybody. */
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

  /** The returned promise ends with the movement, also when something else takes its place. */
  animateTo(pixels: number, { duration, curve = Curves.ease }: ScrollAnimation): Promise<void> {
    if (duration <= 0 || pixels === this.pixels) {
      this.jumpTo(pixels);
      return Promise.resolve();
    }
    const way = new CurveSimulation(this.pixels, pixels, duration / 1000, curve);
    return this.start(way, (x) => this.move(this.clamp(x)));
  }

  /** A finger has come down: whatever moves stops. */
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

  /** The finger has lifted with this speed, in pixels a second towards the end of the content. */
  release(velocity: number): void {
    this.held = false;
    const flung = Math.abs(velocity) < this.physics.minFlingVelocity ? 0 : velocity;
    const speed = Math.sign(flung) === Math.sign(this.carried) ? flung + this.carried : flung;
    const simulation = this.physics.createBallisticSimulation(this, speed);
    if (simulation) void this.start(simulation, (x) => this.moveWithin(x));
    else this.rest();
  }

  /** The browser has scrolled. */
  sensed(): void {
    if (this.pixels === this.seen) return;
    this.seen = this.pixels;
    this.isScrolling = true;
    this.events.changed();
    this.awaitQuiet();
  }

  /** The finger that the browser scrolled with has lifted. */
  letGo(): void {
    this.held = false;
    if (this.isScrolling) this.awaitQuiet();
  }

  /** A mouse wheel was turned. */
  turn(way: number): void {
    this.run?.end();
    this.move(this.clamp(this.pixels + way));
    clearTimeout(this.quiet);
    this.quiet = setTimeout(() => this.release(0), QUIET);
  }

  /** Its content or its own size is another one now. */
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
    }, QUIET);
  }

  private clamp(pixels: number): number {
    const { minExtent, maxExtent } = this.surface.measure();
    return Math.min(maxExtent, Math.max(minExtent, pixels));
  }
}
