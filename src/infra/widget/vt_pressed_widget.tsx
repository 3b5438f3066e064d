/** Lets its content look pressed while a finger is on it, and takes the tap. */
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

  /** Disabled under the finger, it must not look pressed for ever once it is enabled again. */
  override didUpdateWidget() {
    if (this.widget.enable === false) this._pressed = false;
  }

  build(context: BuildContext) {
    const { builder, enable = true, onTap } = this.widget;
    // Without callbacks the detector claims nothing, and the content keeps its place in the tree.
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
    this.setState(() => {
      this._pressed = pressed;
    });
  }
}

export const VTPressedWidget = view(VTPressedWidgetState);
