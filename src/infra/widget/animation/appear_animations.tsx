/** Enter and exit animations driven by `isAppear`, for the teacher's bubble and avatar and the top notice. */
import type { ReactNode } from 'react';
import { swiftCurve } from '@/constants/movements';
import {
  AnimationController,
  type DragUpdateDetails,
  GestureDetector,
  interval,
  Moving,
  Positioned,
  SpringSimulation,
  Stack,
  State,
  view,
} from '@/toolkit';

/** In milliseconds. The bubble and its avatar animate in sequence, so each needs the other's duration. */
const bubbleDisappearTime = 180;
const avatarAppearTime = 180;

const BUBBLE_SPRING = { mass: 1, stiffness: 384.58, damping: 26.19 };
const NOTICE_SPRING = { mass: 1, stiffness: 384.58, damping: 23.35 };

interface AppearProps {
  isAppear: boolean;
  children?: ReactNode;
}

/**
 * Calls `forward` on mount and when `isAppear` changes, for hiding as well as showing. Subclasses
 * that prepare controllers or listeners in `initState` do so before `super.initState()`, because
 * that call already starts an animation.
 */
abstract class AppearState<P extends AppearProps> extends State<P> {
  override initState() {
    this.forward();
  }

  override didUpdateWidget(old: P) {
    if (old.isAppear !== this.widget.isAppear) this.forward();
  }

  protected abstract forward(): void;
}

/** Scales in from the centre of its right edge, after the avatar has appeared. */
class BubbleAnimationState extends AppearState<AppearProps> {
  private readonly _appear = this.own(new AnimationController({ upperBound: 3 }));
  private readonly _disappear = this.own(new AnimationController({ duration: bubbleDisappearTime }));
  private _cancelSpring?: () => void;

  build() {
    return (
      <Moving by={[this._appear, this._disappear]} className="tk-one" style={this._style}>
        {this.widget.children}
      </Moving>
    );
  }

  protected forward(): void {
    // Drops a spring still waiting from an earlier call. Otherwise showing, hiding and showing
    // again within 180 ms would start one too early.
    this._cancelSpring?.();
    if (!this.widget.isAppear) {
      void this._disappear.forward(0);
      return;
    }
    // Keeps the bubble at scale 0 while it waits, since `_style` reads this controller as soon as
    // `isAppear` is true.
    this._appear.value = 0;
    const spring = new SpringSimulation(BUBBLE_SPRING, 0, 1, 0);
    this._cancelSpring = this.after(avatarAppearTime, () => void this._appear.animateWith(spring));
  }

  private readonly _style = () => {
    // Only the controller for the current direction counts; the leftover value of the other has no
    // effect.
    const scale = this.widget.isAppear ? this._appear.value : 1 - swiftCurve(this._disappear.value);
    return { transform: `scale(${scale})`, transformOrigin: '100% 50%' };
  };
}

export const BubbleAnimation = view(BubbleAnimationState);

export interface AvatarAnimationProps extends AppearProps {
  onDisAppearCompleted?(): void;
}

/** Fades in immediately, and fades out after its bubble has disappeared. */
class AvatarAnimationState extends AppearState<AvatarAnimationProps> {
  private readonly _appear = this.own(new AnimationController({ duration: avatarAppearTime }));
  private readonly _disappear = this.own(new AnimationController({ duration: bubbleDisappearTime + 180 }));
  /**
   * The interval starts at 180 of 360 ms, so the avatar stays opaque up to progress 0.5, while the
   * bubble shrinks, and fades in the second half. `_disappear` must be declared above, as this
   * initialiser reads its duration.
   */
  private readonly _fadeOut = interval(bubbleDisappearTime / this._disappear.duration, 1);

  override initState() {
    this._disappear.addStatusListener((status) => {
      if (status === 'completed') this.widget.onDisAppearCompleted?.();
    });
    super.initState();
  }

