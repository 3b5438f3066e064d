import type { ReactNode } from 'react';
import { flushSync } from 'react-dom';
import { Palette } from '@/constants/palette';
import { VTStatusBarModeState } from '@/infra/base';
import { canLeavePage } from '@/infra/router/leave_page';
import { confirm } from '@/infra/widget/dialog/confirm';
import { ServerErrorView } from '@/infra/widget/loading/error';
import { LoadingBar } from '@/infra/widget/loading/loading_bar';
import { Mirel } from '@/packages/vt_mirel';
import { JavascriptBridgeEngine, JavascriptMode, WebView, type WebViewController } from '@/packages/web_view';
import { BackScope, Box, GlobalKey, Positioned, PositionedFill, SafeArea, Stack, view } from '@/toolkit';
import { FeedJSBridgeAuthorizer } from '../jsbridge/authorizer';
import { type BridgePage, JsBridgeMethodImplement } from '../jsbridge/js_bridge_method_implement';
import { registerJsMethods } from '../jsbridge/js_bridge_methods';
import { WEB_APP_BAR_HEIGHT, WebAppBar, type WebAppBarState } from './web_app_bar';
import { backgroundColorOf, hasDarkBackground, type WebSchemaCommonParams, WebStatus } from './web_common_params';

/** "silent": the page shows, but it has called no bridge method, and nothing else could close it. */
type Phase = 'loading' | 'overdue' | 'loaded' | 'silent' | 'error';

const VISIBLE_EVENT_DELAY_MS = 300;
/** After this time of loading, or of silence from a page that only its own script could close, the app bar shows. */
const OVERDUE_MS = 10_000;
/** At this tap in a row, the learner may leave a page that takes over back: it may fail to act. */
const LEAVE_OFFER_TAP = 3;
const TAP_WINDOW_MS = 10_000;
const LEAVE_OFFER = { title: '要离开这个页面吗？', negative: '返回上一步', positive: '离开' };

/** For a page that can't style the app bar or hide it again. */
const PLAIN_APP_BAR = {
  immersive_status_bar: '0',
  status_bar_fade_animation: '0',
  status_bar_dark_mode: '0',
  back_btn_color: 'black',
};

/** What a page has asked for ends with it: the next one may not know how to undo it. */
const NEW_PAGE = { hasCalledApp: false, backPressByJS: false, showNavBar: true, swipeEnabled: true };

const log = (text: string) => void Mirel.info('WebViewWidget', text);

export interface WebViewWidgetProps {
  webDebuggingEnabled: boolean;
  webUrl: string;
  webCommonParams: WebSchemaCommonParams;
  customSettings: { userAgent: string; bounce_disable: string };
  webPageCallback?(status: WebStatus): void;
  /** Space above the app bar; ignored in the immersive layout. */
  topPadding: number;
  /** Called when the learner leaves by the app bar or the error view. */
  onLeave(hasLoaded: boolean): void;
}

/**
 * Shows one web page with its loading and error layers and its app bar, and decides what back does. It owns the page's
 * JS bridge, whose methods act on it through `BridgePage`.
 */
export class WebViewWidgetState extends VTStatusBarModeState<WebViewWidgetProps> implements BridgePage {
  /** Turns on debugging for all web views; set by the developer tools. */
  static webViewDebug = false;

  private _phase: Phase = 'loading';
  private _stopWaiting?: () => void;
  /** The count gives each page an app bar of its own. */
  private _page = { ...NEW_PAGE, count: 0 };
  /** Whether the current web view has shown a page. */
  private _hasShownPage = false;
  private _closeCount = 0;
  private _backTaps = 0;
  private _forgetBackTaps?: () => void;
  private _controller?: WebViewController;
  /** Changes to create the web view anew. */
  private _attempt = 0;
  private readonly _jsBridgeEngine = this.own(new JavascriptBridgeEngine(new FeedJSBridgeAuthorizer()));
  private readonly _appBarKey = new GlobalKey<WebAppBarState>();

  override initState() {
    super.initState();
    this.statusBarDarkMode = hasDarkBackground(this.widget.webCommonParams);
    log(`webUrl = ${this.widget.webUrl}`);
    this._jsBridgeEngine.pageUrl = this.widget.webUrl;
    registerJsMethods(this._jsBridgeEngine, new JsBridgeMethodImplement(this), (text) => {
      log(text);
      this._onBridgeCall();
    });
    this._enter('loading');
  }

  override onResume() {
    this.after(VISIBLE_EVENT_DELAY_MS, () => {
      if (!this._controller || !this.context.route?.isCurrent || this.lastLifecycleState !== 'resumed') return;
      this._jsBridgeEngine.fireEvent('view.onPageVisible');
    });
  }

