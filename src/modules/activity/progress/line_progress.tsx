import { Palette } from '@/constants/palette';
import { type Canvas, type Color, CustomPaint, type Size } from '@/toolkit';
import { drawLine, GRADIENT_FROM, horizontalGradient, PROGRESS_COLOR } from './progress_line';

export interface LineProgressProps {
  /** From 0 to 1. */
  progress: number;
  width: number;
  backgroundColor?: Color;
  progressColor?: Color;
  /** From left to right. */
  gradient?: readonly Color[];
  /** Of the bar and its fill. */
  height?: number;
  /** Thickness of the track. */
  lineWidth?: number;
}

/** A grey track with a green fill from the left. It does not animate. */
export function LineProgress(props: LineProgressProps) {
  const {
    progress,
    backgroundColor = Palette.background,
    progressColor = PROGRESS_COLOR,
    gradient,
    lineWidth = 4,
  } = props;
  const paint = (canvas: Canvas, { width, height }: Size) => {
    const y = height / 2;
    drawLine(canvas, { from: lineWidth, to: width - lineWidth, y, thickness: lineWidth, paint: backgroundColor });
    if (progress <= 0) return;
    const end = width * progress;
    const fill = progress >= GRADIENT_FROM ? horizontalGradient(canvas, 0, end, gradient) : progressColor;
    drawLine(canvas, { from: height, to: end - height, y, thickness: height, paint: fill });
  };
  return <CustomPaint width={props.width} height={props.height ?? 6} painter={{ paint }} />;
}