  build() {
    return (
      <Moving by={[this._appear, this._disappear]} className="tk-one" style={this._style}>
        {this.widget.children}
      </Moving>
    );
  }

  protected forward(): void {
    void (this.widget.isAppear ? this._appear : this._disappear).forward();
  }

  private readonly _style = () => ({
    opacity: this.widget.isAppear ? this._appear.value : 1 - this._fadeOut(this._disappear.value),
  });
}

export const AvatarAnimation = view(AvatarAnimationState);

export interface NotificationAnimationProps extends AppearProps {
  /** The card's resting offset from the top of the view. */
  top: number;
  cardH?: number;
}

/** Drops in from above the screen; dragging it upwards dismisses it. */
class NotificationAnimationState extends AppearState<NotificationAnimationProps> {
  private _position!: AnimationController;
  private readonly _disappear = this.own(new AnimationController({ duration: 200 }));
  private _hidden = 0;
  private _resting = 0;
  /** While entering, the card may overshoot its resting position. */
  private _entering = true;

  override initState() {
    // Read once: the bounds and both offsets keep the props of the mount. With a top of 56 and a
    // height of 68, the range is -68 to 112, which leaves the spring room to overshoot 56.
    const { top, cardH = 68 } = this.widget;
    this._hidden = -cardH;
    this._resting = top;
    this._position = this.own(new AnimationController({ duration: 570, lowerBound: -cardH, upperBound: 2 * top }));
    this._position.addStatusListener((status) => {
      // From here on `_top` caps the card at its resting offset.
      if (status === 'completed') this._entering = false;
    });
    super.initState();
  }

  build() {
    return (
      <Stack clip>
        <Positioned top={0}>
          <Moving by={[this._position, this._disappear]} className="tk-one" style={this._style}>
            <GestureDetector
              onVerticalDragStart={this._startDrag}
              onVerticalDragUpdate={this._drag}
              onVerticalDragEnd={this._endDrag}
            >
              {this.widget.children}
            </GestureDetector>
          </Moving>
        </Positioned>
      </Stack>
    );
  }

  protected forward(): void {
    if (this.widget.isAppear) {
      this._entering = true;
      void this._position.animateWith(new SpringSimulation(NOTICE_SPRING, this._hidden, this._resting, 0));
      return;
    }
    // A card already dragged off the screen starts its exit at the end. From 0, `_top` would first
    // put it back at rest and then slide it out.
    const draggedAway = this._position.isDismissed && !this._entering;
    void this._disappear.forward(draggedAway ? 1 : 0);
  }

  private get _top(): number {
    const { isAppear, top } = this.widget;
    if (!isAppear) return this._resting + (this._hidden - this._resting) * swiftCurve(this._disappear.value);
    return this._entering ? this._position.value : Math.min(top, this._position.value);
  }

  private readonly _style = () => ({ transform: `translateY(${this._top}px)` });

  private get _isMoving(): boolean {
    return this._position.isAnimating || this._disappear.isAnimating;
  }

  private readonly _startDrag = () => {
    // After a short drag the controller rests at its upper bound, 112 for a top of 56, though the
    // card shows at 56. Without this reset, dragging up by 20 would give 92 and the card would not
    // move.
    if (this._position.value <= this.widget.top) return;
    this._position.value = this.widget.top;
    this._entering = false;
  };

  private readonly _drag = ({ delta }: DragUpdateDetails) => {
    // A drag changes nothing while either controller is running, so it does not compete with the
    // animation.
    if (!this._isMoving) this._position.value += delta.y;
  };

  private readonly _endDrag = () => {
    const { top } = this.widget;
    if (this._isMoving || this._position.value === top) return;
    // For a top of 56 the limit is 28: a card released at 36 goes back and one at 16 leaves.
    // `forward` runs on to the upper bound, while `_top` holds the card at 56.
    void (this._position.value >= top / 2 ? this._position.forward() : this._position.reverse());
  };
}

export const NotificationAnimation = view(NotificationAnimationState);
