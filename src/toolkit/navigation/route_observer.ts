/** Tells single pages when they are covered and uncovered. Dialogs and sheets count as routes, overlay layers don't. */
import { callAll } from '../core/errors';
import type { NavigatorObserver } from './navigator';
import type { ModalRoute } from './route';

export interface RouteAware {
  /** The own route has come; said at once to one that subscribes. */
  didPush(): void;
  /** The own route was closed. */
  didPop(): void;
  /** Another route covers the own one. */
  didPushNext(): void;
  /** The route that covered the own one was closed. */
  didPopNext(): void;
}

export class RouteObserver implements NavigatorObserver {
  private readonly subscribers = new Map<ModalRoute<any>, Set<RouteAware>>();

  /** A second call for the same route does nothing. */
  subscribe(aware: RouteAware, route: ModalRoute<any>): void {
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

  didPush(_route: ModalRoute<any>, previous: ModalRoute<any> | null): void {
    this.tell(previous, (aware) => aware.didPushNext());
  }

  didPop(route: ModalRoute<any>, previous: ModalRoute<any> | null): void {
    this.tell(previous, (aware) => aware.didPopNext());
    this.tell(route, (aware) => aware.didPop());
  }

  private tell(route: ModalRoute<any> | null, what: (aware: RouteAware) => void): void {
    const ofRoute = route && this.subscribers.get(route);
    if (ofRoute) callAll([...ofRoute].map((aware) => () => what(aware)));
  }
}
