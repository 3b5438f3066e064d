/**
 * A stack of routes. Covered pages stay mounted. A route's promise resolves when it is popped, replaced or removed,
 * after the observers and the affected pages have been notified.
 */
import type { BuildContext } from '../core/context';
import { callAll } from '../core/errors';
import { GlobalKey } from '../core/global_key';
import { State } from '../core/state';
import { view } from '../core/view';
import { cancelGestures } from '../gestures/arena';
import { Overlay, type OverlayState } from './overlay';
import type { ModalRoute } from './route';

export type RoutePredicate = (route: ModalRoute) => boolean;

/** Notified of every change to the stack; `previous` is the route below. */
export interface NavigatorObserver {
  /** The route will be pushed once the page that opens it is uncovered. Closing it before that cancels the push. */
  didDefer?(route: ModalRoute): void;
  didPush?(route: ModalRoute, previous: ModalRoute | null): void;
  /** The route's page is laid out for the first time. */
  didBuild?(route: ModalRoute): void;
  didPop?(route: ModalRoute, previous: ModalRoute | null): void;
  didRemove?(route: ModalRoute, previous: ModalRoute | null): void;
  didReplace?(change: { newRoute: ModalRoute; oldRoute: ModalRoute }): void;
}

export interface NavigatorProps {
  /** The initial stack, from bottom to top. */
  initialRoutes(): ModalRoute[];
  observers?: NavigatorObserver[];
}

export class NavigatorState extends State<NavigatorProps> {
  /** From bottom to top, excluding routes that are closing. */
  readonly routes: ModalRoute[] = [];
  private readonly overlayKey = new GlobalKey<OverlayState>();
  private readonly first: ModalRoute[] = [];

  override initState() {
    this.context.ownNavigator = this;
    for (const route of this.widget.initialRoutes()) {
      this.first.push(route);
      this.enter(route, false);
      this.tell((o) => o.didPush?.(route, route.below));
    }
  }

  override dispose() {
    // The app goes on after a nested navigator, so callers that await its pages must not hang.
    const isNested = this.context.route !== null;
    for (const route of this.routes.splice(0)) {
      route.animation.dispose();
      if (isNested) route.complete();
    }
  }

  build() {
    return <Overlay globalKey={this.overlayKey} initialEntries={this.first.map((route) => route.entry)} />;
  }

  get overlay(): OverlayState | null {
    return this.overlayKey.currentState;
  }

  /** A context inside the navigator but outside all pages, for code that has no view. */
  get overlayContext(): BuildContext | null {
    return this.overlayKey.currentContext;
  }

  canPop(): boolean {
    return this.routes.length > 1;
  }

  /** Returns a function that tells whether a page has been opened since. */
  watchPages(): () => boolean {
    const before = [...this.routes];
    return () => this.routes.some((route) => route.opaque && !before.includes(route));
  }

  push<T>(route: ModalRoute<T>): Promise<T | undefined> {
    this.enter(route, true);
    this.tell((o) => o.didPush?.(route, route.below));
    return route.popped;
  }

  /** Closes the top route without consulting its guards. The last route stays. */
  pop(result?: unknown): void {
    const route = this.routes.at(-1);
    if (this.isLeaving || !route || !this.canPop()) return;
    this.routes.pop();
    const previous = this.routes.at(-1) ?? null;
    route.leave(true);
    this.tell((o) => o.didPop?.(route, previous));
    route.complete(result);
  }

  /** Handles the back key; the top route's guards may veto it. Resolves with false if there was nothing to pop. */
  async maybePop(result?: unknown): Promise<boolean> {
    const route = this.routes.at(-1);
    if (!route) return false;
    if (!(await route.mayLeave())) return true;
    if (!route.isCurrent) return true;
    if (!this.canPop()) return false;
    this.pop(result);
    return true;
  }

  popUntil(predicate: RoutePredicate): void {
    while (!this.isLeaving && this.canPop() && !predicate(this.routes.at(-1)!)) this.pop();
  }

  pushReplacement<T>(route: ModalRoute<T>, result?: unknown): Promise<T | undefined> {
    const old = this.routes.pop();
    this.enter(route, true);
    old?.complete(result);
    old?.giveWayTo(route);
    this.tell((o) => (old ? o.didReplace?.({ newRoute: route, oldRoute: old }) : o.didPush?.(route, null)));
    return route.popped;
  }

  /** Pushes the route and removes those below it until `predicate` returns true. */
  pushAndRemoveUntil<T>(route: ModalRoute<T>, predicate: RoutePredicate): Promise<T | undefined> {
    const removed: ModalRoute[] = [];
    while (this.routes.length > 0 && !predicate(this.routes.at(-1)!)) removed.push(this.routes.pop()!);
    this.enter(route, true);
    this.tell((o) => o.didPush?.(route, route.below));
    for (const old of removed) {
      old.complete();
      old.giveWayTo(route);
      this.tell((o) => o.didRemove?.(old, route.below));
    }
    return route.popped;
  }

  /** Removes this route from anywhere in the stack; routes above it stay. */
  removeRoute(route: ModalRoute, result?: unknown): void {
    const at = this.routes.indexOf(route);
    if (at < 0) return;
    const previous = this.routes[at - 1] ?? null;
    this.routes.splice(at, 1);
    route.complete(result);
    route.leave(false);
    this.link();
    this.tell((o) => o.didRemove?.(route, previous));
  }

  /** @internal */
  didDefer(route: ModalRoute): void {
    this.callObservers((o) => o.didDefer?.(route));
  }

  /** @internal */
  didBuild(route: ModalRoute): void {
    this.callObservers((o) => o.didBuild?.(route));
  }

  /** Called when a route's exit transition has ended. @internal */
  forget(route: ModalRoute): void {
    this.link();
    route.navigator = null;
  }

  /** True once unmounted, or while the enclosing route is closing: further pops must be ignored. */
  private get isLeaving(): boolean {
    const host = this.context.route;
    return !this.mounted || (host !== null && !host.isActive);
  }

  private enter(route: ModalRoute, animated: boolean): void {
    route.navigator = this;
    this.routes.push(route);
    this.overlay?.insert(route.entry);
    this.link();
    if (animated) void route.animation.forward();
    else route.animation.value = 1;
  }

  /** Links each route to the one above it. The top route stays linked to one that is still animating out. */
  private link(): void {
    this.routes.forEach((route, i) => {
      const above = this.routes[i + 1];
      if (above) route.secondaryAnimation.follow(above);
      else if (!route.secondaryAnimation.isMoving) route.secondaryAnimation.follow(null);
    });
  }

  /**
   * Called after each change to the stack. Cancels gestures, so that a second finger cannot act on the previous page.
   */
  private tell(what: (observer: NavigatorObserver) => void): void {
    cancelGestures();
    this.callObservers(what);
  }

  private callObservers(what: (observer: NavigatorObserver) => void): void {
    callAll((this.widget.observers ?? []).map((observer) => () => what(observer)));
  }
}

export const Navigator = view(NavigatorState);
