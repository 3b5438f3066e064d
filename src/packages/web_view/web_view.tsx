/*
 * Connects the props of a web view to a view drawn by the host. The first props become the
 * creation parameters, and once the host reports an id, a channel and a controller are set up for
 * it. From then on each rebuild hands the controller a full set of settings and channel names, and
 * the controller works out what to send. Calls from the host come back through the handler
 * methods, which read the current props, so a rebuild can swap callbacks without telling the host.
 */
import { unwatched } from '@/platform';
import { PlatformView, State, view } from '@/toolkit';
import type { JavascriptBridgeEngine } from './bridge_engine';
import {
  AutoMediaPlaybackPolicy,
  type CreationParams,
  creationParamsToMap,
  JavascriptMode,
  type WebSettings,
} from './web_settings';
import { type JavascriptChannel, WebViewController } from './web_view_controller';
import {
  MethodChannelWebViewPlatform,
  type NavigationRequest,
  WEB_VIEW_TYPE,
  type WebViewPlatformCallbacksHandler,
} from './webview_method_channel';

/** The error code of a web view that the host could not create. */
const NOT_CREATED = -1;

export interface WebViewProps {
  onWebViewCreated?(controller: WebViewController): void;
  initialUrl: string;
  /** Disabled by default. */
  javascriptMode?: JavascriptMode;
  javascriptChannels?: readonly JavascriptChannel[];
  /** Without one, every navigation goes ahead. */
  navigationDelegate?(request: NavigationRequest): 'navigate' | 'prevent';
  onPageStarted?(url: string): void;
  onPageFinished?(url: string): void;
  debuggingEnabled?: boolean;
  /** Is given the controller and kept informed of the page's URL. */
  bridgeEngine?: JavascriptBridgeEngine;
  /** Further settings for the host. */
  customerSettingParams?: Record<string, unknown>;
  /** Also called, instead of `onWebViewCreated`, if the host can't create the view. */
  onPageReceivedError?(errorCode: number, description: string, url: string): void;
  gestureNavigationEnabled?: boolean;
  userAgent?: string;
  autoMediaPlaybackPolicy?: AutoMediaPlaybackPolicy;
}

/** Fills its box with the host's web view. Moving it in the tree creates a new one, which loads `initialUrl` again. */
class WebViewState extends State<WebViewProps> implements WebViewPlatformCallbacksHandler {
  /**
   * Taken once, from the first props, and not replaced on a rebuild. It also records what the host
   * was given at creation, which is the starting point for later comparisons.
   */
  private _creationParams!: CreationParams;
  /**
   * Unset until the host has created the view; until then, changed props are not sent.
   */
  private _controller?: WebViewController;

  override initState() {
    const { initialUrl, autoMediaPlaybackPolicy } = this.widget;
    this._creationParams = {
      initialUrl,
      settings: this._settings,
      javascriptChannelNames: this._channelNames,
      autoMediaPlaybackPolicy:
        autoMediaPlaybackPolicy ?? AutoMediaPlaybackPolicy.require_user_action_for_all_media_types,
    };
  }

  override didUpdateWidget() {
    this._updateHost();
  }

  build() {
    return (
      <PlatformView
        viewType={WEB_VIEW_TYPE}
        creationParams={creationParamsToMap(this._creationParams)}
        onCreated={(id) => this._onWebViewPlatformCreated(id)}
        onError={(error) => this.onPageReceivedError(NOT_CREATED, String(error), this.widget.initialUrl)}
      />
    );
  }

  /**
   * Looks the channel up by name in the current props. A message for a name that is no longer
   * there is dropped, and if two channels share a name, the first one gets it.
   */
  onJavascriptChannelMessage(channel: string, message: string): void {
    this.widget.javascriptChannels?.find(({ name }) => name === channel)?.onMessageReceived(message);
  }

  onNavigationRequest(request: NavigationRequest): boolean {
    const { navigationDelegate } = this.widget;
    return !navigationDelegate || navigationDelegate(request) === 'navigate';
  }

  /**
   * The bridge engine gets the URL first, so it is up to date when the app's own callback runs.
   */
  onPageStarted(url: string): void {
    this._setPageUrl(url);
    this.widget.onPageStarted?.(url);
  }

  onPageFinished(url: string): void {
    this._setPageUrl(url);
    this.widget.onPageFinished?.(url);
  }

  /**
   * Reached in two ways: by a call from the host, and from `build` with code -1 when the view
   * could not be created.
   */
  onPageReceivedError(errorCode: number, description: string, url: string): void {
    this.widget.onPageReceivedError?.(errorCode, description, url);
  }

  /**
   * Always a complete set, with defaults filled in: a prop that is taken away goes back to its
   * default instead of keeping its last value. The custom settings are copied, so that adding a
   * key to the caller's object later doesn't alter the set kept for comparison.
   */
  private get _settings(): WebSettings {
    const { widget } = this;
    return {
      javascriptMode: widget.javascriptMode ?? JavascriptMode.disabled,
      hasNavigationDelegate: widget.navigationDelegate !== undefined,
      debuggingEnabled: widget.debuggingEnabled ?? false,
      custom: { ...widget.customerSettingParams },
      gestureNavigationEnabled: widget.gestureNavigationEnabled ?? false,
      userAgent: widget.userAgent ?? null,
    };
  }

  private get _channelNames(): string[] {
    return (this.widget.javascriptChannels ?? []).map(({ name }) => name);
  }

  /**
   * The controller must start from the creation parameters, not from the current props, because it
   * compares against what the host already has. If the view was created with channel 'a' and the
   * props now name 'b', the update below removes 'a' and adds 'b'; starting from the current
   * props, it would find no difference. `onWebViewCreated` comes last, when the bridge engine
   * already has its URL and controller.
   */
  private _onWebViewPlatformCreated(id: number): void {
    const { initialUrl, settings, javascriptChannelNames } = this._creationParams;
    const platform = this.own(new MethodChannelWebViewPlatform(id, this));
    const controller = new WebViewController(platform, settings, javascriptChannelNames);
    this._controller = controller;
    // The props may have changed while the host was creating the view.
    this._updateHost();
    this._setPageUrl(initialUrl);
    if (this.widget.bridgeEngine) this.widget.bridgeEngine.webViewController = controller;
    this.widget.onWebViewCreated?.(controller);
  }

  /**
   * Does nothing before the controller exists; `_onWebViewPlatformCreated` calls it again to catch
   * up. The result is not awaited, so a rebuild doesn't wait for the host.
   */
  private _updateHost(): void {
    if (this._controller) void unwatched(this._controller.update(this._settings, this._channelNames));
  }

  private _setPageUrl(url: string): void {
    if (this.widget.bridgeEngine) this.widget.bridgeEngine.pageUrl = url;
  }
}

export const WebView = view(WebViewState);
