/**
 * What the navigator shows: a page, a dialog or a sheet. A route knows its place on the stack, its transition, the
 * guards that may refuse the back key, and the promise that ends with the value it was closed with.
 */
import type { ReactNode } from 'react';
import { AnimationController } from '../animation/controller';
import { cssColor, mixColors, withOpacity } from '../core/color';
import type { BuildContext } from '../core/context';
import { reportError } from '../core/errors';
import { OnScreen } from '../core/on_screen';
import { State } from '../core/state';
import { view } from '../core/view';
import { GestureDetector } from '../gestures/gesture_detector';
import { FollowingAnimation } from './following_animation';
import type { NavigatorState } from './navigator';
import { OverlayEntry } from './overlay';

export interface RouteSettings {
  readonly name?: string;
  readonly arguments?: unknown;
}

/** Answers whether the route may be left by the back key or a tap on the barrier. */
export type BackGuard = () => boolean | Promise<boolean>;

export abstract class ModalRoute<T = unknown> {
  readonly settings: RouteSettings;
  /** Ends with the value that the route was closed with. */
  readonly popped: Promise<T | undefined>;
  navigator: NavigatorState | null = null;
  /** From 0 (not there) to 1 (there). */
  readonly animation: AnimationController;
  /** How far the page above has covered this one. */
  readonly secondaryAnimation = new FollowingAnimation();
  readonly entry: OverlayEntry;

  /** 0xAARRGGBB, drawn over all that lies below. */
  barrierColor: number | null = null;
  barrierDismissible = false;
  /** Covers all that lies below once it is there. */
  opaque = true;

  /** Where the page's own views hang in the tree; none while the route is not shown. */
  pageContext: BuildContext | null = null;

  /** @internal */
  leaving = false;
  private readonly guards: BackGuard[] = [];
  private finish!: (result: T | undefined) => void;
  private layer: RouteLayerState | null = null;
  /** The routes in whose place it comes. They lie below until it is there. */
  private readonly replaced: ModalRoute<any>[] = [];

  constructor(settings: RouteSettings = {}, duration = 300, reverseDuration = duration) {
    this.settings = settings;
    this.popped = new Promise((resolve) => {
      this.finish = resolve;
    });
    this.animation = new AnimationController({ duration, reverseDuration });
    this.animation.addStatusListener(() => this.endReplaced());
    this.entry = new OverlayEntry(() => <RouteLayer route={this} />);
  }

  /** The route's own views, built once and again only by their own states. */
  abstract buildPage(context: BuildContext): ReactNode;

  /** Moves the page in and out; by default it is simply there. */
  buildTransitions(_context: BuildContext, child: ReactNode): ReactNode {
    return child;
  }

  /** How far it has moved the page below aside, from 0 to 1. */
  get movesBelowBy(): number {
    return 0;
  }

  /** On the stack and not being closed. */
  get isActive(): boolean {
    return this.navigator?.routes.includes(this) ?? false;
  }

  /** The top of the stack. */
  get isCurrent(): boolean {
    return this.isActive && this.navigator!.routes.at(-1) === this;
  }

  get isFirst(): boolean {
    return this.isActive && this.navigator!.routes[0] === this;
  }

  get hasBackGuards(): boolean {
    return this.guards.length > 0;
  }

  addBackGuard(guard: BackGuard): () => void {
    this.guards.push(guard);
    return () => {
      const at = this.guards.indexOf(guard);
      if (at >= 0) this.guards.splice(at, 1);
    };
  }

  /** Asks the guards, the outer ones first; the first refusal ends it. */
  async mayLeave(): Promise<boolean> {
    for (const guard of [...this.guards]) if (!(await guard())) return false;
    return true;
  }

  /** Closes this route and no other, also when something lies above it. Once it is closed this does nothing. */
  close(result?: T): void {
    if (this.isCurrent) this.navigator!.pop(result);
    else this.navigator?.removeRoute(this, result);
  }

  /** The views under the page are built again. */
  rebuild(): void {
    this.layer?.setState();
  }

  /** @internal */
  complete(result?: T): void {
    this.finish(result);
  }

  /** Plays the way out, then leaves the overlay. @internal */
  leave(animated: boolean): void {
    this.leaving = true;
    this.rebuild();
    if (!animated || this.animation.isDismissed) this.end();
    else this.animation.reverse().then(() => this.end());
  }

