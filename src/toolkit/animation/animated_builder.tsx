/** Rebuilds its content whenever an animation or notifier changes. `Moving` is cheaper when only a style changes. */
import type { ReactNode } from 'react';
import { type Followed, Follower } from '../core/notifiers';
import { State } from '../core/state';
import { view } from '../core/view';

export interface AnimatedBuilderProps {
  by: Followed;
  children(): ReactNode;
}

class AnimatedBuilderState extends State<AnimatedBuilderProps> {
  private readonly source = this.own(new Follower(() => this.setState()));

  override initState() {
    this.source.follow(this.widget.by);
  }

  override didUpdateWidget() {
    this.source.follow(this.widget.by);
  }

  build() {
    return this.widget.children();
  }
}

export const AnimatedBuilder = view(AnimatedBuilderState);
