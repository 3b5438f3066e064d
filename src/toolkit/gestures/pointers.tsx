/** Pieces below the level of gestures: raw touches, and views that touches pass by. */
import { view } from '../core/view';
import type { HitTestBehavior } from './touch_areas';
import { type TouchPieceProps, TouchPieceState } from './touch_piece';

export interface PointerListenerProps extends TouchPieceProps {
  onPointerDown?(event: PointerEvent): void;
  onPointerMove?(event: PointerEvent): void;
  /** Every lift of a finger, whatever became of the touch, scrolling included. */
  onPointerUp?(event: PointerEvent): void;
  onPointerCancel?(event: PointerEvent): void;
  behavior?: HitTestBehavior;
}

const HANDLERS = {
  pointerdown: 'onPointerDown',
  pointermove: 'onPointerMove',
  pointerup: 'onPointerUp',
  pointercancel: 'onPointerCancel',
} as const;

/** Hears of touches without competing for them. */
class PointerListenerState extends TouchPieceState<PointerListenerProps> {
  readonly listen = (event: PointerEvent) => {
    const name = HANDLERS[event.type as keyof typeof HANDLERS];
    if (this.mounted) this.widget[name]?.(event);
  };

  protected override update(): void {
    this.behavior = this.widget.behavior ?? 'deferToChild';
  }
}

export const PointerListener = view(PointerListenerState);

/** Its children feel no touch; what lies behind them does. */
class IgnorePointerState extends TouchPieceState<TouchPieceProps & { ignoring?: boolean }> {
  protected override update(): void {
    this.blocks = this.widget.ignoring === false ? undefined : 'ignore';
  }
}

export const IgnorePointer = view(IgnorePointerState);

/** Its children feel no touch, nor does what lies behind them; a detector around it does. */
class AbsorbPointerState extends TouchPieceState<TouchPieceProps & { absorbing?: boolean }> {
  protected override update(): void {
    this.blocks = this.widget.absorbing === false ? undefined : 'absorb';
  }
}

export const AbsorbPointer = view(AbsorbPointerState);
