/**
 * A scrollable box. It scrolls natively unless `physics` is given; then the toolkit moves the content by those rules,
 * including overscroll.
 */
import type { ReactNode } from 'react';
import { flushSync } from 'react-dom';
import { view } from '../core/view';
import { Contender } from '../gestures/arena';
import { type DragCallbacks, DragRecognizer } from '../gestures/recognizers';
import { TouchPieceState } from '../gestures/touch_piece';
import { cssEdges, type Edges } from '../layout/geometry';
import { screen } from '../screen/screen';
import type { ScrollController } from './scroll_controller';
import { ScrollEndNotification, ScrollUpdateNotification } from './scroll_notifications';
import { ScrollPhysics } from './scroll_physics';
import { ScrollPosition, type ScrollSurface } from './scroll_position';

export interface ScrollViewProps {
  axis?: 'x' | 'y';
  controller?: ScrollController;
  /** Replaces native scrolling with these physics. */
  physics?: ScrollPhysics;
  padding?: Edges;
  /** Disables the native bounce at the ends. */
  clamping?: boolean;
  /** Stays scrollable even when the content fits. */
  alwaysScrollable?: boolean;
  /** If false, only the controller can scroll it. */
  userScroll?: boolean;
  /** Returns the scroll range, for content that is not fully laid out. */
  range?(viewport: number): readonly [first: number, last: number];
  onScroll?(position: ScrollPosition): void;
  /** Called when the content or the viewport has changed its size. */
  onResize?(): void;
  className?: string;
  children?: ReactNode;
}

/**
 * Sits between the browser or gesture input and one ScrollPosition, which holds the scroll state.
 * The position reads and writes its offset through a surface, either the native scroll offset or a
 * transform on the content.
 */
export class ScrollViewState extends TouchPieceState<ScrollViewProps> {
  position!: ScrollPosition;
  private element: HTMLDivElement | null = null;
  private content: HTMLDivElement | null = null;
  private controller: ScrollController | undefined;
  private contender: Contender | null = null;
  /**
   * Zero until the first measurement. `afterBuild` takes zero to mean that the view has not been
   * placed yet.
   */
  private viewport = 0;
  private readonly sizes = new ResizeObserver(() => this.resized());

  override initState() {
    super.initState();
    const { physics } = this.widget;
    // The kind of surface is fixed here for the life of the state. Its methods look up the
    // elements only when called, because nothing is rendered yet.
    const surface = physics ? this.movedContent() : this.scrolledByBrowser();
    this.position = new ScrollPosition(surface, physics ?? new ScrollPhysics(), {
      changed: () => {
        // The controller hears of a move before `onScroll`, so a callback that asks the
        // controller, such as the wheel's `follow`, finds it up to date.
        this.controller?.moved(this.position);
        this.widget.onScroll?.(this.position);
        new ScrollUpdateNotification(this.position).dispatch(this.context);
      },
      ended: () => new ScrollEndNotification(this.position).dispatch(this.context),
    });
    this.own(this.position);
  }

  override didUpdateWidget() {
    super.didUpdateWidget();
    // Swaps the rules but keeps the position and its surface, so the offset survives the update.
    if (this.widget.physics) this.position.physics = this.widget.physics;
  }

  override afterBuild() {
    const { controller } = this.widget;
    const first = this.viewport === 0;
    if (controller !== this.controller) {
      this.controller?.detach(this.position);
      this.controller = controller;
      // Attached before it is placed: a controller that gets `first` as true must not read the
      // offset yet, since `placeIn` sets it below.
      controller?.attach(this.position, first);
    }
    if (!first) return;
    this.viewport = this.position.viewport;
    // Needs the rendered elements, as `place` clamps to the measured range. It sends no scroll
    // event, so the initial offset is not reported as a scroll.
    this.position.place(controller?.placeIn(this.position, true) ?? 0);
    this.sizes.observe(this.element!);
    // The content is observed as well as the viewport, because either one changes the scroll
    // range.
    this.sizes.observe(this.content!);
  }

