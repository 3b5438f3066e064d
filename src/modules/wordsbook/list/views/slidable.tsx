import type { ReactNode } from 'react';
import {
  AbsorbPointer,
  AnimationController,
  Curves,
  type DragEndDetails,
  GestureDetector,
  GlobalKey,
  Moving,
  Positioned,
  Stack,
  State,
  view,
} from '@/toolkit';

// As fractions of the row's width.
const ACTION_EXTENT = 0.25;
const DISMISS_THRESHOLD = 0.75;
/** In pixels per second. */
const FLING_SPEED = 300;
const SLIDE = { duration: 200, curve: Curves.easeOut };

export interface SlidableProps {
  /** Builds what a swipe to the left reveals. Without it the row doesn't slide. */
  action?(dismiss: () => void): ReactNode;
  /** Called when a swipe begins to reveal the action. */
  onOpen(): void;
  /** Called once the row has slid out. Resolve with false to slide it back. */
  onDismissed(): Promise<boolean>;
  children: ReactNode;
}

/** A row that a swipe opens to show one action, and a full swipe dismisses. A tap on an open row closes it. */
export class SlidableState extends State<SlidableProps> {
  private _phase: 'closed' | 'open' | 'dismissing' = 'closed';
  private _width = 0;
  private readonly _row = new GlobalKey();
  /** How far the row has moved to the left, as a fraction of its width. */
  private readonly _slide = this.own(new AnimationController({ value: 0 }));

  close(): void {
    if (this._phase !== 'open') return;
    void this._slide.animateTo(0, SLIDE).then(() => this.setState(() => (this._phase = 'closed')));
  }

  async dismiss(): Promise<void> {
    if (this._phase === 'dismissing') return;
    this.setState(() => (this._phase = 'dismissing'));
    await this._slide.animateTo(1, SLIDE);
    if (await this.widget.onDismissed()) return;
    this.setState(() => {
      this._phase = 'open';
      this.close();
    });
  }

  build() {
    const { action, children } = this.widget;
    const isClosed = this._phase === 'closed';
    const drags = action &&
      this._phase !== 'dismissing' && {
        onHorizontalDragStart: () => this._startDrag(),
        onHorizontalDragUpdate: ({ delta }: { delta: { x: number } }) => (this._slide.value -= delta.x / this._width),
        onHorizontalDragEnd: (details: DragEndDetails) => this._endDrag(details),
      };
    return (
      <GestureDetector {...drags} excludeFromSemantics onTap={isClosed ? undefined : () => this.close()}>
        <Stack globalKey={this._row} fit="expand" clip>
          {!isClosed && (
            <Positioned left={0} top={0} right={0} bottom={0}>
              <Moving by={this._slide} className="tk-one tk-w tk-h" style={this._placeAction}>
                {action?.(() => void this.dismiss())}
              </Moving>
            </Positioned>
          )}
          <Moving by={this._slide} className="tk-one" style={this._placeRow}>
            <AbsorbPointer absorbing={!isClosed}>{children}</AbsorbPointer>
          </Moving>
        </Stack>
      </GestureDetector>
    );
  }

  private readonly _placeRow = () => ({
    transform: this._slide.value === 0 ? 'none' : `translateX(${-this._slide.value * 100}%)`,
  });

  /** The action follows the row's edge, and stretches once it is fully revealed. */
  private readonly _placeAction = () => ({
    position: 'absolute' as const,
    minWidth: 0,
    height: '100%',
    left: `${(1 - this._slide.value) * 100}%`,
    width: `${Math.max(ACTION_EXTENT, this._slide.value) * 100}%`,
  });

  private _startDrag(): void {
    this._width = this._row.box!.width;
    this._slide.stop();
    this.widget.onOpen();
    this.setState(() => (this._phase = 'open'));
  }

  private _endDrag({ velocity }: DragEndDetails): void {
    const { value } = this._slide;
    const opens = Math.abs(velocity.x) > FLING_SPEED ? velocity.x < 0 : value > ACTION_EXTENT / 2;
    if (!opens) this.close();
    else if (value > DISMISS_THRESHOLD) void this.dismiss();
    else void this._slide.animateTo(ACTION_EXTENT, SLIDE);
  }
}

export const Slidable = view(SlidableState);
