/** Views over each other. */
import { type CSSProperties, isValidElement, type ReactNode } from 'react';
import type { BuildContext } from '../core/context';
import { OnScreen } from '../core/on_screen';
import { State } from '../core/state';
import { view } from '../core/view';
import { Visibility } from './effects';
import { type Alignment, alignmentPoint } from './geometry';
import { type PieceProps, piece } from './piece';

const places: Record<number, string> = { [-1]: 'start', 0: 'center', 1: 'end' };

export interface StackProps extends PieceProps {
  /** Where children stand that are not positioned, by default top left. */
  alignment?: Exclude<Alignment, readonly [number, number]>;
  /** 'expand' makes the children that are not positioned as large as the stack. */
  fit?: 'loose' | 'expand';
  /** Cuts off what lies outside; by default children may paint there. */
  clip?: boolean;
}

/** As large as its largest child that is not positioned; without such a child it fills its parent. */
export function Stack(props: StackProps) {
  const { alignment = 'topLeft', fit, clip, children } = props;
  let className = 'tk-stack';
  let style: CSSProperties | undefined;
  if (alignment !== 'topLeft') {
    const [x, y] = alignmentPoint(alignment);
    style = { justifyItems: places[x], alignItems: places[y] };
  }
  if (fit === 'expand') className += ' tk-stretch';
  if (fit === 'expand' || onlyPositioned(children)) className += ' tk-fill-w tk-fill-h';
  if (clip) className += ' tk-clip';
  return piece(props, className, style);
}

function onlyPositioned(children: ReactNode): boolean {
  if (Array.isArray(children)) return children.every(onlyPositioned);
  if (isValidElement(children)) return (children.type as { positioned?: boolean }).positioned === true;
  return children === null || children === undefined || typeof children === 'boolean';
}

export interface PositionedProps extends PieceProps {
  left?: number;
  top?: number;
  right?: number;
  bottom?: number;
  width?: number;
  height?: number;
}

/** At distances from the edges of the stack, which may be negative. */
export function Positioned(props: PositionedProps) {
  const { left, top, right, bottom, width, height } = props;
  const wide = width !== undefined || (left !== undefined && right !== undefined);
  const high = height !== undefined || (top !== undefined && bottom !== undefined);
  const className = `tk-one tk-positioned ${wide ? 'tk-w' : 'tk-free-w'} ${high ? 'tk-h' : 'tk-free-h'}`;
  return piece(props, className, { left, top, right, bottom, width: wide ? width : 'max-content', height });
}
/** A component that always gives a `Positioned` may carry the same mark. */
Positioned.positioned = true;

/** Covers the whole stack. */
export function PositionedFill(props: PieceProps) {
  return <Positioned left={0} top={0} right={0} bottom={0} {...props} />;
}
PositionedFill.positioned = true;

export interface IndexedStackProps {
  index: number;
  children: readonly ReactNode[];
}

/** Shows one child at a time. Each is built when first shown and then kept with its state and scroll offsets. */
class IndexedStackState extends State<IndexedStackProps> {
  private readonly seen = new Set<number>();

  build(context: BuildContext) {
    const { index, children } = this.widget;
    const onScreen = OnScreen.of(context) !== false;
    this.seen.add(index);
    return (
      <div className="tk-stack tk-stretch tk-fill-w tk-fill-h">
        {children.map((child, i) => {
          if (!this.seen.has(i)) return null;
          return (
            // biome-ignore lint/suspicious/noArrayIndexKey: a child is known by its place.
            <Visibility key={i} visible={i === index}>
              <OnScreen.Provider value={onScreen && i === index}>{child}</OnScreen.Provider>
            </Visibility>
          );
        })}
      </div>
    );
  }
}

export const IndexedStack = view(IndexedStackState);
