/*
 * Translates between typed methods and the messages on one web view's channel. Outgoing calls wrap
 * `invoke` or `askHost`, and updates with nothing in them are not sent. Incoming calls are
 * unpacked into typed arguments and passed to the handler given at construction, whose answer may
 * go back to the host. The channel is answered from construction until `dispose`.
 */
import { askHost, Fields, isMap, MethodChannel, MissingHandlerError, replyOf } from '@/platform';
import { type WebSettings, webSettingsToMap } from './web_settings';

/**
 * Also the prefix of each view's channel name: id 1 gives 'plugins.vantoria.io/webview_1'.
 */
export const WEB_VIEW_TYPE = 'plugins.vantoria.io/webview';

export interface NavigationRequest {
  url: string;
  isForMainFrame: boolean;
}

export interface WebViewPlatformCallbacksHandler {
  onJavascriptChannelMessage(channel: string, message: string): void;
  /** Returns whether the navigation may go ahead. */
  onNavigationRequest(request: NavigationRequest): boolean;
  onPageStarted(url: string): void;
  onPageFinished(url: string): void;
  onPageReceivedError(errorCode: number, description: string, url: string): void;
}

/** The app's side of one web view's channel. A host call with an argument of the wrong type fails. */
export class MethodChannelWebViewPlatform {
  private readonly _channel: MethodChannel;

  constructor(
    id: number,
    private readonly _handler: WebViewPlatformCallbacksHandler,
  ) {
    this._channel = new MethodChannel(`${WEB_VIEW_TYPE}_${id}`);
    // Arguments that are not a map count as an empty one, so each field then gets its default.
    this._channel.setHandler((method, args) => this._onMethodCall(method, new Fields(isMap(args) ? args : {})));
  }

  /**
   * Expects only the changed settings. If they map to no keys, the host isn't called, which keeps
   * a rebuild without changes silent.
   */
  async updateSettings(settings: WebSettings): Promise<void> {
    const map = webSettingsToMap(settings);
    if (Object.keys(map).length > 0) await this._channel.invoke('updateSettings', map);
  }

  async addJavascriptChannels(names: string[]): Promise<void> {
    if (names.length > 0) await this._channel.invoke('addJavascriptChannels', names);
  }

  async removeJavascriptChannels(names: string[]): Promise<void> {
    if (names.length > 0) await this._channel.invoke('removeJavascriptChannels', names);
  }

  evaluateJavascript(script: string): Promise<string | undefined> {
    return replyOf('text', askHost(this._channel, 'evaluateJavascript', script));
  }

  async reload(): Promise<void> {
    await askHost(this._channel, 'reload');
  }

  /**
   * Must be called when the view goes away, or the channel would keep its handler and, through it,
   * the widget's state.
   */
  dispose(): void {
    this._channel.setHandler(null);
  }

  /**
   * A missing text becomes '', a missing flag false and a missing error code 0. The return value
   * is the reply to the host: for 'navigationRequest' it decides whether the page may load, while
   * the other cases return a fixed true or null.
   */
  private _onMethodCall(method: string, args: Fields): boolean | null {
    const text = (key: string) => args.text(key) ?? '';
    switch (method) {
      case 'javascriptChannelMessage':
        this._handler.onJavascriptChannelMessage(text('channel'), text('message'));
        return true;
      case 'navigationRequest':
        return this._handler.onNavigationRequest({
          url: text('url'),
          isForMainFrame: args.bool('isForMainFrame') ?? false,
        });
      case 'onPageStarted':
        this._handler.onPageStarted(text('url'));
        return null;
      case 'onPageFinished':
        this._handler.onPageFinished(text('url'));
        return null;
      case 'onPageReceivedError':
        this._handler.onPageReceivedError(args.int('errorCode') ?? 0, text('description'), text('url'));
        return true;
      default:
        // Tells the host that the method is unknown, instead of answering null as if it had been
        // handled.
        throw new MissingHandlerError(this._channel.name, method);
    }
  }
}
