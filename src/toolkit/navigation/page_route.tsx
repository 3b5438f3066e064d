/** Full-screen routes. The default one slides in from the right and can be swiped back from the left edge. */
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

/** The fraction of its width by which a covered page moves left. */
const PARALLAX = 1 / 3;
const EDGE = 20;
const PAGE_DURATION_MS = 400;
/** The velocity, in screen widths per second, above which a swipe counts as a fling. */
const FLING_SPEED = 1;

export class PageRoute<T = unknown> extends ModalRoute<T> {
  override movesIn = true;

  constructor(
    readonly builder: PageBuilder,
    settings?: RouteSettings,
    /** Slides up from the bottom and does not move the page below. */
    readonly fullscreenDialog = false,
  ) {
    super(settings, PAGE_DURATION_MS);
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

  /** Eases out in both directions; linear during a swipe. */
  private curve: Curve = Curves.linearToEaseOut;

  private readonly place = () => {
    const away = (1 - this.curve(this.animation.value)) * 100;
    const aside = -this.secondaryAnimation.value * PARALLAX * 100;
    const moved = this.fullscreenDialog ? `translate3d(0,${away}%,0)` : `translate3d(${away + aside}%,0,0)`;
    return { transform: away === 0 && aside === 0 ? 'none' : moved };
  };

  /** A page with a back guard cannot be swiped back. */
  get canSwipe(): boolean {
    return this.isCurrent && !this.isFirst && !this.hasBackGuards && !this.animation.isAnimating;
  }

  /** `way` here and the velocity at the swipe's end are in page widths. */
  swipe(way: number): void {
    this.curve = Curves.linear;
    this.animation.value -= way;
  }

  endSwipe(speed: number): void {
    // The page may have been closed or covered during the swipe.
    if (!this.isActive) return;
    const stays = !this.isCurrent || (Math.abs(speed) >= FLING_SPEED ? speed < 0 : this.animation.value > 0.5);
    if (stays) void this.animation.forward().then(() => (this.curve = Curves.linearToEaseOut));
    else this.navigator?.pop();
  }
}

/** Recognizes the back swipe from the left edge. */
class EdgeSwipeState extends TouchPieceState<{ route: PageRoute<any>; children?: ReactNode }> {
  override readonly drags = 'x';
  override behavior = 'translucent' as const;

  enter(event: PointerEvent): Contender[] {
    const { route } = this.widget;
    const [page] = this.elements;
    const { left, width } = page!.getBoundingClientRect();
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
  opaque?: boolean;
  barrierColor?: number;
  barrierDismissible?: boolean;
  /** Wraps the page in its transition; without it the page appears immediately. */
  transition?: (route: ModalRoute, child: ReactNode) => ReactNode;
}

/** A page route with a custom transition. */
export class PageRouteBuilder<T = unknown> extends ModalRoute<T> {
  constructor(
    readonly builder: PageBuilder,
    private readonly options: PageRouteOptions = {},
  ) {
    super(options.settings, options.duration);
    this.opaque = options.opaque ?? true;
    this.movesIn = this.opaque && options.transition !== undefined;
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

export function fadeTransition(route: ModalRoute, child: ReactNode): ReactNode {
  const style = () => ({ opacity: Curves.easeOut(route.animation.value) });
  return (
    <Moving by={route.animation} style={style}>
      {child}
    </Moving>
  );
}
