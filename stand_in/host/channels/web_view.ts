/** In-app web views: an iframe for each, with a message channel between the app and the page. */
import { textures } from '@/platform';
import { served } from '../address';
import type { ChannelMethods, World } from '../world';

export const WEB_VIEW = 'plugins.vantoria.io/webview';

/** No `allow-top-navigation`: a link with `target=_top` would replace the app and hand its channels to a foreign page. */
const SANDBOX = 'allow-scripts allow-same-origin allow-forms allow-modals';

interface CreationParams {
  initialUrl: string;
}

/** Opens the page; `close` disposes it. */
export function openWebView(world: World, params: CreationParams): { id: number; close(): void } {
  const id = world.nextTextureId();
  const channel = `${WEB_VIEW}_${id}`;
  const view = new WebView(
    params.initialUrl,
    () => world.switches.network !== 'none',
    // Ignore failures: a closing page has no handler left.
    (method, args) => void world.app.invoke(channel, method, args).catch(() => {}),
  );
  world.channels.set(channel, view.methods);
  textures.attach(id, view.frame);
  view.load();
  return {
    id,
    close() {
      world.channels.delete(channel);
      textures.detach(id);
      view.close();
    },
  };
}

class WebView {
  readonly frame = document.createElement('iframe');
  readonly methods: ChannelMethods = {
    updateSettings: () => null,
    addJavascriptChannels: () => null,
    removeJavascriptChannels: () => null,
    evaluateJavascript: (script: string) => this._evaluate(script),
    reload: () => this.load(),
  };

  /** The page's URL as the app sees it. */
  private _url: string;
  private readonly _running = new Map<number, (result: string) => void>();
  private _lastScript = 0;

  constructor(
    private readonly _firstUrl: string,
    private readonly _isOnline: () => boolean,
    private readonly _tell: (method: string, args: unknown) => void,
  ) {
    this._url = _firstUrl;
    this.frame.setAttribute('sandbox', SANDBOX);
    Object.assign(this.frame.style, { border: '0', width: '100%', height: '100%', display: 'block' });
    // Deferred: `load` fires before the page's first messages, which carry its URL, have arrived.
    this.frame.addEventListener('load', () => setTimeout(() => this._tell('onPageFinished', { url: this._url })));
    addEventListener('message', this._onMessage);
  }

  load(): void {
    this._tell('onPageStarted', { url: this._url });
    if (this._isOnline()) this.frame.src = served(this._url);
    else this._tell('onPageReceivedError', { errorCode: -2, description: 'No connection', url: this._url });
  }

  close(): void {
    removeEventListener('message', this._onMessage);
  }

  private _evaluate(script: string): Promise<string> {
    const page = this.frame.contentWindow;
    if (!page) return Promise.resolve('null');
    const id = ++this._lastScript;
    page.postMessage({ evaluate: script, id }, '*');
    return new Promise((resolve) => this._running.set(id, resolve));
  }

  private readonly _onMessage = ({ source, data }: MessageEvent): void => {
    if (source !== this.frame.contentWindow || typeof data !== 'object') return;
    if (data.webView === 'message') {
      this._tell('javascriptChannelMessage', { channel: data.channel, message: data.message });
    } else if (data.webView === 'result') {
      this._running.get(data.id)?.(data.result);
      this._running.delete(data.id);
    } else if (data.webView === 'started') {
      this._url = this._nameOf(data.url);
    }
  };

  /** Pages on this server keep the host name that the app opened them with. */
  private _nameOf(address: string): string {
    const url = new URL(address);
    if (url.origin !== location.origin) return address;
    return new URL(url.pathname + url.search + url.hash, this._firstUrl).href;
  }
}
