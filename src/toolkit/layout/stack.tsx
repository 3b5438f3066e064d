/** Overlapping views. */
import type { CSSProperties, ReactNode } from 'react';
import type { BuildContext } from '../core/context';
import { OnScreen } from '../core/on_screen';
import { State } from '../core/state';
import { view } from '../core/view';
import { Visibility } from './effects';
import { type Alignment, alignmentPoint } from './geometry';
import { type PieceProps, piece } from './piece';

const places: Record<number, string> = { [-1]: 'start', 0: 'center', 1: 'end' };

/** CSS hides it after any child that is not positioned; the props cannot tell what a child component renders. */
const FILLER = <div className="tk-stack-filler tk-fill-w tk-fill-h" />;

export interface StackProps extends PieceProps {
  /** Aligns the children that are not positioned; defaults to 'topLeft'. */
  alignment?: Exclude<Alignment, readonly [number, number]>;
  /** 'expand' makes the children that are not positioned as large as the stack. */
  fit?: 'loose' | 'expand';
  /** Clips the children to the stack; by default they may paint outside. */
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
  if (fit === 'expand') className += ' tk-stretch tk-fill-w tk-fill-h';
  if (clip) className += ' tk-clip';
  return (
    <div className={className} style={style} ref={props.globalKey?.takeElement}>
      {children}
      {fit !== 'expand' && FILLER}
    </div>
  );
}

export interface PositionedProps extends PieceProps {
  left?: number;
  top?: number;
  right?: number;
  bottom?: number;
  width?: number;
  height?: number;
}

/** Places its child at offsets from the stack's edges. Offsets may be negative. */
export function Positioned(props: PositionedProps) {
  const { left, top, right, bottom, width, height } = props;
  const wide = width !== undefined || (left !== undefined && right !== undefined);
  const high = height !== undefined || (top !== undefined && bottom !== undefined);
  const className = `tk-one tk-positioned ${wide ? 'tk-w' : 'tk-free-w'} ${high ? 'tk-h' : 'tk-free-h'}`;
  return piece(props, className, { left, top, right, bottom, width: wide ? width : 'max-content', height });
}

/** Covers the whole stack. */
export function PositionedFill(props: PieceProps) {
  return <Positioned left={0} top={0} right={0} bottom={0} {...props} />;
}

export interface IndexedStackProps {
  index: number;
  children: readonly ReactNode[];
}

/** Shows one child at a time. Each is mounted when first shown, then keeps its state and scroll offsets. */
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
            // biome-ignore lint/suspicious/noArrayIndexKey: the index is the identity of a child.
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
