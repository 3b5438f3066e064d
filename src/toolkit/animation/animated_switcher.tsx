/**
 * Shows one child and transitions to the next when its key or type changes. The old child stays mounted, with its last
 * props, until its transition ends.
 */
import { Fragment, isValidElement, type ReactNode } from 'react';
import { State } from '../core/state';
import { view } from '../core/view';
import { Stack, type StackProps } from '../layout/stack';
import { type Animation, AnimationController } from './controller';
import { type Curve, Curves } from './curves';
import { DerivedAnimation } from './derived_animation';
import { FadeTransition } from './transitions';

export interface AnimatedSwitcherProps {
  /** In milliseconds. */
  duration: number;
  curve?: Curve;
  /**
   * Wraps a child in its transition; defaults to a fade. Must return the same element tree for incoming and outgoing
   * children, or they remount.
   */
  transition?(child: ReactNode, animation: Animation<number>, leaves: boolean): ReactNode;
  /** Aligns children of different sizes; defaults to the centre. */
  alignment?: StackProps['alignment'];
  /** 'expand' gives the children the switcher's own size. */
  fit?: StackProps['fit'];
  /** Paints the incoming child below the outgoing ones. */
  newBelow?: boolean;
  children?: ReactNode;
}

interface Entry {
  readonly id: number;
  child: ReactNode;
  readonly controller: AnimationController;
  readonly animation: Animation<number>;
}

const fade = (child: ReactNode, animation: Animation<number>) => (
  <FadeTransition by={animation}>{child}</FadeTransition>
);

class AnimatedSwitcherState extends State<AnimatedSwitcherProps> {
  private entries: Entry[] = [];
  private current: Entry | null = null;
  private ids = 0;

  override initState() {
    this.enter(1);
  }

  override didUpdateWidget() {
    const { children } = this.widget;
    if (this.current && isSame(this.current.child, children)) {
      this.current.child = children;
      return;
    }
    const leaving = this.current;
    if (leaving) leaving.controller.reverse().then(() => this.leave(leaving));
    this.enter(0);
  }

  override dispose() {
    for (const { controller } of this.entries) controller.dispose();
  }

  build() {
    const { transition = fade, alignment = 'center', fit, newBelow } = this.widget;
    const layers = this.entries.map((entry) => (
      <Fragment key={entry.id}>{transition(entry.child, entry.animation, entry !== this.current)}</Fragment>
    ));
    return (
      <Stack alignment={alignment} fit={fit}>
        {newBelow ? layers.reverse() : layers}
      </Stack>
    );
  }

  private enter(value: number): void {
    const { duration, children, curve = Curves.linear } = this.widget;
    this.current = null;
    if (!isValidElement(children)) return;
    const controller = new AnimationController({ duration, value });
    const animation = new DerivedAnimation(controller, curve);
    this.current = { id: ++this.ids, child: children, controller, animation };
    this.entries.push(this.current);
    if (value === 0) void controller.forward();
  }

  private leave(entry: Entry): void {
    entry.controller.dispose();
    this.setState(() => (this.entries = this.entries.filter((other) => other !== entry)));
  }
}

function isSame(a: ReactNode, b: ReactNode): boolean {
  return isValidElement(a) && isValidElement(b) && a.type === b.type && a.key === b.key;
}

export const AnimatedSwitcher = view(AnimatedSwitcherState);
