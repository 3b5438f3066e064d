/** The host's web view, and the JS bridge between its page and the app. */
export {
  type Authorizer,
  type BridgeHandler,
  type BridgeMap,
  JavascriptBridgeEngine,
  ResultCode,
} from './bridge_engine';
export { AutoMediaPlaybackPolicy, JavascriptMode } from './web_settings';
export { WebView, type WebViewProps } from './web_view';
export type { JavascriptChannel, WebViewController } from './web_view_controller';
