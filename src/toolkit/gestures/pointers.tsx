/** Low-level pointer handling: raw listeners, and views that ignore or absorb pointers. */
import { view } from '../core/view';
import type { HitTestBehavior } from './touch_areas';
import { type TouchPieceProps, TouchPieceState } from './touch_piece';

export interface PointerListenerProps extends TouchPieceProps {
  onPointerDown?(event: PointerEvent): void;
  onPointerMove?(event: PointerEvent): void;
  /** Called on every pointer up, whichever gesture won, scrolling included. */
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

/** Receives raw pointer events without entering the arena. */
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

/** Hides its children from hit testing; views behind them are hit instead. */
class IgnorePointerState extends TouchPieceState<TouchPieceProps & { ignoring?: boolean }> {
  protected override update(): void {
    this.blocks = this.widget.ignoring === false ? undefined : 'ignore';
  }
}

export const IgnorePointer = view(IgnorePointerState);

/** Hides its children and the views behind them from hit testing; an enclosing detector is still hit. */
class AbsorbPointerState extends TouchPieceState<TouchPieceProps & { absorbing?: boolean }> {
  protected override update(): void {
    this.blocks = this.widget.absorbing === false ? undefined : 'absorb';
  }
}

export const AbsorbPointer = view(AbsorbPointerState);