  get appBar(): WebAppBarState | null {
    return this._appBarKey.currentState;
  }

  updateWhenDomReady(): void {
    if (this.widget.webCommonParams.background_color) this.widget.webPageCallback?.(WebStatus.finish);
    this._endLoading();
  }

  toggleNavBar(hide: unknown): void {
    const hidden = hide ?? false;
    if (typeof hidden === 'boolean') this.after(0, () => this.setState(() => (this._page.showNavBar = !hidden)));
  }

  setSwipeEnabled(enabled: boolean): void {
    this.setState(() => (this._page.swipeEnabled = enabled));
  }

  setupBackPressByJS(value: boolean): void {
    this.setState(() => (this._page.backPressByJS = value));
  }

  closeByJS(result: unknown): boolean {
    const { route } = this.context;
    const mayClose = this.widget.webCommonParams.can_close_again || this._closeCount === 0;
    if (!mayClose || !canLeavePage(this.context)) return false;
    this._closeCount++;
    if (route?.below) route.close(result);
    else this._leave();
    return true;
  }

  build() {
    const { webCommonParams, topPadding } = this.widget;
    const isPlain = this._hasPlainAppBar;
    const options = isPlain ? { ...webCommonParams, ...PLAIN_APP_BAR } : webCommonParams;
    const isImmersive = options.immersive_status_bar === '1';
    const hasAppBar = isPlain || (this._phase !== 'loading' && options.enable_title_bar && this._page.showNavBar);
    const hasSafeArea = !isImmersive;
    // One tree for all layouts: the web view would reload if it moved.
    return (
      <Box color={isPlain ? Palette.white : backgroundColorOf(options)}>
        {this._ownsBack && <BackScope onBack={() => this._onDeviceBackClick()} />}
        <SafeArea left={hasSafeArea} top={hasSafeArea} right={hasSafeArea} bottom={hasSafeArea}>
          <Stack fit="expand">
            <Positioned
              left={0}
              top={hasAppBar && !isImmersive ? topPadding + WEB_APP_BAR_HEIGHT : 0}
              right={0}
              bottom={0}
            >
              {this._buildLayers()}
            </Positioned>
            {hasAppBar && (
              <Positioned left={0} top={0} right={0}>
                <WebAppBar
                  key={`${isPlain} ${this._page.count}`}
                  globalKey={this._appBarKey}
                  webCommonParams={options}
                  isImmersiveStatusBar={isImmersive}
                  topPadding={topPadding}
                  setStatusBarDarkMode={(isDark) => void (isPlain || this.setStatusBarDarkMode(isDark))}
                  onLeftIconClick={() => this._onLeftIconClick()}
                  onShareFinish={(params) => this._onShareFinish(params)}
                />
              </Positioned>
            )}
          </Stack>
        </SafeArea>
      </Box>
    );
  }

  override afterBuild() {
    // The plain app bar may have come or gone.
    this.setStatusBarDarkMode(this.statusBarDarkMode);
  }

  /** The plain app bar is white. The page's own mode applies again once it has gone. */
  override get hasLightIcons(): boolean {
    return this.statusBarDarkMode && !this._hasPlainAppBar;
  }

  private get _hasPlainAppBar(): boolean {
    return this._phase === 'overdue' || this._phase === 'silent' || !this._isTrusted;
  }

  private _buildLayers(): ReactNode {
    const { webUrl, webCommonParams, customSettings, webDebuggingEnabled } = this.widget;
    return (
      <Stack fit="expand">
        <WebView
          key={this._attempt}
          initialUrl={webUrl}
          javascriptMode={JavascriptMode.unrestricted}
          javascriptChannels={[this._jsBridgeEngine.bridgeChannel]}
          bridgeEngine={this._jsBridgeEngine}
          customerSettingParams={customSettings}
          userAgent={customSettings.userAgent}
          debuggingEnabled={webDebuggingEnabled || WebViewWidgetState.webViewDebug}
          onWebViewCreated={(controller) => this._onWebViewCreated(controller)}
          onPageStarted={() => this._onPageStarted()}
          onPageFinished={() => this._onPageFinished()}
          onPageReceivedError={() => this._onPageReceivedError()}
        />
        {(this._phase === 'loading' || this._phase === 'overdue') && (
          <PositionedFill>
            <Box color={backgroundColorOf(webCommonParams)}>
              <LoadingBar initialShow />
            </Box>
          </PositionedFill>
        )}
        {this._phase === 'error' && (
          <PositionedFill>
            <Box color={Palette.white}>
              <ServerErrorView retryClosure={() => this._webViewReLoadCallback()} backClosure={() => this._leave()} />
            </Box>
          </PositionedFill>
        )}
      </Stack>
    );
  }

