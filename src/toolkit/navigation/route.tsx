/**
 * Base class of pages, dialogs and sheets. A route holds its transition, its back guards and the promise of its result.
 */
import type { ReactNode } from 'react';
import { AnimationController } from '../animation/controller';
import { cssColor, mixColors, withOpacity } from '../core/color';
import type { BuildContext } from '../core/context';
import { reportError } from '../core/errors';
import { GlobalKey } from '../core/global_key';
import { OnScreen } from '../core/on_screen';
import { State } from '../core/state';
import { view } from '../core/view';
import { GestureDetector } from '../gestures/gesture_detector';
import { DOUBLE_TAP_MS, isDoubleTap } from '../gestures/recognizers';
import { FollowingAnimation } from './following_animation';
import type { NavigatorState } from './navigator';
import { OverlayEntry } from './overlay';

export interface RouteSettings {
  readonly name?: string;
  readonly arguments?: unknown;
}

/** Returns whether the back key or a barrier tap may close the route. */
export type BackGuard = () => boolean | Promise<boolean>;

/** The fraction of its transition after which a page that moves in takes touches. */
const ARRIVED = 0.8;

export abstract class ModalRoute<T = any> {
  readonly settings: RouteSettings;
  /** Resolves with the route's result when it closes. */
  readonly popped: Promise<T | undefined>;
  navigator: NavigatorState | null = null;
  /** The transition, from 0 (hidden) to 1 (shown). */
  readonly animation: AnimationController;
  /** The transition of the route above this one. */
  readonly secondaryAnimation = new FollowingAnimation();
  readonly entry: OverlayEntry;

  /** Painted over all routes below. */
  barrierColor: number | null = null;
  barrierDismissible = false;
  /** Whether it hides the routes below once its transition has finished. */
  opaque = true;
  /** Whether the page moves in. It takes no touches until it has nearly arrived. */
  movesIn = false;
  /** What a screen reader calls a route that is not opaque. */
  semanticsLabel = '对话框';

  /** Set by a page that stays on screen for a moment after the learner has left it. */
  isFinished = false;

  /** @internal */
  readonly pageKey = new GlobalKey();
  /** @internal */
  leaving = false;
  /** Whether touches reach the page below a closing one again. @internal */
  letsTouchesThrough = false;
  private readonly guards: BackGuard[] = [];
  private finish!: (result: T | undefined) => void;
  private layer: RouteLayerState | null = null;
  /** The routes that it replaces. They stay mounted below it until its transition has finished. */
  private readonly replaced: ModalRoute[] = [];

  constructor(settings: RouteSettings = {}, duration = 300) {
    this.settings = settings;
    this.popped = new Promise((resolve) => {
      this.finish = resolve;
    });
    this.animation = new AnimationController({ duration });
    this.animation.addStatusListener(() => this.endReplaced());
    this.entry = new OverlayEntry(() => <RouteLayer route={this} />);
  }

  /** Builds the route's content. Called once, and by `restart`; the content rebuilds through its own states. */
  abstract buildPage(context: BuildContext): ReactNode;

  /** Wraps the page in its transition; there is none by default. */
  buildTransitions(_context: BuildContext, child: ReactNode): ReactNode {
    return child;
  }

  /** How far it has pushed the page below aside, from 0 to 1. */
  get movesBelowBy(): number {
    return 0;
  }

  /** The context of the route's page; null while it is not mounted. */
  get pageContext(): BuildContext | null {
    return this.pageKey.currentContext;
  }

  /** On the stack and not closing. */
  get isActive(): boolean {
    return this.navigator?.routes.includes(this) ?? false;
  }

  /** At the top of the stack. */
  get isCurrent(): boolean {
    return this.isActive && this.navigator!.routes.at(-1) === this;
  }

  get isFirst(): boolean {
    return this.isActive && this.navigator!.routes[0] === this;
  }

  /**
   * Whether another page lies above this one, and not just dialogs or sheets. What this page would open now is late:
   * the learner has gone on.
   */
  get isUnderPage(): boolean {
    return this.pageAbove !== undefined;
  }

