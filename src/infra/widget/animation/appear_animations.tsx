/** Views that come and go with `isAppear`: a teacher's bubble and avatar, and a notice from the top of the screen. */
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

/** Of the bubble and its avatar, which follow each other. */
export const bubbleDisappearTime = 180;
export const avatarAppearTime = 180;

const BUBBLE_SPRING = { mass: 1, stiffness: 384.58, damping: 26.19 };
const NOTICE_SPRING = { mass: 1, stiffness: 384.58, damping: 23.35 };

interface AppearProps {
  isAppear: boolean;
  children?: ReactNode;
}

abstract class AppearState<P extends AppearProps> extends State<P> {
  override initState() {
    this.forward();
  }

  override didUpdateWidget(old: P) {
    if (old.isAppear !== this.widget.isAppear) this.forward();
  }

  protected abstract forward(): void;
}

/** Springs out of the middle of its right edge, once its avatar is there. */
class BubbleAnimationState extends AppearState<AppearProps> {
  private readonly appear = this.own(new AnimationController({ upperBound: 3 }));
  private readonly disappear = this.own(new AnimationController({ duration: bubbleDisappearTime }));
  private start?: ReturnType<typeof setTimeout>;

  build() {
    return (
      <Moving by={[this.appear, this.disappear]} className="tk-one" style={this.style}>
        {this.widget.children}
      </Moving>
    );
  }

  protected forward(): void {
    clearTimeout(this.start);
    if (!this.widget.isAppear) {
      void this.disappear.forward(0);
      return;
    }
    this.appear.value = 0;
    const spring = new SpringSimulation(BUBBLE_SPRING, 0, 1, 0);
    this.start = this.own(setTimeout(() => void this.appear.animateWith(spring), avatarAppearTime));
  }

  private readonly style = () => {
    const scale = this.widget.isAppear ? this.appear.value : 1 - swiftCurve(this.disappear.value);
    return { transform: `scale(${scale})`, transformOrigin: '100% 50%' };
  };
}

export const BubbleAnimation = view(BubbleAnimationState);

export interface AvatarAnimationProps extends AppearProps {
  onDisAppearCompleted?(): void;
}

/** Fades in at once, and out when its bubble has gone. */
class AvatarAnimationState extends AppearState<AvatarAnimationProps> {
  private readonly appear = this.own(new AnimationController({ duration: avatarAppearTime }));
  private readonly disappear = this.own(new AnimationController({ duration: bubbleDisappearTime + 180 }));
  private readonly fadeOut = interval(bubbleDisappearTime / this.disappear.duration, 1);

  override initState() {
    this.disappear.addStatusListener((status) => {
      if (status === 'completed') this.widget.onDisAppearCompleted?.();
    });
    super.initState();
  }

  build() {
    return (
      <Moving by={[this.appear, this.disappear]} className="tk-one" style={this.style}>
        {this.widget.children}
      </Moving>
    );
  }

  protected forward(): void {
    void (this.widget.isAppear ? this.appear : this.disappear).forward();
  }

  private readonly style = () => ({
    opacity: this.widget.isAppear ? this.appear.value : 1 - this.fadeOut(this.disappear.value),
  });
}

export const AvatarAnimation = view(AvatarAnimationState);

export interface NotificationAnimationProps extends AppearProps {
  /** Where the card rests, from the top of the view. */
  top: number;
  cardH?: number;
}

/** Drops in from above the screen; a drag upwards sends it back there. */
class NotificationAnimationState extends AppearState<NotificationAnimationProps> {
  private position!: AnimationController;
  private readonly disappear = this.own(new AnimationController({ duration: 200 }));
  private hidden = 0;
  private resting = 0;
  /** On its way in the card may swing below its place. */
  private entering = true;

  override initState() {
    const { top, cardH = 68 } = this.widget;
    this.hidden = -cardH;
    this.resting = top;
    this.position = this.own(new AnimationController({ duration: 570, lowerBound: -cardH, upperBound: 2 * top }));
    this.position.addStatusListener((status) => {
      if (status === 'completed') this.entering = false;
    });
    super.initState();
  }

  build() {
    return (
      <Stack clip>
        <Positioned top={0}>
          <Moving by={[this.position, this.disappear]} className="tk-one" style={this.style}>
            <GestureDetector
              onVerticalDragStart={this.startDrag}
              onVerticalDragUpdate={this.drag}
              onVerticalDragEnd={this.endDrag}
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
      this.entering = true;
      void this.position.animateWith(new SpringSimulation(NOTICE_SPRING, this.hidden, this.resting, 0));
      return;
    }
    const draggedAway = this.position.isDismissed && !this.entering;
    void this.disappear.forward(draggedAway ? 1 : 0);
  }

  private get top(): number {
    const { isAppear, top } = this.widget;
    if (!isAppear) return this.resting + (this.hidden - this.resting) * swiftCurve(this.disappear.value);
    return this.entering ? this.position.value : Math.min(top, this.position.value);
  }

  private readonly style = () => ({ transform: `translateY(${this.top}px)` });

  private get isMoving(): boolean {
    return this.position.isAnimating || this.disappear.isAnimating;
  }

  private readonly startDrag = () => {
    if (this.position.value <= this.widget.top) return;
    this.position.value = this.widget.top;
    this.entering = false;
  };

  private readonly drag = ({ delta }: DragUpdateDetails) => {
    if (!this.isMoving) this.position.value += delta.y;
  };

  private readonly endDrag = () => {
    const { top } = this.widget;
    if (this.isMoving || this.position.value === top) return;
    void (this.position.value >= top / 2 ? this.position.forward() : this.position.reverse());
  };
}

export const NotificationAnimation = view(NotificationAnimationState);
