import type { ReactNode } from 'react';
import { smoothCurve } from '@/constants/movements';
import { AnimationController, Moving, State, view } from '@/toolkit';

interface Props {
  expanded: boolean;
  /** The children's height. */
  height: number;
  /** Called on every frame of the opening with the height revealed so far. */
  onExpanding(revealed: number): void;
  children: ReactNode;
}

/** Reveals its children from the top. They are mounted only while some of them shows. */
class CorrectExpansionState extends State<Props> {
  private readonly _controller = this.own(new AnimationController({ duration: 200 }));

  private get _revealed(): number {
    return smoothCurve(this._controller.value) * this.widget.height;
  }

  override initState() {
    if (this.widget.expanded) this._controller.value = 1;
    this._controller.addStatusListener((status) => status === 'dismissed' && this.setState());
    // Deferred until this frame's height is in the DOM, or a scroll would be clamped to the previous one.
    this._controller.addListener(() =>
      queueMicrotask(() => this.mounted && this.widget.expanded && this.widget.onExpanding(this._revealed)),
    );
  }

  override didUpdateWidget(old: Props) {
    if (old.expanded === this.widget.expanded) return;
    void (this.widget.expanded ? this._controller.forward() : this._controller.reverse());
  }

  build() {
    return (
      <Moving by={this._controller} className="" style={this._style}>
        {(this.widget.expanded || !this._controller.isDismissed) && this.widget.children}
      </Moving>
    );
  }

  // Once open, the verdict's animation may reach a little into the header above.
  private readonly _style = () => ({
    height: `${this._revealed}px`,
    clipPath: this._controller.isCompleted ? 'inset(-10px 10px 10px -10px)' : 'inset(0)',
  });
}

export const CorrectExpansion = view(CorrectExpansionState);