  /** The route right under this one; null for the first route and for one that has closed. */
  get below(): ModalRoute | null {
    const routes = this.navigator?.routes ?? [];
    return routes[routes.indexOf(this) - 1] ?? null;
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

  /** Asks the guards, outermost first, and stops at the first veto. */
  async mayLeave(): Promise<boolean> {
    for (const guard of [...this.guards]) if (!(await guard())) return false;
    return true;
  }

  /** Closes exactly this route, even if others are above it. Does nothing if it is already closed. */
  close(result?: T): void {
    if (this.isCurrent) this.navigator!.pop(result);
    else if (this.navigator) this.navigator.removeRoute(this, result);
    else this.complete(result);
  }

  /**
   * Replaces exactly this route. While others cover it, the replacement waits until they have closed, and if this one
   * closes first, nothing opens. Resolves with the new route's result.
   */
  async replaceWith<R>(next: ModalRoute<R>, result?: T): Promise<R | undefined> {
    return (await this.whenCurrent()) ? this.navigator?.pushReplacement(next, result) : undefined;
  }

  /** Waits while other routes cover this one. Resolves with false if it closes before they do. */
  async whenCurrent(): Promise<boolean> {
    while (this.isActive && !this.isCurrent) await this.stackChange();
    return this.isActive;
  }

  /** Like `whenCurrent`, but dialogs and sheets above this route don't count. */
  async whenUncovered(): Promise<boolean> {
    for (let page = this.pageAbove; page; page = this.pageAbove) await Promise.race([page.popped, this.popped]);
    return this.isActive;
  }

  /** Replaces the states of all views on the page with new ones, as if the route had just been opened. */
  restart(): void {
    this.layer?.restart();
  }

  /** Rebuilds the route's layer. */
  rebuild(): void {
    this.layer?.setState();
  }

  /** @internal */
  complete(result?: T): void {
    this.finish(result);
  }

  /** Plays the exit transition, then removes the route from the overlay. @internal */
  leave(animated: boolean): void {
    this.leaving = true;
    this.rebuild();
    setTimeout(() => {
      this.letsTouchesThrough = this.opaque;
      this.rebuild();
    }, DOUBLE_TAP_MS);
    if (!animated || this.animation.isDismissed) this.end();
    else this.animation.reverse().then(() => this.end());
  }

  /** Unmounts once the other route has finished entering, or is closed before that. @internal */
  giveWayTo(other: ModalRoute): void {
    this.leaving = true;
    this.letsTouchesThrough = this.opaque;
    this.rebuild();
    this.secondaryAnimation.follow(other);
    other.replaced.push(this);
    other.endReplaced();
  }

  private get pageAbove(): ModalRoute | undefined {
    const routes = this.isActive ? this.navigator!.routes : [];
    return routes.slice(routes.indexOf(this) + 1).findLast((route) => route.opaque);
  }

  /** Resolves when this route closes, or the one above it moves or closes. */
  private stackChange(): Promise<unknown> {
    return new Promise<void>((resolve) => {
      const stop = this.secondaryAnimation.listen(() => {
        stop();
        resolve();
      });
      void this.popped.then(() => resolve());
    });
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
 * A route's barrier and page. While it closes it blocks touches, so that the second tap of a double tap cannot hit what
 * was behind its button: a dialog until it is gone, a page only for as long as a double tap takes.
 */
class RouteLayerState extends State<{ route: ModalRoute }> {
  private page: ReactNode;
  private covered = false;

  override initState() {
    const { route } = this.widget;
    this.context.ownRoute = route;
    route.setLayer(this);
    this.page = this.newPage();
    const { secondaryAnimation } = route;
    this.own(secondaryAnimation.listen(() => this.updateCovered()));
  }

  override dispose() {
    this.widget.route.setLayer(null);
  }

  build(context: BuildContext) {
    const { route } = this.widget;
    const blocks = route.leaving && !route.letsTouchesThrough;
    return (
      <div
        className={blocks ? 'tk-layer tk-hit' : 'tk-layer'}
        data-ignore={route.letsTouchesThrough || undefined}
        data-absorb={blocks || undefined}
        style={{ isolation: 'isolate', visibility: this.covered ? 'hidden' : undefined }}
        data-route={route.settings.name}
        role={route.opaque ? undefined : 'dialog'}
        aria-label={route.opaque ? undefined : route.semanticsLabel}
        aria-modal={!route.opaque || undefined}
      >
        <Barrier route={route} />
        <OnScreen.Provider value={!this.covered && OnScreen.of(context) !== false}>
          {route.buildTransitions(context, this.page)}
        </OnScreen.Provider>
      </div>
    );
  }

  /** The old views are disposed before the new ones start, and both happen before the next paint. */
  restart(): void {
    this.setState(() => (this.page = null));
  }

  override afterBuild() {
    if (this.page === null) this.setState(() => (this.page = this.newPage()));
  }

  private newPage(): ReactNode {
    const { route } = this.widget;
    return <RoutePage route={route} globalKey={route.pageKey} />;
  }

  /** Skips painting a page that an opaque route covers; it stays laid out. */
  private updateCovered(): void {
    const covered = this.widget.route.secondaryAnimation.covered;
    if (covered !== this.covered) this.setState(() => (this.covered = covered));
  }
}

const RouteLayer = view(RouteLayerState);

class RoutePageState extends State<{ route: ModalRoute }> {
  override afterBuild() {
    this.widget.route.navigator?.didBuild(this.widget.route);
  }

  build(context: BuildContext) {
    return this.widget.route.buildPage(context);
  }
}

const RoutePage = view(RoutePageState);

/**
 * Blocks touches to the routes below from the moment of the push. It stays under the page whether or not the page's
 * views are positioned. It only covers a page that is moving in, whose back arrow would otherwise slide under the
 * second tap of a double tap.
 */
class BarrierState extends State<{ route: ModalRoute }> {
  private element: HTMLDivElement | null = null;
  private hasArrived = false;
  private readonly openedMs = Date.now();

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
        <div className="tk-fill tk-hit" ref={(e) => void (this.element = e)} />
      </GestureDetector>
    );
  }

  /** Ignored until the dialog has finished opening, or a double tap on its opener would close it again. */
  private readonly leave = () => {
    const { route } = this.widget;
    const isOpening = route.animation.status === 'forward' || isDoubleTap(this.openedMs);
    if (!route.barrierDismissible || !route.isCurrent || isOpening) return;
    route.navigator?.maybePop().catch((error) => reportError(error, 'leaving a dialog'));
  };

  private paint(): void {
    const { barrierColor, animation, movesIn } = this.widget.route;
    if (!this.element) return;
    this.hasArrived ||= !movesIn || animation.value >= ARRIVED;
    this.element.style.zIndex = this.hasArrived ? '-1' : '1';
    if (barrierColor === null) return;
    const clear = withOpacity(barrierColor, 0);
    this.element.style.backgroundColor = cssColor(mixColors(clear, barrierColor, animation.value));
  }
}

const Barrier = view(BarrierState);
