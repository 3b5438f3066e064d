import { changedWebSettings, JavascriptMode, type WebSettings } from './web_settings';
import type { MethodChannelWebViewPlatform } from './webview_method_channel';

/** The page posts to it with `window[name].postMessage(text)`. */
export interface JavascriptChannel {
  name: string;
  onMessageReceived(message: string): void;
}

/** Drives one web view. It remembers what the host was last sent, so that updates carry only the differences. */
export class WebViewController {
  constructor(
    private readonly _platform: MethodChannelWebViewPlatform,
    private _settings: WebSettings,
    private _channelNames: string[],
  ) {}

  /** Resolves with the script's result as text. */
  async evaluateJavascript(script: string): Promise<string | undefined> {
    if (this._settings.javascriptMode === JavascriptMode.disabled) {
      throw new Error('JavaScript mode must be enabled/unrestricted when calling evaluateJavascript.');
    }
    return this._platform.evaluateJavascript(script);
  }

  reload(): Promise<void> {
    return this._platform.reload();
  }

  /** Called by `WebView` when its props change. */
  async update(settings: WebSettings, channelNames: string[]): Promise<void> {
    const changed = changedWebSettings(this._settings, settings);
    const held = this._channelNames;
    this._settings = settings;
    this._channelNames = channelNames;
    await Promise.all([
      this._platform.updateSettings(changed),
      this._platform.removeJavascriptChannels(held.filter((name) => !channelNames.includes(name))),
      this._platform.addJavascriptChannels(channelNames.filter((name) => !held.includes(name))),
    ]);
  }
}