  override dispose() {
    this.controller?.detach(this.position);
    this.sizes.disconnect();
    super.dispose();
  }

  override build() {
    const { axis = 'y', physics, padding, clamping, alwaysScrollable, userScroll, className = '' } = this.widget;
    const browser = `tk-scroll-${axis}${clamping ? ' tk-scroll-clamping' : ''}`;
    const still = userScroll === false ? ' tk-scroll-still' : '';
    const cell = axis === 'x' ? ' tk-cell' : '';
    // One pixel of overflow makes the browser scroll.
    const least = alwaysScrollable && !physics && axis === 'y' ? 'calc(100% + 1px)' : undefined;
    const style = { padding: padding === undefined ? undefined : cssEdges(padding), minHeight: least };
    return this.followed(
      <div
        className={`tk-hit tk-scroll ${physics ? 'tk-clip' : browser + still}${cell} ${className}`}
        ref={this.takeElement}
      >
        <div
          className={axis === 'y' ? 'tk-one tk-free-h' : 'tk-one tk-free-w tk-scroll-content-x'}
          ref={(content) => void (this.content = content)}
          style={style}
        >
          {this.widget.children}
        </div>
      </div>,
    );
  }

  /** Enters the arena so that neither a scroll nor a touch that stops a fling fires a tap. */
  enter(event: PointerEvent): Contender[] {
    const { position } = this;
    const { axis = 'y', userScroll, physics, alwaysScrollable } = this.widget;
    // With nothing to scroll, the view stays out of the arena, unless its physics should still
    // answer a drag.
    const fits = position.maxExtent <= position.minExtent && !(physics && alwaysScrollable);
    if (userScroll === false || fits || this.contender?.contest) return [];
    // Read before `hold()`, which stops the movement and thereby clears `isScrolling`.
    const moving = position.isScrolling;
    position.hold();
    const drag: DragCallbacks = {
      onUpdate: ({ delta }) => position.drag(delta[axis]),
      // `drag` subtracts its offset itself, but `release` expects a velocity towards the end of
      // the content. A finger moving up at 800 pixels per second has a y velocity of -800, which
      // becomes 800.
      onEnd: ({ velocity }) => position.release(-velocity[axis]),
      // A cancelled drag still has to be released: this clears `held` and lets the physics bring
      // overscrolled content back.
      onCancel: () => position.release(0),
    };
    // The browser scrolls natively for touch but not for a mouse drag, so the toolkit recognizes
    // the latter even without `physics`.
    this.contender =
      physics || event.pointerType !== 'touch'
        ? new DragRecognizer(this, axis, () => drag, 'start', moving)
        : new BrowserScroll(this, position, moving);
    return [this.contender];
  }

  readonly listen = (event: PointerEvent) => {
    const lifted = event.type === 'pointerup' || event.type === 'pointercancel';
    // Clears the `held` flag from `hold()`, without which the quiet timer would never report the
    // end of a native scroll. A cancel counts too, because that is what arrives when the browser
    // takes over the touch.
    if (lifted && !this.widget.physics && event.pointerType === 'touch') this.position.letGo();
  };

  protected override update(): void {
    const { physics, axis = 'y', userScroll } = this.widget;
    this.drags = physics && userScroll !== false ? axis : undefined;
  }

  private resized(): void {
    const { position } = this;
    if (position.viewport !== this.viewport) {
      this.viewport = position.viewport;
      // A controller may want another offset for the new viewport; without one, the current offset
      // is clamped again. `place` notifies nobody, hence the explicit `onScroll`.
      position.place(this.controller?.placeIn(position, false) ?? position.pixels);
      this.widget.onScroll?.(position);
    }
    // Covers content that shrank. If it goes from 1000 to 600 pixels in a viewport of 400, the
    // last offset drops from 600 to 200, and a view at 500 is released to its physics.
    position.resized();
    this.widget.onResize?.();
  }

