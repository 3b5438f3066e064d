/** The app's one navigator and what watches its pages, for code that has no view of its own to start from. */
import { GlobalKey, type NavigatorState, RouteObserver } from '@/toolkit';

export const navigatorKey = new GlobalKey<NavigatorState>();

/** Tells pages when they are covered and uncovered. */
export const routeObserver = new RouteObserver();
