/** Converts the decoration of a box (colour, gradient, border, corners, shadows, background picture) to CSS. */
import type { CSSProperties } from 'react';
import { type Color, cssColor } from '../core/color';
import { type Alignment, alignmentPoint, type Corners, cssCorners } from './geometry';
import { type BackgroundPicture, drawPicture } from './picture_css';

export interface LinearGradient {
  colors: readonly Color[];
  /** From 0 to 1, one for each colour; by default evenly spread. */
  stops?: readonly number[];
  /** Defaults to left to right. The points may lie outside the box. */
  begin?: Alignment;
  end?: Alignment;
}

export interface BorderSide {
  color: Color;
  /** Defaults to 1. */
  width?: number;
}

/** The same on all sides, or each by name. */
type Border = BorderSide | { left?: BorderSide; top?: BorderSide; right?: BorderSide; bottom?: BorderSide };

export interface Shadow {
  color: Color;
  x?: number;
  y?: number;
  blur?: number;
  spread?: number;
}

export interface Decoration {
  color?: Color;
  gradient?: LinearGradient;
  border?: Border;
  radius?: Corners;
  shape?: 'rectangle' | 'circle';
  shadow?: Shadow | readonly Shadow[];
  picture?: BackgroundPicture;
}

export function decorate(style: CSSProperties, decoration: Decoration, width?: number, height?: number): void {
  const { color, gradient, border, radius, shape, shadow, picture } = decoration;
  if (color !== undefined) style.backgroundColor = cssColor(color);
  if (gradient) style.backgroundImage = cssGradient(gradient, width, height);
  if (border) drawBorder(style, border);
  if (shape === 'circle') style.borderRadius = '50%';
  else if (radius !== undefined) style.borderRadius = cssCorners(radius);
  if (shadow) style.boxShadow = [shadow].flat().map(cssShadow).join(',');
  if (picture) drawPicture(style, picture);
}

/** Returns a CSS gradient. A diagonal one is exact only with the box's size; without it a square is assumed. */
export function cssGradient(gradient: LinearGradient, width = 1, height = 1): string {
  if (width === Infinity || height === Infinity) return cssGradient(gradient);
  const { colors, stops } = gradient;
  const [x1, y1] = alignmentPoint(gradient.begin ?? 'centerLeft');
  const [x2, y2] = alignmentPoint(gradient.end ?? 'centerRight');
  const dx = (x2 - x1) * width;
  const dy = (y2 - y1) * height;
  const length = Math.hypot(dx, dy) || 1;
  const [ux, uy] = [dx / length, dy / length];
  // CSS stops are relative to the gradient line, which runs through the centre and ends level with the corners.
  const line = Math.abs(ux) * width + Math.abs(uy) * height || 1;
  const start = (x1 * width * ux + y1 * height * uy) / 2 / line + 0.5;
  const share = length / 2 / line;
  const places = colors.map((color, i) => {
    const at = start + (stops?.[i] ?? i / Math.max(1, colors.length - 1)) * share;
    return `${cssColor(color)} ${round(at * 100)}%`;
  });
  return `linear-gradient(${round(Math.atan2(ux, -uy) / (Math.PI / 180))}deg,${places.join(',')})`;
}

function round(value: number): number {
  return Math.round(value * 1000) / 1000;
}

function cssShadow({ color, x = 0, y = 0, blur = 0, spread = 0 }: Shadow): string {
  return `${x}px ${y}px ${blur}px ${spread}px ${cssColor(color)}`;
}

function cssSide(side: BorderSide): string {
  return `${side.width ?? 1}px solid ${cssColor(side.color)}`;
}

function drawBorder(style: CSSProperties, border: Border): void {
  if ('color' in border) {
    style.border = cssSide(border);
    return;
  }
  if (border.left) style.borderLeft = cssSide(border.left);
  if (border.top) style.borderTop = cssSide(border.top);
  if (border.right) style.borderRight = cssSide(border.right);
  if (border.bottom) style.borderBottom = cssSide(border.bottom);
}
