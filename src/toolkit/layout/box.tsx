/** `Box` and its simple relatives: size, spacing, alignment and the decoration behind the child. */
import type { CSSProperties } from 'react';
import { type Color, cssColor } from '../core/color';
import { type Decoration, decorate } from './decoration';
import { type Alignment, cssEdges, type Edges, placeChild } from './geometry';
import { type PieceProps, piece } from './piece';

export interface SizeProps extends PieceProps {
  /** `Infinity` fills the available space. */
  width?: number;
  height?: number;
}

export interface BoxProps extends SizeProps, Decoration {
  minWidth?: number;
  maxWidth?: number;
  minHeight?: number;
  maxHeight?: number;
  padding?: Edges;
  margin?: Edges;
  /** Aligns the child at its own size. The box then fills its parent on each axis that has no size. */
  alignment?: Alignment;
  /** Clips the child to the box, rounded corners included. */
  clip?: boolean;
}

export function Box(props: BoxProps) {
  const { margin, globalKey } = props;
  if (margin === undefined) return box(props, globalKey);
  // The margin is part of the box that the parent sizes and a key measures.
  return (
    <Padding padding={margin} globalKey={globalKey}>
      {box(props)}
    </Padding>
  );
}

function box(props: BoxProps, globalKey?: PieceProps['globalKey']) {
  const { padding, alignment, clip, children, minWidth, maxWidth, minHeight, maxHeight } = props;
  const style: CSSProperties = {};
  let className = alignment ? placeChild(alignment, style) : 'tk-one';
  if (padding !== undefined) style.padding = cssEdges(padding);
  decorate(style, props, props.width, props.height);
  if (props.color !== undefined || props.gradient || props.border || props.picture) className += ' tk-hit';
  if (clip) className += ' tk-clip';

  const fills = alignment !== undefined || children === undefined || children === null || children === false;
  const width = clamp(props.width ?? (fills ? Infinity : undefined), minWidth, maxWidth);
  const height = clamp(props.height ?? (fills ? Infinity : undefined), minHeight, maxHeight);
  if ((minWidth ?? maxWidth ?? minHeight ?? maxHeight) === undefined) {
    return piece({ globalKey, children }, className + applySize(width, height, style), style);
  }

  // The parent's limits go on an outer element and the box's own on the inner one, so that the parent's win.
  const outer = { '--min-w': cssMinimum(minWidth, '--fw'), '--min-h': cssMinimum(minHeight, '--fh') } as CSSProperties;
  let outerClass = `tk-cell${applySize(width, height, outer)}`;
  if (minWidth || minHeight) outerClass += ' tk-minimum';
  className += applyMaximum(maxWidth ?? Infinity, maxHeight ?? Infinity, style);
  return piece({ globalKey, children: piece({ children }, className, style) }, outerClass, outer);
}

function clamp(length: number | undefined, min = 0, max = Infinity): number | undefined {
  return length === undefined ? undefined : Math.max(min, Math.min(max, length));
}

function cssMinimum(length: number | undefined, fill: '--fw' | '--fh'): string {
  return length === Infinity ? `var(${fill})` : `${length ?? 0}px`;
}

/** Writes the size into `style` and returns the classes that go with it. */
function applySize(width: number | undefined, height: number | undefined, style: CSSProperties): string {
  let className = '';
  if (width === Infinity) className += ' tk-fill-w';
  else if (width !== undefined) {
    style.width = width;
    className += ' tk-w';
  }
  if (height === Infinity) className += ' tk-fill-h';
  else if (height !== undefined) {
    style.height = height;
    className += ' tk-h';
  }
  return className;
}

/** Writes the finite limits into `style` and returns the classes that let the child fill up to them. */
function applyMaximum(maxWidth: number, maxHeight: number, style: CSSProperties): string {
  if (maxWidth < Infinity) style.maxWidth = maxWidth;
  if (maxHeight < Infinity) style.maxHeight = maxHeight;
  return (maxWidth < Infinity ? ' tk-w' : '') + (maxHeight < Infinity ? ' tk-h' : '');
}

/** Gives its child a tight size; without a child it is a gap. */
export function SizedBox(props: SizeProps) {
  const style: CSSProperties = {};
  return piece(props, `tk-one${applySize(props.width, props.height, style)}`, style);
}

export function Padding(props: PieceProps & { padding: Edges }) {
  return piece(props, 'tk-one', { padding: cssEdges(props.padding) });
}

/** Fills its parent and aligns the child at its own size. */
export function Align(props: PieceProps & { alignment: Alignment }) {
  const style: CSSProperties = {};
  return piece(props, `${placeChild(props.alignment, style)} tk-fill-w tk-fill-h`, style);
}

export function Center(props: PieceProps) {
  return piece(props, 'tk-align tk-fill-w tk-fill-h');
}

export interface OverflowBoxProps extends PieceProps {
  /** The child's limits, replacing the parent's. Unlimited by default. */
  maxWidth?: number;
  maxHeight?: number;
  alignment?: Alignment;
}

/** Fills its parent. The child may be larger, and then paints outside. */
export function OverflowBox(props: OverflowBoxProps) {
  const { globalKey, children, maxWidth = Infinity, maxHeight = Infinity, alignment = 'center' } = props;
  const style: CSSProperties = {};
  const childStyle: CSSProperties = {};
  let childClass = `tk-one tk-overflowing${applyMaximum(maxWidth, maxHeight, childStyle)}`;
  if (maxWidth === Infinity) childClass += ' tk-free-w';
  if (maxHeight === Infinity) childClass += ' tk-free-h';
  if (typeof alignment !== 'string') {
    // Grid tracks cannot share out negative free space, so the child is shifted from the centre.
    const [x, y] = [alignment[0] * 50, alignment[1] * 50];
    Object.assign(childStyle, { position: 'relative', left: `${x}%`, top: `${y}%` });
    childStyle.transform = `translate(${-x}%,${-y}%)`;
  }
  const className = placeChild(typeof alignment === 'string' ? alignment : 'center', style);
  const child = piece({ children }, childClass, childStyle);
  return piece({ globalKey, children: child }, `${className} tk-fill-w tk-fill-h`, style);
}

export interface HairlineProps {
  color: Color;
  /** The inset at both ends. */
  indent?: number;
}

/** A line one device pixel thick: browsers round a thinner border up to that. */
export function Hairline({ color, indent }: HairlineProps) {
  const line = <div className="tk-fill-w" style={{ borderTop: `0.1px solid ${cssColor(color)}` }} />;
  return indent ? <Padding padding={{ horizontal: indent }}>{line}</Padding> : line;
}
