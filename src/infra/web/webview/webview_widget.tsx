import type { ReactNode } from 'react';
import { flushSync } from 'react-dom';
import { Palette } from '@/constants/palette';
import { VTStatusBarModeState } from '@/infra/base';
import { ServerErrorView } from '@/infra/widget/loading/error';
import { LoadingBar } from '@/infra/widget/loading/loading_bar';
import { Mirel } from '@/packages/vt_mirel';
import { JavascriptBridgeEngine, JavascriptMode, WebView, type WebViewController } from '@/packages/web_view';
import {
  BackScope,
  Box,
  Column,
  Expanded,
  GlobalKey,
  Positioned,
  PositionedFill,
  SafeArea,
  Stack,
  view,
} from '@/toolkit';
import { FeedJSBridgeAuthorizer } from '../jsbridge/authorizer';
import { type BridgePage, JsBridgeMethodImplement } from '../jsbridge/js_bridge_method_implement';
import { registerJsMethods } from '../jsbridge/js_bridge_methods';
import { WebAppBar, type WebAppBarState } from './web_app_bar';
import { backgroundColorOf, type WebSchemaCommonParams, WebStatus } from './web_common_params';

const VISIBLE_EVENT_DELAY_MS = 300;

const log = (text: string) => void Mirel.info('WebViewWidget', text);

export interface WebViewWidgetProps {
  webDebuggingEnabled: boolean;
  webUrl: string;
  webCommonParams: WebSchemaCommonParams;
  customSettings: { userAgent: string; bounce_disable: string };
  webPageCallback?(status: WebStatus): void;
  /** Space above the app bar; ignored in the immersive layout. */
  topPadding: number;
}

/**
 * Shows one web page with its loading and error layers and its app bar, and decides what back does. It owns the page's
 * JS bridge, whose methods act on it through `BridgePage`.
 */
export class WebViewWidgetState extends VTStatusBarModeState<WebViewWidgetProps> implements BridgePage {
  /** Turns on debugging for all web views; set by the developer tools. */
  static webViewDebug = false;

  private _phase: 'loading' | 'loaded' | 'error' = 'loading';
  private _backPressByJS = false;
  private _showNavBar = true;
  private _swipeEnabled = true;
  private _closeCount = 0;
  private _controller?: WebViewController;
  /** Changes to create the web view anew. */
  private _attempt = 0;
  private readonly _jsBridgeEngine = this.own(new JavascriptBridgeEngine(new FeedJSBridgeAuthorizer()));
  private readonly _appBarKey = new GlobalKey<WebAppBarState>();

  override initState() {
    super.initState();
    log(`webUrl = ${this.widget.webUrl}`);
    registerJsMethods(this._jsBridgeEngine, new JsBridgeMethodImplement(this), log);
  }

  override onResume() {
    this.after(VISIBLE_EVENT_DELAY_MS, () => {
      if (!this._controller || !this.context.route?.isCurrent || this.lastLifecycleState !== 'resumed') return;
      this._jsBridgeEngine.fireEvent('view.onPageVisible');
    });
  }

  override didPop() {
    super.didPop();
    this._restoreStatusBar();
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
    if (typeof hidden === 'boolean') this.after(0, () => this.setState(() => (this._showNavBar = !hidden)));
  }

  setSwipeEnabled(enabled: boolean): void {
    this._swipeEnabled = enabled;
  }

  setupBackPressByJS(value: boolean): void {
    this._backPressByJS = value;
  }

  closeByJS(result: unknown): boolean {
    if (!this._canLeave || (!this.widget.webCommonParams.can_close_again && this._closeCount > 0)) return false;
    this._closeCount++;
    this.context.route?.close(result);
    return true;
  }

