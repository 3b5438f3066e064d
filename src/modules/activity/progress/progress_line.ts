/** The strokes that the progress bars are drawn with. */
import { Palette } from '@/constants/palette';
import { type Canvas, type Color, cssColor, lineGradient } from '@/toolkit';

export const PROGRESS_COLOR = Palette.greenStart;
const PROGRESS_GRADIENT: readonly Color[] = [PROGRESS_COLOR, Palette.greenEnd];

/** A fill shorter than this share of its bar is drawn in the solid colour. */
export const GRADIENT_FROM = 0.1;

export interface Line {
  from: number;
  to: number;
  y: number;
  thickness: number;
  paint: Color | CanvasGradient;
}

/** Draws a horizontal line with round caps. */
export function drawLine(canvas: Canvas, { from, to, y, thickness, paint }: Line): void {
  canvas.strokeStyle = typeof paint === 'number' ? cssColor(paint) : paint;
  canvas.lineWidth = thickness;
  canvas.lineCap = 'round';
  canvas.beginPath();
  canvas.moveTo(from, y);
  canvas.lineTo(to, y);
  canvas.stroke();
}

export function horizontalGradient(
  canvas: Canvas,
  from: number,
  to: number,
  colors = PROGRESS_GRADIENT,
): CanvasGradient {
  return lineGradient(canvas, { x: from, y: 0 }, { x: to, y: 0 }, colors);
}
