/** Mixin for views with a pressed look. `pressed` tracks the touch area returned by `pressWidget`. */
import type { ReactNode } from 'react';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import type { StateClass } from './state_class';

interface PressArea {
  child?: ReactNode;
  onTap?: () => void;
  semanticsLabel?: string;
}

/**
 * `pressed` and `pressWidget` are meant for a subclass, which reads the flag in its own `build` to
 * draw the pressed look.
 */
export function VTPressWidget<B extends StateClass>(Base: B) {
  abstract class PressState extends Base {
    pressed = false;

    /**
     * Touch areas built by one view share the single flag, so pressing one of them makes the view
     * look pressed as a whole.
     */
    pressWidget({ child, onTap, semanticsLabel }: PressArea): ReactNode {
      return (
        <VTGestureDetector
          behavior="translucent"
          onTapDown={() => this._setPressed(true)}
          onTapUp={() => this._setPressed(false)}
          onTapCancel={() => this._setPressed(false)}
          onTap={onTap}
          semanticsLabel={semanticsLabel}
        >
          {child}
        </VTGestureDetector>
      );
    }

    private _setPressed(pressed: boolean): void {
      // Set inside `setState`, so that the change also rebuilds the view.
      this.setState(() => (this.pressed = pressed));
    }
  }
  return PressState;
}
