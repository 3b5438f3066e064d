/** The stage bar's three animated lines. They repaint their canvas on each tick without rebuilding. */
import { Palette } from '@/constants/palette';
import { debugPrint } from '@/platform';
import { AnimationController, type Canvas, CustomPaint, cubic, type Size, State, view, withOpacity } from '@/toolkit';
import { drawLine, GRADIENT_FROM, horizontalGradient, PROGRESS_COLOR } from './progress_line';

const curve = cubic(0.66, 0, 0.34, 1);
/** The time in which an edge crosses the whole bar. */
const CROSSING_MS = 750;
const SHORTEST_GROWTH_MS = 20;
const GROWTH_DELAY_MS = 300;
/** Room for a round cap. */
const INSET = 4;
const TRACK_HEIGHT = 4;

function paintGreenLine(canvas: Canvas, { width, height }: Size, start: number, end: number): void {
  const inset = (x: number) => (x < INSET ? x + INSET : x);
  const [from, to] = [inset(start), inset(end)];
  if (to <= from) return;
  const paint = (end - start) / width >= GRADIENT_FROM ? horizontalGradient(canvas, from, to) : PROGRESS_COLOR;
  drawLine(canvas, { from, to, y: height / 2, thickness: height, paint });
}

interface ProgressLineProps {
  width: number;
  /** From 0 to 1. */
  progress: number;
  /** Without it the line jumps to each new value. */
  needAnim: boolean;
}

/** The current module's progress. */
class ProgressLineState extends State<ProgressLineProps> {
  private readonly _growth = this.own(new AnimationController());
  private _lastProgress = 0;
  private _cancelDelay?: () => void;

  override initState() {
    this._grow();
  }

  override didUpdateWidget(old: ProgressLineProps) {
    if (old.progress !== this.widget.progress) this._grow();
  }

  build() {
    const paint = (canvas: Canvas, size: Size) => {
      const grown = (this.widget.progress - this._lastProgress) * curve(this._growth.value);
      paintGreenLine(canvas, size, 0, size.width * (this._lastProgress + grown));
    };
    return <CustomPaint width={this.widget.width} height={6} bleed={INSET} by={this._growth} painter={{ paint }} />;
  }

  private _grow(): void {
    const { progress, needAnim } = this.widget;
    if (progress <= 0) return;
    const duration = Math.trunc((progress - this._lastProgress) * CROSSING_MS);
    this._cancelDelay?.();
    this._growth.reset();
    this._growth.duration = duration > 0 ? duration : SHORTEST_GROWTH_MS;
    if (!needAnim) {
      this._lastProgress = progress;
      return;
    }
    if (this._lastProgress > progress) this._lastProgress = 0;
    this._cancelDelay = this.after(GROWTH_DELAY_MS, () => {
      void this._growth.forward(this._lastProgress / progress).then(() => (this._lastProgress = progress));
    });
  }
}

export const StageAnimLineNormalProgress = view(ProgressLineState);

interface AnchoredLineProps {
  width: number;
  /** The centre of the current dot, as a share of the width. */
  anchorDotProgress: number;
  onCompleted(): void;
}

/** A line whose two ends move between the current dot and the ends of the bar, arriving together. */
abstract class AnchoredLineState<P extends AnchoredLineProps> extends State<P> {
  protected readonly motion = this.own(new AnimationController());

  protected abstract paint(canvas: Canvas, size: Size): void;

  protected start({ needAnim = true } = {}): void {
    const { anchorDotProgress: anchor } = this.widget;
    debugPrint(`anchorDot:${anchor}`);
    this.motion.duration = needAnim ? Math.trunc(Math.max(anchor, 1 - anchor) * CROSSING_MS) : 0;
    void this.motion.forward().then(() => this.widget.onCompleted());
  }

  /** @param openness 0 at the dot, 1 across the whole bar */
  protected ends(openness: number): [left: number, right: number] {
    const { width, anchorDotProgress } = this.widget;
    const left = width * anchorDotProgress * (1 - openness);
    return [left, left + width * openness];
  }

  build() {
    const painter = { paint: (canvas: Canvas, size: Size) => this.paint(canvas, size) };
    return (
      <CustomPaint width={this.widget.width} height={TRACK_HEIGHT} bleed={INSET} by={this.motion} painter={painter} />
    );
  }
}

/** The track, which opens out from the current dot. */
class TrackState extends AnchoredLineState<AnchoredLineProps & { needAnim: boolean; isWhiteX: boolean }> {
  override initState() {
    this.start(this.widget);
  }

  protected paint(canvas: Canvas, { height }: Size): void {
    const [left, right] = this.ends(curve(this.motion.value));
    const paint = this.widget.isWhiteX ? withOpacity(Palette.white, 0.6) : Palette.background;
    drawLine(canvas, { from: left + TRACK_HEIGHT, to: right, y: height / 2, thickness: TRACK_HEIGHT, paint });
  }
}

export const StageAnimBgLineProgress = view(TrackState);

/** A finished module's line, which closes into the next module's dot. */
class ClosingLineState extends AnchoredLineState<AnchoredLineProps> {
  override initState() {
    this.start();
  }

  protected paint(canvas: Canvas, size: Size): void {
    paintGreenLine(canvas, size, ...this.ends(1 - curve(this.motion.value)));
  }
}

export const StageAnimLineEndProgress = view(ClosingLineState);
