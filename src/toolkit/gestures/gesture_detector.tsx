/** Recognizes taps, long presses and drags on its children. Without callbacks it stays out of the arena. */
import type { ReactNode } from 'react';
import { view } from '../core/view';
import { type Contender, forgetArea } from './arena';
import {
  type DragAxis,
  type DragCallbacks,
  type DragEndDetails,
  DragRecognizer,
  type DragStartBehavior,
  type DragUpdateDetails,
  LongPressRecognizer,
  type TapCallbacks,
  TapRecognizer,
  type TouchDetails,
} from './recognizers';
import type { HitTestBehavior } from './touch_areas';
import { TouchPieceState } from './touch_piece';

export interface GestureDetectorProps extends TapCallbacks {
  onHorizontalDragDown?(details: TouchDetails): void;
  onHorizontalDragStart?(details: TouchDetails): void;
  onHorizontalDragUpdate?(details: DragUpdateDetails): void;
  onHorizontalDragEnd?(details: DragEndDetails): void;
  onHorizontalDragCancel?(): void;
  onVerticalDragDown?(details: TouchDetails): void;
  onVerticalDragStart?(details: TouchDetails): void;
  onVerticalDragUpdate?(details: DragUpdateDetails): void;
  onVerticalDragEnd?(details: DragEndDetails): void;
  onVerticalDragCancel?(): void;
  onPanDown?(details: TouchDetails): void;
  onPanStart?(details: TouchDetails): void;
  onPanUpdate?(details: DragUpdateDetails): void;
  onPanEnd?(details: DragEndDetails): void;
  onPanCancel?(): void;
  dragStartBehavior?: DragStartBehavior;
  /** Defaults to the children's painted parts, or to the whole box without children. */
  behavior?: HitTestBehavior;
  /** The accessible name, for a button without text. */
  semanticsLabel?: string;
  /** Tap detectors are announced as buttons. Set this on one that isn't, such as a background that swallows taps. */
  excludeFromSemantics?: boolean;
  children?: ReactNode;
}

/** The callbacks of each drag axis. Down and cancel callbacks alone don't enable a drag. */
const drags: Record<DragAxis, (props: GestureDetectorProps) => DragCallbacks | null> = {
  x: (p) =>
    dragOf(
      p.onHorizontalDragDown,
      p.onHorizontalDragStart,
      p.onHorizontalDragUpdate,
      p.onHorizontalDragEnd,
      p.onHorizontalDragCancel,
    ),
  y: (p) =>
    dragOf(
      p.onVerticalDragDown,
      p.onVerticalDragStart,
      p.onVerticalDragUpdate,
      p.onVerticalDragEnd,
      p.onVerticalDragCancel,
    ),
  xy: (p) => dragOf(p.onPanDown, p.onPanStart, p.onPanUpdate, p.onPanEnd, p.onPanCancel),
};

function dragOf(
  onDown: DragCallbacks['onDown'],
  onStart: DragCallbacks['onStart'],
  onUpdate: DragCallbacks['onUpdate'],
  onEnd: DragCallbacks['onEnd'],
  onCancel: DragCallbacks['onCancel'],
): DragCallbacks | null {
  return onStart || onUpdate || onEnd ? { onDown, onStart, onUpdate, onEnd, onCancel } : null;
}

const asksForTaps = (p: GestureDetectorProps) => Boolean(p.onTapDown || p.onTapUp || p.onTap || p.onTapCancel);

const AXES: readonly DragAxis[] = ['x', 'y', 'xy'];

class GestureDetectorState extends TouchPieceState<GestureDetectorProps> {
  private current: Contender[] = [];
  private gone = false;

  override dispose() {
    this.gone = true;
    super.dispose();
  }

  /** Ignores a second pointer while a gesture is in progress. */
  enter(): Contender[] {
    if (this.current.some((one) => one.contest)) return [];
    const { onLongPress, dragStartBehavior } = this.widget;
    const callbacks = () => (this.gone ? {} : this.widget);
    this.current = [];
    if (asksForTaps(this.widget)) this.current.push(new TapRecognizer(this, callbacks));
    if (onLongPress) this.current.push(new LongPressRecognizer(this, callbacks));
    for (const axis of AXES) {
      if (!drags[axis](this.widget)) continue;
      this.current.push(new DragRecognizer(this, axis, () => drags[axis](callbacks()) ?? {}, dragStartBehavior));
    }
    return this.current;
  }

  protected override update(): void {
    const { onLongPress, behavior, children, excludeFromSemantics, semanticsLabel = '' } = this.widget;
    this.behavior = behavior ?? (children === undefined ? 'translucent' : 'deferToChild');
    const axes = AXES.filter((axis) => drags[axis](this.widget)).join('');
    this.drags = axes === '' ? undefined : axes === 'x' || axes === 'y' ? axes : 'xy';
    this.button = asksForTaps(this.widget) && !excludeFromSemantics ? semanticsLabel : undefined;
    // A detector disabled mid-gesture must not fire if it is re-enabled before pointer up.
    if (!asksForTaps(this.widget) && !onLongPress && !axes) forgetArea(this);
  }
}

export const GestureDetector = view(GestureDetectorState);
