/** The host's web view, and the JS bridge between its page and the app. */
export {
  type Authorizer,
  type BridgeMap,
  JavascriptBridgeEngine,
  ResultCode,
} from './bridge_engine';
export { JavascriptMode } from './web_settings';
export { WebView } from './web_view';
export type { WebViewController } from './web_view_controller';
