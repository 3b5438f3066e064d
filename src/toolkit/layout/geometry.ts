/** Edges, corners and alignments as the pieces take them, in logical pixels. */
import type { CSSProperties } from 'react';

/** One number for all four edges, or each by name. */
export type Edges =
  number | { left?: number; top?: number; right?: number; bottom?: number; horizontal?: number; vertical?: number };

/** One number for all four corners, or each by name. */
export type Corners = number | { topLeft?: number; topRight?: number; bottomLeft?: number; bottomRight?: number };

const points = {
  topLeft: [-1, -1],
  topCenter: [0, -1],
  topRight: [1, -1],
  centerLeft: [-1, 0],
  center: [0, 0],
  centerRight: [1, 0],
  bottomLeft: [-1, 1],
  bottomCenter: [0, 1],
  bottomRight: [1, 1],
} as const;

/** A point in a box: a name, or coordinates from -1 (left, top) through 0 (centre) to 1 (right, bottom). */
export type Alignment = keyof typeof points | readonly [x: number, y: number];

export function alignmentPoint(alignment: Alignment): readonly [x: number, y: number] {
  return typeof alignment === 'string' ? points[alignment] : alignment;
}

export function cssEdges(edges: Edges): string | number {
  if (typeof edges === 'number') return edges;
  const { horizontal = 0, vertical = 0 } = edges;
  const { top = vertical, right = horizontal, bottom = vertical, left = horizontal } = edges;
  return `${top}px ${right}px ${bottom}px ${left}px`;
}

export function cssCorners(corners: Corners): string | number {
  if (typeof corners === 'number') return corners;
  const { topLeft = 0, topRight = 0, bottomRight = 0, bottomLeft = 0 } = corners;
  return `${topLeft}px ${topRight}px ${bottomRight}px ${bottomLeft}px`;
}

/** Returns a value for `background-position`, `object-position` or `transform-origin`. */
export function cssPoint(alignment: Alignment): string {
  const [x, y] = alignmentPoint(alignment);
  return `${(x + 1) * 50}% ${(y + 1) * 50}%`;
}

const sides: Record<number, string> = { [-1]: 'flex-start', 0: 'center', 1: 'flex-end' };

/** Writes the styles that align a box's only child into `style` and returns the box's classes. */
export function placeChild(alignment: Alignment, style: CSSProperties): string {
  const [x, y] = alignmentPoint(alignment);
  if (sides[x] && sides[y]) {
    style.alignItems = sides[x];
    style.justifyContent = sides[y];
    return 'tk-align';
  }
  const tracks = (at: number) => `${Math.max(0, 1 + at)}fr minmax(0, auto) ${Math.max(0, 1 - at)}fr`;
  style.gridTemplateRows = tracks(y);
  style.gridTemplateColumns = tracks(x);
  return 'tk-align-between';
}
