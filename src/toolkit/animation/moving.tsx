/** An element whose style follows animations. Ticks write the style itself, so its children are not built again. */
import type { CSSProperties, ReactNode } from 'react';
import type { Listenable } from '../core/notifiers';
import { State } from '../core/state';
import { view } from '../core/view';

export interface MovingProps {
  by: Listenable | readonly Listenable[];
  /** Read at every tick and after every build. It must always name the same properties. */
  style: () => CSSProperties;
  className?: string;
  children?: ReactNode;
}

class MovingState extends State<MovingProps> {
  private element: HTMLDivElement | null = null;
  private followed: readonly Listenable[] = [];

  override initState() {
    this.follow();
  }

  override didUpdateWidget() {
    this.follow();
  }

  override afterBuild() {
    this.paint();
  }

  override dispose() {
    for (const one of this.followed) one.removeListener(this.paint);
  }

  build() {
    const { className = 'tk-fill', children } = this.widget;
    return (
      <div className={className} ref={this.take}>
        {children}
      </div>
    );
  }

  private follow(): void {
    const next = [this.widget.by].flat() as Listenable[];
    if (next.length === this.followed.length && next.every((one, i) => one === this.followed[i])) return;
    for (const one of this.followed) one.removeListener(this.paint);
    for (const one of next) one.addListener(this.paint);
    this.followed = next;
  }

  private readonly take = (element: HTMLDivElement | null) => {
    this.element = element;
  };

  private readonly paint = () => {
    if (!this.element) return;
    for (const [name, value] of Object.entries(this.widget.style())) {
      (this.element.style as unknown as Record<string, string>)[name] = String(value);
    }
  };
}

export const Moving = view(MovingState);
