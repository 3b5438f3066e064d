/** Handles taps and passes the pressed state to its `builder`. */
import type { ReactNode } from 'react';
import { type BuildContext, State, view } from '@/toolkit';
import { VTGestureDetector } from './vt_gesture_detector';

export type PressedBuilder = (context: BuildContext, pressed: boolean, enabled: boolean) => ReactNode;

export interface VTPressedWidgetProps {
  builder: PressedBuilder;
  enable?: boolean;
  onTap?: () => void;
}

class VTPressedWidgetState extends State<VTPressedWidgetProps> {
  private _pressed = false;

  /** Reset when disabled mid-press, or it would still look pressed when re-enabled. */
  override didUpdateWidget() {
    if (this.widget.enable === false) this._pressed = false;
  }

  build(context: BuildContext) {
    const { builder, enable = true, onTap } = this.widget;
    // Without callbacks the detector claims no gesture. Keeping it mounted preserves the content's state.
    const callbacks = enable && {
      onTapDown: () => this._press(true),
      onTapUp: () => this._press(false),
      onTapCancel: () => this._press(false),
      onTap,
    };
    return (
      <VTGestureDetector behavior={enable ? 'translucent' : undefined} {...callbacks}>
        {builder(context, this._pressed, enable)}
      </VTGestureDetector>
    );
  }

  private _press(pressed: boolean): void {
    this.setState(() => (this._pressed = pressed));
  }
}

export const VTPressedWidget = view(VTPressedWidgetState);
