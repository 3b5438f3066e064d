/** A ring that fills clockwise from the top. */
import { Palette } from '@/constants/palette';
import {
  AnimationController,
  type Canvas,
  type Color,
  Curves,
  CustomPaint,
  cssColor,
  type Painter,
  type Size,
  State,
  sweepGradient,
  view,
} from '@/toolkit';

export interface RingProgressChartProps {
  /** Radius of the ring's centre line; half of `ringWidth` overflows the view. */
  radius: number;
  ringWidth: number;
  /** From 0 to 1. */
  percent: number;
  bgColor?: Color;
  /** Gradient along the filled arc. */
  ringColors?: readonly Color[];
  /** Animates from zero on mount. */
  animated?: boolean;
}

const GROWTH_DELAY_MS = 100;
const GROWTH_DURATION_MS = 200;
const TOP = -Math.PI / 2;

class RingProgressChartState extends State<RingProgressChartProps> {
  private readonly _growth = this.own(new AnimationController({ duration: GROWTH_DURATION_MS }));

  override initState() {
    if (this.widget.animated) this.after(GROWTH_DELAY_MS, () => void this._growth.forward());
    else this._growth.value = 1;
  }

  build() {
    const { radius, ringWidth } = this.widget;
    const size = 2 * radius;
    return <CustomPaint painter={this._painter} by={this._growth} width={size} height={size} bleed={ringWidth} />;
  }

  private readonly _painter: Painter = {
    paint: (canvas, size) => paintRing(canvas, size, this.widget, Curves.decelerate(this._growth.value)),
  };
}

export const RingProgressChart = view(RingProgressChartState);

function paintRing(canvas: Canvas, { width }: Size, ring: RingProgressChartProps, progress: number): void {
  const { ringWidth, percent, bgColor = Palette.divider, ringColors = [Palette.green, Palette.green] } = ring;
  const radius = width / 2;
  const stroke = (end: number, style: string | CanvasGradient) => {
    canvas.beginPath();
    canvas.arc(radius, radius, radius, TOP, TOP + end);
    canvas.strokeStyle = style;
    canvas.stroke();
  };
  canvas.lineWidth = ringWidth;
  stroke(2 * Math.PI, cssColor(bgColor));
  if (percent <= 0 || progress === 0) return;
  const sweep = 2 * Math.PI * percent * progress;
  canvas.lineCap = 'round';
  stroke(sweep, sweepGradient(canvas, { x: radius, y: radius }, [TOP, TOP + sweep], ringColors));
}
