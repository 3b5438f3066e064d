/** Dashed strokes. For any other path, call `setLineDash` on the canvas of a `CustomPaint`. */
import type { ReactNode } from 'react';
import { type Color, cssColor } from '../core/color';
import { type Canvas, CustomPaint, type Size } from './custom_paint';

export interface DashStyle {
  color: Color;
  /** Defaults to 1. */
  strokeWidth?: number;
  /** Lengths drawn and skipped in turn, starting with a drawn one. Defaults to 4 and 4. */
  dashPattern?: readonly number[];
}

function strokeDashed(canvas: Canvas, { color, strokeWidth = 1, dashPattern = [4, 4] }: DashStyle): void {
  canvas.strokeStyle = cssColor(color);
  canvas.lineWidth = strokeWidth;
  canvas.setLineDash([...dashPattern]);
  canvas.stroke();
}

/** A horizontal rule, as long as its parent allows and as thick as its stroke. */
export function DashedLine(style: DashStyle) {
  const paint = (canvas: Canvas, { width, height }: Size) => {
    canvas.beginPath();
    canvas.moveTo(0, height / 2);
    canvas.lineTo(width, height / 2);
    strokeDashed(canvas, style);
  };
  return <CustomPaint painter={{ paint }} bleed={1} height={style.strokeWidth ?? 1} />;
}

export interface DashedRectStyle extends DashStyle {
  radius?: number;
  /** How far the middle of the stroke lies inside the box, on all sides or on each. */
  inset?: number | { left?: number; top?: number; right?: number; bottom?: number };
}

/** Strokes a dashed rounded rectangle along the edges of a canvas; for use inside a painter. */
function paintDashedRect(canvas: Canvas, size: Size, style: DashedRectStyle): void {
  const { inset = 0 } = style;
  const edges = typeof inset === 'number' ? { left: inset, top: inset, right: inset, bottom: inset } : inset;
  const { left = 0, top = 0 } = edges;
  const right = size.width - (edges.right ?? 0);
  const bottom = size.height - (edges.bottom ?? 0);
  if (right <= left || bottom <= top) return;
  const radius = Math.min(style.radius ?? 0, (right - left) / 2, (bottom - top) / 2);
  // `roundRect` needs iOS 16.
  canvas.beginPath();
  canvas.moveTo(left + radius, top);
  canvas.arcTo(right, top, right, bottom, radius);
  canvas.arcTo(right, bottom, left, bottom, radius);
  canvas.arcTo(left, bottom, left, top, radius);
  canvas.arcTo(left, top, right, top, radius);
  canvas.closePath();
  strokeDashed(canvas, style);
}

/** A dashed rounded rectangle behind its child. Without a child it fills its parent. */
export function DashedOutline({ children, ...style }: DashedRectStyle & { children?: ReactNode }) {
  const paint = (canvas: Canvas, size: Size) => paintDashedRect(canvas, size, style);
  return (
    <CustomPaint painter={{ paint }} bleed={Math.ceil(style.strokeWidth ?? 1)}>
      {children}
    </CustomPaint>
  );
}
