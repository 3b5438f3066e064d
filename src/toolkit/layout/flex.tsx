/** Views beside and below each other. */
import type { CSSProperties } from 'react';
import { type PieceProps, piece } from './piece';

export type MainAlign = 'start' | 'center' | 'end' | 'spaceBetween' | 'spaceAround' | 'spaceEvenly';
export type CrossAlign = 'start' | 'center' | 'end' | 'stretch' | 'baseline';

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
  /** Along the axis, by default at the start. */
  main?: MainAlign;
  /** Across the axis, by default in the middle. */
  cross?: CrossAlign;
  /** By default all there is along the axis; 'min' is no more than the children need. */
  mainSize?: 'min' | 'max';
  /** Between neighbours. */
  gap?: number;
}

function flex(props: FlexProps, className: string, fills: string) {
  const { main = 'start', cross = 'center', mainSize, gap } = props;
  const style: CSSProperties = { justifyContent: mainAligns[main], alignItems: crossAligns[cross], gap };
  if (mainSize !== 'min') className += fills;
  if (cross === 'stretch') className += ' tk-stretch';
  return piece(props, className, style);
}

export function Row(props: FlexProps) {
  return flex(props, 'tk-row', ' tk-fill-w');
}

export function Column(props: FlexProps) {
  return flex(props, 'tk-column', ' tk-fill-h');
}

export interface ExpandedProps extends PieceProps {
  /** Its share of what the fixed children of the row or column leave, by default 1. */
  flex?: number;
}

/** Takes exactly its share of the row or column. */
export function Expanded(props: ExpandedProps) {
  return piece(props, 'tk-one tk-expanded', { flex: `${props.flex ?? 1} 1 0%` });
}

/** Takes what it needs, at most what is left in the row or column. */
export function Flexible(props: ExpandedProps) {
  return piece(props, 'tk-one tk-expanded', { flex: `0 ${props.flex ?? 1} auto` });
}

/** Nothing, as wide or high as its share. */
export function Spacer({ flex }: { flex?: number }) {
  return <Expanded flex={flex} />;
}

export interface WrapProps extends PieceProps {
  /** Between neighbours in a line, and between lines. */
  spacing?: number;
  runSpacing?: number;
  align?: MainAlign;
  /** Within a line. */
  cross?: 'start' | 'center' | 'end';
}

/** Beside each other, on new lines where there is no more room. */
export function Wrap(props: WrapProps) {
  const { spacing = 0, runSpacing = 0, align = 'start', cross = 'start' } = props;
  return piece(props, 'tk-wrap', {
    justifyContent: mainAligns[align],
    alignItems: cross === 'start' ? undefined : crossAligns[cross],
    gap: `${runSpacing}px ${spacing}px`,
  });
}
