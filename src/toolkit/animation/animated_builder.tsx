/** Builds its content again whenever an animation or notifier moves. For a mere change of style `Moving` costs less. */
import type { ReactNode } from 'react';
import type { Listenable } from '../core/notifiers';
import { State } from '../core/state';
import { view } from '../core/view';

export interface AnimatedBuilderProps {
  by: Listenable | readonly Listenable[];
  children(): ReactNode;
}

class AnimatedBuilderState extends State<AnimatedBuilderProps> {
  private readonly rebuild = () => this.setState();

  override initState() {
    this.listen(this.widget.by);
  }

  override didUpdateWidget(old: AnimatedBuilderProps) {
    if (old.by === this.widget.by) return;
    this.unlisten(old.by);
    this.listen(this.widget.by);
  }

  override dispose() {
    this.unlisten(this.widget.by);
  }

  build() {
    return this.widget.children();
  }

  private listen(by: AnimatedBuilderProps['by']): void {
    for (const one of [by].flat() as Listenable[]) one.addListener(this.rebuild);
  }

  private unlisten(by: AnimatedBuilderProps['by']): void {
    for (const one of [by].flat() as Listenable[]) one.removeListener(this.rebuild);
  }
}

export const AnimatedBuilder = view(AnimatedBuilderState);
