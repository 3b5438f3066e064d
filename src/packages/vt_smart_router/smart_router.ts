/**
 * Opens a page for a route URL: completes the URL, merges its query into the parameters, builds the page from the route
 * table, runs the interceptors and pushes the route. Independent of the app.
 */
import type { ReactNode } from 'react';
import { debugPrint } from '@/platform';
import {
  type BuildContext,
  type ModalRoute,
  type NavigatorState,
  PageRoute,
  preloadPage,
  type RoutePredicate,
} from '@/toolkit';
import { SmartBundle } from './smart_bundle';
import { type RouteParams, UriUtil } from './uri_util';

type NavigatorType = 'push' | 'pushReplacement' | 'pushAndRemoveUntil';

/** The results of a navigation that opened nothing. */
export enum RouteResult {
  IntentNull = 'IntentNull',
  InterceptorReturn = 'InterceptorReturn',
  TargetNull = 'TargetNull',
}

/** Whether a navigation opened nothing. */
export function isRouteResult(result: unknown): result is RouteResult {
  return Object.values<unknown>(RouteResult).includes(result);
}

export interface RouteIntent {
  /** The full URL, including the query. */
  url: string;
  realRouteUrl: string;
  routeUrl: string | null;
  target: ReactNode;
  params: RouteParams;
}

export interface IRouterMapping {
  /** Builds a route's page from its parameters. Returns null for an unknown route. */
  findTarget(url: string, bundle: SmartBundle): ReactNode;
}

export interface IInterceptor {
  matchInterceptRules(url: string, params: RouteParams): boolean;
  /** Resolves with true to continue the navigation. */
  onInterceptRoute(context: BuildContext | null, url: string, params: RouteParams): Promise<boolean>;
}

type RouteBuilder = (context: BuildContext, intent: RouteIntent) => ModalRoute;

export interface NavigatorOptions {
  navigatorType?: NavigatorType | null;
  /** Mutated: the URL's query values are merged into it. */
  params?: RouteParams | null;
  /** Pops the current page first. */
  popCurrent?: boolean;
  predicate?: RoutePredicate;
  /** The result of the page being replaced. */
  result?: unknown;
  routeBuilder?: RouteBuilder;
}

const defaultRoute: RouteBuilder = (_context, { target, routeUrl }) =>
  new PageRoute(() => target, { name: routeUrl ?? undefined });

export class SmartRouter {
  private _scheme = '';
  private _mapping: IRouterMapping | null = null;
  private readonly _interceptors: IInterceptor[] = [];

  private readonly _loadingUrls = new Set<string>();

  init(scheme: string, mapping: IRouterMapping): this {
    this._scheme = scheme;
    this._mapping = mapping;
    return this;
  }

  addInterceptor(interceptor: IInterceptor): this {
    this._interceptors.push(interceptor);
    return this;
  }

  /**
   * Resolves with the opened page's result when it is popped, or with the reason why none was opened. A page that the
   * learner has opened since stays in front: then nothing is pushed, and the result is null. A link from outside has no
   * page that it comes from, and opens above whatever the app has opened meanwhile.
   */
  async navigator(context: BuildContext | null, url: string, options: NavigatorOptions = {}): Promise<unknown> {
    // Read it now: the calling view may unmount while an interceptor awaits a login.
    const navigator = context?.navigator ?? null;
    const opener = context?.route;
    const isLate = opener && (opener.isUnderPage ? () => true : navigator?.watchPages());
    const intent = this.getRouteIntent(url, options.params);
    if (!intent) return RouteResult.IntentNull;
    const interceptor = this._interceptors.find((one) => one.matchInterceptRules(url, intent.params));
    if (interceptor && !(await interceptor.onInterceptRoute(context, url, intent.params))) {
      return RouteResult.InterceptorReturn;
    }
    // Always await, even without an interceptor: callers close their dialog synchronously after this call.
    const loading = preloadPage(intent.target);
    if (loading && this._loadingUrls.has(intent.url)) return null;
    await (loading && this._awaitCode(intent.url, loading));
    if (options.popCurrent) navigator?.pop();
    if (intent.target == null) return RouteResult.TargetNull;
    if (!context || !navigator) return null;

    const route = (options.routeBuilder ?? defaultRoute)(context, intent);
    switch (options.navigatorType) {
      case 'pushReplacement':
        return (await replace(navigator, opener, route, options.result)) ?? null;
      case 'pushAndRemoveUntil':
        return (await navigator.pushAndRemoveUntil(route, options.predicate ?? (() => false))) ?? null;
      default:
        return isLate?.() ? null : ((await navigator.push(route)) ?? null);
    }
  }

  /** No transition covers the screen yet, so a second tap would open the page twice. */
  private async _awaitCode(url: string, loading: Promise<void>): Promise<void> {
    this._loadingUrls.add(url);
    // The page itself retries and shows the error.
    await loading.catch(debugPrint);
    this._loadingUrls.delete(url);
  }

  getRouteIntent(url: string | null | undefined, params?: RouteParams | null): RouteIntent | null {
    if (!url) return null;
    const complete = UriUtil.completeUrl(this._scheme, url.trim());
    const merged = UriUtil.mergeParams(params, UriUtil.sliceUrlParams(complete));
    const realRouteUrl = UriUtil.getRealRouteUrl(complete);
    const routeUrl = UriUtil.getRouteUrl(complete);
    const bundle = new SmartBundle(merged);
    const target = this._findTarget(realRouteUrl, bundle) ?? (routeUrl && this._findTarget(routeUrl, bundle));
    return { url: complete, realRouteUrl, routeUrl, target, params: merged };
  }

  private _findTarget(url: string, bundle: SmartBundle): ReactNode {
    try {
      return this._mapping?.findTarget(url, bundle) ?? null;
    } catch (error) {
      debugPrint(`The page of ${url} could not be built: ${error}`);
      return null;
    }
  }
}

/** Replaces the page that navigates. If it has closed meanwhile, the new page opens above whatever is there now. */
function replace(navigator: NavigatorState, opener: ModalRoute | null | undefined, route: ModalRoute, result: unknown) {
  if (!opener) return navigator.pushReplacement(route, result);
  return opener.isActive ? opener.replaceWith(route, result) : navigator.push(route);
}
