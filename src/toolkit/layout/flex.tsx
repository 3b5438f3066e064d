/** Rows, columns and wraps. */
import { type CSSProperties, isValidElement, type ReactNode } from 'react';
import { type PieceProps, piece } from './piece';

type MainAlign = 'start' | 'center' | 'end' | 'spaceBetween' | 'spaceAround' | 'spaceEvenly';
type CrossAlign = 'start' | 'center' | 'end' | 'stretch' | 'baseline';

const mainAligns: Record<MainAlign, string | undefined> = {
  start: undefined,
  center: 'center',
  end: 'flex-end',
  spaceBetween: 'space-between',
  spaceAround: 'space-around',
  spaceEvenly: 'space-evenly',
};

const crossAligns: Record<CrossAlign, string | undefined> = {
  start: 'flex-start',
  center: undefined,
  end: 'flex-end',
  stretch: undefined,
  baseline: 'baseline',
};

export interface FlexProps extends PieceProps {
  /** Alignment on the main axis; defaults to 'start'. */
  main?: MainAlign;
  /** Alignment on the cross axis; defaults to 'center'. */
  cross?: CrossAlign;
  /** 'max' (the default) fills the main axis; 'min' shrink-wraps the children. */
  mainSize?: 'min' | 'max';
  /** Space between adjacent children. */
  gap?: number;
}

function flexStyle({ main = 'start', cross = 'center', gap }: FlexProps): CSSProperties {
  return { justifyContent: mainAligns[main], alignItems: crossAligns[cross], gap };
}

function fillsMainAxis({ mainSize, children }: FlexProps): boolean {
  return mainSize !== 'min' || hasExpanded(children);
}

function hasExpanded(children: ReactNode): boolean {
  if (Array.isArray(children)) return children.some(hasExpanded);
  return isValidElement(children) && (children.type === Expanded || children.type === Spacer);
}

export function Row(props: FlexProps) {
  const { globalKey, children } = props;
  const stretches = props.cross === 'stretch';
  const row = piece({ children }, stretches ? 'tk-row tk-stretch' : 'tk-row', flexStyle(props));
  // Without the cell, the children's `max-height: 100%` would not resolve in a shrink-wrapped row.
  const className = `tk-cell${fillsMainAxis(props) ? ' tk-fill-w' : ''}${stretches ? ' tk-fill-h' : ''}`;
  return piece({ globalKey, children: row }, className);
}

export function Column(props: FlexProps) {
  const stretch = props.cross === 'stretch' ? ' tk-stretch tk-fill-w' : '';
  return piece(props, `tk-column${fillsMainAxis(props) ? ' tk-fill-h' : ''}${stretch}`, flexStyle(props));
}

export interface ExpandedProps extends PieceProps {
  /** Its weight when the space left by the fixed children is shared out; defaults to 1. */
  flex?: number;
}

/** Takes exactly its share of the row or column. */
export function Expanded(props: ExpandedProps) {
  return piece(props, 'tk-one tk-share', { flex: `${props.flex ?? 1} 1 0%` });
}

/** Takes its child's size, at most its share of the row or column. */
export function Flexible(props: ExpandedProps) {
  return piece(props, 'tk-one tk-share tk-flexible', { flex: `${props.flex ?? 1} 1 0%` });
}

/** Empty space that takes its share of the row or column. */
export function Spacer({ flex }: { flex?: number }) {
  return <Expanded flex={flex} />;
}

export interface WrapProps extends PieceProps {
  /** Space between children in a line; `runSpacing` is the space between lines. */
  spacing?: number;
  runSpacing?: number;
  align?: MainAlign;
  /** Vertical alignment within a line. */
  cross?: 'start' | 'center' | 'end';
}

/** A row that breaks into further lines when it runs out of width. */
export function Wrap(props: WrapProps) {
  const { spacing = 0, runSpacing = 0, align = 'start', cross = 'start' } = props;
  return piece(props, 'tk-wrap', {
    justifyContent: mainAligns[align],
    alignItems: mainAligns[cross],
    gap: `${runSpacing}px ${spacing}px`,
  });
}
