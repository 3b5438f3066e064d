/** Gesture recognizers. Each reads the latest callbacks when it fires. */
import { Contender, type Point, TOUCH_SLOP } from './arena';
import type { TouchArea } from './touch_areas';

/** The second tap of a double tap comes within this time. */
export const DOUBLE_TAP_MS = 250;
/**
 * Whether a tap at this moment would be the second of a double tap that began at `firstMs`. That time lies in the future
 * if the device's clock was set back.
 */
export const isDoubleTap = (firstMs: number) => Math.abs(Date.now() - firstMs) < DOUBLE_TAP_MS;
const PRESS_DELAY_MS = 100;
const LONG_PRESS_DELAY_MS = 500;
/** A pan has a larger slop, so that a single-axis drag wins over it. */
const PAN_SLOP = 2 * TOUCH_SLOP;
/** Release velocities below this, in pixels per second, count as zero. */
const LEAST_SPEED = 50;
const SPEED_WINDOW_MS = 100;
const STANDSTILL_MS = 40;
const TRAIL = 20;

export interface TouchDetails {
  /** In screen coordinates. */
  readonly position: Point;
}

export interface DragUpdateDetails extends TouchDetails {
  /** The movement since the last update; on one axis only for a single-axis drag. */
  readonly delta: Point;
}

export interface DragEndDetails {
  /** In pixels per second. */
  readonly velocity: Point;
}

export interface TapCallbacks {
  /** Fires after 100 ms, or as soon as the tap wins the arena. */
  onTapDown?(details: TouchDetails): void;
  onTapUp?(details: TouchDetails): void;
  onTap?(): void;
  /** Fires when `onTapDown` is not followed by a tap. */
  onTapCancel?(): void;
  onLongPress?(): void;
}

export interface DragCallbacks {
  onDown?(details: TouchDetails): void;
  onStart?(details: TouchDetails): void;
  onUpdate?(details: DragUpdateDetails): void;
  onEnd?(details: DragEndDetails): void;
  /** Fires when a pointer that was reported down does not become a drag. */
  onCancel?(): void;
}

const pointOf = (event: PointerEvent): Point => ({ x: event.clientX, y: event.clientY });
const distance = (a: Point, b: Point) => Math.hypot(a.x - b.x, a.y - b.y);

const detailsOf = (event: PointerEvent): TouchDetails => ({ position: pointOf(event) });

/** Base of the gestures in which the pointer does not move. */
abstract class PressRecognizer extends Contender {
  protected timer: ReturnType<typeof setTimeout> | undefined;

  constructor(
    area: TouchArea,
    protected readonly callbacks: () => TapCallbacks,
  ) {
    super(area);
  }
}

export class TapRecognizer extends PressRecognizer {
  private start!: PointerEvent;
  private release: PointerEvent | null = null;
  private reported = false;

  override down(event: PointerEvent): void {
    this.start = event;
    this.timer = setTimeout(() => this.report(), PRESS_DELAY_MS);
  }

  override move(event: PointerEvent): void {
    if (distance(pointOf(event), pointOf(this.start)) > TOUCH_SLOP) this.giveUp();
  }

  override up(event: PointerEvent): void {
    this.release = event;
    if (this.hasWon) this.finish(event);
  }

  override won(): void {
    this.report();
    if (this.release) this.finish(this.release);
  }

  override lost(): void {
    clearTimeout(this.timer);
    if (this.reported) this.call(this.callbacks().onTapCancel);
  }

  private report(): void {
    clearTimeout(this.timer);
    if (this.reported) return;
    this.reported = true;
    this.call(this.callbacks().onTapDown, detailsOf(this.start));
  }

  private finish(event: PointerEvent): void {
    this.call(this.callbacks().onTapUp, detailsOf(event));
    this.call(this.callbacks().onTap);
  }
}

export class LongPressRecognizer extends PressRecognizer {
  private start!: Point;

