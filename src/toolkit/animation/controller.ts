/**
 * An animated value. Each tick notifies the value listeners first, then the status listeners. A run lasts the duration
 * times the remaining fraction of the range; setting the value stops it.
 */

import { clamp } from '../core/clamp';
import { callAll } from '../core/errors';
import { ChangeNotifier, type Listenable } from '../core/notifiers';
import { type Curve, Curves } from './curves';
import { CurveSimulation, type Simulation } from './simulation';
import { everyFrame } from './ticker';

/**
 * `dismissed` and `completed` are the resting states. `forward` and `reverse` don't prove that a
 * run is active: a value assigned between the bounds, or a stopped run, has one of them too. Use
 * `isAnimating` for that.
 */
export type AnimationStatus = 'dismissed' | 'forward' | 'reverse' | 'completed';
export type StatusListener = (status: AnimationStatus) => void;

export interface Animation<T> extends Listenable {
  readonly value: T;
  readonly status: AnimationStatus;
  addStatusListener(listener: StatusListener): void;
  removeStatusListener(listener: StatusListener): void;
}

export interface AnimationOptions {
  /** Milliseconds for the whole range. */
  duration?: number;
  value?: number;
  lowerBound?: number;
  upperBound?: number;
}

/**
 * At most one run exists at a time. `forward`, `reverse` and `animateTo` go through `moveTo`,
 * which either jumps to the target at once or hands a simulation to `start`; `animateWith` and
 * `repeat` call `start` directly. From there `tick` moves the value on each frame.
 */
export class AnimationController extends ChangeNotifier implements Animation<number> {
  duration: number;
  readonly lowerBound: number;
  readonly upperBound: number;

  private current: number;
  private currentStatus: AnimationStatus;
  /**
   * The status last passed to the listeners, kept so that an unchanged status isn't reported
   * again.
   */
  private reported: AnimationStatus;
  /**
   * Outlives the run: it decides the status of a value set between the bounds, and whether a run
   * ends as completed or dismissed.
   */
  private direction: 'forward' | 'reverse' = 'forward';
  private readonly statusListeners = new Set<StatusListener>();
  private run: { simulation: Simulation; seconds: number; stop(): void; finish(): void } | null = null;
  private disposed = false;

  constructor({ duration = 0, value, lowerBound = 0, upperBound = 1 }: AnimationOptions = {}) {
    super();
    this.duration = duration;
    this.lowerBound = lowerBound;
    this.upperBound = upperBound;
    this.current = this.clamp(value ?? lowerBound);
    this.currentStatus = this.statusAt(this.current);
    this.reported = this.currentStatus;
  }

  get value(): number {
    return this.current;
  }

  set value(next: number) {
    this.stop();
    this.current = this.clamp(next);
    this.currentStatus = this.statusAt(this.current);
    this.notifyListeners();
    this.reportStatus();
  }

  get status(): AnimationStatus {
    return this.currentStatus;
  }

  get isAnimating(): boolean {
    return this.run !== null;
  }

  get isCompleted(): boolean {
    return this.currentStatus === 'completed';
  }

  get isDismissed(): boolean {
    return this.currentStatus === 'dismissed';
  }

  /** The current velocity, in units per second. */
  get velocity(): number {
    // Taken at the time of the last tick, so it doesn't change between frames.
    return this.run ? this.run.simulation.dx(this.run.seconds) : 0;
  }

  /** Resolves when the run completes. If the run is stopped, the promise never settles. */
  forward(from?: number): Promise<void> {
    // Must be set before the value, whose setter derives the status from it: `forward(0.5)` after
    // a reverse run should report `forward`.
    this.direction = 'forward';
    if (from !== undefined) this.value = from;
    return this.moveTo(this.upperBound);
  }

  reverse(from?: number): Promise<void> {
    this.direction = 'reverse';
    if (from !== undefined) this.value = from;
    return this.moveTo(this.lowerBound);
  }

  /**
   * Counts as forward even when the target is lower, so moving from 0.8 to 0.2 ends as
   * `completed`.
   */
  animateTo(target: number, { duration, curve }: { duration?: number; curve?: Curve } = {}): Promise<void> {
    this.direction = 'forward';
    return this.moveTo(this.clamp(target), duration, curve);
  }

  animateWith(simulation: Simulation): Promise<void> {
    this.direction = 'forward';
    return this.start(simulation);
  }