  /** Leaves once the other route has come, or has gone before it came. @internal */
  giveWayTo(other: ModalRoute<any>): void {
    this.leaving = true;
    this.rebuild();
    this.secondaryAnimation.follow(other);
    other.replaced.push(this);
    other.endReplaced();
  }

  private endReplaced(): void {
    if (!this.animation.isAnimating) for (const route of this.replaced.splice(0)) route.end();
  }

  private end(): void {
    this.animation.stop();
    this.endReplaced();
    this.entry.remove();
    this.animation.dispose();
    this.secondaryAnimation.dispose();
    this.navigator?.forget(this);
  }

  /** @internal */
  setLayer(layer: RouteLayerState | null): void {
    this.layer = layer;
  }
}

/**
 * A route's barrier and page. While a page leaves, touches reach the one below. A dialog keeps them until it has gone:
 * the second tap of two quick ones must not hit what lay behind its button.
 */
class RouteLayerState extends State<{ route: ModalRoute<any> }> {
  private page: ReactNode;
  private covered = false;

  override initState() {
    const { route } = this.widget;
    this.context.ownRoute = route;
    route.setLayer(this);
    const { secondaryAnimation } = route;
    this.own(secondaryAnimation.listen(() => this.updateCovered()));
  }

  override dispose() {
    this.widget.route.setLayer(null);
  }

  build(context: BuildContext) {
    const { route } = this.widget;
    this.page ??= <RoutePage route={route} />;
    const leaves = route.leaving && (route.opaque ? 'page' : 'dialog');
    return (
      <div
        className={leaves === 'dialog' ? 'tk-layer tk-hit' : 'tk-layer'}
        data-ignore={leaves === 'page' || undefined}
        data-absorb={leaves === 'dialog' || undefined}
        style={{ isolation: 'isolate', visibility: this.covered ? 'hidden' : undefined }}
        data-route={route.settings.name}
        role={route.opaque ? undefined : 'dialog'}
        aria-label={route.opaque ? undefined : '对话框'}
        aria-modal={!route.opaque || undefined}
      >
        <Barrier route={route} />
        <OnScreen.Provider value={!this.covered && OnScreen.of(context) !== false}>
          {route.buildTransitions(context, this.page)}
        </OnScreen.Provider>
      </div>
    );
  }

  /** A page under a full one need not be painted; its layout stays. */
  private updateCovered(): void {
    const covered = this.widget.route.secondaryAnimation.covered;
    if (covered !== this.covered) this.setState(() => (this.covered = covered));
  }
}

const RouteLayer = view(RouteLayerState);

class RoutePageState extends State<{ route: ModalRoute<any> }> {
  override initState() {
    this.widget.route.pageContext = this.context;
  }

  override dispose() {
    this.widget.route.pageContext = null;
  }

  build(context: BuildContext) {
    return this.widget.route.buildPage(context);
  }
}

const RoutePage = view(RoutePageState);

/**
 * Keeps touches from all that lies below, from the moment the route is pushed. It lies under the page whether or not the
 * page's own views are positioned.
 */
class BarrierState extends State<{ route: ModalRoute<any> }> {
  private element: HTMLDivElement | null = null;

  override initState() {
    this.own(this.widget.route.animation.listen(() => this.paint()));
  }

  override afterBuild() {
    this.paint();
  }

  build() {
    return (
      <GestureDetector
        onTap={this.leave}
        semanticsLabel="关闭"
        excludeFromSemantics={!this.widget.route.barrierDismissible}
      >
        <div className="tk-fill tk-hit" style={{ zIndex: -1 }} ref={(e) => void (this.element = e)} />
      </GestureDetector>
    );
  }

  /** Two quick taps on a button that opens a dialog must not close it again, so it comes in first. */
  private readonly leave = () => {
    const { route } = this.widget;
    if (!route.barrierDismissible || !route.isCurrent || route.animation.status === 'forward') return;
    route.navigator?.maybePop().catch((error) => reportError(error, 'leaving a dialog'));
  };

  private paint(): void {
    const { barrierColor, animation } = this.widget.route;
    if (!this.element || barrierColor === null) return;
    const clear = withOpacity(barrierColor, 0);
    this.element.style.backgroundColor = cssColor(mixColors(clear, barrierColor, animation.value));
  }
}

const Barrier = view(BarrierState);
