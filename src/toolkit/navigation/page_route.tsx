/** Full pages: the usual one slides in from the right and can be swiped away from the left edge. */
import type { ReactNode } from 'react';
import { type Curve, Curves } from '../animation/curves';
import { Moving } from '../animation/moving';
import type { BuildContext } from '../core/context';
import { view } from '../core/view';
import type { Contender } from '../gestures/arena';
import { type DragEndDetails, DragRecognizer, type DragUpdateDetails } from '../gestures/recognizers';
import { TouchPieceState } from '../gestures/touch_piece';
import { ModalRoute, type RouteSettings } from './route';

export type PageBuilder = (context: BuildContext) => ReactNode;

/** The share of its width that a covered page moves to the left. */
const PARALLAX = 1 / 3;
const EDGE = 20;
const PAGE_DURATION = 400;
/** Screen widths a second from which a swipe decides by its speed alone. */
const FLING_SPEED = 1;

export class PageRoute<T = unknown> extends ModalRoute<T> {
  constructor(
    readonly builder: PageBuilder,
    settings?: RouteSettings,
    /** Comes from below, as a task of its own, and leaves the page underneath in its place. */
    readonly fullscreenDialog = false,
  ) {
    super(settings, PAGE_DURATION);
  }

  override get movesBelowBy(): number {
    return this.fullscreenDialog ? 0 : this.curve(this.animation.value);
  }

  buildPage(context: BuildContext): ReactNode {
    return this.builder(context);
  }

  override buildTransitions(_context: BuildContext, child: ReactNode): ReactNode {
    const page = (
      <Moving by={[this.animation, this.secondaryAnimation]} style={this.place}>
        {child}
      </Moving>
    );
    return this.fullscreenDialog ? page : <EdgeSwipe route={this}>{page}</EdgeSwipe>;
  }

  override leave(animated: boolean): void {
    if (this.animation.isCompleted) this.curve = Curves.easeInToLinear;
    super.leave(animated);
  }

  /** It comes fast and settles gently, also on its way out; under a finger it moves evenly. */
  private curve: Curve = Curves.linearToEaseOut;

  private readonly place = () => {
    const away = (1 - this.curve(this.animation.value)) * 100;
    const aside = -this.secondaryAnimation.value * PARALLAX * 100;
    const moved = this.fullscreenDialog ? `translate3d(0,${away}%,0)` : `translate3d(${away + aside}%,0,0)`;
    return { transform: away === 0 && aside === 0 ? 'none' : moved };
  };

  /** A page with a back guard stays. */
  get canSwipe(): boolean {
    return this.isCurrent && !this.isFirst && !this.hasBackGuards && !this.animation.isAnimating;
  }

  /** Both in widths of the page. */
  swipe(way: number): void {
    this.curve = Curves.linear;
    this.animation.value -= way;
  }

  endSwipe(speed: number): void {
    // Meanwhile the page may have been closed or covered by other means.
    if (!this.isActive) return;
    const stays = !this.isCurrent || (Math.abs(speed) >= FLING_SPEED ? speed < 0 : this.animation.value > 0.5);
    if (stays) void this.animation.forward().then(() => (this.curve = Curves.linearToEaseOut));
    else this.navigator?.pop();
  }
}

/** A drag from the left edge takes the page along. */
class EdgeSwipeState extends TouchPieceState<{ route: PageRoute<any>; children?: ReactNode }> {
  override readonly drags = 'x';
  override behavior = 'translucent' as const;

  enter(event: PointerEvent): Contender[] {
    const { route } = this.widget;
    const { left, width } = this.context.box!;
    if (event.clientX - left > EDGE || !route.canSwipe) return [];
    const drag = {
      onUpdate: ({ delta }: DragUpdateDetails) => route.swipe(delta.x / width),
      onEnd: ({ velocity }: DragEndDetails) => route.endSwipe(velocity.x / width),
    };
    return [new DragRecognizer(this, 'x', () => drag)];
  }
}

const EdgeSwipe = view(EdgeSwipeState);

export interface PageRouteOptions {
  settings?: RouteSettings;
  duration?: number;
  reverseDuration?: number;
  opaque?: boolean;
  barrierColor?: number;
  barrierDismissible?: boolean;
  /** Moves the page by the route's animations; without it the page is simply there. */
  transition?: (route: ModalRoute<any>, child: ReactNode) => ReactNode;
}

/** A page with a transition of its own. */
export class PageRouteBuilder<T = unknown> extends ModalRoute<T> {
  constructor(
    readonly builder: PageBuilder,
    private readonly options: PageRouteOptions = {},
  ) {
    super(options.settings, options.duration ?? 300, options.reverseDuration);
    this.opaque = options.opaque ?? true;
    this.barrierColor = options.barrierColor ?? null;
    this.barrierDismissible = options.barrierDismissible ?? false;
  }

  buildPage(context: BuildContext): ReactNode {
    return this.builder(context);
  }

  override buildTransitions(context: BuildContext, child: ReactNode): ReactNode {
    return this.options.transition?.(this, child) ?? super.buildTransitions(context, child);
  }
}

export function fadeTransition(route: ModalRoute<any>, child: ReactNode): ReactNode {
  const style = () => ({ opacity: Curves.easeOut(route.animation.value) });
  return (
    <Moving by={route.animation} style={style}>
      {child}
    </Moving>
  );
}
