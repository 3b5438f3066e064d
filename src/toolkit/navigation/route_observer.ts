/** Notifies pages when they are covered and uncovered. Dialogs and sheets count as routes, overlay entries don't. */
import { callAll } from '../core/errors';
import type { NavigatorObserver } from './navigator';
import type { ModalRoute } from './route';

export interface RouteAware {
  /** This route was pushed. Called immediately on subscription. */
  didPush(): void;
  /** This route was popped, replaced or removed. */
  didPop(): void;
  /** Another route was pushed on top of this one. */
  didPushNext(): void;
  /** The route on top of this one was popped. */
  didPopNext(): void;
}

export class RouteObserver implements NavigatorObserver {
  private readonly subscribers = new Map<ModalRoute, Set<RouteAware>>();

  /** Subscribing again to the same route does nothing. */
  subscribe(aware: RouteAware, route: ModalRoute): void {
    let ofRoute = this.subscribers.get(route);
    if (!ofRoute) this.subscribers.set(route, (ofRoute = new Set()));
    if (ofRoute.has(aware)) return;
    ofRoute.add(aware);
    aware.didPush();
  }

  unsubscribe(aware: RouteAware): void {
    for (const [route, ofRoute] of this.subscribers) {
      if (ofRoute.delete(aware) && ofRoute.size === 0) this.subscribers.delete(route);
    }
  }

  didPush(_route: ModalRoute, previous: ModalRoute | null): void {
    this.tell(previous, (aware) => aware.didPushNext());
  }

  didPop(route: ModalRoute, previous: ModalRoute | null): void {
    this.tell(previous, (aware) => aware.didPopNext());
    this.didRemove(route);
  }

  didRemove(route: ModalRoute): void {
    this.tell(route, (aware) => aware.didPop());
  }

  didReplace({ oldRoute }: { oldRoute: ModalRoute }): void {
    this.didRemove(oldRoute);
  }

  private tell(route: ModalRoute | null, what: (aware: RouteAware) => void): void {
    const ofRoute = route && this.subscribers.get(route);
    if (ofRoute) callAll([...ofRoute].map((aware) => () => what(aware)));
  }
}