  /** Loops from the lower to the upper bound; with `reverse`, back and forth. */
  repeat({ reverse = false, period = this.duration }: { reverse?: boolean; period?: number } = {}): void {
    this.direction = 'forward';
    const { lowerBound, upperBound } = this;
    const range = upperBound - lowerBound;
    // At least one millisecond, since a period of 0 would lead to a division by zero.
    const seconds = Math.max(period, 1) / 1000;
    // Starts the loop at the current value. At 0.25 of a two-second period the offset is 0.5 s, so
    // the first value is 0.25 again.
    const offset = ((this.current - lowerBound) / range) * seconds;
    void this.start({
      x: (time) => {
        const total = (time + offset) / seconds;
        const share = total % 1;
        // Odd rounds run backwards: a total of 1.25 gives a share of 0.25, and so 0.75 of the
        // range.
        const back = reverse && Math.floor(total) % 2 === 1;
        return lowerBound + range * (back ? 1 - share : share);
      },
      dx: () => range / seconds,
      isDone: () => false,
    });
  }

  stop(): void {
    // Leaves the value and the status as they are and tells no listener.
    this.run?.stop();
    this.run = null;
  }

  reset(): void {
    this.value = this.lowerBound;
  }

  addStatusListener(listener: StatusListener): void {
    this.statusListeners.add(listener);
  }

  removeStatusListener(listener: StatusListener): void {
    this.statusListeners.delete(listener);
  }

  override dispose(): void {
    this.stop();
    this.disposed = true;
    this.statusListeners.clear();
    super.dispose();
  }

  private moveTo(target: number, duration?: number, curve: Curve = Curves.linear): Promise<void> {
    const range = this.upperBound - this.lowerBound;
    // The share of the range still to cover: from 0.25 to 1 with a duration of 400 ms, the run
    // takes 300 ms. An infinite or empty range has no such share and counts as whole. A duration
    // passed by the caller isn't scaled.
    const left = Number.isFinite(range) && range > 0 ? Math.abs(target - this.current) / range : 1;
    const milliseconds = target === this.current ? 0 : (duration ?? this.duration * left);
    if (milliseconds > 0) return this.start(new CurveSimulation(this.current, target, milliseconds / 1000, curve));
    // With no time to spend, the value jumps to the target, and the listeners hear of it before
    // this method returns.
    this.stop();
    if (this.current !== target) {
      this.current = target;
      this.notifyListeners();
    }
    this.currentStatus = this.direction === 'forward' ? 'completed' : 'dismissed';
    this.reportStatus();
    return Promise.resolve();
  }

  private start(simulation: Simulation): Promise<void> {
    this.stop();
    // After `dispose` no frame callback may be registered; the caller gets a promise that never
    // settles, as with a stopped run.
    if (this.disposed) return new Promise(() => {});
    this.current = this.clamp(simulation.x(0));
    this.currentStatus = this.direction;
    let begin: number | undefined;
    // The promise's executor runs synchronously, so `run` is already set when the status listeners
    // are called below, and they can stop it.
    const ended = new Promise<void>((finish) => {
      const stop = everyFrame((now) => {
        // Time counts from the first frame, not from the call, so a delay before that frame
        // doesn't skip part of the run.
        begin ??= now;
        this.tick((now - begin) / 1000);
      });
      this.run = { simulation, seconds: 0, stop, finish };
    });
    this.reportStatus();
    return ended;
  }

  private tick(seconds: number): void {
    // Kept in a local, because `stop` clears the field before `finish` is called.
    const run = this.run!;
    run.seconds = seconds;
    this.current = this.clamp(run.simulation.x(seconds));
    const done = run.simulation.isDone(seconds);
    if (done) {
      this.currentStatus = this.direction === 'forward' ? 'completed' : 'dismissed';
      // Stops before notifying, so listeners see `isAnimating` as false, and a new run that one of
      // them starts isn't cancelled here.
      this.stop();
    }
    this.notifyListeners();
    this.reportStatus();
    if (done) run.finish();
  }

  private statusAt(value: number): AnimationStatus {
    if (value === this.lowerBound) return 'dismissed';
    return value === this.upperBound ? 'completed' : this.direction;
  }

  private reportStatus(): void {
    if (this.currentStatus === this.reported) return;
    // Recorded before the calls, so that a listener that changes the status again triggers a
    // report of its own.
    this.reported = this.currentStatus;
    callAll(this.statusListeners, this.currentStatus);
  }

  private clamp(value: number): number {
    return clamp(value, this.lowerBound, this.upperBound);
  }
}
