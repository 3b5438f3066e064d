/**
 * Opens pages by URL: `RouterUtil().navigator(context, '//lesson_detail', { params })`. Also handles URLs pushed by the
 * host, and navigation back to the home page.
 */
import { Mirel } from '@/packages/vt_mirel';
import { type NavigatorOptions, type RouteParams, SmartRouter, UriUtil } from '@/packages/vt_smart_router';
import { debugPrint, device, EventChannel, launcher } from '@/platform';
import { type BuildContext, PageRouteBuilder } from '@/toolkit';
import { LoginInterceptor } from './login_interceptor';
import { routerHooks } from './router_hooks';

export const SCHEME = 'qvschema3024';
/** Route parameter that is present if anybody may have written the URL. A query can't take it away. */
export const FROM_OUTSIDE = 'fromOutside';
/** The name of the home page's route. */
export const HOME_ROUTE = 'home';
const PUSH_DELAY_MS = 500;

class Router {
  /** True once the host has sent its device id, which on Android signals that it is ready. */
  didInit = false;
  private _showHomeTab = false;
  private _place: BuildContext | null = null;
  /** The latest URL from the host that came while there was no place to open it. */
  private _waitingUrl?: string;
  private readonly _router = new SmartRouter();

  constructor() {
    this._router.init(SCHEME, { findTarget: (url, bundle) => routerHooks.routes.findTarget(url, bundle) });
    this._router.addInterceptor(new LoginInterceptor());
    setTimeout(() => this._followHost(), PUSH_DELAY_MS);
  }

  /** Opens URLs pushed by the host on this context's navigator, whatever page is on top. Without one, they wait. */
  setContext(context: BuildContext | null): void {
    this._place = context?.navigator?.overlayContext ?? null;
    if (!this._place || !this._waitingUrl) return;
    this._openFromHost(this._waitingUrl);
    this._waitingUrl = undefined;
  }

  /** Whether the home page shows its tabs rather than the welcome flow. */
  setShowHomeTab(value: boolean): void {
    this._showHomeTab = value;
  }

  /** Resolves with the opened page's result when it is popped. */
  async navigator(context: BuildContext | null, url: string, options: NavigatorOptions = {}): Promise<unknown> {
    if (!context?.navigator || !url) return null;
    const [place] = url.split('?', 1) as [string];
    if (place.includes('//action_binding_wechat')) {
      routerHooks.bindWechat();
      return null;
    }
    if (!place.includes('//main')) return this._router.navigator(context, url, options);

    const query = UriUtil.sliceUrlParams(url);
    const asked = { ...options.params, ...query };
    if (!('force' in asked) && context.navigator.canPop() && this._showHomeTab) {
      this._returnHome(context, asked);
      return null;
    }
    return this._router.navigator(context, url, {
      ...options,
      navigatorType: 'pushAndRemoveUntil',
      predicate: () => false,
      routeBuilder: (_context, { target }) =>
        new PageRouteBuilder(() => target, { settings: { name: HOME_ROUTE }, duration: 0 }),
    });
  }

  /** Goes home from the context's page. While others cover that, this waits: the learner has opened them since. */
  async goHome(context: BuildContext, params: RouteParams): Promise<void> {
    if (await context.route?.whenCurrent()) void this.navigator(context, '//main', { params });
  }

  /** Opens a URL outside the app. Rejects if the system can't handle it. */
  async launchURL(url: string | null | undefined): Promise<void> {
    if (!url) return;
    if (!(await launcher.canLaunch(url))) throw new Error(`Could not launch ${url}`);
    await launcher.launch(url);
  }

  private _returnHome(context: BuildContext, asked: Record<string, unknown>): void {
    context.navigator!.popUntil((route) => route.isFirst);
    if (!('tab' in asked)) return;
    const tab = asked['tab'] ?? '';
    if (typeof tab !== 'string') throw new TypeError('tab is not a string');
    routerHooks.showHomeTab(tab);
  }

  private _followHost(): void {
    new EventChannel('com.quorvel.tarn/router').listen((event) => this._onRouter(event), debugPrint);
  }

  private _openFromHost(url: string): void {
    const params = { log_enter_from: 'push', [FROM_OUTSIDE]: true };
    this.navigator(this._place, url, { params }).catch(debugPrint);
  }

  private _onRouter(event: unknown): void {
    if (event == null) {
      void Mirel.debug('push_router', 'routerEvent is null');
    } else if (typeof event === 'string') {
      void Mirel.debug('push_router', `routerEvent = ${event}`);
      if (this._place) this._openFromHost(event);
      else this._waitingUrl = event;
    } else if (typeof event === 'object' && 'deviceId' in event) {
      const ready = typeof event.deviceId === 'string' && event.deviceId !== '';
      if (ready && device.isAndroid) this.didInit = true;
    }
  }
}

let router: Router | undefined;

/** Returns the router singleton, creating it on first use. */
export function RouterUtil(): Router {
  return (router ??= new Router());
}