  /**
   * A field, so that its identity stays the same and React calls it on mount and unmount, not on
   * every build.
   */
  private readonly takeElement = (element: HTMLDivElement | null) => {
    this.element = element;
    element?.addEventListener('scroll', this.sense, { passive: true });
    element?.addEventListener('wheel', this.turn, { passive: true });
  };

  /** A scroll event can still arrive after unmount. */
  private readonly sense = () => {
    // Renders at once, so that content which depends on the offset does not lag a frame behind the
    // native scroll.
    if (this.element && !this.widget.physics) flushSync(() => this.position.sensed());
  };

  private readonly turn = ({ deltaX, deltaY }: WheelEvent) => {
    const { axis = 'y', physics, userScroll } = this.widget;
    // The browser applies the wheel itself here; stopping ends a toolkit animation that would
    // otherwise keep overwriting the offset.
    if (!physics) this.position.stop();
    else if (userScroll !== false) flushSync(() => this.position.turn(axis === 'x' ? deltaX : deltaY));
  };

  private scrolledByBrowser(): ScrollSurface {
    const [offset, length, size] =
      this.widget.axis === 'x'
        ? (['scrollLeft', 'scrollWidth', 'clientWidth'] as const)
        : (['scrollTop', 'scrollHeight', 'clientHeight'] as const);
    const element = () => this.element!;
    const last = () => element()[length] - element()[size];
    return {
      // The native offset is fractional, but the extents are rounded.
      get pixels() {
        const at = element()[offset];
        // With a last offset of 600, a native 599.5 reads as 600, so that the end counts as
        // reached.
        return Math.abs(last() - at) < 1 ? last() : at;
      },
      set pixels(pixels) {
        // The browser may round or limit the value, which is why `ScrollPosition` reads the offset
        // back after writing it.
        element()[offset] = pixels;
      },
      measure: () => ({ minExtent: 0, maxExtent: last(), viewport: element()[size] }),
    };
  }

  private movedContent(): ScrollSurface {
    const vertical = this.widget.axis !== 'x';
    const length = (element: HTMLElement) => (vertical ? element.offsetHeight : element.offsetWidth);
    const move = (pixels: number) => {
      // Snaps to device pixels; otherwise text blurs and adjacent boxes show a seam.
      const way = -Math.round(pixels * screen.pixelRatio) / screen.pixelRatio;
      const [x, y] = vertical ? [0, way] : [way, 0];
      this.content!.style.transform = `translate3d(${x}px,${y}px,0)`;
    };
    // Keeps the exact offset; only the transform is rounded, so small drag steps are not lost.
    let at = 0;
    return {
      get pixels() {
        return at;
      },
      set pixels(pixels) {
        move((at = pixels));
      },
      measure: () => {
        const viewport = length(this.element!);
        const last = () => Math.max(0, length(this.content!) - viewport);
        // A given `range` wins over the measured size. Otherwise content of 1000 pixels in a
        // viewport of 400 ends at 600, and shorter content ends at 0.
        const [minExtent, maxExtent] = this.widget.range?.(viewport) ?? [0, last()];
        return { minExtent, maxExtent, viewport };
      },
    };
  }
}

/** Represents native scrolling in the arena: the browser cancels the pointer when it starts to scroll. */
class BrowserScroll extends Contender {
  constructor(
    area: ScrollViewState,
    private readonly position: ScrollPosition,
    private readonly moving: boolean,
  ) {
    super(area);
  }

  override down(): void {
    // A touch that catches moving content wins at once, so it cannot also become a tap.
    if (this.moving) this.claim();
  }

  override up(): void {
    // The browser did not start a scroll, so the touch is left to the other contenders, such as a
    // tap.
    if (!this.hasWon) this.giveUp();
    this.position.letGo();
  }
}

export const ScrollView = view(ScrollViewState);
