/*
 * Turns the tap down, up and cancel events of a gesture detector into a flag, and passes that flag
 * to the `children` function on each build.
 */
import type { ReactNode } from 'react';
import { State } from '../core/state';
import { view } from '../core/view';
import { GestureDetector } from '../gestures/gesture_detector';

interface PressableProps {
  onTap?(): void;
  children(pressed: boolean): ReactNode;
}

/** A tap target that renders its content with the pressed state. Without `onTap` it claims no touches. */
class PressableState extends State<PressableProps> {
  private pressed = false;

  build() {
    const { onTap, children } = this.widget;
    // Returns a handler: `press(true)` changes nothing until the detector calls the result.
    const press = (pressed: boolean) => () => this.setState(() => (this.pressed = pressed));
    const taps = onTap && { onTap, onTapDown: press(true), onTapUp: press(false), onTapCancel: press(false) };
    // If `onTap` goes away during a press, the up and cancel handlers go with it and nothing else
    // would clear the flag. It must happen before `children` is called below.
    if (!onTap) this.pressed = false;
    return (
      <GestureDetector behavior={onTap && 'opaque'} {...taps}>
        {children(this.pressed)}
      </GestureDetector>
    );
  }
}

export const Pressable = view(PressableState);
