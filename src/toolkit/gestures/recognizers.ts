/** The gestures that a touch can become. Each reads the newest callbacks when it reports. */
import { Contender, type Point, TOUCH_SLOP } from './arena';
import type { TouchArea } from './touch_areas';

const PRESS_DELAY = 100;
const LONG_PRESS_DELAY = 500;
/** A drag in any direction starts later, so that a drag along one axis wins over it. */
const PAN_SLOP = 2 * TOUCH_SLOP;
/** Slower lifts, in pixels a second, count as standing still. */
const LEAST_SPEED = 50;
const SPEED_WINDOW = 100;
const STANDSTILL = 40;
const TRAIL = 20;

export interface TouchDetails {
  /** On the screen. */
  readonly position: Point;
  /** Within the detector. */
  readonly localPosition: Point;
}

export interface DragUpdateDetails extends TouchDetails {
  /** The way since the last report; along one axis only when the drag is. */
  readonly delta: Point;
}

export interface DragEndDetails {
  /** Pixels a second. */
  readonly velocity: Point;
}

export interface TapCallbacks {
  /** After 100 ms, or as soon as nothing else can become of the touch. */
  onTapDown?(details: TouchDetails): void;
  onTapUp?(details: TouchDetails): void;
  onTap?(): void;
  /** A reported press becomes no tap. */
  onTapCancel?(): void;
  onLongPress?(): void;
}

export interface DragCallbacks {
  onDown?(details: TouchDetails): void;
  onStart?(details: TouchDetails): void;
  onUpdate?(details: DragUpdateDetails): void;
  onEnd?(details: DragEndDetails): void;
  /** The touch that was reported down becomes no drag. */
  onCancel?(): void;
}

const pointOf = (event: PointerEvent): Point => ({ x: event.clientX, y: event.clientY });
const distance = (a: Point, b: Point) => Math.hypot(a.x - b.x, a.y - b.y);

function detailsOf(event: PointerEvent, { elements = new Set() }: TouchArea): TouchDetails {
  const touched = [...elements].find((element) => element.contains(event.target as Node)) ?? [...elements][0];
  const { left, top } = touched?.getBoundingClientRect() ?? { left: 0, top: 0 };
  const position = pointOf(event);
  return { position, localPosition: { x: position.x - left, y: position.y - top } };
}

/** A touch that stays in its place. */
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
    this.timer = setTimeout(() => this.report(), PRESS_DELAY);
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
    this.call(this.callbacks().onTapDown, detailsOf(this.start, this.area));
  }

  private finish(event: PointerEvent): void {
    this.call(this.callbacks().onTapUp, detailsOf(event, this.area));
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
    }, LONG_PRESS_DELAY);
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
/** Whether a drag starts where it was recognised or where the finger first touched. */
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
    /** Takes the touch as soon as the finger comes down. */
    private readonly eager = false,
  ) {
    super(area);
  }

  override down(event: PointerEvent): void {
    this.first = this.last = event;
    this.trail.push(event);
    this.call(this.callbacks().onDown, detailsOf(event, this.area));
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
    this.call(this.callbacks().onStart, detailsOf(fromDown ? first : last, this.area));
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
    if (delta.x !== 0 || delta.y !== 0) this.call(this.callbacks().onUpdate, { ...detailsOf(event, this.area), delta });
  }

  private finish(event: PointerEvent): void {
    this.ended = true;
    this.call(this.callbacks().onEnd, { velocity: this.along(this.velocity(event)) });
  }

  private velocity(event: PointerEvent): Point {
    const last = this.trail.at(-1)!;
    const first = this.trail.find((one) => last.timeStamp - one.timeStamp <= SPEED_WINDOW)!;
    const seconds = (last.timeStamp - first.timeStamp) / 1000;
    if (seconds <= 0 || event.timeStamp - last.timeStamp > STANDSTILL) return { x: 0, y: 0 };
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