  build() {
    const immersive = this.widget.webCommonParams.immersive_status_bar === '1';
    const appBar = this._getWebAppBar(immersive);
    // The layers keep their slot when the app bar comes or goes; moving them would reload the page.
    const page = immersive ? (
      <Stack fit="expand">
        {this._buildLayers()}
        <Positioned left={0} top={0} right={0}>
          {appBar}
        </Positioned>
      </Stack>
    ) : (
      <SafeArea>
        <Column cross="stretch">
          {appBar}
          <Expanded>{this._buildLayers()}</Expanded>
        </Column>
      </SafeArea>
    );
    return <BackScope onBack={() => this._onDeviceBackClick()}>{page}</BackScope>;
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
          onPageFinished={() => this._onPageFinished()}
          onPageReceivedError={() => this._onPageReceivedError()}
        />
        {this._phase === 'loading' && (
          <PositionedFill>
            <Box color={backgroundColorOf(webCommonParams)}>
              <LoadingBar initialShow />
            </Box>
          </PositionedFill>
        )}
        {this._phase === 'error' && (
          <PositionedFill>
            <Box color={Palette.white}>
              <ServerErrorView retryClosure={() => this._webViewReLoadCallback()} />
            </Box>
          </PositionedFill>
        )}
      </Stack>
    );
  }

  private _getWebAppBar(immersive: boolean): ReactNode {
    const { webCommonParams, topPadding } = this.widget;
    if (!webCommonParams.enable_title_bar || !this._showNavBar || this._phase === 'loading') return null;
    return (
      <WebAppBar
        globalKey={this._appBarKey}
        webCommonParams={webCommonParams}
        isImmersiveStatusBar={immersive}
        topPadding={topPadding}
        onLeftIconClick={() => this._onLeftIconClick()}
        onShareFinish={(params) => this._controller && this._jsBridgeEngine.fireEvent('app.onShareFinish', { params })}
      />
    );
  }

  private _onWebViewCreated(controller: WebViewController): void {
    log('onWebViewCreated');
    this.widget.webPageCallback?.(WebStatus.start);
    this._controller = controller;
  }

  private _onPageFinished(): void {
    log('onPageFinished');
    if (this.widget.webCommonParams.background_color) return;
    this.widget.webPageCallback?.(WebStatus.finish);
    this._endLoading();
  }

  private _onPageReceivedError(): void {
    log('onPageReceivedError');
    this.widget.webPageCallback?.(WebStatus.error);
    this.setState(() => (this._phase = 'error'));
  }

  /** Renders synchronously: a page sets its title right after "app.domReady", and needs the app bar mounted for it. */
  private _endLoading(): void {
    if (this._phase === 'loading') flushSync(() => this.setState(() => (this._phase = 'loaded')));
  }

  private _webViewReLoadCallback(): void {
    this.setState(() => {
      this._phase = 'loading';
      if (!this._controller) this._attempt++;
    });
    this._controller?.reload().catch(() => this._onPageReceivedError());
  }

  /** Returns whether system back may close the route. */
  private _onDeviceBackClick(): boolean {
    const { gestures_back_able, enable_intercept_back_press } = this.widget.webCommonParams;
    if (!this._swipeEnabled) return false;
    if (gestures_back_able === '1') return true;
    if (this._backPressByJS && enable_intercept_back_press) {
      this._fireBackEvent();
      return false;
    }
    this._restoreStatusBar();
    return true;
  }

  private _onLeftIconClick(): void {
    if (this._backPressByJS) {
      this._fireBackEvent();
      return;
    }
    this._restoreStatusBar();
    this._leave();
  }

  /** Leaves the page if the event can't be delivered, so that back never dead-ends. */
  private _fireBackEvent(): void {
    try {
      this._jsBridgeEngine.fireEvent('view.onClickBackEvent', undefined, { errorHandler: () => this._leave() });
    } catch {
      this._leave();
    }
  }

  private get _canLeave(): boolean {
    const { navigator, route } = this.context;
    return Boolean(navigator?.canPop() && !route?.isFirst);
  }

  private _leave(): void {
    if (this._canLeave) this.context.route?.close();
  }

  private _restoreStatusBar(): void {
    this.setStatusBarDarkMode(this.widget.webCommonParams.previous_status_bar_dark_mode);
  }
}

export const WebViewWidget = view(WebViewWidgetState);
