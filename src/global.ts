/** The root navigator and its route observer, for code that has no `BuildContext`. */
import { GlobalKey, type NavigatorState, RouteObserver } from '@/toolkit';

export const navigatorKey = new GlobalKey<NavigatorState>();

/** Notifies pages when they are covered and uncovered. */
export const routeObserver = new RouteObserver();