  override down(event: PointerEvent): void {
    this.start = pointOf(event);
    this.timer = setTimeout(() => {
      this.claim();
      this.call(this.callbacks().onLongPress);
    }, LONG_PRESS_DELAY_MS);
  }

  override move(event: PointerEvent): void {
    if (distance(pointOf(event), this.start) > TOUCH_SLOP) this.stop();
  }

  override up(): void {
    this.stop();
  }

  override lost(): void {
    clearTimeout(this.timer);
  }

  private stop(): void {
    clearTimeout(this.timer);
    if (!this.hasWon) this.giveUp();
  }
}

export type DragAxis = 'x' | 'y' | 'xy';
/** Whether a drag starts at the position where it was recognized or where the pointer went down. */
export type DragStartBehavior = 'start' | 'down';

export class DragRecognizer extends Contender {
  private first!: PointerEvent;
  private last!: PointerEvent;
  private readonly trail: PointerEvent[] = [];
  private started = false;
  private ended = false;

  constructor(
    area: TouchArea,
    private readonly axis: DragAxis,
    private readonly callbacks: () => DragCallbacks,
    private readonly startBehavior: DragStartBehavior = 'start',
    /** Claims the pointer on pointer down. */
    private readonly eager = false,
  ) {
    super(area);
  }

  override down(event: PointerEvent): void {
    this.first = this.last = event;
    this.trail.push(event);
    this.call(this.callbacks().onDown, detailsOf(event));
    if (this.eager) this.claim();
  }

  override move(event: PointerEvent): void {
    this.trail.push(event);
    if (this.trail.length > TRAIL) this.trail.shift();
    if (this.hasWon) {
      this.update(event);
      return;
    }
    this.last = event;
    const way = this.along({ x: event.clientX - this.first.clientX, y: event.clientY - this.first.clientY });
    if (Math.hypot(way.x, way.y) > (this.axis === 'xy' ? PAN_SLOP : TOUCH_SLOP)) this.claim();
  }

  override won(): void {
    this.started = true;
    const { first, last } = this;
    const fromDown = this.startBehavior === 'down';
    this.call(this.callbacks().onStart, detailsOf(fromDown ? first : last));
    if (!fromDown || first === last) return;
    this.last = first;
    this.update(last);
  }

  override up(event: PointerEvent): void {
    if (this.hasWon) this.finish(event);
    else this.giveUp();
  }

  override lost(): void {
    if (!this.started) this.call(this.callbacks().onCancel);
    else if (!this.ended) this.finish(this.last);
  }

  private update(event: PointerEvent): void {
    const delta = this.along({ x: event.clientX - this.last.clientX, y: event.clientY - this.last.clientY });
    this.last = event;
    if (delta.x !== 0 || delta.y !== 0) this.call(this.callbacks().onUpdate, { ...detailsOf(event), delta });
  }

  private finish(event: PointerEvent): void {
    this.ended = true;
    this.call(this.callbacks().onEnd, { velocity: this.along(this.velocity(event)) });
  }

  private velocity(event: PointerEvent): Point {
    const last = this.trail.at(-1)!;
    const first = this.trail.find((one) => last.timeStamp - one.timeStamp <= SPEED_WINDOW_MS)!;
    const seconds = (last.timeStamp - first.timeStamp) / 1000;
    if (seconds <= 0 || event.timeStamp - last.timeStamp > STANDSTILL_MS) return { x: 0, y: 0 };
    const speed = (from: number, to: number) => {
      const value = (to - from) / seconds;
      return Math.abs(value) < LEAST_SPEED ? 0 : value;
    };
    return { x: speed(first.clientX, last.clientX), y: speed(first.clientY, last.clientY) };
  }

  private along({ x, y }: Point): Point {
    return { x: this.axis === 'y' ? 0 : x, y: this.axis === 'x' ? 0 : y };
  }
}
