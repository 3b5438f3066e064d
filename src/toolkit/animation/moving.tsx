/**
 * An element whose style is driven by animations. Ticks write the style directly, without re-rendering the children.
 */
import type { CSSProperties, ReactNode } from 'react';
import { type Followed, Follower } from '../core/notifiers';
import { State } from '../core/state';
import { view } from '../core/view';

export interface MovingProps {
  by: Followed;
  /** Called on every tick and after every build. Must always return the same properties. */
  style: () => CSSProperties;
  className?: string;
  children?: ReactNode;
}

class MovingState extends State<MovingProps> {
  private element: HTMLDivElement | null = null;
  private readonly source = this.own(new Follower(() => this.paint()));

  override afterBuild() {
    this.source.follow(this.widget.by);
    this.paint();
  }

  build() {
    const { className = 'tk-fill', children } = this.widget;
    return (
      <div className={className} ref={this.take}>
        {children}
      </div>
    );
  }

  private readonly take = (element: HTMLDivElement | null) => {
    this.element = element;
  };

  private paint(): void {
    if (this.element) Object.assign(this.element.style, this.widget.style());
  }
}

export const Moving = view(MovingState);
