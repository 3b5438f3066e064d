/** Web pages inside the app: a frame for each, with the channel through which the app and the page talk. */
import { textures } from '@/platform';
import { served } from '../address';
import type { ChannelMethods, World } from '../world';

export const WEB_VIEW = 'plugins.vantoria.io/webview';

interface CreationParams {
  initialUrl: string;
}

/** Opens the page; `close` ends it. */
export function openWebView(world: World, params: CreationParams): { id: number; close(): void } {
  const id = world.nextTextureId();
  const channel = `${WEB_VIEW}_${id}`;
  const view = new WebView(
    params.initialUrl,
    () => world.switches.network !== 'none',
    // A page that is being closed has nobody left to tell.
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
    evaluateJavascript: (script: string) => this.evaluate(script),
    reload: () => this.load(),
  };

  /** The page's address as the app knows it. */
  private url: string;
  private readonly running = new Map<number, (result: string) => void>();
  private lastScript = 0;

  constructor(
    private readonly firstUrl: string,
    private readonly isOnline: () => boolean,
    private readonly tell: (method: string, args: unknown) => void,
  ) {
    this.url = firstUrl;
    Object.assign(this.frame.style, { border: '0', width: '100%', height: '100%', display: 'block' });
    // The frame loads in the same turn in which the page's first messages are still on their way; they say its address.
    this.frame.addEventListener('load', () => setTimeout(() => this.tell('onPageFinished', { url: this.url })));
    addEventListener('message', this.onMessage);
  }

  load(): void {
    this.tell('onPageStarted', { url: this.url });
    if (this.isOnline()) this.frame.src = served(this.url);
    else this.tell('onPageReceivedError', { errorCode: -2, description: 'No connection', url: this.url });
  }

  close(): void {
    removeEventListener('message', this.onMessage);
  }

  private evaluate(script: string): Promise<string> {
    const page = this.frame.contentWindow;
    if (!page) return Promise.resolve('null');
    const id = ++this.lastScript;
    page.postMessage({ evaluate: script, id }, '*');
    return new Promise((resolve) => this.running.set(id, resolve));
  }

  private readonly onMessage = ({ source, data }: MessageEvent): void => {
    if (source !== this.frame.contentWindow || typeof data !== 'object') return;
    if (data.webView === 'message') {
      this.tell('javascriptChannelMessage', { channel: data.channel, message: data.message });
    } else if (data.webView === 'result') {
      this.running.get(data.id)?.(data.result);
      this.running.delete(data.id);
    } else if (data.webView === 'started') {
      this.url = this.nameOf(data.url);
    }
  };

  /** Pages of this server keep the name under which the app opened them. */
  private nameOf(address: string): string {
    const url = new URL(address);
    if (url.origin !== location.origin) return address;
    return new URL(url.pathname + url.search + url.hash, this.firstUrl).href;
  }
}
