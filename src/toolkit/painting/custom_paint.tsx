/** A canvas behind its children. Painters draw in logical pixels from the box's top left corner. */
import type { CSSProperties, ReactNode } from 'react';
import { clamp } from '../core/clamp';
import { type Color, cssColor } from '../core/color';
import type { GlobalKey } from '../core/global_key';
import { type Followed, Follower } from '../core/notifiers';
import { State } from '../core/state';
import { view } from '../core/view';
import type { Point } from '../gestures/arena';
import { screen } from '../screen/screen';

export interface Size {
  readonly width: number;
  readonly height: number;
}

export type Canvas = CanvasRenderingContext2D;

export interface Painter {
  paint(canvas: Canvas, size: Size): void;
}

export interface CustomPaintProps {
  painter: Painter;
  /** Repaints whenever these listenables change, without a rebuild. */
  by?: Followed;
  width?: number;
  height?: number;
  /** How far outside its box the painter may draw. */
  bleed?: number;
  globalKey?: GlobalKey<any>;
  children?: ReactNode;
}

class CustomPaintState extends State<CustomPaintProps> {
  private box: HTMLDivElement | null = null;
  private canvas: HTMLCanvasElement | null = null;
  /**
   * Observing an element also reports its initial size, so a newly attached box gets a draw from
   * here as well as from `afterBuild`.
   */
  private readonly sizes = new ResizeObserver(() => this.draw());
  private readonly source = this.own(new Follower(() => this.draw()));

  override initState() {
    this.own(() => this.sizes.disconnect());
  }

  /**
   * Runs the painter after each build, since a rebuild may bring a new painter, bleed or `by`.
   * Following comes first, so that later changes are heard from the current source.
   */
  override afterBuild() {
    this.source.follow(this.widget.by);
    this.draw();
  }

  build() {
    const { width, height, children } = this.widget;
    // With children, the box gets no fill class. Without them, each dimension left undefined fills
    // instead: a width of 100 and no height gives only ` tk-fill-h`.
    const fills = children
      ? ''
      : `${width === undefined ? ' tk-fill-w' : ''}${height === undefined ? ' tk-fill-h' : ''}`;
    return (
      <div className={`tk-one tk-hit tk-painted${fills}`} style={{ width, height }} ref={this.takeBox}>
        <canvas ref={(canvas) => void (this.canvas = canvas)} />
        {children}
      </div>
    );
  }

  /**
   * Kept in a field so that its identity is stable; React would detach and reattach an inline ref
   * on every render, and the box would be observed anew each time.
   */
  private readonly takeBox = (box: HTMLDivElement | null) => {
    this.box = box;
    this.widget.globalKey?.takeElement(box);
    if (box) this.sizes.observe(box);
  };

  /**
   * Does nothing while the box or canvas is missing, so a notification outside the mounted period
   * is harmless.
   */
  private draw(): void {
    const { box, canvas } = this;
    const context = canvas?.getContext('2d');
    if (!box || !canvas || !context) return;
    const { painter, bleed = 0 } = this.widget;
    // Layout sizes ignore CSS transforms, so a page that is sliding or scaled still paints at its
    // full size.
    const { offsetWidth: width, offsetHeight: height } = box;
    const ratio = screen.pixelRatio;
    const place: CSSProperties = {
      left: `${-bleed}px`,
      top: `${-bleed}px`,
      width: `${width + 2 * bleed}px`,
      height: `${height + 2 * bleed}px`,
    };
    Object.assign(canvas.style, place);
    // Setting the size also clears the canvas.
    canvas.width = Math.ceil((width + 2 * bleed) * ratio);
    canvas.height = Math.ceil((height + 2 * bleed) * ratio);
    // Must follow the resizing, which resets the context's state. With a width of 100, a bleed of
    // 10 and a ratio of 2, the canvas is 240 pixels wide and the origin lies 20 pixels in, at the
    // box's corner.
    context.setTransform(ratio, 0, 0, ratio, bleed * ratio, bleed * ratio);
    painter.paint(context, { width, height });
  }
}

export const CustomPaint = view(CustomPaintState);

/** Creates a linear gradient. */
export function lineGradient(canvas: Canvas, from: Point, to: Point, colors: readonly Color[]): CanvasGradient {
  const gradient = canvas.createLinearGradient(from.x, from.y, to.x, to.y);
  // Spaces the stops evenly: three colors land at 0, 0.5 and 1. The `Math.max` keeps a single
  // color at 0 instead of dividing zero by zero.
  colors.forEach((color, i) => void gradient.addColorStop(i / Math.max(1, colors.length - 1), cssColor(color)));
  return gradient;
}

/** Creates a conic gradient, clockwise between two angles. Angles are in radians; 0 points right. */
export function sweepGradient(
  canvas: Canvas,
  center: Point,
  [from, to]: readonly [from: number, to: number],
  colors: readonly Color[],
): CanvasGradient {
  const gradient = canvas.createConicGradient(from, center.x, center.y);
  // Stops are fractions of a full turn, so they are squeezed into the arc's share. From 0 to π the
  // share is 0.5, and three colors land at 0, 0.25 and 0.5; the last one fills the rest of the
  // turn.
  const share = clamp((to - from) / (2 * Math.PI), 0, 1);
  colors.forEach(
    (color, i) => void gradient.addColorStop((i / Math.max(1, colors.length - 1)) * share, cssColor(color)),
  );
  return gradient;
}
