/** The container and its simple relatives: sizes, distances and what is painted behind the child. */
import type { CSSProperties } from 'react';
import { type Color, cssColor } from '../core/color';
import { type Decoration, decorate } from './decoration';
import { type Alignment, cssEdges, type Edges, placeChild } from './geometry';
import { type PieceProps, piece } from './piece';

export interface SizeProps extends PieceProps {
  /** `Infinity` takes all there is. */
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
  /** Lets the child have its own size and puts it there; the box then fills its parent where it has no size. */
  alignment?: Alignment;
  /** Cuts the child off at the box's edge, round corners included. */
  clip?: boolean;
}

export function Box(props: BoxProps) {
  const { padding, margin, alignment, clip, children } = props;
  const style: CSSProperties = {};
  const fills = alignment !== undefined || children === undefined || children === null || children === false;
  let className = alignment ? 'tk-align' : 'tk-one';
  className += size(props, style, fills) + limits(props, style);
  if (padding !== undefined) style.padding = cssEdges(padding);
  if (alignment) placeChild(alignment, style);
  decorate(style, props, props.width, props.height);
  if (props.color !== undefined || props.gradient || props.border || props.picture) className += ' tk-hit';
  if (clip) className += ' tk-clip';
  if (margin === undefined) return piece(props, className, style);
  // The margin belongs to the box that the parent sizes and a key measures.
  return (
    <Padding padding={margin} globalKey={props.globalKey}>
      {piece({ children }, className, style)}
    </Padding>
  );
}

/** Sets the size and gives the classes that tell the child of it. */
function size({ width, height }: SizeProps, style: CSSProperties, fills: boolean): string {
  let className = '';
  if (width === Number.POSITIVE_INFINITY || (width === undefined && fills)) className += ' tk-fill-w';
  else if (width !== undefined) {
    style.width = width;
    className += ' tk-w';
  }
  if (height === Number.POSITIVE_INFINITY || (height === undefined && fills)) className += ' tk-fill-h';
  else if (height !== undefined) {
    style.height = height;
    className += ' tk-h';
  }
  return className;
}

function limits({ minWidth, maxWidth, minHeight, maxHeight }: BoxProps, style: CSSProperties): string {
  if (minWidth !== undefined) style.minWidth = minWidth;
  if (maxWidth !== undefined) style.maxWidth = maxWidth;
  if (minHeight !== undefined) style.minHeight = minHeight;
  if (maxHeight !== undefined) style.maxHeight = maxHeight;
  return maxWidth === undefined ? '' : ' tk-limited-w';
}

/** A size for its child, or a gap between views. */
export function SizedBox(props: SizeProps) {
  const style: CSSProperties = {};
  return piece(props, `tk-one${size(props, style, false)}`, style);
}

export function Padding(props: PieceProps & { padding: Edges }) {
  return piece(props, 'tk-one', { padding: cssEdges(props.padding) });
}

/** Fills its parent and puts the child, in its own size, there. */
export function Align(props: PieceProps & { alignment: Alignment }) {
  const style: CSSProperties = {};
  placeChild(props.alignment, style);
  return piece(props, 'tk-align tk-fill-w tk-fill-h', style);
}

export function Center(props: PieceProps) {
  return piece(props, 'tk-align tk-fill-w tk-fill-h');
}

/** As wide as it may be, and as high as the ratio (width by height) wants; a tight size wins. */
export function AspectRatio(props: PieceProps & { ratio: number }) {
  return piece(props, 'tk-one tk-fill-w', { aspectRatio: props.ratio });
}

export interface OverflowBoxProps extends PieceProps {
  /** What the child may take in place of this box's own size; by default anything. */
  maxWidth?: number;
  maxHeight?: number;
  alignment?: Alignment;
}

/** Fills its parent; its child may be larger and then paints outside. */
export function OverflowBox(props: OverflowBoxProps) {
  const { globalKey, children, maxWidth, maxHeight, alignment = 'center' } = props;
  const style: CSSProperties = {};
  placeChild(alignment, style);
  const child = piece({ children }, 'tk-one tk-overflowing tk-free-w tk-free-h', { maxWidth, maxHeight });
  return piece({ globalKey, children: child }, 'tk-align tk-fill-w tk-fill-h', style);
}

export interface HairlineProps {
  color: Color;
  vertical?: boolean;
  /** Left free at both ends, or at each. */
  indent?: number;
  endIndent?: number;
}

/** A line of one pixel of the screen: a browser draws any thinner border so. */
export function Hairline({ color, vertical, indent = 0, endIndent = indent }: HairlineProps) {
  const line = (
    <div
      className={vertical ? 'tk-fill-h' : 'tk-fill-w'}
      style={{ [vertical ? 'borderLeft' : 'borderTop']: `0.1px solid ${cssColor(color)}` }}
    />
  );
  if (!indent && !endIndent) return line;
  const padding = vertical ? { top: indent, bottom: endIndent } : { left: indent, right: endIndent };
  return <Padding padding={padding}>{line}</Padding>;
}
