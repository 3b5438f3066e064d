/** Implicit animations: components that animate whenever their props change, but not on mount. */
import type { ReactNode } from 'react';
import { sameContent } from '../core/equality';
import { State } from '../core/state';
import { view } from '../core/view';
import { Box, type BoxProps, Padding } from '../layout/box';
import { Opacity } from '../layout/effects';
import type { Edges } from '../layout/geometry';
import { AnimationController } from './controller';
import { type Curve, Curves } from './curves';
import { type Mix, mixValues } from './tween';

interface ImplicitProps {
  /** In milliseconds. */
  duration: number;
  curve?: Curve;
  /** Called when the animation reaches the new value. */
  onEnd?(): void;
}

export interface TransitionBuilderProps<T> extends ImplicitProps {
  value: T;
  mix?: Mix<T>;
  children(value: T): ReactNode;
}

/**
 * The controller rests at 1, where the widget's own value is shown, so mounting starts no run and
 * `from` is not needed until the first change.
 */
class TransitionBuilderState extends State<TransitionBuilderProps<any>> {
  private from: unknown;
  private readonly controller = this.own(new AnimationController({ value: 1 }));

  override initState() {
    // Each tick rebuilds, so the `children` function runs again with the new value.
    this.controller.addListener(() => this.setState());
  }

  override didUpdateWidget(old: TransitionBuilderProps<any>) {
    const { value, duration } = this.widget;
    // Compares content, not identity: `AnimatedBox` passes a fresh object on every render, which
    // would otherwise restart the animation.
    if (sameContent(old.value, value)) return;
    // Takes the value on screen now, with the old curve and mix, so an interrupted run continues
    // without a jump. This must come before `forward(0)`, which moves the controller. Halfway from
    // 0 to 10 on a linear curve, the next run starts at 5.
    this.from = this.valueBetween(old);
    this.controller.duration = duration;
    // The widget may be gone when the run ends. `onEnd` is read only then, so the latest callback
    // is called.
    this.controller.forward(0).then(() => this.mounted && this.widget.onEnd?.());
  }

  build() {
    return this.widget.children(this.valueBetween(this.widget));
  }

  private valueBetween({ value, curve = Curves.linear, mix = mixValues }: TransitionBuilderProps<any>): unknown {
    // At 1 the target itself is returned, whatever the curve or a custom mix would give there.
    return this.controller.value === 1 ? value : mix(this.from, value, curve(this.controller.value));
  }
}

/** Rebuilds its content with values interpolated between the old and the new one. */
export const TransitionBuilder = view(TransitionBuilderState) as <T>(props: TransitionBuilderProps<T>) => ReactNode;

type WithChildren = ImplicitProps & { children?: ReactNode };

export function AnimatedOpacity({ opacity, children, ...run }: WithChildren & { opacity: number }) {
  return (
    <TransitionBuilder value={opacity} {...run}>
      {(value) => <Opacity opacity={value}>{children}</Opacity>}
    </TransitionBuilder>
  );
}

export function AnimatedPadding({ padding, children, ...run }: WithChildren & { padding: Edges }) {
  return (
    <TransitionBuilder value={padding} {...run}>
      {(value) => <Padding padding={value}>{children}</Padding>}
    </TransitionBuilder>
  );
}

/** A `Box` that animates changes of its size, spacing and decoration. */
export function AnimatedBox(props: WithChildren & BoxProps) {
  // The key and the children are taken out so that they are neither compared nor interpolated. A
  // property in `box` that the previous props lacked has no start value and jumps to its new value
  // at once.
  const { duration, curve, onEnd, children, globalKey, ...box } = props;
  return (
    <TransitionBuilder value={box} duration={duration} curve={curve} onEnd={onEnd}>
      {(value) => (
        <Box globalKey={globalKey} {...value}>
          {children}
        </Box>
      )}
    </TransitionBuilder>
  );
}