  /** Whether the page can call the app, and so can end its loading, style the app bar and bring it back. */
  private get _isTrusted(): boolean {
    return this._jsBridgeEngine.isPermitted('app.domReady');
  }

  /** Whether the page has disabled system back or receives it as an event. It does so only while it shows. */
  private get _ownsBack(): boolean {
    const { gestures_back_able, enable_intercept_back_press } = this.widget.webCommonParams;
    const interceptsBack = this._page.backPressByJS && enable_intercept_back_press && gestures_back_able !== '1';
    return this._phase === 'loaded' && (!this._page.swipeEnabled || interceptsBack);
  }

  private _onShareFinish(params: 'friend' | 'moment'): void {
    if (this._controller) this._jsBridgeEngine.fireEvent('app.onShareFinish', { params });
  }

  private _onWebViewCreated(controller: WebViewController): void {
    log('onWebViewCreated');
    this.widget.webPageCallback?.(WebStatus.start);
    this._controller = controller;
  }

  private _onPageStarted(): void {
    this.setState(() => (this._page = { ...NEW_PAGE, count: this._page.count + 1 }));
    if (this._phase === 'loaded') this._enter('loaded');
  }

  private _onBridgeCall(): void {
    this._page.hasCalledApp = true;
    if (this._phase === 'silent') this._enter('loaded');
  }

  private _onPageFinished(): void {
    log('onPageFinished');
    if (this.widget.webCommonParams.background_color && this._isTrusted) return;
    this.widget.webPageCallback?.(WebStatus.finish);
    this._endLoading();
  }

  private _onPageReceivedError(): void {
    log('onPageReceivedError');
    this.widget.webPageCallback?.(WebStatus.error);
    this._enter('error');
  }

  private _enter(phase: Phase): void {
    this.setState(() => (this._phase = phase));
    this._stopWaiting?.();
    this._stopWaiting = this.after(OVERDUE_MS, () => {
      if (phase === 'loading') this._enter('overdue');
      else if (phase === 'loaded' && !this._page.hasCalledApp && this._isOnlyLeftByJS) this._enter('silent');
    });
  }

  /** Whether there is no app bar, and the screen that embeds the page refuses back or has no page below it. */
  private get _isOnlyLeftByJS(): boolean {
    const { route } = this.context;
    return !this.widget.webCommonParams.enable_title_bar && Boolean(route?.isFirst || route?.hasBackGuards);
  }

  /** Renders synchronously: a page sets its title right after "app.domReady", and needs the app bar mounted for it. */
  private _endLoading(): void {
    if (this._phase !== 'loading' && this._phase !== 'overdue') return;
    this._hasShownPage = true;
    if (this.widget.webCommonParams.status_bar_dark_mode === '1') this.setStatusBarDarkMode(true);
    flushSync(() => this._enter('loaded'));
  }

  /** Some web views ignore "reload" until they have shown a page, so before that a new one loads the URL. */
  private _webViewReLoadCallback(): void {
    this._enter('loading');
    if (this._hasShownPage) this._controller?.reload().catch(() => this._onPageReceivedError());
    else this.setState(() => this._attempt++);
  }

  private _onDeviceBackClick(): boolean {
    if (this._page.swipeEnabled) void this._passOnBack();
    return false;
  }

  private _onLeftIconClick(): void {
    if (this._page.backPressByJS && this._phase === 'loaded') void this._passOnBack();
    else this._leave();
  }

  /** Only the learner can tell a page that steps back inside itself from one that ignores the event. */
  private async _passOnBack(): Promise<void> {
    this._forgetBackTaps?.();
    this._forgetBackTaps = this.after(TAP_WINDOW_MS, () => (this._backTaps = 0));
    if (++this._backTaps < LEAVE_OFFER_TAP) return this._fireBackEvent();
    this._backTaps = 0;
    const leaves = await confirm(this.context, LEAVE_OFFER);
    if (leaves) this._leave();
    else if (leaves === false) this._fireBackEvent();
  }

  /** Leaves the page if it doesn't take the event, so that back never dead-ends. */
  private _fireBackEvent(): void {
    const errorHandler = () => void (this.context.route?.isCurrent && this._leave());
    try {
      this._jsBridgeEngine.fireEvent('view.onClickBackEvent', undefined, { errorHandler });
    } catch {
      errorHandler();
    }
  }

  private _leave(): void {
    this.widget.onLeave(this._phase === 'loaded');
  }
}

export const WebViewWidget = view(WebViewWidgetState);
