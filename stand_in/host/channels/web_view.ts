/** In-app web views: an iframe for each, with a message channel between the app and the page. */
import { parseUrl } from '@/infra/util/url/parse_url';
import { PlatformError, textures } from '@/platform';
import { served } from '../address';
import type { ChannelMethods, World } from '../world';

export const WEB_VIEW = 'plugins.vantoria.io/webview';

/** No `allow-top-navigation`: a `target=_top` link would replace the app and hand its channels to a foreign page. */
const SANDBOX = 'allow-scripts allow-same-origin allow-forms allow-modals';

/** On iOS, touches that start this close to the left edge go to the app, for the back swipe. */
const EDGE = 20;

interface CreationParams {
  initialUrl: string;
}

/** Opens the page; `close` disposes it. */
export function openWebView(world: World, params: CreationParams): { id: number; close(): void } {
  const id = world.nextTextureId();
  const channel = `${WEB_VIEW}_${id}`;
  const view = new WebView(
    () => world.switches.network !== 'none',
    // Ignore failures: a closing page has no handler left.
    (method, args) => void world.app.invoke(channel, method, args).catch(() => {}),
  );
  world.channels.set(channel, view.methods);
  textures.attach(id, world.switches.platform === 'ios' ? besideEdge(view.frame) : view.frame);
  // Deferred: the app can't handle the view's calls before it has been told the id.
  const firstLoad = setTimeout(() => view.load(params.initialUrl));
  return {
    id,
    close() {
      clearTimeout(firstLoad);
      world.channels.delete(channel);
      textures.detach(id);
      view.close();
    },
  };
}

/** The toolkit lets only the element that it is given take touches, not what that contains. */
function besideEdge(frame: HTMLElement): HTMLElement {
  const edge = document.createElement('div');
  for (const element of [frame, edge]) element.style.pointerEvents = 'auto';
  // Otherwise a mouse that moves on over the frame is lost to the app.
  edge.onpointerdown = ({ pointerId }) => edge.setPointerCapture(pointerId);
  Object.assign(edge.style, { position: 'absolute', left: '0', top: '0', width: `${EDGE}px`, height: '100%' });
  const both = document.createElement('div');
  both.append(frame, edge);
  return both;
}

/** The error codes of Android's web view. */
const ERROR_HOST_LOOKUP = -2;
const ERROR_UNSUPPORTED_SCHEME = -10;

/**
 * Talks to pages that include `WEB_VIEW_SCRIPT`. A page says its own URL, so that is believed only as far as the
 * browser confirms it: messages must come from the frame itself, and from the origin that was reported to the app.
 */
class WebView {
  readonly frame = document.createElement('iframe');
  readonly methods: ChannelMethods = {
    updateSettings: () => null,
    addJavascriptChannels: () => null,
    removeJavascriptChannels: () => null,
    evaluateJavascript: (script: string) => this._evaluate(script),
    // A WKWebView ignores it until a page has loaded.
    reload: () => void (this._hasLoaded && this.load(this._url)),
  };

  /** The page's URL as the app sees it. */
  private _url = '';
  /** The origin that pages of this server go by: that of the `.example` URL last loaded. */
  private _alias = location.origin;
  /** The real origin of the page in the frame; unset until the page has announced itself. */
  private _origin?: string;
  private _hasLoaded = false;
  /** Whether the app knows of the navigation that the frame's next `load` event ends. */
  private _isStartReported = false;
  private readonly _running = new Map<number, (result: string) => void>();
  private _lastScript = 0;

  constructor(
    private readonly _isOnline: () => boolean,
    private readonly _tell: (method: string, args: unknown) => void,
  ) {
    this.frame.setAttribute('sandbox', SANDBOX);
    Object.assign(this.frame.style, { border: '0', width: '100%', height: '100%', display: 'block' });
    // Deferred: `load` fires before the page's first messages, which carry its URL, have arrived.
    this.frame.addEventListener('load', () => this.frame.src && setTimeout(() => this._onLoad()));
    addEventListener('message', this._onMessage);
  }

  load(url: string): void {
    this._start(url, undefined);
    // Any other scheme could run a script in the app's own origin.
    const target = /^https?:/i.test(url) ? parseUrl(url) : undefined;
    if (!target) {
      this._fail(ERROR_UNSUPPORTED_SCHEME, 'Unsupported URL');
      return;
    }
    if (!this._isOnline()) {
      this._fail(ERROR_HOST_LOOKUP, 'No connection');
      return;
    }
    this._alias = target.origin;
    this.frame.src = served(url);
  }

  close(): void {
    removeEventListener('message', this._onMessage);
  }

  private _start(url: string, origin: string | undefined): void {
    this._url = url;
    this._origin = origin;
    this._isStartReported = true;
    this._tell('onPageStarted', { url });
  }

  private _onLoad(): void {
    // The page went on to one without the script, whose URL the browser keeps from us.
    if (!this._isStartReported) this._start('about:blank', undefined);
    this._isStartReported = false;
    this._hasLoaded = true;
    const status = statusOf(this.frame);
    if (status >= 400) this._fail(status, `HTTP ${status}`);
    this._tell('onPageFinished', { url: this._url });
  }

  private _fail(errorCode: number, description: string): void {
    this._tell('onPageReceivedError', { errorCode, description, url: this._url });
  }

  private _evaluate(script: string): Promise<string> {
    const page = this.frame.contentWindow;
    if (!page || !this._origin) throw new PlatformError('no_page', 'No page can run the script');
    const id = ++this._lastScript;
    // Never "*": the frame may have navigated away since the app checked its URL.
    page.postMessage({ evaluate: script, id }, this._origin);
    return new Promise((resolve) => this._running.set(id, resolve));
  }

  private readonly _onMessage = ({ source, origin, data }: MessageEvent): void => {
    if (!source || source !== this.frame.contentWindow) return;
    if (data?.webView === 'started') this._start(this._nameOf(data.url, origin), origin);
    if (origin !== this._origin) return;
    if (data?.webView === 'message') {
      this._tell('javascriptChannelMessage', { channel: data.channel, message: data.message });
    } else if (data?.webView === 'result') {
      this._running.get(data.id)?.(data.result);
      this._running.delete(data.id);
    } else if (data?.webView === 'navigate') {
      this.load(String(data.url));
    }
  };

  private _nameOf(claimed: string, origin: string): string {
    const url = parseUrl(claimed);
    if (url?.origin !== origin) return origin;
    return origin === location.origin ? this._alias + url.pathname + url.search + url.hash : url.href;
  }
}

/** The HTTP status of the frame's page; 0 for a page of another origin, and in browsers that don't tell. */
function statusOf({ contentWindow }: HTMLIFrameElement): number {
  try {
    const [navigation] = contentWindow!.performance.getEntriesByType('navigation') as PerformanceNavigationTiming[];
    return navigation?.responseStatus ?? 0;
  } catch {
    return 0;
  }
}
